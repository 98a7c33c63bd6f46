import {
  Component,
  DestroyRef,
  ElementRef,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { isElementVerticallyInside } from '@/core/util/element-geometry';
import { SpinnerComponent } from '../spinner/spinner.component';

/** Scrolls its content, and tells when the end comes into view so that the owner can add more. */
@Component({
  selector: 'ui-infinite-scroll',
  imports: [SpinnerComponent, TranslatePipe],
  templateUrl: './infinite-scroll.component.html',
  styleUrl: './infinite-scroll.component.css',
})
export class InfiniteScrollComponent {
  /** Nothing is watched until the owner says that there is more. */
  readonly disabled = input(true, { transform: booleanAttribute });
  /** How far before the end to tell: in pixels, or as a percentage of the reference's height. */
  readonly triggerOffset = input('');
  /** The window without it. */
  readonly offsetReference = input<HTMLElement>();
  /** The owner answers with `complete()`. */
  readonly scrolled = output<InfiniteScrollComponent>();

  protected readonly offset = computed(() => {
    const amount = parseFloat(this.triggerOffset()) || 0;
    if (!this.triggerOffset().includes('%')) return amount;
    return (amount / 100) * (this.offsetReference()?.clientHeight ?? window.innerHeight);
  });

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  private readonly endMarker = viewChild.required<ElementRef<HTMLElement>>('endMarker');
  private isEndInView = false;
  private isWaiting = false;
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    effect((onCleanup) => {
      if (this.disabled()) return;
      const observer = new IntersectionObserver((entries) => {
        this.isEndInView = !!entries.at(-1)?.isIntersecting;
        if (this.isEndInView) this.askForMore();
      });
      observer.observe(this.endMarker().nativeElement);
      onCleanup(() => observer.disconnect());
    });
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  get isEndElementVisible(): boolean {
    return isElementVerticallyInside(this.endMarker().nativeElement, this.host);
  }

  /** The new entries are there. When they did not push the end out of view, nobody else would ask for the next. */
  complete(): void {
    if (!this.isWaiting) return;
    this.isWaiting = false;
    this.timer = setTimeout(() => {
      if (!this.disabled() && this.isEndInView && this.isEndElementVisible) this.askForMore();
    });
  }

  scrollToTop(): void {
    this.container().nativeElement.scrollTop = 0;
  }

  private askForMore(): void {
    this.isWaiting = true;
    this.scrolled.emit(this);
  }
}
