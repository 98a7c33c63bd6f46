/*
 * Turns a chosen photo or a finished sketch into an uploaded SummaryImage. Photos run from the
 * action sheet through the camera to uploadImage(), which reads the file into a blob; sketches
 * arrive as a blob and go straight on. Both ways end in upload(), which wraps the request in the
 * progress display. The results come as observables, and errors travel through them to the
 * subscriber.
 */
import { Injectable, inject } from '@angular/core';
import { CameraSource, Photo } from '@capacitor/camera';
import { Observable, defer, map, switchMap, throwError } from 'rxjs';
import { OfflineErrorType, OfflineModeError } from '@/core/errors/offline-mode.error';
import { NetworkService } from '@/core/platform/network.service';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { readPicture } from '@/features/editor/public/images/read-picture';
import { UploadImageService } from '@/features/editor/public/images/upload-image.service';
import { UploadProgressService } from '@/features/editor/public/images/upload-progress.service';
import { SummaryImage } from '@/models/summary';

/**
 * A photo comes back with cameraSource and a sketch with xfdfString; no method here fills in both.
 */
export interface SummaryImageUploadResult {
  readonly summaryImage: SummaryImage;
  /** What was sent. */
  readonly blob: Blob;
  /** Of a picture that is no sketch. */
  readonly cameraSource?: CameraSource;
  /** The strokes of a sketch. */
  readonly xfdfString?: string;
}

/** Sends the pictures of notes. The app is covered meanwhile; whoever asked tells the user about a failure. */
@Injectable({ providedIn: 'root' })
export class UploadSummaryImageService {
  private readonly networkService = inject(NetworkService);
  private readonly summaryService = inject(SummaryService);
  private readonly uploadImageService = inject(UploadImageService);
  private readonly uploadProgressService = inject(UploadProgressService);

  /** Lets the user take or choose a picture. Ends without a value when there is none after all. */
  initSummaryImageUpload(studysetId: number, summaryId: number): Observable<SummaryImageUploadResult> {
    // Tested before the action sheet opens. The error comes through the observable and is not
    // thrown, so callers handle it like a failed upload.
    if (!this.networkService.isConnected())
      return throwError(() => new OfflineModeError(OfflineErrorType.SUMMARY_IMAGE_UPLOAD_UNSUPPORTED));
    // If the action sheet completes without a source, the later steps do not run and the result
    // completes empty as well.
    return this.uploadImageService.openActionSheet().pipe(
      switchMap((source) => this.uploadImageService.takePicture(source)),
      switchMap(({ cameraPhoto, cameraSource }) => this.uploadImage(studysetId, summaryId, cameraPhoto, cameraSource)),
    );
  }

  uploadImage(
    studysetId: number,
    summaryId: number,
    { webPath }: Pick<Photo, 'webPath'>,
    cameraSource: CameraSource,
  ): Observable<SummaryImageUploadResult> {
    // Reading starts on subscription, not on the call, and a failed read becomes an error of the
    // observable.
    return defer(() => readPicture(webPath)).pipe(
      switchMap((blob) =>
        this.upload(studysetId, summaryId, blob).pipe(map((summaryImage) => ({ summaryImage, blob, cameraSource }))),
      ),
    );
  }

  uploadSketchImage(
    studysetId: number,
    summaryId: number,
    blob: Blob,
    xfdfString: string,
  ): Observable<SummaryImageUploadResult> {
    // The strokes are sent along with the blob and also handed back, because the caller keeps them
    // with the new image.
    return this.upload(studysetId, summaryId, blob, xfdfString).pipe(
      map((summaryImage) => ({ summaryImage, blob, xfdfString })),
    );
  }

  private upload(studysetId: number, summaryId: number, image: Blob, xfdfString?: string): Observable<SummaryImage> {
    return this.uploadProgressService.whileUploading(() =>
      this.summaryService.uploadSummaryImageFile({ studysetId, summaryId, image, xfdfString }),
    );
  }
}
