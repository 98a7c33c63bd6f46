/*
 * Looks up one flashcard by studyset id and card id and derives from it what the list item needs,
 * such as its tags, its name as plain text and whether it can be selected. The `flashcard` signal
 * is the centre: when the store emits or an input changes, the computed values that read it
 * follow. It can be undefined, so they have to cope without a card. User actions leave through the
 * outputs or go straight to the navigation service.
 */
import { Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { of, switchMap } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { htmlToText } from '@/core/util/html';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { Flashcard } from '@/models/flashcard';
import { Studyset } from '@/models/studyset';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { Tag } from '@/models/tag';
import { NavigationService } from '@/session/navigation.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { CardSelectionIndicatorComponent } from '@/ui/kit/card-selection-indicator/card-selection-indicator.component';
import { FeedbackStateBorderDirective } from '@/ui/widgets/feedback-state-border.directive';
import { FlashcardPreviewCardComponent } from '../flashcard-preview/flashcard-preview-card.component';
import { FlashcardTagsService } from '../flashcard-tags/flashcard-tags.service';
import { TagListComponent } from '../flashcard-tags/tag-list.component';

/** One card of a studyset in a list. It follows the store, so that a rating or an edit shows at once. */
@Component({
  selector: 'app-flashcard-list-item',
  imports: [
    CardSelectionIndicatorComponent,
    FeedbackStateBorderDirective,
    FlashcardPreviewCardComponent,
    IconButtonComponent,
    TagListComponent,
    TranslatePipe,
  ],
  templateUrl: './flashcard-list-item.component.html',
  styleUrl: './flashcard-list-item.component.css',
})
export class FlashcardListItemComponent {
  readonly flashcardId = input.required<number>();
  readonly studyset = input.required<Studyset>();
  /** The tags of the studyset. */
  readonly subjectTags = input<readonly Tag[]>([]);
  readonly onlyShowSelfAppliedTags = input(false, { transform: booleanAttribute });
  readonly isEditMode = input(false, { transform: booleanAttribute });
  readonly selected = input(false, { transform: booleanAttribute });
  readonly searchString = input('');
  readonly showOverflowRevealer = input(false, { transform: booleanAttribute });
  readonly flashcardClicked = output<Flashcard>();
  readonly moreClicked = output<Flashcard>();
  readonly addTagClicked = output<Flashcard>();

  private readonly flashcardTagsService = inject(FlashcardTagsService);
  private readonly flashcardsStoreFacade = inject(FlashcardsStoreFacade);
  private readonly navigationService = inject(NavigationService);
  private readonly userId = inject(AuthStore).userId;
  /**
   * Undefined until the stream emits, which counts as online in `originalStudysetIsDeleted`. While
   * it is true, a missing original id is not taken for a deletion.
   */
  private readonly isOffline = toSignal(inject(AppStoreFacade).showOfflineDisclaimer$);

  /**
   * A new studyset object with the same id gives an equal value here, so the lookup below is not
   * started again.
   */
  private readonly studysetId = computed(() => this.studyset().id);
  /**
   * Both ids travel as one pair, so a change of both leads to one lookup. `switchMap` lets go of
   * the former card, whose later updates could otherwise replace the current one. With a falsy
   * studyset id the store is not asked and the card is undefined.
   */
  protected readonly flashcard = toSignal(
    toObservable(computed(() => [this.studysetId(), this.flashcardId()] as const)).pipe(
      switchMap(([studysetId, id]) =>
        studysetId ? this.flashcardsStoreFacade.flashcardByIdUnfiltered(studysetId, id) : of(undefined),
      ),
    ),
  );
  /**
   * The card may still be undefined when it is handed to the service. A change of the card, of the
   * subject tags or of the flag computes the tags again.
   */
  protected readonly flashcardTags = computed(() =>
    this.flashcardTagsService.getFlashcardTags(this.flashcard(), this.subjectTags(), {
      onlySelfApplied: this.onlyShowSelfAppliedTags(),
    }),
  );
  /**
   * Without a card the conversion gets an empty string instead of failing.
   */
  protected readonly name = computed(() => htmlToText(this.flashcard()?.questionFlashcardEntry.text ?? ''));
  protected readonly isStudysetOwnedByUser = computed(() => isOwnStudyset(this.studyset()));
  /**
   * Compares with the user id as it was when the component was created. Without a card the creator
   * is undefined, which does not match a user id that is set.
   */
  protected readonly isSelectable = computed(() => this.flashcard()?.creator === this.userId);
  /** From a device they may come without it. */
  protected readonly originalStudysetIsDeleted = computed(
    () => !this.flashcard()?.originalStudysetId && !this.isOffline(),
  );

  /**
   * A card without an original studyset has nowhere to go, so the call does nothing.
   */
  protected openOriginalStudyset({ originalStudysetId }: Flashcard): void {
    if (originalStudysetId)
      void this.navigationService.navigateForwardToStudyset(originalStudysetId, 'linked_flashcard');
  }
  /**
   * Combines the document of the card with the studyset of this item, not with the original
   * studyset of the card.
   */
  protected openDocument({ slidesetId }: Flashcard): void {
    if (slidesetId) void this.navigationService.navigateToDocumentViewer(this.studysetId(), slidesetId);
  }
}
