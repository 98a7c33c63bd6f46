import { Injectable, inject } from '@angular/core';
import { AnalyticsService } from '@/session/analytics.service';

export type ExamJourneyStep = 'set_exam' | 'select_studyset' | 'create_studyset' | 'create_new_studyset';

/** Reports how far people get who want to enter an exam. The action "break" means that they have left the step. */
@Injectable({ providedIn: 'root' })
export class ExamJourneyTrackingService {
  private readonly analyticsService = inject(AnalyticsService);

  track(step: ExamJourneyStep, action: string): void {
    this.analyticsService.trackEvent({
      action: 'examjourney_creation_modal_interact',
      properties: { step, action },
    });
  }
}
