/*
 * Lets the user pick the feedback states by which exercises are shown, working on a copy until the
 * choice is applied. The input seeds a local signal, which the status sub page and the reset then
 * overwrite; the icons, the highlight and the default flag all derive from that signal. Closing
 * dismisses the surrounding modal with the filter or without one. Storing the result is left to
 * whoever opened it.
 */
import { Component, ElementRef, TemplateRef, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ExerciseFilterSettings, areExerciseFiltersEqual, getDefaultExerciseFilter } from '@/models/exercise-filter';
import { FeedbackState } from '@/models/feedback-state';
import { FeedbackStateFilter } from '@/models/feedback-state-filter';
import { FeedbackStateItemIconComponent } from '@/ui/widgets/feedback-states/feedback-state-item-icon.component';
import { getFeedbackStateItems } from '@/ui/widgets/feedback-states/feedback-state-items';
import { FeedbackStatesSelectionComponent } from '@/ui/widgets/feedback-states/feedback-states-selection.component';
import { FilterDialogPresentationComponent } from '@/ui/widgets/filter-dialog/filter-dialog-presentation.component';
import { FilterSelectComponent } from '@/ui/widgets/filter-dialog/filter-select.component';

/**
 * Built once when the module loads. HIDDEN is left out, so it gets no icon in the row whatever the
 * filter says about it.
 */
const items = getFeedbackStateItems({ excludedItems: [FeedbackState.HIDDEN] });

/** Which exercises are shown, by their rating. Open it with ExerciseFilterService. */
@Component({
  selector: 'app-exercise-filter-modal',
  imports: [
    FeedbackStateItemIconComponent,
    FeedbackStatesSelectionComponent,
    FilterDialogPresentationComponent,
    FilterSelectComponent,
    TranslatePipe,
  ],
  template: `
    <app-filter-dialog-presentation
      enableSubPage
      [colorId]="colorId()"
      [isDefaultFilter]="isDefaultFilter()"
      [subPageTemplateRef]="subPage()"
      (close)="close($event && filter())"
      (reset)="filter.set(getDefaultExerciseFilter())"
    >
      <app-filter-select
        [label]="'FILTER.STATUS' | translate"
        [highlight]="!isDefaultFilter()"
        (click)="subPage.set(statusPage)"
      >
        <span class="states">
          @for (item of shownItems(); track item.state) {
            <app-feedback-state-item-icon [item]="item" />
            <span class="visually-hidden">{{ item.translationKey | translate }}</span>
          }
        </span>
      </app-filter-select>
    </app-filter-dialog-presentation>
    <ng-template #statusPage>
      <app-feedback-states-selection
        isInTemplate
        [filter]="filter().feedbackStateFilter"
        [showTrashState]="false"
        (closeDialog)="closeSubPage($event)"
      />
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
    .states {
      display: inline-flex;
      gap: var(--spacer-xs);
      vertical-align: middle;
    }
  `,
})
export class ExerciseFilterModalComponent {
  readonly filterSettings = input(getDefaultExerciseFilter());
  /** Of the button that applies the filter. */
  readonly colorId = input<number | string>();

  /**
   * Needed in close to find the modal around this component.
   */
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  /**
   * The template can call only members of the class, and the reset handler needs this function.
   */
  protected readonly getDefaultExerciseFilter = getDefaultExerciseFilter;
  /**
   * Writable, yet tied to the input: local choices replace the value, and a new filterSettings
   * would discard them.
   */
  protected readonly filter = linkedSignal(() => this.filterSettings());
  /**
   * Null stands for the main page. A tap on the status row puts the template of the sub page here,
   * and closeSubPage sets it back.
   */
  protected readonly subPage = signal<TemplateRef<unknown> | null>(null);
  /**
   * Compares the choice not yet applied, so the highlight reacts while the dialog is still open.
   */
  protected readonly isDefaultFilter = computed(() =>
    areExerciseFiltersEqual(getDefaultExerciseFilter(), this.filter()),
  );
  /**
   * Follows the order of items, not the order in which states were chosen; a state counts as shown
   * when its entry in the filter is truthy.
   */
  protected readonly shownItems = computed(() => items.filter(({ state }) => this.filter().feedbackStateFilter[state]));

  /** Closed, not left, the page hands over nothing. */
  protected closeSubPage(feedbackStateFilter: FeedbackStateFilter | undefined): void {
    // Happens in both cases, so that the main page returns even when the choice was dropped.
    this.subPage.set(null);
    // A new object is set instead of changing the old one, as signals notice a change by identity.
    // Without a filter the earlier choice stays.
    if (feedbackStateFilter) this.filter.set({ feedbackStateFilter });
  }
  /**
   * The template passes the filter only for a truthy event. Otherwise the falsy event itself comes
   * through, which ExerciseFilterService takes for no answer.
   */
  protected close(filter?: ExerciseFilterSettings): void {
    // The modal is looked up from the host element, so exactly the one around this component
    // closes. Outside an ion-modal nothing happens.
    void this.host.nativeElement.closest('ion-modal')?.dismiss(filter);
  }
}
