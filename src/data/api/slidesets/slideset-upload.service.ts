import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import {
  Observable,
  Subject,
  catchError,
  defer,
  distinctUntilChanged,
  finalize,
  first,
  forkJoin,
  from,
  map,
  of,
  retry,
  switchMap,
  tap,
  throwError,
  timer,
} from 'rxjs';
import { AnalyticsBaseService } from '@/core/analytics/analytics-base.service';
import { EventProperties } from '@/core/analytics/analytics-event';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService, UploadEvent } from '@/core/http/base.service';
import { CreateOnceService } from '@/core/http/create-once.service';
import { isUnanswered } from '@/core/http/server-contact.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { CounterKey, CounterService } from '@/core/storage/counter.service';
import { PerformanceMeasureUtil } from '@/core/util/performance-measure.util';
import { SlidesetsStoreFacade } from '@/data/store/slidesets/slidesets-store.facade';
import { Slideset, SlidesetStatus, isSlidesetInProgress } from '@/models/slideset';
import { Studyset } from '@/models/studyset';
import { DialogSimpleService } from '@/ui/kit/dialog/dialog-simple.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { SlidesetAddresses } from './slideset-addresses';
import { SlidesetUploadInfo, getDocumentFormat, getSlidesetUploadInfo, isReadableFile } from './slideset-file';
import { SlidesetsService } from './slidesets.service';

export interface SlidesetUpload {
  readonly studysetId: number;
  readonly file: File;
  /** The file's own unless set. */
  readonly fileName?: string;
  readonly trackingProperties?: EventProperties;
  readonly isScan?: boolean;
  /** Covers the app until the server knows of the document; true unless set. */
  readonly showLoading?: boolean;
}

export interface SlidesetUploadProgress {
  readonly slidesetId: number;
  /** The last one has a result. */
  readonly fileUploadEvent: UploadEvent<unknown>;
}

/** What the server answers when the studyset has this very file. */
const DUPLICATE = '7';
/** After a transfer that has broken off. */
const TRANSFER_RETRIES = 5;
/** In milliseconds, longer each time. */
const RETRY_DELAY = 2000;

/** Brings new documents to the server: it is told of each, and then a storage gets the file. */
@Injectable({ providedIn: 'root' })
export class SlidesetUploadService {
  private readonly analyticsService = inject(AnalyticsBaseService);
  private readonly appStoreFacade = inject(AppStoreFacade);
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly counterService = inject(CounterService);
  private readonly createOnceService = inject(CreateOnceService);
  private readonly dialogSimpleService = inject(DialogSimpleService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly slidesetAddresses = inject(SlidesetAddresses);
  private readonly slidesetsService = inject(SlidesetsService);
  private readonly slidesetsStoreFacade = inject(SlidesetsStoreFacade);
  private readonly translationService = inject(TranslationService);

  private readonly progress$ = new Subject<SlidesetUploadProgress>();
  private readonly transfers = new Set<number>();

  readonly fileUploadProgress$ = this.progress$.asObservable();

  /** False for a document whose file never came: the app was closed meanwhile, or another device is still sending it. */
  isUploading(slidesetId: number): boolean {
    return this.transfers.has(slidesetId);
  }

  /**
   * Emits the document as soon as the server knows of it. The file follows, whatever screen is open by then. Fails when
   * the user has been told.
   */
  uploadSlideset(upload: SlidesetUpload): Observable<Slideset> {
    const created$ = defer(() => this.register(upload)).pipe(
      tap((slideset) => this.onRegistered(slideset, upload)),
      catchError((error: unknown) => this.tellOfFailure(error, upload)),
    );
    return upload.showLoading === false ? created$ : this.whileUploading(created$);
  }

  uploadSlidesetAndWaitForConversion(
    studysetId: number,
    file: File,
    trackingProperties: EventProperties,
  ): Observable<Slideset> {
    return this.whileUploading(
      this.uploadSlideset({ studysetId, file, trackingProperties, showLoading: false }).pipe(
        switchMap(({ id }) => this.slidesetsService.fetchSlidesetUntilConverted(studysetId, id)),
      ),
    );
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
    this.whileUploading(forkJoin(uploads)).subscribe();
  }

  private whileUploading<Result>(work$: Observable<Result>): Observable<Result> {
    return defer(() => {
      this.loadingService.showLoading(this.translationService.get('SLIDESET_UPLOAD.LOADING'));
      return work$.pipe(finalize(() => this.loadingService.hideLoading()));
    });
  }

  private register({ studysetId, file, fileName = file.name }: SlidesetUpload): Observable<Slideset> {
    return from(getSlidesetUploadInfo(file, fileName)).pipe(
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
          find: () => this.removeLeftover(studysetId, info),
        }),
      ),
      this.authStore.onlyForSameUser(),
    );
  }

  /** Only the answer that was lost said where the file should go. */
  private removeLeftover(studysetId: number, { slidesetName, pageCount }: SlidesetUploadInfo): Observable<undefined> {
    const isLeftover = ({ id, name, slidesCount, status }: Slideset) =>
      name === slidesetName &&
      slidesCount === pageCount &&
      status === SlidesetStatus.WAITING_FOR_UPLOAD &&
      !this.isUploading(id);
    return this.slidesetsService.getSlidesets(studysetId).pipe(
      map((slidesets) => slidesets.find(isLeftover)),
      switchMap((leftover) => (leftover ? this.slidesetsService.deleteSlideset(studysetId, leftover) : of(undefined))),
      map(() => undefined),
    );
  }

  private onRegistered(slideset: Slideset, upload: SlidesetUpload): void {
    const { studysetId, file, fileName = file.name, trackingProperties = {}, isScan = false } = upload;
    this.slidesetsService.addSlideset(studysetId, slideset);
    this.counterService.add(CounterKey.UPLOAD_DOCUMENT);
    if (isReadableFile(file, fileName)) this.slidesetAddresses.setLocalFile(slideset.id, file);
    if (!slideset.isReuploaded) return this.startTransfer(slideset, upload);
    const { category = null } = trackingProperties;
    this.analyticsService.trackEvent({
      action: 'upload_document',
      properties: { ...trackingProperties, category, isReupload: true, isScan },
    });
  }

  private tellOfFailure(error: unknown, { showLoading }: SlidesetUpload): Observable<never> {
    this.loggerService.error(error);
    if (showLoading !== false) this.loadingService.hideLoading();
    const isDuplicate = error instanceof HttpErrorResponse && error.error?.error_code === DUPLICATE;
    const textKey = `SLIDESET_UPLOAD.ERROR_SLIDESET_UPLOAD${isDuplicate ? '_DUPLICATE' : ''}`;
    const dialog = this.dialogSimpleService.open({
      mainText: this.translationService.get(textKey),
      buttonText: this.translationService.get('GLOBAL.OK'),
    });
    return dialog.afterClosed.pipe(switchMap(() => throwError(() => error)));
  }

  private startTransfer(slideset: Slideset, upload: SlidesetUpload): void {
    const { id, presignedPost, isConverted } = slideset;
    this.reportWhenSettled(slideset, upload);
    if (!presignedPost) throw new Error('presignedPost data undefined');
    const form = new FormData();
    for (const [name, value] of Object.entries(presignedPost.fields)) form.append(name, value);
    form.append('file', upload.file);
    this.transfers.add(id);
    this.baseService
      .postFileWithProgress(presignedPost.url, form, { isExternal: true })
      .pipe(
        retry({ count: TRANSFER_RETRIES, delay: (error: unknown, attempt) => this.whenWorthRetrying(error, attempt) }),
        finalize(() => this.transfers.delete(id)),
      )
      .subscribe({
        next: (fileUploadEvent) => {
          this.progress$.next({ slidesetId: id, fileUploadEvent });
          if (!('result' in fileUploadEvent)) return;
          this.slidesetsService.setUploadResult(id, isConverted ? SlidesetStatus.SUCCESS : SlidesetStatus.CONVERTING);
          const { isScan = false } = upload;
          this.analyticsService.trackEvent({ action: 'document_overview_upload_complete', properties: { isScan } });
          this.analyticsService.trackSingularEvent('document_upload_complete');
          this.analyticsService.trackFacebookEvent('document_upload_complete');
        },
        error: (error: unknown) => {
          this.loggerService.error(error);
          this.slidesetsService.setUploadResult(id, SlidesetStatus.ERROR_WITH_UPLOAD);
        },
      });
  }

  /** A scan exists nowhere else: on a train the file waits for the next connection. */
  private whenWorthRetrying(error: unknown, attempt: number): Observable<unknown> {
    if (!isUnanswered(error)) return throwError(() => error);
    return timer(RETRY_DELAY * attempt).pipe(
      switchMap(() => this.appStoreFacade.connectionInfo$),
      first(({ isConnected }) => isConnected),
    );
  }

  private reportWhenSettled({ id, slidesCount }: Slideset, { file, trackingProperties }: SlidesetUpload): void {
    const timer = new PerformanceMeasureUtil(`slideset-upload-${id}`);
    this.slidesetsStoreFacade
      .slidesetById(id)
      .pipe(
        distinctUntilChanged((a, b) => a.status === b.status),
        first((slideset) => !isSlidesetInProgress(slideset)),
      )
      .subscribe(({ status }) => {
        const hasUploadFailed = status === SlidesetStatus.ERROR_WITH_UPLOAD;
        const hasConversionFailed = status === SlidesetStatus.ERROR_WITH_CONVERSION;
        this.analyticsService.trackEvent({
          action: 'upload_document',
          properties: {
            document_format: getDocumentFormat(file.type),
            success: !hasUploadFailed && !hasConversionFailed,
            uploadSuccessful: !hasUploadFailed,
            slide_pages: slidesCount,
            error: hasUploadFailed ? 'upload_error' : hasConversionFailed ? 'conversion_error' : undefined,
            file_size: file.size / 1024,
            upload_duration: (timer.measure() ?? 0) / 1000,
            ...trackingProperties,
          },
        });
      });
  }
}
