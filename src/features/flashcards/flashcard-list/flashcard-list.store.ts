/*
 * Keeps the state of the list in signals and exchanges filter settings with the shared data
 * service. Changes go out through one method and come back through the settings stream; pages and
 * loading states arrive on two further streams. Requests are therefore only started here, and what
 * they bring is handled in onPage and onLoading. Typed text takes the same way once it has rested.
 */
import { DestroyRef, Injectable, computed, inject, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Subscription, combineLatest, debounceTime, distinctUntilChanged, filter, finalize } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { isRefused } from '@/core/http/is-refused';
import { FlashcardDataService, FlashcardPage } from '@/features/learning/public/flashcard-data/flashcard-data.service';
import { FlashcardsLoading } from '@/features/learning/public/flashcard-data/flashcards-loading';
import {
  DefaultOrderModeByLocation,
  FlashcardFilterSettings,
  FlashcardLocation,
  getDefaultFilterSettings,
} from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { FlashcardListSelectionStore } from '../public/flashcard-selection/flashcard-list-selection.store';

/** In milliseconds. */
const TYPING_PAUSE = 500;
/** Only for practice. */
const PracticeOrders: readonly FlashcardOrderMode[] = [FlashcardOrderMode.SMART, FlashcardOrderMode.RANDOM];

/**
 * Which cards the list shows. The data service of the studyset chooses them, and practice shares it: filter, search and
 * order travel between the two.
 */
@Injectable()
export class FlashcardListStore {
  private readonly customDialogService = inject(CustomDialogService);
  private readonly flashcardDataService = inject(FlashcardDataService);
  private readonly selectionStore = inject(FlashcardListSelectionStore);
  private readonly utilsService = inject(UtilsService);

  /**
   * The settings stream must emit on subscription, otherwise requireSync throws while the store is
   * being created.
   */
  readonly filterSettings = toSignal(this.flashcardDataService.filterSettings$, { requireSync: true });
  private readonly appliedSearchText = computed(() => this.filterSettings().searchString ?? '');
  /** As typed. Whoever else changes the search changes it, too, but not what has just been typed. */
  readonly searchText = linkedSignal<string, string>({
    source: this.appliedSearchText,
    // Text that differs from the search applied before counts as just typed. If 'ab' gets applied
    // while the field already says 'abc', 'abc' stays. If field and search both say 'ab' and the
    // search is emptied elsewhere, the field is emptied too.
    computation: (applied, previous) => (previous && previous.value !== previous.source ? previous.value : applied),
  });
  readonly isSearching = signal(false);

  readonly flashcardIds = signal<readonly number[]>([]);
  /** The first page is on its way. */
  readonly isLoading = signal(true);
  readonly isLoadingMore = signal(false);
  readonly hasMore = signal(false);
  readonly hasFailed = signal(false);
  /** The last that has arrived. */
  private pageNumber = 1;
  private nextPage?: Subscription;

  constructor() {
    // The shared settings may come from another screen, so the list starts by replacing them with
    // its own defaults.
    this.changeSettings(getDefaultFilterSettings(FlashcardLocation.LIST));
    this.flashcardDataService.loading$.pipe(takeUntilDestroyed()).subscribe((loading) => this.onLoading(loading));
    this.flashcardDataService.flashcards$.pipe(takeUntilDestroyed()).subscribe((page) => this.onPage(page));
    toObservable(this.searchText)
      .pipe(debounceTime(TYPING_PAUSE), takeUntilDestroyed())
      .subscribe((searchString) => {
        // Compared with the applied search and not with the text before. Going from 'ab' to 'abc'
        // and back within the pause asks for nothing, while 'ab' is searched again after somebody
        // has cleared it.
        if (searchString === this.appliedSearchText()) return;
        this.isSearching.set(true);
        this.changeSettings({ ...this.filterSettings(), searchString });
      });
    // Reacts both when the fallback becomes allowed and when settings change while it is. Settings
    // are compared by identity, so the same object is not handled twice in a row.
    combineLatest([
      inject(MessageService).onAllowFlashcardOrderFallbackToChronological(),
      this.flashcardDataService.filterSettings$,
    ])
      .pipe(
        filter(([isAllowed]) => isAllowed),
        distinctUntilChanged(([, previous], [, settings]) => previous === settings),
        takeUntilDestroyed(),
      )
      .subscribe(([, settings]) => this.leavePracticeOrder(settings));
    // Neither search nor tags shall reach the next screen that shows these cards
    inject(DestroyRef).onDestroy(() =>
      this.flashcardDataService.onFlashcardFilterChanged(
        { ...this.filterSettings(), searchString: '', filterTagIds: undefined },
        { shouldResetFlashcards: true },
      ),
    );
  }

  changeSettings(settings: FlashcardFilterSettings): void {
    this.flashcardDataService.onFlashcardFilterChanged(settings);
  }
  resetSettings(): void {
    // Has to happen here, because text not yet applied would outlive a change of the settings.
    this.searchText.set('');
    this.changeSettings(getDefaultFilterSettings(FlashcardLocation.LIST));
  }

  loadMore(): void {
    // The others need what the first brings along
    if (this.hasFailed() && this.pageNumber === 1) return this.reload();
    // The page number moves only when a page arrives, so a second call in the meantime would ask
    // for the same page again.
    if (this.isLoadingMore()) return;
    this.hasFailed.set(false);
    this.isLoadingMore.set(true);
    // The subscription is kept so that an error can end it. The finalize step frees the way for
    // the next call on success, failure and cancellation alike.
    this.nextPage = this.flashcardDataService
      .fetchNextFlashcards({ pageNumber: this.pageNumber + 1, isSubsequentCall: true, appendChunk: true })
      .pipe(finalize(() => this.isLoadingMore.set(false)))
      .subscribe();
  }
  loadFirstPage(): void {
    this.flashcardDataService.fetchNextFlashcards({ pageNumber: 1 }).subscribe();
  }

  private reload(): void {
    this.hasFailed.set(false);
    this.flashcardDataService.forceReload().subscribe();
  }

  private onLoading({ loading, error, reset }: FlashcardsLoading): void {
    if (reset) this.pageNumber = 1;
    // Follows each loading state, so one without an error also clears an earlier failure.
    this.hasFailed.set(!!error);
    if (error) {
      // Unsubscribing runs finalize, which sets isLoadingMore back. Otherwise a request still open
      // after the error would block every further loadMore.
      this.nextPage?.unsubscribe();
      this.isSearching.set(false);
      // A studyset that is gone takes its page with it
      if (!isRefused(error) && !this.utilsService.handlePotentialOfflineError(error))
        void this.customDialogService.showAlertMessage('ERROR.ERROR_FLASHCARDS_GET', undefined, { givesWay: true });
    }
    if (!loading) this.isLoading.set(false);
    else if (reset || !this.flashcardIds().length) this.isLoading.set(true);
  }

  private onPage({ flashcardIds, totalCount, pageNumber = 1 }: FlashcardPage): void {
    this.pageNumber = pageNumber;
    // The ids replace the list and are not appended here, so a page has to bring those before it
    // along.
    this.flashcardIds.set(flashcardIds);
    // 2 ids of 9 mean that there is more, 9 of 9 do not. An empty page ends the list whatever the
    // total says, or it would be asked for again without end.
    this.hasMore.set(flashcardIds.length > 0 && flashcardIds.length < totalCount);
    this.isSearching.set(false);
  }

  /** A studyset with an order of its own would put that back, again and again. */
  private leavePracticeOrder(settings: FlashcardFilterSettings): void {
    if (!PracticeOrders.includes(settings.orderMode) || this.selectionStore.studyset()?.fixedFlashcardOrder) return;
    // The new settings come back through the stream, but with the list's order they no longer pass
    // the check above.
    this.changeSettings({ ...settings, orderMode: DefaultOrderModeByLocation[FlashcardLocation.LIST] });
  }
}
