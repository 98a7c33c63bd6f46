import { Injectable, inject } from '@angular/core';
import { Camera, CameraResultType, CameraSource, Photo } from '@capacitor/camera';
import { addIcons } from 'ionicons';
import { cameraOutline, imagesOutline } from 'ionicons/icons';
import { EMPTY, Observable, catchError, defer, filter, map, throwError } from 'rxjs';
import { CameraService } from '@/features/account/public/camera.service';
import { SelectModalService } from '@/ui/overlays/select-modal/select-modal.service';
import { LocalizedError } from './localized-error';

addIcons({ cameraOutline, imagesOutline });

export interface TakenPicture {
  readonly cameraPhoto: Photo;
  readonly cameraSource: CameraSource;
}

const PictureSources = [
  { value: CameraSource.Camera, translationKey: 'IMAGE_UPLOAD.CAMERA', icon: 'camera-outline' },
  { value: CameraSource.Photos, translationKey: 'IMAGE_UPLOAD.PHOTO_LIBRARY', icon: 'images-outline' },
];

/** Gets a picture from the camera or the photo library, for whatever it is to become part of. */
@Injectable({ providedIn: 'root' })
export class UploadImageService {
  private readonly cameraService = inject(CameraService);
  private readonly selectModalService = inject(SelectModalService);

  /** Ends without a value when the user chooses nothing. */
  openActionSheet(): Observable<CameraSource> {
    return defer(() => this.selectModalService.showBottomSheetSelection({ options: PictureSources })).pipe(
      filter((option) => option !== undefined),
      map(({ value }) => value),
    );
  }

  /** Ends without a value when the user closes the camera or the library again. */
  takePicture(cameraSource: CameraSource): Observable<TakenPicture> {
    return defer(() => this.getPhoto(cameraSource)).pipe(
      map((cameraPhoto) => ({ cameraPhoto, cameraSource })),
      catchError((error: unknown) => (isCancelled(error) ? EMPTY : throwError(() => error))),
    );
  }

  private async getPhoto(source: CameraSource): Promise<Photo> {
    const isAllowed = await this.cameraService.requestPermissions({
      goToSystemSettingsDialog: { textTranslationKey: 'IMAGE_UPLOAD.CAMERA_PERMISSION_DIALOG_TEXT' },
    });
    if (!isAllowed) throw new LocalizedError('ERROR.ERROR_CAMERA_PERMISSION_DENIED');
    return Camera.getPhoto({ source, resultType: CameraResultType.Uri, quality: 50, correctOrientation: true });
  }
}

/** Browsers and older phones tell it by a message, newer ones by a code. */
function isCancelled(error: unknown): boolean {
  const { code, message } = error as { readonly code?: string; readonly message?: string };
  return message === 'User cancelled photos app' || ['OS-PLUG-CAMR-0006', 'OS-PLUG-CAMR-0020'].includes(code ?? '');
}
