/*
 * Shows rich text cut to a fixed height, with a button that opens and closes it. The size observer
 * reports whether the text overflows, and that decides together with the collapsed state whether
 * there is anything to toggle. A tap on the text and a tap on the button take the same path
 * through toggle().
 */
import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { RichTextViewDirective } from '@/ui/rich-text/rich-text-view.directive';
import { SizeObserverDirective } from '@/ui/widgets/size-observer.directive';

/** What a textbook is about. A long text shows its beginning until it is tapped. */
@Component({
  selector: 'app-textbook-description',
  imports: [LinkButtonComponent, RichTextViewDirective, SizeObserverDirective, TranslatePipe],
  template: `
    <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -- the button below does the same -->
    <div
      appSizeObserver
      [appRichTextView]="description()"
      [class.collapsed]="collapsed()"
      (click)="toggle()"
      (overflow)="overflown.set($event)"
    ></div>
    @if (canToggle()) {
      <button accent size="sm" type="button" uiLinkButton [attr.aria-expanded]="!collapsed()" (click)="toggle()">
        {{ (collapsed() ? 'TEXTBOOKS.SHOW_MORE' : 'TEXTBOOKS.SHOW_LESS') | translate }}
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    div {
      line-height: 1.6;
    }
    .collapsed {
      max-height: 13rem;
      overflow: hidden;
    }
    /* Its text begins where the description does */
    button {
      margin-inline-start: calc(-1 * var(--spacer-sm));
    }
    /* Only a text that goes on fades out */
    .collapsed:not(:last-child) {
      mask-image: linear-gradient(to top, transparent, black 3.4rem);
    }
  `,
})
export class TextbookDescriptionComponent {
  /** HTML. */
  readonly description = input.required<string>();

  protected readonly collapsed = signal(true);
  protected readonly overflown = signal(false);
  /**
   * The second condition keeps the button once the text is open, when the height limit is gone and
   * nothing need overflow any more. Without it an opened text could not be closed. A short text is
   * collapsed and does not overflow, which gives false and no button.
   */
  protected readonly canToggle = computed(() => this.overflown() || !this.collapsed());

  protected toggle(): void {
    // The text itself can be tapped even when no button is there, so a short text has to be left
    // as it is.
    if (this.canToggle()) this.collapsed.update((isCollapsed) => !isCollapsed);
  }
}
