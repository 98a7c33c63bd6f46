import { Injectable, inject } from '@angular/core';
import { Observable, Subject, defer, finalize, takeUntil } from 'rxjs';
import { UploadEvent } from '@/core/http/base.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { mapUploadProgress } from './map-upload-progress';

/** Covers the app while a picture is sent, and shows how far that has come. */
@Injectable({ providedIn: 'root' })
export class UploadProgressService {
  private readonly loadingService = inject(LoadingService);
  private readonly translationService = inject(TranslationService);

  /** Ends without a value when the user does not want to wait any longer. */
  whileUploading<Result>(upload: () => Observable<UploadEvent<Result>>): Observable<Result> {
    return defer(() => {
      const cancelled$ = new Subject<void>();
      const showProgress = (percent: number) =>
        this.loadingService.showLoading(`${this.translationService.get('IMAGE_UPLOAD.UPLOADING')} ${percent}%`, () =>
          cancelled$.next(),
        );
      showProgress(0);
      return defer(upload).pipe(
        mapUploadProgress(showProgress),
        takeUntil(cancelled$),
        finalize(() => this.loadingService.hideLoading()),
      );
    });
  }
}
