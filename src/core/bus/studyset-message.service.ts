import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

export interface FavoriteStateNotice {
  readonly studysetId: number;
  readonly isFavorite: boolean;
}

/** Notices about studysets between services and screens that do not know each other. */
@Injectable({ providedIn: 'root' })
export class StudysetMessageService {
  private readonly favoriteState$ = new Subject<FavoriteStateNotice>();
  private readonly studysetListChanged$ = new Subject<void>();

  sendOnFavoriteStateChangedForStudysetWithId(notice: FavoriteStateNotice): void {
    this.favoriteState$.next(notice);
  }
  onFavoriteStateChangedForStudysetWithId() {
    return this.favoriteState$.asObservable();
  }

  /** Also after the device has started to keep another studyset. */
  sendOnStudysetListChanged(): void {
    this.studysetListChanged$.next();
  }
  onStudysetListChanged() {
    return this.studysetListChanged$.asObservable();
  }
}
