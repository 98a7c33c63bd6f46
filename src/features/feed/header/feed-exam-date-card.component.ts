/*
 * Offers two answers to the question about the next exam: entering it now or being asked later.
 * The first opens the dialog for a study plan event. The second tells the parent to hide the card
 * and stores the time of the tap. Both are tracked under one event name, told apart by their
 * action property.
 */
import { Component, inject, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { CreateEditStudyplanEventModalService } from '@/features/studyset-creation/public/create-edit-studyplan-event-modal.service';
import { CalendarDate } from '@/models/calendar-date';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';

/** Asks for the date of the next exam. */
@Component({
  selector: 'app-feed-exam-date-card',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <h2>{{ 'FEED.EXAM_COMING_UP' | translate }}</h2>
    <p>{{ 'FEED.EXAM_DATE_TEXT' | translate }}</p>
    <div class="buttons">
      <button secondary type="button" size="lg" uiButton (click)="askLater()">
        {{ 'FEED.ASK_LATER' | translate }}
      </button>
      <button type="button" size="lg" uiButton (click)="addExam()">{{ 'FEED.ADD_EXAM' | translate }}</button>
    </div>
  `,
  styles: `
    h2 {
      font-size: var(--font-size-lg);
    }
    p {
      margin-block: var(--spacer-xs) var(--spacer-lg);
      color: var(--clr-text-subtle);
    }
    /* Side by side where both fit; otherwise the one to tap first is above */
    .buttons {
      display: flex;
      flex-wrap: wrap-reverse;
      gap: var(--spacer-sm);
    }
    button {
      flex: 1 0 max-content;
      max-width: 100%;
      padding-inline: var(--spacer-md);
    }
  `,
})
export class FeedExamDateCardComponent {
  /**
   * Emitted by askLater alone. Whether the card stays after addExam is up to the parent.
   */
  readonly hideCard = output();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly createEditStudyplanEventModalService = inject(CreateEditStudyplanEventModalService);

  protected async addExam(): Promise<void> {
    // Tracked before the dialog opens, so it counts taps and not exams that were saved.
    this.track('add_exam');
    // Today is handed over as a calendar date in place of a point in time. Nothing here uses the
    // dialog's result.
    await this.createEditStudyplanEventModalService.show({
      currentDate: CalendarDate.fromDate(new Date()),
      isFeedNewExam: true,
    });
  }

  protected askLater(): void {
    // Outputs call their listeners synchronously, so the parent's handler runs before the time
    // below is stored and must not rely on finding it.
    this.hideCard.emit();
    // Stores the moment in milliseconds rather than a flag, so that a reader can tell how long ago
    // it was. A later tap overwrites it.
    this.browserStorageService.setItemLocalStorage(AppStorageKey.FEED_SHOW_EXAM_DATE_LATER, Date.now());
    this.track('ask_later');
  }

  /**
   * The outer action is the event's name and the same for both buttons; the inner one says which
   * was tapped.
   */
  private track(action: string): void {
    this.analyticsService.trackEvent({ action: 'examjourney_feed_card_click', properties: { action } });
  }
}
