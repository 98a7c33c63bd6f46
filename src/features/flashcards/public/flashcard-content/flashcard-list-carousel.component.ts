/*
 * Shows a studyset's flashcards either as a short row or as a full list, and turns what the items
 * report into navigation, a context menu or the tag dialog. Ids come in from the parent, pass
 * through `shownIds` and reach the items, which look up their cards themselves. The items hand the
 * whole card back in their events, so the handlers need no lookup of their own. The `carousel`
 * flag decides the layout, the number of cards, the preview height and the tracking source
 * together.
 */
import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { FlashcardDataServiceDirectory } from '@/features/learning/public/flashcard-data/flashcard-data-service.directory';
import { CreateEditMode } from '@/models/create-edit-mode';
import { Flashcard } from '@/models/flashcard';
import { FlashcardLocation } from '@/models/flashcard-filter-settings';
import { Studyset } from '@/models/studyset';
import { Tag } from '@/models/tag';
import { NavigationService } from '@/session/navigation.service';
import { ListLayoutComponent } from '@/ui/widgets/list-layout/list-layout.component';
import { FlashcardActionsService } from '../flashcard-actions/flashcard-actions.service';
import { FlashcardContextMenuSelection } from '../flashcard-actions/flashcard-context-menu-options';
import { TagInputModalService } from '../flashcard-tags/tag-input-modal.service';
import { FlashcardListItemComponent } from './flashcard-list-item.component';

/**
 * Limits the row but not the list: of 25 ids the row shows the first 10, the list all 25.
 */
const MAX_CARDS_IN_ROW = 10;

/** Cards of a studyset in a row that is swiped sideways, or below each other. */
@Component({
  selector: 'app-flashcard-list-carousel',
  imports: [FlashcardListItemComponent, ListLayoutComponent],
  template: `
    <app-list-layout [carousel]="carousel()">
      @for (flashcardId of shownIds(); track flashcardId) {
        <app-flashcard-list-item
          [flashcardId]="flashcardId"
          [showOverflowRevealer]="!carousel()"
          [studyset]="studyset()"
          [subjectTags]="flashcardStudysetTags()"
          (addTagClicked)="onAddTagClicked($event)"
          (flashcardClicked)="onFlashcardClicked($event)"
          (moreClicked)="onMoreClicked($event)"
        />
      }
    </app-list-layout>
  `,
  styles: `
    :host {
      display: block;
      --flashcard-preview-max-height: 18.2rem;
      --list-layout-item-width: min(90%, 34rem);
    }
    :host(.carousel) {
      --flashcard-preview-max-height: 12.7rem;
    }
  `,
  host: { '[class.carousel]': 'carousel()' },
})
export class FlashcardListCarouselComponent {
  /**
   * Shown in the order given. The ids should be unique, because the template tracks its items by
   * them.
   */
  readonly flashcardIds = input<readonly number[]>([]);
  readonly flashcardStudysetTags = input<readonly Tag[]>([]);
  readonly studyset = input.required<Studyset>();
  /** The tags that the cards can get. */
  readonly allParentTags = input<readonly Tag[]>([]);
  /**
   * Through the transform a bare `carousel` attribute in a template counts as true.
   */
  readonly carousel = input(false, { transform: booleanAttribute });

  private readonly flashcardActionsService = inject(FlashcardActionsService);
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly tagInputModalService = inject(TagInputModalService);

  /**
   * `slice` copies, so the parent's array stays untouched, and a row with 3 ids simply keeps its
   * 3.
   */
  protected readonly shownIds = computed(() =>
    this.carousel() ? this.flashcardIds().slice(0, MAX_CARDS_IN_ROW) : this.flashcardIds(),
  );

  protected onFlashcardClicked({ id: flashcardId }: Flashcard): void {
    const trackingSource = this.carousel() ? 'studyset_flashcards_carousel' : 'studyset_flashcards_list';
    void this.navigationService.navigateToLearnFlashcards(this.studyset().id, { flashcardId, trackingSource });
  }

  /**
   * The inputs are read before the first `await`, so that the menu, the action and the reload work
   * on the same studyset even if the parent binds another one while the menu is open.
   */
  protected async onMoreClicked(flashcard: Flashcard): Promise<void> {
    const studyset = this.studyset();
    const allParentTags = this.allParentTags();
    const location = FlashcardLocation.CONSUMER_STUDYSET;
    try {
      const selection = await this.flashcardActionsService.showContextMenu(flashcard, studyset, location);
      const options = { allParentTags };
      // The result can be empty, and then nothing is reloaded.
      const done = await this.flashcardActionsService.handleContextMenuAction(studyset, flashcard, selection, options);
      // Nothing else tells the selection on the phone that a card has moved away
      if (done?.selection === FlashcardContextMenuSelection.MOVE)
        this.flashcardDataServiceDirectory.getDataServiceForStudysetId(studyset.id)?.forceReload().subscribe();
    } catch (error) {
      // A failure of the menu or of the action ends here, since the template does not wait for the
      // promise of this handler.
      this.loggerService.error(error);
    }
  }

  /**
   * Passes on `allParentTags`, the choice of tags, and not `flashcardStudysetTags`, which serve
   * the display in the items.
   */
  protected onAddTagClicked(flashcard: Flashcard): void {
    void this.tagInputModalService.showModal(this.studyset(), flashcard, this.allParentTags(), CreateEditMode.EDIT);
  }
}
