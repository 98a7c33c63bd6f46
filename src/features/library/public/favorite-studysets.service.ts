import { Injectable, inject } from '@angular/core';
import { take } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { Studyset } from '@/models/studyset';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { StudysetFavoriteLocation } from './studyset-card/studyset-favorite-location';

/** What the heart on a studyset's card does. */
@Injectable({ providedIn: 'root' })
export class FavoriteStudysetsService {
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly studysetsService = inject(StudysetsService);

  addFavorite(studyset: Studyset): void {
    this.change(studyset, true);
  }

  /** Asks first. */
  removeFavorite(studyset: Studyset): void {
    void this.customDialogService.showSimpleDialog({
      headingTranslationKey: 'SUBJECT_CARD.CONFIRM_REMOVE_FAVORITE_HEADING',
      textTranslationKey: studyset.shared
        ? 'SUBJECT_CARD.CONFIRM_PUBLIC_SUBJECT_REMOVE_FAVORITE'
        : 'SUBJECT_CARD.CONFIRM_PRIVATE_SUBJECT_REMOVE_FAVORITE',
      confirmHandler: () => this.change(studyset, false),
    });
  }

  private change(studyset: Studyset, isFavorite: boolean): void {
    this.studysetsService
      .markStudysetAsFavorite(studyset, {
        isFavorite,
        removeStudyset: true,
        location: StudysetFavoriteLocation.STUDYSETS,
      })
      .pipe(take(1))
      .subscribe({
        error: (error: unknown) => {
          this.loggerService.warn(error);
          void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
        },
      });
  }
}
