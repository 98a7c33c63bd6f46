import { Injectable, inject } from '@angular/core';
import { Observable, defer, map } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';

/** Some time that the user spent with the app. */
export interface Timeslot {
  readonly startTime: Date;
  readonly endTime: Date;
  /** As `TrackedFeature` names it. */
  readonly feature: string;
  readonly isMobile: boolean;
  readonly studysetId?: number;
}

@Injectable({ providedIn: 'root' })
export class TimeslotService {
  private readonly baseService = inject(BaseService);
  private readonly authStore = inject(AuthStore);

  /** Gives how many seconds the user has learned in all; nothing when somebody else is logged in by then. */
  postTimeslot({ startTime, endTime, feature, isMobile, studysetId }: Timeslot): Observable<number> {
    return defer(() =>
      this.baseService.post<{ seconds_total: number }>(
        studysetId ? `studysets/${studysetId}/timeslots/` : `users/${this.authStore.userId}/timeslots/`,
        { start_time: startTime, end_time: endTime, feature, is_mobile: isMobile },
      ),
    ).pipe(
      map((answer) => answer.seconds_total),
      this.authStore.onlyForSameUser(),
    );
  }
}
