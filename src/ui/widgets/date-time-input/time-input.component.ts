import {
  Component,
  booleanAttribute,
  computed,
  effect,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
} from '@angular/core';
import { IonModal } from '@ionic/angular/ion-modal';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { formatHoursMinutes, formatTimeOfDay, nextQuarterHour } from '@/core/util/dates';
import { getBrowserLocale } from '@/core/util/functions';
import { IonDatetime } from '@/ui/ionic/ion-datetime';

/** A time of day, chosen on wheels that a tap opens. Without one it starts at the next quarter of an hour. */
@Component({
  selector: 'app-time-input',
  imports: [IonDatetime, IonModal, TranslatePipe],
  templateUrl: './time-input.component.html',
  styleUrls: ['./picker-field.css', './time-input.component.css'],
  host: {
    role: 'button',
    '[attr.tabindex]': 'disabled() ? -1 : 0',
    '[attr.disabled]': "disabled() ? 'disabled' : null",
    '(click)': 'open($event)',
    '(keydown.enter)': 'open($event)',
    '(keydown.space)': 'open($event)',
  },
})
export class TimeInputComponent {
  /** Hours and minutes with a colon between them; what stands behind is ignored. */
  readonly time = input<string | null>();
  readonly icon = input('app-icon-chevron-forward');
  readonly minuteValues = input([0, 15, 30, 45]);
  readonly labelTranslationKey = input<string>();
  readonly accentBackground = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Also tells the time that the input starts with, and each one that it is given. */
  readonly timeChange = output<string>();

  private readonly chosenTime = linkedSignal<string | null | undefined, string>({
    source: this.time,
    computation: (time, previous) => toHoursMinutes(time) ?? previous?.value ?? formatHoursMinutes(nextQuarterHour()),
  });
  /** The wheels open where they were left, not at a time that was given later. */
  protected readonly timeForModel = signal('');
  protected readonly timeForDisplay = computed(() => {
    const [hours, minutes] = this.chosenTime().split(':');
    return formatTimeOfDay(Number(hours), Number(minutes), this.locale);
  });
  protected readonly isOpen = signal(false);
  protected readonly locale = getBrowserLocale();

  constructor() {
    effect(() => {
      const time = this.chosenTime();
      untracked(() => this.timeForModel.update((first) => first || pad(time)));
      this.timeChange.emit(time);
    });
  }

  protected open(event: Event): void {
    event.preventDefault();
    if (!this.disabled()) this.isOpen.set(true);
  }

  protected choose(value: string | string[] | null | undefined): void {
    const time = toHoursMinutes(String(value));
    if (!time) return;
    this.timeForModel.set(time);
    this.chosenTime.set(time);
  }
}

function toHoursMinutes(time: string | null | undefined): string | undefined {
  return /^\d+:\d+/.exec(time ?? '')?.[0];
}

/** The wheels refuse "7:5". */
function pad(time: string): string {
  return time
    .split(':')
    .map((part) => part.padStart(2, '0'))
    .join(':');
}
