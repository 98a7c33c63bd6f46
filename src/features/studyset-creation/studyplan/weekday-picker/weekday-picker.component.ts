/*
 * Draws a toggle button for each weekday and reports the wanted selection without keeping one. A
 * tap makes a new list from the days input and emits it; the pressed state is read from that
 * input, so a button changes only when the parent passes the new days back.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { localizedWeekdayNames } from '@/core/util/dates';

/** Several days of the week; 1 is Monday, 7 Sunday. */
@Component({
  selector: 'app-weekday-picker',
  template: `
    @for (option of options(); track option.value) {
      <button
        type="button"
        [attr.aria-label]="option.long"
        [attr.aria-pressed]="days().includes(option.value)"
        (click)="toggle(option.value)"
      >
        {{ option.narrow }}
      </button>
    }
  `,
  styleUrl: './weekday-picker.component.css',
  host: { role: 'group', '[attr.aria-label]': 'label()' },
})
export class WeekdayPickerComponent {
  /** In ascending order. */
  readonly days = input<readonly number[]>([]);
  /** The screen decides whether the choice stands. */
  readonly daysChange = output<readonly number[]>();

  private readonly translationService = inject(TranslationService);
  protected readonly label = computed(() => this.translationService.get('WEEKDAY_PICKER.ARIA_LABEL', { count: 2 }));
  /**
   * Short and long names are paired by index, so both lists must have the same order and start
   * with Monday: index 0 becomes value 1, index 6 value 7.
   */
  protected readonly options = computed(() => {
    const { currentLanguage } = this.translationService;
    const narrow = localizedWeekdayNames(currentLanguage, 'narrow');
    return localizedWeekdayNames(currentLanguage, 'long').map((long, index) => ({
      value: index + 1,
      narrow: narrow[index],
      long,
    }));
  });

  /**
   * With days [1, 5], a tap on 3 emits [1, 3, 5] and a tap on 5 emits [1]. Both ways build a new
   * array, since the input is readonly, and the numeric sort keeps the ascending order that the
   * input asks for.
   */
  protected toggle(value: number): void {
    const days = this.days();
    this.daysChange.emit(
      days.includes(value) ? days.filter((day) => day !== value) : [...days, value].sort((a, b) => a - b),
    );
  }
}
