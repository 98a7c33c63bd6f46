import { Component, computed, effect, input, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { IonContent } from '@ionic/angular/ion-content';
import { debounceTime, from, fromEvent, map, switchMap } from 'rxjs';
import { isElementVisibleWithin } from '@/core/util/element-geometry';

/** In milliseconds. */
const QUIET_MS = 150;
const SCROLL_MS = 300;

/**
 * Leads to what stands at the top of a page, and back to where the reader was. Its two texts have the attributes
 * `to-element` and `back`.
 */
@Component({
  selector: 'app-scroll-to-element-button',
  template: `
    @if (isVisible()) {
      <button type="button" (click)="savedPosition() ? goBack() : goToElement()">
        <i aria-hidden="true" [class]="savedPosition() ? 'app-icon-chevron-down' : 'app-icon-chevron-up'"></i>
        @if (savedPosition()) {
          <ng-content select="[back]" />
        } @else {
          <ng-content select="[to-element]" />
        }
      </button>
    }
  `,
  styleUrl: './scroll-to-element-button.component.css',
})
export class ScrollToElementButtonComponent {
  /** The page's content, which scrolls. */
  readonly container = input.required<Pick<IonContent, 'getScrollElement' | 'scrollToPoint'>>();
  readonly element = input.required<HTMLElement>();
  readonly scrolledToElement = output();
  readonly scrolledBack = output();
  readonly buttonVisible = output<boolean>();

  /** In px. At 0 there is nothing to go back to. */
  protected readonly savedPosition = signal(0);
  private readonly isOutOfView = toSignal(
    toObservable(this.container).pipe(
      switchMap((container) => from(container.getScrollElement())),
      switchMap((scroller) =>
        fromEvent(scroller, 'scroll').pipe(
          debounceTime(QUIET_MS),
          map(() => {
            // Who reads on has no need to go back
            if (scroller.scrollTop > this.savedPosition()) this.savedPosition.set(0);
            return !isElementVisibleWithin(this.element(), scroller);
          }),
        ),
      ),
    ),
    { initialValue: false },
  );
  protected readonly isVisible = computed(() => this.isOutOfView() || this.savedPosition() > 0);

  constructor() {
    effect(() => this.buttonVisible.emit(this.isVisible()));
  }

  resetSavedScrollPosition(): void {
    this.savedPosition.set(0);
  }

  protected async goToElement(): Promise<void> {
    const container = this.container();
    this.savedPosition.set((await container.getScrollElement()).scrollTop);
    this.scrolledToElement.emit();
    await container.scrollToPoint(undefined, 0, SCROLL_MS);
  }
  protected async goBack(): Promise<void> {
    const position = this.savedPosition();
    this.savedPosition.set(0);
    this.scrolledBack.emit();
    await this.container().scrollToPoint(undefined, position, SCROLL_MS);
  }
}
