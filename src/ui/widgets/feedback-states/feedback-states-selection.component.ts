/*
 * Edits a draft of a rating filter and hands it over when the user finishes. The parent's filter
 * seeds the draft, taps on the options flip single ratings in it, and closing emits either the
 * draft or nothing. The parent sees no change before that. The same component serves as a sub-page
 * or as its own modal, which decides between back button and footer and who closes the overlay.
 */
import { Component, ElementRef, booleanAttribute, computed, inject, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FeedbackState } from '@/models/feedback-state';
import { FeedbackStateFilter, FeedbackStateFilterConverter } from '@/models/feedback-state-filter';
import { FilterDialogPresentationComponent } from '../filter-dialog/filter-dialog-presentation.component';
import { FilterOptionComponent } from '../filter-dialog/filter-option.component';
import { FeedbackStateItemIconComponent } from './feedback-state-item-icon.component';
import { getFeedbackStateItems } from './feedback-state-items';

/** Lets the user choose which ratings a list shows: as a page of a filter dialog, or as a modal of its own. */
@Component({
  selector: 'app-feedback-states-selection',
  imports: [FeedbackStateItemIconComponent, FilterDialogPresentationComponent, FilterOptionComponent, TranslatePipe],
  template: `
    <app-filter-dialog-presentation
      headingKey="FILTER.STATUS"
      [showBackButton]="isInTemplate()"
      [showFooter]="!isInTemplate()"
      [isDefaultFilter]="isDefaultFilter()"
      (reset)="reset()"
      (close)="finish($event && chosen())"
    >
      @for (item of items(); track item.state) {
        <button appFilterOption [isSelected]="chosen()[item.state]" (click)="toggle(item.state)">
          <app-feedback-state-item-icon [item]="item" />
          {{ item.translationKey | translate }}
        </button>
      }
    </app-filter-dialog-presentation>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
})
export class FeedbackStatesSelectionComponent {
  readonly filter = input.required<FeedbackStateFilter>();
  /** What the reset button goes back to. */
  readonly defaultFilter = input<FeedbackStateFilter>();
  /** Offers the cards that the user has hidden. */
  readonly showTrashState = input(true, { transform: booleanAttribute });
  /** Whether it is a page of another dialog. */
  readonly isInTemplate = input(false, { transform: booleanAttribute });
  /** The chosen ratings, or nothing when the user closes it. */
  readonly closeDialog = output<FeedbackStateFilter | undefined>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly items = computed(() =>
    getFeedbackStateItems({ excludedItems: this.showTrashState() ? [] : [FeedbackState.HIDDEN] }),
  );
  /**
   * Writable, yet starts over whenever the parent passes another filter object, which discards
   * taps not yet applied.
   */
  protected readonly chosen = linkedSignal(() => this.filter());
  /**
   * Without a default this is false, and `reset` then keeps the draft as it is.
   */
  protected readonly isDefaultFilter = computed(() => {
    const defaultFilter = this.defaultFilter();
    return !!defaultFilter && FeedbackStateFilterConverter.equal(this.chosen(), defaultFilter);
  });

  protected toggle(state: FeedbackState): void {
    // Copies instead of changing in place: the first draft is the parent's own object, and the
    // signal notifies only for a new reference.
    this.chosen.update((chosen) => ({ ...chosen, [state]: !chosen[state] }));
  }
  protected reset(): void {
    this.chosen.update((chosen) => this.defaultFilter() ?? chosen);
  }
  /**
   * Gets the draft on apply or back, since the frame emits true, and undefined when the user
   * closes without applying.
   */
  protected finish(filter: FeedbackStateFilter | undefined): void {
    // As a sub-page the nearest modal belongs to the surrounding dialog, so dismissing it here
    // would close that dialog too.
    if (!this.isInTemplate()) void this.host.nativeElement.closest('ion-modal')?.dismiss(filter);
    this.closeDialog.emit(filter);
  }
}
