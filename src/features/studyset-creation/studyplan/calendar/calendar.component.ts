/*
 * Shows one month between its two neighbours in a three-slide Swiper and keeps a selected day. A
 * swipe or button moves the Swiper first; when the move ends, the distance from the middle slide
 * becomes the new current month, the three months are computed again, and the Swiper jumps back to
 * the middle unseen. The outputs then report the month and the day selected with it. Swiper runs
 * outside the Angular zone, and only a real change of month enters it again.
 */
import {
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  NgZone,
  afterNextRender,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import Swiper from 'swiper';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { localizedWeekdayNames } from '@/core/util/dates';
import { CalendarDatesMap } from '@/data/store/studyplan/studyplan.slice';
import { CalendarDate, CalendarMonth, addMonths, isSameDay, isSameMonth } from '@/models/calendar-date';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { getWeeks } from './month-cells';

/** Of the three months that stand side by side. */
const MIDDLE = 1;

/** A month to choose a day in, between its neighbours: a swipe or a button leads there. */
@Component({
  selector: 'app-calendar',
  imports: [IconButtonComponent, TranslatePipe],
  templateUrl: './calendar.component.html',
  styleUrl: './calendar.component.css',
  host: { role: 'group', '[attr.aria-label]': 'label()' },
})
export class CalendarComponent {
  /** Days that have something. */
  readonly highlightedDates = input<CalendarDatesMap>({});
  /** Comes before the day that is selected with it. */
  readonly monthChange = output<CalendarMonth>();
  readonly selectedDayChange = output<CalendarDate>();

  private readonly translationService = inject(TranslationService);
  private readonly injector = inject(Injector);
  private readonly zone = inject(NgZone);
  private readonly carousel = viewChild.required<ElementRef<HTMLElement>>('carousel');
  private swiper?: Swiper;

  /**
   * Read once when the component is created, so it stays the same day even if the calendar is open
   * past midnight.
   */
  protected readonly today = CalendarDate.fromDate(Date.now());
  protected readonly selectedDate = signal(this.today);
  private readonly currentMonth = signal<CalendarMonth>(this.today);

  protected readonly label = computed(() => this.translationService.get('GLOBAL.CALENDAR'));
  /**
   * Months count from 0, as in the Date constructor: month 3 gives April.
   */
  protected readonly currentMonthLabel = computed(() => {
    const { month, year } = this.currentMonth();
    const name = new Date(year, month).toLocaleDateString(this.translationService.currentLanguage, { month: 'long' });
    return `${name}, ${year}`;
  });
  protected readonly weekDayLabels = computed(() => {
    const { currentLanguage } = this.translationService;
    const short = localizedWeekdayNames(currentLanguage, 'short');
    return localizedWeekdayNames(currentLanguage, 'long').map((long, index) => ({ long, short: short[index] }));
  });
  private readonly months = computed(() => [-1, 0, 1].map((distance) => addMonths(this.currentMonth(), distance)));
  /**
   * Kept apart from slides, so that new highlighted dates do not build the grids again.
   */
  private readonly weeks = computed(() => this.months().map(getWeeks));
  /**
   * A year or month without entries gives undefined to Set, which makes an empty set.
   */
  protected readonly slides = computed(() => {
    const highlightedDates = this.highlightedDates();
    return this.months().map(({ month, year }, index) => ({
      weeks: this.weeks()[index],
      highlightedDays: new Set(highlightedDates[year]?.[month]?.map(({ day }) => day)),
    }));
  });

  protected readonly MIDDLE = MIDDLE;
  protected readonly isSameDay = isSameDay;

  /**
   * Swiper needs the carousel element, which exists only after rendering. A component destroyed
   * before that has no Swiper yet, hence the optional call.
   */
  constructor() {
    afterNextRender(() => (this.swiper = this.createSwiper()));
    inject(DestroyRef).onDestroy(() => this.swiper?.destroy());
  }

  /**
   * Empty cells arrive as undefined and are ignored. The day already selected is ignored too, so
   * selectedDayChange reports changes only.
   */
  protected selectDate(date: CalendarDate | undefined): void {
    if (!date || isSameDay(date, this.selectedDate())) return;
    this.selectedDate.set(date);
    this.selectedDayChange.emit(date);
  }

  protected previousMonth(): void {
    this.swiper?.slidePrev();
  }
  protected nextMonth(): void {
    this.swiper?.slideNext();
  }

  private createSwiper(): Swiper {
    // Swiper's touch listeners and timers would otherwise trigger change detection during every
    // swipe.
    return this.zone.runOutsideAngular(
      () =>
        new Swiper(this.carousel().nativeElement, {
          initialSlide: MIDDLE,
          on: {
            // The buttons still work, and lead back when they are quick
            transitionStart: (swiper) => (swiper.allowTouchMove = false),
            transitionEnd: (swiper) => this.onMoved(swiper),
          },
        }),
    );
  }

  /**
   * Touch is allowed again before the early return; otherwise a move that ends on the middle slide
   * would leave swiping blocked. Index 2 gives distance 1, the next month; index 0 gives -1, the
   * previous one.
   */
  private onMoved(swiper: Swiper): void {
    swiper.allowTouchMove = true;
    const distance = swiper.activeIndex - MIDDLE;
    // Hidden pages have no width by which to slide
    if (!distance || !swiper.width) return;
    // Back in the zone, so that listeners of the outputs run where Angular notices their changes.
    // The injector is passed on because this callback runs outside an injection context.
    this.zone.run(() => {
      this.changeMonth(addMonths(this.currentMonth(), distance));
      // In the same frame as the new months, so that nobody sees it
      afterNextRender(() => swiper.slideTo(MIDDLE, 0, false), { injector: this.injector });
    });
  }

  /**
   * The month is emitted before the day, which monthChange promises. If today is 15 May, moving to
   * June selects 1 June, and moving back selects 15 May again.
   */
  private changeMonth(month: CalendarMonth): void {
    this.currentMonth.set(month);
    this.monthChange.emit(month);
    this.selectDate(isSameMonth(month, this.today) ? this.today : { ...month, day: 1 });
  }
}
