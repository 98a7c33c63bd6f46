/*
 * Names the analytics events of the flashcard editor. The public methods each stand for one action
 * and pass it through a single private method, which gives them all the same medium priority.
 */
import { Injectable, inject } from '@angular/core';
import { EventPriority, EventProperties } from '@/core/analytics/analytics-event';
import { AnalyticsService } from '@/session/analytics.service';

@Injectable({ providedIn: 'root' })
export class FlashcardEditorTrackingEventsService {
  private readonly analyticsService = inject(AnalyticsService);

  onCreationElementAddEvent(properties: EventProperties): void {
    this.track('creation_element_add', properties);
  }
  createFlashcardToggleMcCorrectnessEvent(): void {
    this.track('create_flashcard_toggle_mc_correctness');
  }
  createFlashcardRemoveMcOptionEvent(): void {
    this.track('create_flashcard_remove_mc_option');
  }
  editFlashcardEvent(): void {
    this.track('edit_flashcard');
  }

  /**
   * Actions without details leave properties undefined; a change of priority here affects every
   * event of this service.
   */
  private track(action: string, properties?: EventProperties): void {
    this.analyticsService.trackEvent({ action, priority: EventPriority.MEDIUM, properties });
  }
}
