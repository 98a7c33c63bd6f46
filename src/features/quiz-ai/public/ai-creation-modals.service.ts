import { Injectable, inject } from '@angular/core';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';

/** Leads to new flashcards for a studyset. So far they can only be written by hand. */
@Injectable({ providedIn: 'root' })
export class AiCreationModalsService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly navigationService = inject(NavigationService);

  /** The source says for analytics from where. */
  async openCreationModeModal(studyset: Studyset, source?: string): Promise<void> {
    if (source)
      this.analyticsService.trackEvent({
        action: 'studyset_create_flashcards_context_menu_open',
        properties: { source },
      });
    await this.navigationService.navigateToCreateFlashcard(studyset.id, source);
  }
}
