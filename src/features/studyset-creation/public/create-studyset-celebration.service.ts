import { Injectable } from '@angular/core';
import { BehaviorSubject, take } from 'rxjs';
import { filterDefined } from '@/core/util/stream-operators';

export interface StudysetCelebration {
  /** Decides itself whether there is something to celebrate. */
  showCelebration(): void;
}

/** Lets a new studyset be celebrated on its page, which is only being opened when the celebration is asked for. */
@Injectable({ providedIn: 'root' })
export class CreateStudysetCelebrationService {
  private readonly celebration$ = new BehaviorSubject<StudysetCelebration | undefined>(undefined);

  register(celebration: StudysetCelebration): void {
    this.celebration$.next(celebration);
  }
  reset(): void {
    this.celebration$.next(undefined);
  }

  /** Waits for a page that can celebrate, however long. */
  execute(): void {
    this.celebration$.pipe(filterDefined(), take(1)).subscribe((celebration) => celebration.showCelebration());
  }
}
