import { Injectable, inject } from '@angular/core';
import { CameraSource, Photo } from '@capacitor/camera';
import { Observable, defer, map, switchMap, throwError } from 'rxjs';
import { OfflineErrorType, OfflineModeError } from '@/core/errors/offline-mode.error';
import { NetworkService } from '@/core/platform/network.service';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { FlashcardImage } from '@/models/flashcard-image';
import { Studyset } from '@/models/studyset';
import { readPicture } from '../public/images/read-picture';
import { UploadImageService } from '../public/images/upload-image.service';
import { UploadProgressService } from '../public/images/upload-progress.service';

export interface FlashcardImageUploadResult {
  readonly flashcardImage: FlashcardImage;
  /** What was sent. */
  readonly blob: Blob;
  /** Of a picture that is no sketch. */
  readonly cameraSource?: CameraSource;
  /** The strokes of a sketch. */
  readonly xfdfString?: string;
}

/**
 * Sends the images of a flashcard before the card itself is saved. The app is covered meanwhile and shows how far the
 * upload has come; whoever asked tells the user about a failure.
 */
@Injectable({ providedIn: 'root' })
export class UploadFlashcardImageService {
  private readonly flashcardsProxyService = inject(FlashcardsProxyService);
  private readonly networkService = inject(NetworkService);
  private readonly uploadImageService = inject(UploadImageService);
  private readonly uploadProgressService = inject(UploadProgressService);

  private lastLocalId = 0;

  /** Lets the user take or choose a picture. Ends without a value when there is none after all. */
  initFlashcardImageUpload(studyset: Studyset): Observable<FlashcardImageUploadResult> {
    if (!this.networkService.isConnected())
      return throwError(() => new OfflineModeError(OfflineErrorType.FLASHCARD_IMAGE_UPLOAD_UNSUPPORTED));
    return this.uploadImageService.openActionSheet().pipe(
      switchMap((source) => this.uploadImageService.takePicture(source)),
      switchMap(({ cameraPhoto, cameraSource }) => this.uploadImage(studyset, cameraPhoto, cameraSource)),
    );
  }

  uploadImage(
    studyset: Studyset,
    { webPath }: Pick<Photo, 'webPath'>,
    cameraSource: CameraSource,
  ): Observable<FlashcardImageUploadResult> {
    return defer(() => readPicture(webPath)).pipe(
      switchMap((blob) =>
        this.uploadFlashcardImage(studyset, blob).pipe(
          map((flashcardImage) => ({ flashcardImage, blob, cameraSource })),
        ),
      ),
    );
  }

  uploadSketchImage(studyset: Studyset, blob: Blob, xfdfString: string): Observable<FlashcardImageUploadResult> {
    return this.uploadFlashcardImage(studyset, blob, xfdfString).pipe(
      map((flashcardImage) => ({ flashcardImage, blob, xfdfString })),
    );
  }

  private uploadFlashcardImage(studyset: Studyset, blob: Blob, xfdfString?: string): Observable<FlashcardImage> {
    return this.uploadProgressService.whileUploading(() =>
      this.flashcardsProxyService.uploadFlashcardImage(studyset, blob, this.nextLocalId(), xfdfString),
    );
  }

  /** The time in milliseconds. Two pictures that are pasted together still get an id each. */
  private nextLocalId(): number {
    this.lastLocalId = Math.max(Date.now(), this.lastLocalId + 1);
    return this.lastLocalId;
  }
}
