/*
 * Turns the status of a slideset in the store into waiting, a notice or an offer to delete.
 * Subscribers to the same id share one stream, which drops its current work when the status
 * changes and ends when the last of them leaves. What has been said is kept for the life of the
 * service, so showing the document again does not repeat it.
 */
import { Injectable, inject } from '@angular/core';
import {
  EMPTY,
  Observable,
  defer,
  distinctUntilChanged,
  finalize,
  ignoreElements,
  merge,
  retry,
  share,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { SlidesetsService } from '@/data/api/slidesets/slidesets.service';
import { SlidesetsStoreFacade } from '@/data/store/slidesets/slidesets-store.facade';
import { Slideset, SlidesetStatus } from '@/models/slideset';
import { Studyset } from '@/models/studyset';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { DocumentContextActionsService } from './document-context-actions.service';

// In milliseconds.
const LONG_CONVERSION = 10_000;
const PAUSE_AFTER_FAILURE = 5000;

/** Waits for documents that the server converts, and says once what went wrong, however many cards show one. */
@Injectable({ providedIn: 'root' })
export class SlidesetStatusService {
  private readonly customDialogService = inject(CustomDialogService);
  private readonly documentContextActionsService = inject(DocumentContextActionsService);
  private readonly slidesetsService = inject(SlidesetsService);
  private readonly slidesetsStoreFacade = inject(SlidesetsStoreFacade);
  private readonly translationService = inject(TranslationService);

  /**
   * By slideset id. An entry goes when its stream ends or loses its last subscriber.
   */
  private readonly followed = new Map<number, Observable<never>>();
  private readonly told = new Set<string>();
  /** One question after the other. */
  private questions = Promise.resolve();

  /** For as long as somebody shows the document. Never emits. */
  follow(studyset: Studyset, slidesetId: number): Observable<never> {
    // The map is read on subscribing, not on calling, so nobody gets a stream that has ended
    // meanwhile. Comparing the status alone keeps a rename from restarting the wait.
    return defer(() => {
      const followed$ =
        this.followed.get(slidesetId) ??
        this.slidesetsStoreFacade.slidesetById(slidesetId).pipe(
          distinctUntilChanged((a, b) => a.status === b.status),
          switchMap((slideset) => this.onStatus(studyset, slideset)),
          finalize(() => this.followed.delete(slidesetId)),
          share(),
        );
      // Stored before defer subscribes, so that a stream which ends at once still finds its entry
      // to remove.
      this.followed.set(slidesetId, followed$);
      return followed$;
    });
  }

  private onStatus(studyset: Studyset, slideset: Slideset): Observable<never> {
    const { id, status } = slideset;
    if (status === SlidesetStatus.CONVERTING) {
      // A failed fetch is repeated after five seconds, without limit, until the status changes or
      // nobody follows any more.
      const converted$ = this.slidesetsService
        .fetchSlidesetUntilConverted(studyset.id, id)
        .pipe(retry({ delay: PAUSE_AFTER_FAILURE }));
      // Leaving before the ten seconds are over cancels the notice, and coming back starts them
      // anew.
      const patience$ = timer(LONG_CONVERSION).pipe(tap(() => this.askForPatience(slideset)));
      return merge(converted$, isOwnStudyset(studyset) ? patience$ : EMPTY).pipe(ignoreElements());
    }
    if (status === SlidesetStatus.ERROR_WITH_UPLOAD) this.offerDeletion(studyset, slideset, 'SLIDESET.UPLOAD_ERROR');
    if (status === SlidesetStatus.ERROR_WITH_CONVERSION)
      this.offerDeletion(studyset, slideset, 'SLIDESET.CONVERSION_ERROR');
    // Ends only the work for this status; the store is still listened to.
    return EMPTY;
  }

  private askForPatience({ id, name: documentName }: Slideset): void {
    if (this.isFirstTime(`${id} takes long`))
      void this.customDialogService.showAlert({
        text: this.translationService.get('SLIDESET.LONGER_CONVERSION', { documentName }),
      });
  }

  private offerDeletion(studyset: Studyset, slideset: Slideset, textKey: string): void {
    // Ownership is checked first, so a question that was never shown is not marked as told.
    if (!isOwnStudyset(studyset) || !this.isFirstTime(`${slideset.id} ${textKey}`)) return;
    this.questions = this.questions.then(() =>
      this.documentContextActionsService.confirmDeletion(studyset, slideset, textKey),
    );
  }

  /**
   * Asks and marks in one step: the same message gives true, then false.
   */
  private isFirstTime(message: string): boolean {
    const isNew = !this.told.has(message);
    this.told.add(message);
    return isNew;
  }
}
