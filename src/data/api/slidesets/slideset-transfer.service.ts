/*
 * Posts the file of a registered document to the address in its presignedPost and answers whether
 * it arrived. A transfer is first recorded and marked as running, then its progress is passed on
 * and unanswered attempts are repeated; within send, only success removes the record. After a
 * restart, getInterrupted hands back the records left over, for the caller to send again. Failure
 * is answered with false, so giving the document an error status is up to the caller. Alongside,
 * one analytics event waits for the store to show how the document ended.
 */
import { Injectable, inject, signal } from '@angular/core';
import { Observable, Subject, distinctUntilChanged, first, lastValueFrom, retry, switchMap, tap, timer } from 'rxjs';
import { AnalyticsBaseService } from '@/core/analytics/analytics-base.service';
import { EventProperties } from '@/core/analytics/analytics-event';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService, UploadEvent } from '@/core/http/base.service';
import { isUnanswered } from '@/core/http/server-contact.service';
import { RecordStore } from '@/core/storage/record-store';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { PerformanceMeasureUtil } from '@/core/util/performance-measure.util';
import { SlidesetsStoreFacade } from '@/data/store/slidesets/slidesets-store.facade';
import { Slideset, SlidesetStatus, isSlidesetInProgress } from '@/models/slideset';
import { getDocumentFormat } from './slideset-file';
import { SlidesetsService } from './slidesets.service';

export interface SlidesetUpload {
  readonly studysetId: number;
  readonly file: File;
  /** The file's own unless set. */
  readonly fileName?: string;
  readonly trackingProperties?: EventProperties;
  /**
   * Goes only into analytics events; the file is kept and sent the same way.
   */
  readonly isScan?: boolean;
}

export interface SlidesetUploadProgress {
  readonly slidesetId: number;
  /** The last one has a result. */
  readonly fileUploadEvent: UploadEvent<unknown>;
}

/**
 * One kept record: the slideset brings the presignedPost and the upload the File itself, so the
 * transfer can start again without the user choosing the file anew.
 */
export interface SlidesetTransfer {
  readonly slidesetId: number;
  readonly userId: number | undefined;
  readonly slideset: Slideset;
  readonly upload: SlidesetUpload;
}

/** After a transfer that has broken off. */
const RETRIES = 5;
/** In milliseconds, longer each time. */
const RETRY_DELAY = 2000;

@Injectable({ providedIn: 'root' })
class KeptTransfers extends RecordStore<SlidesetTransfer> {
  constructor() {
    // The second argument names the field of SlidesetTransfer whose value forget passes to delete,
    // so the two must change together.
    super('document-uploads', 'slidesetId', AppStorageKey.HAS_UNSENT_DOCUMENTS);
  }
}

/**
 * Sends the files of new documents to their storage, whatever screen is open. A scan exists nowhere else: its file is
 * kept until it has arrived, also when the app is closed.
 */
@Injectable({ providedIn: 'root' })
export class SlidesetTransferService {
  private readonly analyticsService = inject(AnalyticsBaseService);
  private readonly appStoreFacade = inject(AppStoreFacade);
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly keptTransfers = inject(KeptTransfers);
  private readonly loggerService = inject(LoggerService);
  private readonly slidesetsService = inject(SlidesetsService);
  private readonly slidesetsStoreFacade = inject(SlidesetsStoreFacade);

  private readonly progress$ = new Subject<SlidesetUploadProgress>();
  /**
   * Replaced by a new set at each change, since a signal does not notify when it gets the same
   * object.
   */
  private readonly running = signal<ReadonlySet<number>>(new Set());

  readonly fileUploadProgress$ = this.progress$.asObservable();

  /** False for a document whose file never came, or which another device is still sending. */
  isUploading(slidesetId: number): boolean {
    return this.running().has(slidesetId);
  }

  /** Answers whether the file has arrived. */
  async send(slideset: Slideset, upload: SlidesetUpload): Promise<boolean> {
    const { id, isConverted, presignedPost } = slideset;
    // Leaves before anything is recorded, so such a document is neither resumed nor reported.
    if (!presignedPost) return false;
    this.reportWhenSettled(slideset, upload);
    // Written before the transfer starts, so that an app closed midway leaves it behind. Not
    // awaited, so the transfer does not wait for the storage.
    void this.keptTransfers.put({ slidesetId: id, userId: this.authStore.userId, slideset, upload });
    this.running.update((running) => new Set(running).add(id));
    const form = new FormData();
    // The file is appended after these fields because storages that take presigned posts expect it
    // last.
    for (const [name, value] of Object.entries(presignedPost.fields)) form.append(name, value);
    form.append('file', upload.file);
    try {
      await lastValueFrom(
        this.baseService.postFileWithProgress(presignedPost.url, form, { isExternal: true }).pipe(
          retry({ count: RETRIES, delay: (error: unknown, attempt) => this.whenWorthRetrying(error, attempt) }),
          tap((fileUploadEvent) => this.progress$.next({ slidesetId: id, fileUploadEvent })),
        ),
      );
    } catch (error) {
      // The record stays, so getInterrupted can offer this transfer again.
      this.loggerService.error(error);
      return false;
    } finally {
      this.running.update((running) => new Set([...running].filter((other) => other !== id)));
    }
    this.forget(id);
    // A document that is already converted is finished now; any other one still waits for the
    // server's conversion.
    this.slidesetsService.setUploadResult(id, isConverted ? SlidesetStatus.SUCCESS : SlidesetStatus.CONVERTING);
    const { isScan = false } = upload;
    this.analyticsService.trackEvent({ action: 'document_overview_upload_complete', properties: { isScan } });
    this.analyticsService.trackSingularEvent('document_upload_complete');
    this.analyticsService.trackFacebookEvent('document_upload_complete');
    return true;
  }

  /** Those that the end of the app has cut off. */
  async getInterrupted(): Promise<readonly SlidesetTransfer[]> {
    const all = await this.keptTransfers.getAll();
    if (!all.length) void this.keptTransfers.clear();
    const isOwn = ({ userId }: SlidesetTransfer) => userId === this.authStore.userId;
    // With user 8 signed in, a record of user 5 is dropped for good, and one of user 8 is returned
    // unless it is running.
    for (const { slidesetId } of all.filter((transfer) => !isOwn(transfer))) this.forget(slidesetId);
    return all.filter((transfer) => isOwn(transfer) && !this.isUploading(transfer.slidesetId));
  }
  forget(slidesetId: number): void {
    void this.keptTransfers.delete(slidesetId);
  }

  /**
   * Waits 2, 4, 6, 8 and 10 seconds before the five repeats, each time also until there is a
   * connection, so at most six attempts are made. Throwing from here makes retry pass the error on
   * at once instead of trying again.
   */
  private whenWorthRetrying(error: unknown, attempt: number): Observable<unknown> {
    if (!isUnanswered(error)) throw error;
    return timer(RETRY_DELAY * attempt).pipe(
      switchMap(() => this.appStoreFacade.connectionInfo$),
      first(({ isConnected }) => isConnected),
    );
  }

  /**
   * Reports once, when the status in the store is no longer in progress, so the duration can
   * include a conversion. It is called before the transfer so that the stopwatch covers the
   * sending.
   */
  private reportWhenSettled({ id, slidesCount }: Slideset, { file, trackingProperties }: SlidesetUpload): void {
    const stopwatch = new PerformanceMeasureUtil(`slideset-upload-${id}`);
    this.slidesetsStoreFacade
      .slidesetById(id)
      .pipe(
        distinctUntilChanged((a, b) => a.status === b.status),
        first((slideset) => !isSlidesetInProgress(slideset)),
      )
      .subscribe(({ status }) => {
        // A failed conversion still counts as a successful upload: success is false,
        // uploadSuccessful is true and error is conversion_error.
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
            upload_duration: (stopwatch.measure() ?? 0) / 1000,
            ...trackingProperties,
          },
        });
      });
  }
}
