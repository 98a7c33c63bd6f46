/*
 * Projects its content into a box clamped to a number of lines, with a button that unfolds and
 * folds it. The size observer on the box reports whether the text overflows, and the button is
 * there while the text is expanded or overflowing, so a text that fits has none.
 */
import { Component, input, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { SizeObserverDirective } from '@/ui/widgets/size-observer.directive';

/** Shows the first lines of a text, and the rest when it is asked for. */
@Component({
  selector: 'ui-text-show-more',
  imports: [LinkButtonComponent, SizeObserverDirective, TranslatePipe],
  template: `
    <div
      appSizeObserver
      class="text"
      [class.cut]="!isExpanded()"
      [style.-webkit-line-clamp]="isExpanded() ? null : numberOfInitialLines()"
      (overflow)="isOverflowing.set($event)"
    >
      <ng-content />
    </div>
    @if (isExpanded() || isOverflowing()) {
      <button type="button" uiLinkButton [attr.aria-expanded]="isExpanded()" (click)="toggle()">
        {{ (isExpanded() ? 'GLOBAL.SHOW_LESS' : 'GLOBAL.SHOW_MORE') | translate }}
        <i aria-hidden="true" [class]="isExpanded() ? 'app-icon-chevron-up' : 'app-icon-chevron-down'"></i>
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
    }
    .text {
      width: 100%;
      overflow-wrap: anywhere;
    }
    .cut {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
    }
  `,
})
export class TextShowMoreComponent {
  readonly numberOfInitialLines = input(4);

  protected readonly isExpanded = signal(false);
  /**
   * Set by the overflow event of the box. It decides about the button only while the text is
   * folded.
   */
  protected readonly isOverflowing = signal(false);

  /**
   * The last measure may come from the unfolded text, which overflows nothing. Without the reset,
   * folding could remove the button until the next measure.
   */
  protected toggle(): void {
    this.isExpanded.update((isExpanded) => !isExpanded);
    // Until it is measured again
    this.isOverflowing.set(true);
  }
}
