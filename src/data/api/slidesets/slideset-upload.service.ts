/*
 * Registers files with the server as new documents, has them sent and tells the user when
 * registering fails. New files go through register, which examines the file, has the document
 * created and passes it to onRegistered; that puts it into the store and starts the transfer
 * without waiting. An emitted document is therefore known to the server, but its file may still be
 * on the way. After a restart, resumeUploads repeats the kept transfer and registers the file anew
 * only if that fails. The loading cover and failure dialog are added around register, so resuming
 * shows neither.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import {
  Observable,
  catchError,
  defer,
  finalize,
  firstValueFrom,
  forkJoin,
  from,
  map,
  of,
  switchMap,
  tap,
  throwError,
} from 'rxjs';
import { AnalyticsBaseService } from '@/core/analytics/analytics-base.service';
import { EventProperties } from '@/core/analytics/analytics-event';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { CreateOnceService } from '@/core/http/create-once.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { CounterKey, CounterService } from '@/core/storage/counter.service';
import { Slideset, SlidesetStatus } from '@/models/slideset';
import { Studyset } from '@/models/studyset';
import { DialogSimpleService } from '@/ui/kit/dialog/dialog-simple.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { SlidesetAddresses } from './slideset-addresses';
import { SlidesetUploadInfo, getSlidesetUploadInfo, isReadableFile } from './slideset-file';
import { SlidesetTransfer, SlidesetTransferService, SlidesetUpload } from './slideset-transfer.service';
import { SlidesetsService } from './slidesets.service';

/** What the server answers when the studyset has this very file. */
const DUPLICATE = '7';

interface UploadOptions extends SlidesetUpload {
  /** Covers the app until the server knows of the document; true unless set. */
  readonly showLoading?: boolean;
}

/** Brings new documents to the server: it is told of each, and then a storage gets the file. */
@Injectable({ providedIn: 'root' })
export class SlidesetUploadService {
  private readonly analyticsService = inject(AnalyticsBaseService);
  private readonly authStore = inject(AuthStore);
  private readonly counterService = inject(CounterService);
  private readonly createOnceService = inject(CreateOnceService);
  private readonly dialogSimpleService = inject(DialogSimpleService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly slidesetAddresses = inject(SlidesetAddresses);
  private readonly slidesetsService = inject(SlidesetsService);
  private readonly slidesetTransferService = inject(SlidesetTransferService);
  private readonly translationService = inject(TranslationService);

  /**
   * Emits the document as soon as the server knows of it. The file follows, whatever screen is open by then. Fails when
   * the user has been told.
   */
  uploadSlideset({ showLoading = true, ...upload }: UploadOptions): Observable<Slideset> {
    const created$ = this.register(upload);
    return (showLoading ? this.whileUploading(created$) : created$).pipe(
      catchError((error: unknown) => this.tellOfFailure(error)),
    );
  }

  /**
   * The cover stays until the polling ends. When the server takes too long, this completes without
   * emitting. The emitted document may also be one that failed, so callers have to look at its
   * status.
   */
  uploadSlidesetAndWaitForConversion(
    studysetId: number,
    file: File,
    trackingProperties: EventProperties,
  ): Observable<Slideset> {
    return this.whileUploading(
      this.register({ studysetId, file, trackingProperties }).pipe(
        switchMap(({ id }) => this.slidesetsService.fetchSlidesetUntilConverted(studysetId, id)),
      ),
    ).pipe(catchError((error: unknown) => this.tellOfFailure(error)));
  }

  uploadFilesInBackground(
    files: readonly (File | undefined)[],
    { id: studysetId }: Pick<Studyset, 'id'>,
    trackingProperties: EventProperties,
  ): void {
    const uploads = files
      .filter((file) => file !== undefined)
      .map((file) => this.uploadSlideset({ studysetId, file, trackingProperties, showLoading: false }))
      // One that fails does not end the others
      .map((upload$) => upload$.pipe(catchError(() => of(undefined))));
    // One cover spans all uploads, which is why each has its own turned off. forkJoin waits until
    // each is registered or its failure dialog is closed, not until the files have arrived;
    // without files it completes at once.
    this.whileUploading(forkJoin(uploads)).subscribe();
  }

  /** Goes on with what the end of the app has cut off. */
  async resumeUploads(): Promise<void> {
    const resume = async (transfer: SlidesetTransfer) => {
      // Goes to the transfer service directly: the error status that this class's own send records
      // would replace WAITING_FOR_UPLOAD in later lists, and registerAgain would take the document
      // for deleted.
      const hasArrived = await this.slidesetTransferService.send(transfer.slideset, transfer.upload);
      if (!hasArrived) await this.registerAgain(transfer).catch((error: unknown) => this.loggerService.warn(error));
    };
    await Promise.all((await this.slidesetTransferService.getInterrupted()).map(resume));
  }

  /**
   * Because of defer, the cover appears on subscription and not when the stream is built; finalize
   * hides it after success, failure and unsubscribing alike.
   */
  private whileUploading<Result>(work$: Observable<Result>): Observable<Result> {
    return defer(() => {
      this.loadingService.showLoading(this.translationService.get('SLIDESET_UPLOAD.LOADING'));
      return work$.pipe(finalize(() => this.loadingService.hideLoading()));
    });
  }

  private register(upload: SlidesetUpload): Observable<Slideset> {
    const { studysetId, file, fileName = file.name } = upload;
    return defer(() => from(getSlidesetUploadInfo(file, fileName))).pipe(
      switchMap((info) =>
        this.createOnceService.create({
          path: `studysets/${studysetId}/slidesets/`,
          body: {
            filename: info.fileName,
            name: info.slidesetName,
            stored_file_size: info.fileSize,
            slides_count: info.pageCount,
            md5: info.md5,
            is_converted: !info.needsConversion,
          },
          serialize: Slideset.fromJson,
          // Comes out as undefined even when there was a leftover, which is deleted rather than
          // handed back.
          find: () => this.removeLeftover(studysetId, info),
        }),
      ),
      this.authStore.onlyForSameUser(),
      tap((slideset) => this.onRegistered(slideset, upload)),
    );
  }

  /** Only the answer that was lost said where the file should go. */
  private removeLeftover(studysetId: number, { slidesetName, pageCount }: SlidesetUploadInfo): Observable<undefined> {
    // Name, page count and status decide, not the md5. A file sent from here is spared while
    // isUploading knows it, and afterwards by its recorded result, which replaces
    // WAITING_FOR_UPLOAD in what getSlidesets returns.
    const isLeftover = ({ id, name, slidesCount, status }: Slideset) =>
      name === slidesetName &&
      slidesCount === pageCount &&
      status === SlidesetStatus.WAITING_FOR_UPLOAD &&
      !this.slidesetTransferService.isUploading(id);
    return this.slidesetsService.getSlidesets(studysetId).pipe(
      map((slidesets) => slidesets.find(isLeftover)),
      switchMap((leftover) => (leftover ? this.slidesetsService.deleteSlideset(studysetId, leftover) : of(undefined))),
      map(() => undefined),
    );
  }

  private onRegistered(slideset: Slideset, upload: SlidesetUpload): void {
    const { studysetId, file, fileName = file.name, trackingProperties = {}, isScan = false } = upload;
    // Has to come before send, whose status changes and final report rely on the document being in
    // the store.
    this.slidesetsService.addSlideset(studysetId, slideset);
    this.counterService.add(CounterKey.UPLOAD_DOCUMENT);
    // Gives a PDF an address on the device, usable before the upload ends; a .pptx gets none, as
    // it must be converted first.
    if (isReadableFile(file, fileName)) this.slidesetAddresses.setLocalFile(slideset.id, file);
    if (!slideset.isReuploaded) {
      // Thrown inside the tap of register, this fails the stream, so it reaches the caller's
      // catchError like a refused request.
      if (!slideset.presignedPost) throw new Error('presignedPost data undefined');
      return void this.send(slideset, upload);
    }
    // No file is sent for a reuploaded document, so the event that otherwise follows a transfer is
    // tracked here, with category null when none was given.
    const { category = null } = trackingProperties;
    this.analyticsService.trackEvent({
      action: 'upload_document',
      properties: { ...trackingProperties, category, isReupload: true, isScan },
    });
  }

  /**
   * Records only failure; after success the transfer service has already set the status.
   */
  private async send(slideset: Slideset, upload: SlidesetUpload): Promise<void> {
    const hasArrived = await this.slidesetTransferService.send(slideset, upload);
    if (!hasArrived) this.slidesetsService.setUploadResult(slideset.id, SlidesetStatus.ERROR_WITH_UPLOAD);
  }

  /** A storage takes a file for a limited time only. */
  private async registerAgain({ slideset, upload }: SlidesetTransfer): Promise<void> {
    const { studysetId } = upload;
    const slidesets = await firstValueFrom(this.slidesetsService.getSlidesets(studysetId));
    // Otherwise it was deleted meanwhile
    if (slidesets.some(({ id, status }) => id === slideset.id && status === SlidesetStatus.WAITING_FOR_UPLOAD)) {
      // Registering comes before deleting: if it fails, the old document and its kept record both
      // remain, and a later resumeUploads can try again.
      await firstValueFrom(this.register(upload));
      await firstValueFrom(this.slidesetsService.deleteSlideset(studysetId, slideset));
    }
    // Also reached when the document is gone, so that its file is not sent again at every resume.
    this.slidesetTransferService.forget(slideset.id);
  }

  /**
   * Emits no value; the error goes on to the caller only once the user has closed the dialog.
   */
  private tellOfFailure(error: unknown): Observable<never> {
    this.loggerService.error(error);
    // It would lie above the dialog while other files are on their way
    this.loadingService.hideLoading();
    // The comparison is strict, so error_code must be the string; a number 7 would lead to the
    // general text.
    const isDuplicate = error instanceof HttpErrorResponse && error.error?.error_code === DUPLICATE;
    const textKey = `SLIDESET_UPLOAD.ERROR_SLIDESET_UPLOAD${isDuplicate ? '_DUPLICATE' : ''}`;
    const dialog = this.dialogSimpleService.open({
      mainText: this.translationService.get(textKey),
      buttonText: this.translationService.get('GLOBAL.OK'),
    });
    return dialog.afterClosed.pipe(switchMap(() => throwError(() => error)));
  }
}
