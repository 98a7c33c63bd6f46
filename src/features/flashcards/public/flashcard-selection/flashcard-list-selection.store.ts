/*
 * Holds which cards of a studyset are selected and carries out bulk work on them. The page has to
 * set the studyset first, since selecting all, deleting and sharing do nothing without it. These
 * three run through one helper that shows the loading state, logs errors and tells the user. After
 * a successful change edit mode ends, which also empties the selection, and the affected data is
 * fetched again. Moving is left to a modal, and its result is handled here.
 */
import { Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { filter, firstValueFrom } from 'rxjs';
import { ContentDestinationSelectionMode } from '@/core/analytics/tracking-source';
import { MessageService } from '@/core/bus/message.service';
import {
  ComponentStoreDevToolsService,
  ComponentStoreName,
} from '@/core/component-store/component-store-dev-tools.service';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { NetworkService } from '@/core/platform/network.service';
import { pluck } from '@/core/util/functions';
import { firstValueOrNull, orElse } from '@/core/util/stream-operators';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { FlashcardDataService } from '@/features/learning/public/flashcard-data/flashcard-data.service';
import { FlashcardsDestinationSelectionModalService } from '@/features/studyset-creation/public/flashcards-destination-selection-modal.service';
import { Flashcard } from '@/models/flashcard';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { SharedState } from '@/models/shared-state';
import { Studyset } from '@/models/studyset';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { ToastType, UtilsService } from '@/ui/overlays/utils.service';

/**
 * The flashcards of a studyset that the user has selected, and what is done with all of them at once. It belongs to the
 * page: deleting the last card takes away the list while the work is still under way.
 */
@Injectable()
export class FlashcardListSelectionStore {
  private readonly destinationSelectionModalService = inject(FlashcardsDestinationSelectionModalService);
  private readonly flashcardDataService = inject(FlashcardDataService);
  private readonly flashcardsProxyService = inject(FlashcardsProxyService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly networkService = inject(NetworkService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  readonly studyset = signal<Studyset | undefined>(undefined);
  private readonly editMode = signal(false);
  private readonly selection = signal<readonly FlashcardSelectionInfo[]>([]);
  readonly isEditMode = this.editMode.asReadonly();
  /** In the order in which they were selected. They need not be loaded. */
  readonly selectionInfos = this.selection.asReadonly();
  /**
   * A set for quick lookups by id, derived anew whenever the selection changes.
   */
  readonly selectedIds = computed(() => new Set(this.selection().map(pluck('flashcardId'))));

  constructor() {
    // Joins both signals into one object, so that the dev tools get edit mode and selection
    // together.
    const state = computed(() => ({ isEditMode: this.editMode(), selectionInfos: this.selection() }));
    inject(ComponentStoreDevToolsService).linkComponentStoreToGlobalState(
      toObservable(state),
      ComponentStoreName.FLASHCARD_LIST,
    );
    // To a studyset that was created for them
    inject(MessageService)
      .onFlashcardsMoved()
      .pipe(
        filter(({ studysetId }) => studysetId === this.studyset()?.id),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.setEditMode(false));
  }

  setStudyset(studyset: Studyset): void {
    this.studyset.set(studyset);
  }
  setEditMode(isEditMode: boolean): void {
    this.editMode.set(isEditMode);
    // Leaving edit mode drops the selection, so the next time starts with none. Methods that still
    // need the selected cards must read them before this.
    if (!isEditMode) this.selection.set([]);
  }

  /** Selects the card, or no longer. */
  updateFlashcardSelection(flashcard: Flashcard): void {
    // Works as a switch: with cards 4 and 7 selected, a call for 4 leaves 7, and another call for
    // 4 gives 7, 4. The list is replaced rather than changed, since signals notice a new
    // reference.
    this.selection.update((infos) =>
      this.selectedIds().has(flashcard.id)
        ? infos.filter(({ flashcardId }) => flashcardId !== flashcard.id)
        : [...infos, FlashcardSelectionInfo.fromFlashcard(flashcard)],
    );
  }

  /** All of the user's cards that match the filter, and no others. */
  async selectAll(): Promise<void> {
    await this.work(
      async (studyset) => {
        // Takes the current filter once; later changes of it do not alter the selection.
        const settings = await firstValueFrom(this.flashcardDataService.filterSettings$);
        // Replaces the selection instead of adding to it, so cards picked before that do not match
        // the filter drop out.
        this.selection.set(await this.flashcardsProxyService.getSelectionInfosForOwnFlashcards(studyset, settings));
      },
      () => this.showError('ERROR.ERROR_GENERIC'),
    );
  }

  async deleteSelected(): Promise<void> {
    // Kept here because `setEditMode(false)` empties the selection, while the feedback states and
    // the count in the message are needed after it.
    const selected = this.selection();
    await this.work(
      async (studyset) => {
        // Everything below waits for this. If it fails, edit mode and selection stay, and the user
        // can try again.
        await this.flashcardsProxyService.bulkDelete(studyset, selected);
        this.setEditMode(false);
        // Passes on the feedback state of each deleted card, one entry per card.
        this.flashcardDataService.onFlashcardsDeleted(selected.map(pluck('feedbackState')));
        this.refetchStudyset();
        this.fetchFirstPage();
        const text = this.translationService.get('FLASHCARDS.DELETED_MESSAGE', { count: selected.length });
        void this.utilsService.showToastMessage(text);
      },
      () => this.showError('ERROR.ERROR_BULK_DELETE'),
    );
  }

  async shareSelected(sharedState: SharedState): Promise<void> {
    // The ids are fixed before the work starts, so a later change of the selection does not affect
    // the request.
    const ids = this.selection().map(pluck('flashcardId'));
    await this.work(
      async (studyset) => {
        await this.flashcardsProxyService.bulkShare(studyset, ids, sharedState);
        this.setEditMode(false);
        this.fetchFirstPage();
      },
      (error) => {
        // The general message appears only if the error was not already handled as an offline one.
        if (!this.utilsService.handlePotentialOfflineError(error)) this.showError('ERROR.ERROR_BULK_SHARE');
      },
    );
  }

  async moveSelected(): Promise<void> {
    // Waits for the modal's first answer. This does not go through `work()`, so an error here
    // reaches the caller.
    const { wasMovedSuccessfully } = await firstValueFrom(
      this.destinationSelectionModalService.showModal({
        sourceStudyset: this.studyset(),
        selectionInfos: this.selection(),
        mode: ContentDestinationSelectionMode.MOVE,
      }),
    );
    // Without a successful move nothing changes, and the cards stay selected.
    if (wasMovedSuccessfully) this.onMoved();
  }

  /** For cards that have gone to another studyset. */
  onMoved(): void {
    // The cards are no longer in this studyset, so the selection must go before its data is loaded
    // again.
    this.setEditMode(false);
    this.refetchStudyset();
    this.flashcardDataService.forceReload().subscribe();
  }

  /**
   * Runs one piece of bulk work on the current studyset. Errors caught here are logged and told to
   * the user but not thrown again, so callers cannot tell from the promise whether the work
   * succeeded.
   */
  private async work(
    work: (studyset: Studyset) => Promise<void>,
    tellFailure: (error: unknown) => void,
  ): Promise<void> {
    // Read once, so the whole work deals with the same studyset even if another one is set
    // meanwhile.
    const studyset = this.studyset();
    if (!studyset) return;
    try {
      await firstValueOrNull(this.loadingService.whileLoading(() => work(studyset)));
    } catch (error) {
      this.loggerService.error(error);
      tellFailure(error);
    }
  }
  private showError(textKey: string): void {
    void this.utilsService.showToastMessage(this.translationService.get(textKey), ToastType.ERROR);
  }

  /**
   * Not awaited: the loading state of `work()` does not wait for the page of cards.
   */
  private fetchFirstPage(): void {
    this.flashcardDataService.fetchNextFlashcards({ pageNumber: 1 }).subscribe();
  }
  private refetchStudyset(): void {
    const studyset = this.studyset();
    // Skipped without a connection or a studyset. The result is not used here.
    if (studyset && this.networkService.isConnected())
      this.studysetsService.refetchStudyset(studyset.id).pipe(orElse<unknown>(undefined)).subscribe();
  }
}
