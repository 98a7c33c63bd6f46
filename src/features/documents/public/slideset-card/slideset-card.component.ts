/*
 * Shows one document of a studyset, looked up in the store by its id, and follows its status and
 * upload as long as the card exists. The inputs feed computed signals and, in the constructor, two
 * streams that are merged into one subscription. The signals decide what a tap does: it opens the
 * document, offers to delete one whose file never arrived, or does nothing while the document is
 * processed. Menu, sharing and reporting are handed to the actions service.
 */
import { Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, delay, filter, map, merge, switchMap, tap } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SlidesetTransferService } from '@/data/api/slidesets/slideset-transfer.service';
import { SlidesetsStoreFacade } from '@/data/store/slidesets/slidesets-store.facade';
import {
  DeferredTutorialAction,
  DeferredTutorialBaseService,
} from '@/features/guidance/public/deferred-tutorial.service';
import { Slideset, SlidesetStatus, getSlidesetThumbnailFallback, isSlidesetInProgress } from '@/models/slideset';
import { Studyset } from '@/models/studyset';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ShareSelectionComponent } from '@/ui/widgets/share-selection/share-selection.component';
import { DocumentContextActionsService } from '../../slideset-actions/document-context-actions.service';
import { SlidesetStatusService } from '../../slideset-actions/slideset-status.service';
import { FileUploadStatusComponent } from './file-upload-status.component';
import { SlidesetThumbnailComponent } from './slideset-thumbnail.component';

/** In milliseconds, until the control that a hint explains has taken the place of the progress. */
const HINT_DELAY = 500;

/** One document in a list. */
@Component({
  selector: 'app-slideset-card',
  imports: [
    FileUploadStatusComponent,
    IconButtonComponent,
    ShareSelectionComponent,
    SlidesetThumbnailComponent,
    TranslatePipe,
  ],
  templateUrl: './slideset-card.component.html',
  styleUrl: './slideset-card.component.css',
  host: { class: 'paper-card', 'data-cy': 'slideset-card' },
})
export class SlidesetCardComponent {
  readonly slidesetId = input.required<number>();
  readonly studyset = input.required<Studyset>();
  /** Its place in the list. */
  readonly index = input(0);
  /** What can be done with it, besides opening it. */
  readonly shouldShowDetails = input(true, { transform: booleanAttribute });
  readonly slidesetClick = output<Slideset>();

  private readonly documentContextActionsService = inject(DocumentContextActionsService);
  private readonly slidesetTransferService = inject(SlidesetTransferService);
  private readonly slidesetsStoreFacade = inject(SlidesetsStoreFacade);

  /**
   * Shared by the store lookup below and the status stream in the constructor.
   */
  private readonly slidesetId$ = toObservable(this.slidesetId);
  /**
   * On a new id, switchMap leaves the stream of the former document, so a late value of that one
   * cannot replace the new one. Undefined until the store has given a value.
   */
  protected readonly slideset = toSignal(
    this.slidesetId$.pipe(switchMap((id) => this.slidesetsStoreFacade.slidesetById(id))),
  );
  /**
   * Counts as online until the first connection info arrives, so the thumbnail is not held back
   * for want of an answer.
   */
  protected readonly isOffline = toSignal(
    inject(AppStoreFacade).connectionInfo$.pipe(map(({ isConnected }) => !isConnected)),
    { initialValue: false },
  );
  /**
   * Events of other documents are filtered out by id. An event with progress 40 gives 40; the one
   * that carries a `result` gives undefined again, so no number is left after the upload.
   */
  protected readonly fileUploadProgress = toSignal(
    this.slidesetTransferService.fileUploadProgress$.pipe(
      filter(({ slidesetId }) => slidesetId === this.slidesetId()),
      map(({ fileUploadEvent }) => ('result' in fileUploadEvent ? undefined : fileUploadEvent.progress)),
    ),
  );

  protected readonly isOwnStudyset = computed(() => isOwnStudyset(this.studyset()));
  protected readonly isConverting = computed(() => this.slideset()?.status === SlidesetStatus.CONVERTING);
  /** Its file will not come any more: the app was closed while it was sent. */
  protected readonly isStranded = computed(() => {
    // The status alone is not enough, as a file that is being sent at this moment can have it too;
    // hence the question to the transfer service.
    const slideset = this.slideset();
    return (
      slideset?.status === SlidesetStatus.WAITING_FOR_UPLOAD && !this.slidesetTransferService.isUploading(slideset.id)
    );
  });
  /**
   * False as well while the store has given no document.
   */
  protected readonly isProcessing = computed(() => {
    const slideset = this.slideset();
    return !!slideset && isSlidesetInProgress(slideset);
  });
  /**
   * Left out when offline even if the document has one, so that the fallback can take its place.
   */
  protected readonly thumbnail = computed(() => (this.isOffline() ? undefined : this.slideset()?.thumbnail));
  /**
   * Chosen by the place in the list and not by the document, so it can change when the list is
   * sorted anew.
   */
  protected readonly fallback = computed(() => getSlidesetThumbnailFallback(this.index()));

  constructor() {
    const slidesetStatusService = inject(SlidesetStatusService);
    const deferredTutorialService = inject(DeferredTutorialBaseService);
    // A change of either input ends the following of the former pair and starts it for the new
    // one.
    const status$ = combineLatest([toObservable(this.studyset), this.slidesetId$]).pipe(
      switchMap(([studyset, id]) => slidesetStatusService.follow(studyset, id)),
    );
    // Reacts only to the event with a `result`. The id is compared when the event arrives, before
    // the delay.
    const uploaded$ = this.slidesetTransferService.fileUploadProgress$.pipe(
      filter(({ slidesetId, fileUploadEvent }) => slidesetId === this.slidesetId() && 'result' in fileUploadEvent),
      delay(HINT_DELAY),
      tap(() => deferredTutorialService.onActionsExecutable([DeferredTutorialAction.SHARE_DOCUMENT])),
    );
    // The values are not used: the work happens inside follow() and tap(), and needs this
    // subscription to run. takeUntilDestroyed() without an argument relies on the injection
    // context of the constructor.
    merge(status$, uploaded$).pipe(takeUntilDestroyed()).subscribe();
  }

  /**
   * The stranded case comes first, because a document that waits for its file may also count as in
   * progress, and then the tap would do nothing.
   */
  protected open(slideset: Slideset): void {
    if (this.isStranded() && this.isOwnStudyset())
      void this.documentContextActionsService.confirmDeletion(this.studyset(), slideset, 'SLIDESET.UPLOAD_ERROR');
    else if (!this.isProcessing()) this.slidesetClick.emit(slideset);
  }
  /**
   * The full menu is for the owner; with a document of somebody else, reporting is what remains.
   */
  protected showMenu(slideset: Slideset): void {
    if (this.isOwnStudyset()) void this.documentContextActionsService.showContextMenu(this.studyset(), slideset);
    else void this.documentContextActionsService.reportSlideset(this.studyset(), slideset);
  }
  protected share(slideset: Slideset): void {
    void this.documentContextActionsService.shareSlideset(this.studyset(), slideset);
  }
}
