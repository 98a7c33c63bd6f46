/*
 * Turns a scrollable strip into a picker: the scroll position decides the active index, and each
 * activation emits its slide. A value set from outside moves only the index, not the strip.
 */
import {
  Component,
  ElementRef,
  OnInit,
  afterNextRender,
  effect,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';

/**
 * The size of a slide is derived from this, so the styles must show the same number.
 */
const SLIDES_IN_VIEW = 5;

/** A wheel of values: the one in its middle is chosen. */
@Component({
  selector: 'app-swipe-select',
  templateUrl: './swipe-select.component.html',
  styleUrl: './swipe-select.component.css',
  host: { '[attr.direction]': 'direction()' },
})
export class SwipeSelectComponent<Slide> implements OnInit {
  readonly slides = input<readonly Slide[]>([]);
  /** What is chosen, for screen readers. */
  readonly label = input.required<string>();
  readonly direction = input<'vertical' | 'horizontal'>('vertical');
  /** Ignored when the wheel does not hold it. Only marks the value: turning the wheel would disturb a swipe. */
  readonly activeSlide = input<Slide>();
  readonly activeSlideChange = output<Slide | undefined>();

  protected readonly activeIndex = signal(0);
  private readonly wheel = viewChild.required<ElementRef<HTMLElement>>('wheel');

  constructor() {
    effect(() => {
      const index = this.slides().indexOf(this.activeSlide() as Slide);
      if (index >= 0) untracked(() => this.activate(index));
    });
    // Sizes can be measured only after rendering. The first turn is instant, without an animation.
    afterNextRender(() => this.turnTo(this.activeIndex(), 'instant'));
  }

  ngOnInit(): void {
    // Starts in the middle: index 3 of 7 slides, 2 of 6. Without slides the index is -1 and
    // undefined is emitted.
    this.activate(Math.ceil(this.slides().length / 2) - 1);
  }

  protected turnTo(index: number, behavior: ScrollBehavior = 'smooth'): void {
    const offset = index * this.slideSize();
    this.wheel().nativeElement.scrollTo({ [this.direction() === 'vertical' ? 'top' : 'left']: offset, behavior });
  }

  protected followWheel(): void {
    const { scrollLeft, scrollTop } = this.wheel().nativeElement;
    // In a wheel 200 pixels high a slide takes 40, so a scrollTop of 130 gives 3.25 and thus index
    // 3.
    const index = Math.round((this.direction() === 'vertical' ? scrollTop : scrollLeft) / this.slideSize());
    // Emits once per change, and ignores positions beyond either end.
    if (index !== this.activeIndex() && index in this.slides()) this.activate(index);
  }

  private activate(index: number): void {
    this.activeIndex.set(index);
    this.activeSlideChange.emit(this.slides()[index]);
  }

  /** In pixels. */
  private slideSize(): number {
    const { clientHeight, clientWidth } = this.wheel().nativeElement;
    return (this.direction() === 'vertical' ? clientHeight : clientWidth) / SLIDES_IN_VIEW;
  }
}
