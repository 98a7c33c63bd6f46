/*
 * Offers a few context menu actions for a found card and carries out the chosen one. Going to the
 * studyset is a plain navigation. The other choices first fetch the studyset the card comes from,
 * since the shared action service needs it whole and the card has only its id. The outputs let the
 * parent track the choice.
 */
import { Component, inject, input, output } from '@angular/core';
import { switchMap } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { FlashcardStudysetCountsComponent } from '@/features/search/public/flashcard-studyset-counts.component';
import { Flashcard } from '@/models/flashcard';
import { NavigationService } from '@/session/navigation.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { FlashcardActionsService } from '../public/flashcard-actions/flashcard-actions.service';
import {
  FlashcardContextMenuOptions,
  FlashcardContextMenuSelection,
} from '../public/flashcard-actions/flashcard-context-menu-options';

const { ADD, GO_TO_STUDYSET, REPORT } = FlashcardContextMenuSelection;
/**
 * The order is that of the shared menu options, not that of the array here. The cast lets includes
 * accept keys outside these three.
 */
const FlashcardDetailsActionOptions = FlashcardContextMenuOptions.filter(({ key }) =>
  ([GO_TO_STUDYSET, ADD, REPORT] as readonly string[]).includes(key),
);

/** What can be done with a card of somebody else that was found. */
@Component({
  selector: 'app-flashcard-details-actions',
  imports: [FlashcardStudysetCountsComponent, TranslatePipe],
  templateUrl: './flashcard-details-actions.component.html',
  styleUrl: './flashcard-details-actions.component.css',
})
export class FlashcardDetailsActionsComponent {
  readonly flashcard = input.required<Flashcard>();
  /** With the number of cards. */
  readonly addToMySetClicked = output<number>();
  readonly goToSetClicked = output();

  private readonly flashcardActionsService = inject(FlashcardActionsService);
  private readonly loadingService = inject(LoadingService);
  private readonly navigationService = inject(NavigationService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly utilsService = inject(UtilsService);

  protected readonly FlashcardContextMenuSelection = FlashcardContextMenuSelection;
  protected readonly options = FlashcardDetailsActionOptions;

  protected choose(selection: FlashcardContextMenuSelection): void {
    const flashcard = this.flashcard();
    const studysetId = flashcard.originalStudysetId;
    // A card without an original studyset has nowhere to go and nothing to be fetched, so no event
    // is emitted either.
    if (!studysetId) return;
    if (selection === GO_TO_STUDYSET) {
      // Emitted before the navigation, while the parent is still on screen.
      this.goToSetClicked.emit();
      void this.navigationService.navigateForwardToStudyset(studysetId, 'search');
      return;
    }
    // Reports the choice and not its success, as the studyset has not been fetched yet. The number
    // is 1 because a single card is added.
    if (selection === ADD) this.addToMySetClicked.emit(1);
    // The loading state covers the fetch alone, and the action starts in switchMap after it. A
    // failure of either one ends in the same alert.
    this.loadingService
      .whileLoading(() => this.studysetsService.getStudyset(studysetId, { shouldFetchOnline: true }))
      .pipe(
        switchMap((studyset) =>
          this.flashcardActionsService.handleContextMenuAction(studyset, flashcard, selection, {
            trackingProperties: { location: 'flashcards' },
          }),
        ),
      )
      .subscribe({ error: (error: unknown) => this.utilsService.alertAboutError(error) });
  }
}
