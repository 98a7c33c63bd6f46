/*
 * Puts a heading above the carousel of learn modes and answers two of its events: one opens the
 * settings for spaced repetition, the other a help page about the smart exam. The component keeps
 * no state of its own; the studyset and its synchronization state are passed through from the
 * parent.
 */
import { Component, inject, input } from '@angular/core';
import { HelpCenterTopic } from '@/core/config/help-center';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FlashcardDashboardSettingsModalService } from '@/features/learning/public/flashcard-dashboard-settings-modal.service';
import { LearnModesCarouselComponent } from '@/features/learning/public/learn-modes-carousel/learn-modes-carousel.component';
import { Studyset } from '@/models/studyset';
import { InAppBrowserService } from '@/session/in-app-browser.service';

/** How far the user has come with the flashcards of a studyset, and the ways to go on. */
@Component({
  selector: 'app-studyset-progress',
  imports: [LearnModesCarouselComponent, TranslatePipe],
  template: `
    <h2>{{ 'FLASHCARD_DASHBOARD.PROGRESS' | translate }}</h2>
    <app-learn-modes-carousel
      [isStudysetSynchronized]="isStudysetSynchronized()"
      [studyset]="studyset()"
      (learnMoreAboutSmartExamClick)="onLearnMoreAboutSmartExamClick()"
      (spacedRepetitionOptionsClick)="openSpacedRepetitionOptionsDialog()"
    />
  `,
  styles: `
    :host {
      display: block;
    }
    h2 {
      padding: 0 var(--page-edge);
      font-size: var(--font-size-lg);
    }
  `,
})
export class StudysetProgressComponent {
  readonly studyset = input.required<Studyset>();
  /**
   * False unless the parent says otherwise, so the carousel treats the studyset as not yet
   * synchronized by default.
   */
  readonly isStudysetSynchronized = input(false);

  private readonly flashcardDashboardSettingsModalService = inject(FlashcardDashboardSettingsModalService);
  private readonly inAppBrowserService = inject(InAppBrowserService);

  protected openSpacedRepetitionOptionsDialog(): void {
    // Takes the studyset as it is at the click. Nothing here waits for the modal, so its result is
    // not used.
    void this.flashcardDashboardSettingsModalService.showModal(this.studyset());
  }
  protected onLearnMoreAboutSmartExamClick(): void {
    // The topic is fixed and does not depend on the studyset.
    void this.inAppBrowserService.openZendeskHelpLink(HelpCenterTopic.EXAM_AI);
  }
}
