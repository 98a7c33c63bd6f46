import { Injectable, inject } from '@angular/core';
import { AnalyticsService } from '@/session/analytics.service';

const CATEGORY = 'flip_swipe_flashcard';

/** The two cards on which a new user learns to turn and to swipe. */
@Injectable({ providedIn: 'root' })
export class FlashcardsTutorialService {
  private readonly analyticsService = inject(AnalyticsService);

  trackView(): void {
    this.analyticsService.trackEvent({
      action: 'contextual_tutorial_tooltip_view',
      properties: { category: CATEGORY },
    });
  }
  trackInteraction(action: 'flip' | 'swipe'): void {
    this.analyticsService.trackEvent({
      action: 'contextual_tutorial_tooltip_interact',
      properties: { action, category: CATEGORY },
    });
  }
}
