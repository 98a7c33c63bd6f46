/*
 * Watches for two signs of learning, a created subject and the fifth flipped flashcard, and
 * reports them to several analytics services. Call init first: it loads the mark and the count
 * that both handlers consult. Both handlers end in one private method, which waits for the user,
 * sends the general events, then those of the audience, and finally sets the mark that silences
 * the handlers.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { EventProperties } from '@/core/analytics/analytics-event';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { User } from '@/models/user';
import { isPupil } from '@/models/user-predicates';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AnalyticsService } from './analytics.service';

const FLIPS_OF_A_GOOD_USER = 5;

/** Tells the outside services, once per installation, that somebody has really begun to learn. */
@Injectable({ providedIn: 'root' })
export class CustomTrackingEventsService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  private goodUserIndicator1Sent = false;
  private flashcardFlipCount = 0;

  init(): void {
    const { GOOD_USER_INDICATOR_1_SENT, FLASHCARD_FLIP_COUNT } = AppStorageKey;
    // Only the presence of the key counts, not the value stored under it.
    this.goodUserIndicator1Sent =
      this.browserStorageService.getItemLocalStorage(GOOD_USER_INDICATOR_1_SENT) !== undefined;
    // What cannot be read counts as none
    this.flashcardFlipCount = Number(this.browserStorageService.getItemLocalStorage(FLASHCARD_FLIP_COUNT)) || 0;
  }

  onSubjectCreated(): void {
    if (!this.goodUserIndicator1Sent) void this.sendGoodUserIndicator({ action: 'create_subject' });
  }

  onFlashcardFlipped(): void {
    if (this.goodUserIndicator1Sent) return;
    this.flashcardFlipCount++;
    // Stored at each flip, so that flips add up over restarts: four in one session and one in the
    // next make five.
    this.browserStorageService.setItemLocalStorage(AppStorageKey.FLASHCARD_FLIP_COUNT, this.flashcardFlipCount);
    // Equality rather than "at least": the mark is set only after an await, and a sixth flip
    // before that would otherwise send everything again.
    if (this.flashcardFlipCount === FLIPS_OF_A_GOOD_USER)
      void this.sendGoodUserIndicator({ action: 'five_flashcard_flips' });
  }

  private async sendGoodUserIndicator(properties: EventProperties): Promise<void> {
    // Nothing is sent or marked until the store has a user.
    const user = await firstValueFrom(this.userStoreFacade.userAvailable$);
    this.analyticsService.trackEvent({ action: 'good_user_indicator_1', properties });
    this.analyticsService.trackSingularEvent('good_user_indicator_1');
    this.analyticsService.trackFacebookEvent('EVENT_NAME_START_TRIAL');
    for (const name of eventsOfAudience(user)) {
      this.analyticsService.trackFirebaseEvent(name, properties);
      this.analyticsService.trackSingularEvent(name, properties);
      this.analyticsService.trackFacebookEvent(name);
    }
    // Set after the sends. If one of them throws, the mark stays unset and the next created
    // subject tries again.
    this.browserStorageService.setItemLocalStorage(AppStorageKey.GOOD_USER_INDICATOR_1_SENT, true);
    this.goodUserIndicator1Sent = true;
  }
}

/** Pupils in their last years, and everybody who is no pupil. */
function eventsOfAudience(user: User): string[] {
  if (!isPupil(user)) return ['good_user_11_to_13_or_student', 'good_user_student'];
  // A pupil without a class level counts as 0 and gets no audience events. Level 10 gives none
  // either, 11 to 13 give both names.
  const { classLevel = 0 } = user;
  return classLevel >= 11 && classLevel <= 13 ? ['good_user_11_to_13_or_student', 'good_user_11_to_13'] : [];
}
