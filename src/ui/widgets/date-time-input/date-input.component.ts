import { Component, booleanAttribute, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { IonModal } from '@ionic/angular/ion-modal';
import { EnvironmentBase } from '@/core/config/environment.base';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { DateValue, getYearValues, isInvalidDate, toWallClockString } from '@/core/util/dates';
import { getBrowserLocale } from '@/core/util/functions';
import { IonDatetime } from '@/ui/ionic/ion-datetime';

/** A day, chosen in a calendar that a tap opens. */
@Component({
  selector: 'app-date-input',
  imports: [IonDatetime, IonModal, TranslatePipe],
  templateUrl: './date-input.component.html',
  styleUrls: ['./picker-field.css', './date-input.component.css'],
  host: {
    role: 'button',
    tabindex: '0',
    '[attr.aria-label]': "label() + (dateForDisplay() && ': ' + dateForDisplay())",
    '(click)': 'open($event)',
    '(keydown.enter)': 'open($event)',
    '(keydown.space)': 'open($event)',
    '(keydown.delete)': 'clear($event)',
    '(keydown.backspace)': 'clear($event)',
  },
})
export class DateInputComponent {
  /** What is no date leaves the one that is shown. */
  readonly date = input<DateValue | null>();
  /** The earliest day to choose from; "today" is that of the moment when it is set. */
  readonly minDate = input<string>();
  readonly yearValues = input(getYearValues({ yearsIntoPast: 0, yearsIntoFuture: 1 }));
  readonly canClear = input(true, { transform: booleanAttribute });
  readonly placeholderTranslationKey = input<string>();
  /** The chosen day as the calendar writes it, such as "2025-05-07T20:15:00". */
  readonly dateChange = output<string>();
  readonly dateClear = output();

  protected readonly selectedDate = linkedSignal<DateValue | null | undefined, string | undefined>({
    source: this.date,
    computation: (date, previous) => (isInvalidDate(date) ? previous?.value : toWallClockString(date as DateValue)),
  });
  protected readonly dateForDisplay = computed(() => this.format(this.selectedDate()));
  protected readonly earliestDate = computed(() =>
    this.minDate() === 'today' ? toWallClockString(new Date()) : this.minDate(),
  );
  protected readonly isOpen = signal(false);

  private readonly translationService = inject(TranslationService);
  protected readonly label = computed(() => this.translationService.get('GLOBAL.CHOOSE_DATE'));
  protected readonly pickerLocale = computed(() => this.translationService.currentLanguage);
  private readonly displayLocale = inject(EnvironmentBase).name === 'E2E' ? 'en' : getBrowserLocale();

  protected open(event: Event): void {
    event.preventDefault();
    this.isOpen.set(true);
  }

  protected choose(date: string | string[] | null | undefined): void {
    // The calendar also says that nothing was chosen
    if (!date || Array.isArray(date)) return;
    this.selectedDate.set(date);
    this.dateChange.emit(date);
  }

  protected clear(event: Event): void {
    event.stopPropagation();
    if (!this.canClear() || !this.selectedDate()) return;
    this.selectedDate.set(undefined);
    this.dateClear.emit();
  }

  /** The day that the text names, whatever the time zone. */
  private format(date: string | undefined): string {
    const format = { day: 'numeric', month: 'long', year: 'numeric', timeZone: 'UTC' } as const;
    return date ? new Date(date.slice(0, 10)).toLocaleDateString(this.displayLocale, format) : '';
  }
}
