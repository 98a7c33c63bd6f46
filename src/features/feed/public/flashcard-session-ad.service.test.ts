import { TestBed } from '@angular/core/testing';
import { Subject, of } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { Advertisement } from '@/models/advertisement';
import { AbTestService } from '@/session/ab-test.service';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import { AdsBaseService } from './ads.service';
import { FlashcardSessionAdService } from './flashcard-session-ad.service';

it.each([
  ['comes after ten cards', { sessionAnswerCount: 10 }, 1],
  ['stays away after nine', { sessionAnswerCount: 9 }, 0],
  ['stays away when others are to see it', { isTriedOut: false }, 0],
  ['is too late when the next session has begun', { hasNextSession: true }, 0],
  ['is too late after a while', { delay: 5000 }, 0],
])('an offer after a session %s', async (_, options, expected) => {
  const { sessionAnswerCount, isTriedOut, hasNextSession, delay } = {
    sessionAnswerCount: 10,
    isTriedOut: true,
    hasNextSession: false,
    delay: 100,
    ...options,
  };
  vi.useFakeTimers();
  const schedule = vi.fn();
  const ads$ = new Subject<readonly Advertisement[]>();
  TestBed.configureTestingModule({
    providers: [
      { provide: AbTestService, useValue: { shouldShowInterstitialAds: () => of(isTriedOut) } },
      { provide: AdsBaseService, useValue: { getAds: () => ads$ } },
      { provide: PlatformModalService, useValue: { schedule } },
    ],
  });
  const service = TestBed.inject(FlashcardSessionAdService);
  service.validateFlashcardSessionAdEvent({ sessionAnswerCount, feature: 'quiz' });
  if (hasNextSession) TestBed.inject(MessageService).sendLearnFlashcardsPageOpenChange(true);
  vi.advanceTimersByTime(delay);
  ads$.next([{ id: 1 }, { id: 2 }]);
  vi.useRealTimers();
  await import('../interstitial/interstitial-nimbra.component');
  await Promise.resolve();
  expect(schedule.mock.calls.map(([{ data }]) => data.ad.id)).toEqual(expected ? [1] : []);
});
