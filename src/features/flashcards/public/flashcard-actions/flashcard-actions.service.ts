/*
 * Shows the context menu of a card and carries out the chosen action, as two separate calls: the
 * caller takes the selection from showContextMenu and hands it to handleContextMenuAction.
 * Deleting and moving wait for success, then take the card out of the local data and fetch the
 * studyset again. Hiding and unhiding run in the background, so the caller gets its answer at
 * once. The service keeps no state of its own; the data service that holds the cards is looked up
 * by studyset id for each action.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { EventProperties } from '@/core/analytics/analytics-event';
import { ContentDestinationSelectionMode } from '@/core/analytics/tracking-source';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { ReportContentType } from '@/features/guidance/public/feedback.service';
import type { FlashcardDataService } from '@/features/learning/public/flashcard-data/flashcard-data.service';
import { FlashcardDataServiceDirectory } from '@/features/learning/public/flashcard-data/flashcard-data-service.directory';
import { SearchTrackingService } from '@/features/search/public/search-tracking.service';
import { FlashcardsDestinationSelectionModalService } from '@/features/studyset-creation/public/flashcards-destination-selection-modal.service';
import { CreateEditMode } from '@/models/create-edit-mode';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { FlashcardLocation } from '@/models/flashcard-filter-settings';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { SharedState } from '@/models/shared-state';
import { Studyset } from '@/models/studyset';
import { Tag } from '@/models/tag';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ContextMenuService } from '@/ui/overlays/context-menu/context-menu.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { ContentReportMenuService } from '../../content-report-menu/content-report-menu.service';
import { TagInputModalService } from '../flashcard-tags/tag-input-modal.service';
import { FlashcardContextMenuOptions, FlashcardContextMenuSelection } from './flashcard-context-menu-options';

/**
 * Says which action was handled, not that it had an effect: adding answers the same way whether or
 * not the user picked a studyset. Only unlinking sets the result.
 */
export interface FlashcardActionResult {
  readonly selection: FlashcardContextMenuSelection | undefined;
  /** The user's own copy of a card that was only linked. */
  readonly result?: Flashcard;
}

/**
 * All fields are optional, and each one matters to some selections only: the tags to TAG, the
 * rating to DELETE and MOVE, the event properties to ADD.
 */
export interface FlashcardActionOptions {
  /** The tags that the card can get. */
  readonly allParentTags?: readonly Tag[];
  /** The rating that the counts know, where that is not the card's own any more. */
  readonly previousState?: FeedbackState;
  /** For the event after the card was added to a studyset. */
  readonly trackingProperties?: EventProperties;
}

/** Offers what can be done with a card, and does it: on the server, in the store and on the device. */
@Injectable({ providedIn: 'root' })
export class FlashcardActionsService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly authStore = inject(AuthStore);
  private readonly contentReportMenuService = inject(ContentReportMenuService);
  private readonly contextMenuService = inject(ContextMenuService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly destinationSelectionModalService = inject(FlashcardsDestinationSelectionModalService);
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly flashcardsProxyService = inject(FlashcardsProxyService);
  private readonly flashcardsStoreFacade = inject(FlashcardsStoreFacade);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly searchTrackingService = inject(SearchTrackingService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly tagInputModalService = inject(TagInputModalService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  /** Answers with what was chosen and, where it has to be, confirmed. */
  async showContextMenu(
    flashcard: Flashcard,
    studyset: Studyset | undefined,
    location: FlashcardLocation,
  ): Promise<FlashcardContextMenuSelection | undefined> {
    // Read at the moment of the call, so that the ownership rules use the user who is signed in
    // now.
    const { userId } = this.authStore;
    // The options decide for themselves whether they fit; their order in the menu stays that of
    // the list, as filter keeps it.
    const selection = await this.contextMenuService.showContextMenu(
      FlashcardContextMenuOptions.filter(({ showOption }) => showOption({ studyset, flashcard, location, userId })),
    );
    // A menu that was closed without a choice sends no event.
    if (selection)
      this.analyticsService.trackEvent({
        action: 'flashcard_context_menu_click',
        properties: { selection, location, flashcardAiGenSource: flashcard.aiGeneratedSource },
      });
    return selection;
  }

  /** Answers with nothing when a deletion has failed, or the card was not moved after all. */
  async handleContextMenuAction(
    studyset: Studyset,
    flashcard: Flashcard,
    selection: FlashcardContextMenuSelection | undefined,
    { allParentTags, previousState = flashcard.state, trackingProperties }: FlashcardActionOptions = {},
  ): Promise<FlashcardActionResult | undefined> {
    // An undefined selection matches no case and ends in an object whose selection is undefined.
    // That differs from the plain undefined of a failed deletion or a move that did not happen.
    switch (selection) {
      case FlashcardContextMenuSelection.HIDE:
        // Deliberately not awaited: the update may stay without an answer for long, and the caller
        // should go on meanwhile.
        void this.changeState(studyset, flashcard, FeedbackState.HIDDEN);
        break;
      case FlashcardContextMenuSelection.UNHIDE:
        // The rating from before the card was hidden is not restored; it starts again as unrated.
        void this.changeState(studyset, flashcard, FeedbackState.UNRATED);
        break;
      case FlashcardContextMenuSelection.REPORT:
        this.report(studyset, flashcard);
        break;
      case FlashcardContextMenuSelection.DELETE:
        // Leaves before anything local is touched, so that the card stays in the list and in the
        // counts when the server still has it.
        if (!(await this.delete(studyset, flashcard, previousState))) return undefined;
        await this.afterRemoval(studyset, flashcard, previousState);
        break;
      case FlashcardContextMenuSelection.MOVE:
        // The dialog reports whether the move took place. A cancelled move must not reach
        // afterRemoval, which would take a card away that is still there.
        if (!(await this.move(studyset, flashcard))) return undefined;
        await this.afterRemoval(studyset, flashcard, previousState);
        break;
      case FlashcardContextMenuSelection.EDIT:
        // Stored before the navigation starts, under the same studyset id and with the same card
        // that the edit page is opened for.
        this.flashcardsStoreFacade.setFlashcard(studyset.id, flashcard);
        void this.navigationService.navigateToEditFlashcard(studyset.id, flashcard.id);
        break;
      case FlashcardContextMenuSelection.TAG:
        await this.showTagModal(studyset, flashcard, allParentTags);
        break;
      case FlashcardContextMenuSelection.ADD:
        await this.showAddStudysetSelectionModal(studyset, flashcard, trackingProperties);
        break;
      case FlashcardContextMenuSelection.UNLINK:
        // Returns straight away to add the copy. The result is undefined after a failure, so
        // callers must check it before they replace the linked card.
        return { selection, result: await this.unlink(studyset, flashcard) };
      case FlashcardContextMenuSelection.GO_TO_STUDYSET:
        // Without an original studyset nothing is opened, but the selection is still returned.
        if (flashcard.originalStudysetId)
          void this.navigationService.navigateForwardToStudyset(flashcard.originalStudysetId, 'search');
        break;
    }
    return { selection };
  }

  /** Answers when the dialog closes. */
  showTagModal(studyset: Studyset, flashcard: Flashcard, allParentTags: readonly Tag[] = []): Promise<void> {
    // Tags default to an empty list, both here and when handleContextMenuAction passes undefined
    // on.
    return this.tagInputModalService.showModal(studyset, flashcard, allParentTags, CreateEditMode.EDIT);
  }

  /** Answers when the dialog has closed. */
  async showAddStudysetSelectionModal(
    studyset: Studyset,
    flashcard: Flashcard,
    trackingProperties?: EventProperties,
  ): Promise<void> {
    // Uses the same dialog as a move, told apart by the mode alone. The card stays in its
    // studyset, so nothing is removed afterwards.
    const result = await this.showDestinations(studyset, flashcard, ContentDestinationSelectionMode.ADD);
    // Tracks only what was really added; a cancelled dialog leaves no event.
    if (result.wasMovedSuccessfully) this.searchTrackingService.trackAddToSetConfirmEvent(result, trackingProperties);
  }

  /** Shows at once. The rest takes its time. */
  private async changeState(studyset: Studyset, flashcard: Flashcard, state: FeedbackState): Promise<void> {
    // Without a data service for this studyset neither the update nor the fetch takes place.
    const dataService = this.getDataService(studyset);
    if (!dataService) return;
    // Null means that the stream completed without a value. The comparison has to be with null
    // exactly, since a successful update emits undefined, which a truthiness check would take for
    // a failure.
    const isSaved = (await firstValueOrNull(dataService.updateFlashcardState(studyset, flashcard, state))) !== null;
    // Otherwise it is sent later, and the studyset of the server lacks it
    if (isSaved) await this.fetchStudyset(studyset).catch((error: unknown) => this.loggerService.warn(error));
  }

  /**
   * Does not wait for the dialog. Since no caller gets the promise, its errors are caught and
   * logged here.
   */
  private report(studyset: Studyset, flashcard: Flashcard): void {
    this.contentReportMenuService
      .showModal({
        reportedContentId: flashcard.id,
        contentType: ReportContentType.FLASHCARD,
        studysetId: studyset.id,
        isPrivate: flashcard.sharedState === SharedState.PRIVATE,
      })
      .catch((error: unknown) => this.loggerService.error(error));
  }

  /**
   * Answers whether the server deleted the card and does not throw on failure, so the caller needs
   * only the boolean.
   */
  private async delete(studyset: Studyset, flashcard: Flashcard, previousState: FeedbackState): Promise<boolean> {
    // Builds the request from a copy with the rating that the counts know. A card now GOOD but
    // still counted as BAD is sent as BAD, and the card object itself stays unchanged.
    const counted = FlashcardSelectionInfo.fromFlashcard({ ...flashcard, state: previousState });
    try {
      await this.flashcardsProxyService.deleteFlashcard(studyset, counted);
    } catch (error) {
      this.loggerService.error(error);
      // Not awaited, so the answer does not depend on the user closing the alert.
      void this.customDialogService.showAlertMessage('ERROR.ERROR_FLASHCARD_DELETE');
      return false;
    }
    return true;
  }

  /**
   * Dialog and move are one step here: the promise settles when the destination dialog has given
   * its result.
   */
  private async move(studyset: Studyset, flashcard: Flashcard): Promise<boolean> {
    const result = await this.showDestinations(studyset, flashcard, ContentDestinationSelectionMode.MOVE);
    return result.wasMovedSuccessfully;
  }

  /**
   * Shared by deleting and moving, and called only once either has succeeded.
   */
  private async afterRemoval(studyset: Studyset, { id }: Flashcard, previousState: FeedbackState): Promise<void> {
    // Goes first, with the same rating as the request, so the local data no longer has the card
    // when the studyset is fetched. With no data service this step is skipped and the fetch still
    // happens.
    await this.getDataService(studyset)?.removeFlashcard(id, previousState);
    await this.fetchStudyset(studyset);
  }

  /**
   * Turns a linked card into the user's own copy. Each failure ends in undefined rather than an
   * exception.
   */
  private async unlink(studyset: Studyset, flashcard: Flashcard): Promise<Flashcard | undefined> {
    const dataService = this.getDataService(studyset);
    // Comes before the event, so an unlink that cannot start is not tracked.
    if (!dataService) return undefined;
    // Sent before the request, so it counts attempts, including those that fail.
    this.analyticsService.trackEvent({ action: 'flashcard_unlink' });
    try {
      // The work is handed over as a function, so that it starts under the control of the loading
      // service. A stream that completes without a card rejects here and ends in the catch block
      // like any other error.
      const copy = await firstValueFrom(
        this.loadingService.whileLoading(() => dataService.unlinkFlashcard(studyset, flashcard)),
      );
      void this.utilsService.showToastMessage(this.translationService.get('FLASHCARDS.UNLINK_AND_EDIT_SUCCESS'));
      return copy;
    } catch (error) {
      this.loggerService.error(error);
      // Shows the general error only if the offline handling did not take the error on, so that
      // the user does not get two messages for one failure.
      if (!this.utilsService.handlePotentialOfflineError(error)) this.showError('ERROR.ERROR_FLASHCARD_UNLINK');
      return undefined;
    }
  }

  /**
   * Takes a translation key, not a finished text.
   */
  private showError(textKey: string): void {
    void this.utilsService.showToastMessage(this.translationService.get(textKey), ToastType.ERROR);
  }

  /**
   * The dialog works on lists of cards, so the single card is wrapped in one. It must emit a
   * result before it completes, as firstValueFrom rejects on an empty stream.
   */
  private showDestinations(sourceStudyset: Studyset, flashcard: Flashcard, mode: ContentDestinationSelectionMode) {
    const selectionInfos = [FlashcardSelectionInfo.fromFlashcard(flashcard)];
    return firstValueFrom(this.destinationSelectionModalService.showModal({ sourceStudyset, selectionInfos, mode }));
  }

  /**
   * Can be undefined, so each caller has to deal with a studyset that has no data service.
   */
  private getDataService({ id }: Studyset): FlashcardDataService | undefined {
    return this.flashcardDataServiceDirectory.getDataServiceForStudysetId(id);
  }
  /**
   * The fetched value is not used here; the call is made for its effect. A stream that ends
   * without a value is accepted, but an error still reaches the caller.
   */
  private async fetchStudyset({ id }: Studyset): Promise<void> {
    await firstValueOrNull(this.studysetsService.getStudyset(id));
  }
}
