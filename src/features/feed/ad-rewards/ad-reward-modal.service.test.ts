/*
 * Tests when the screens around advertisements are shown before a learning session, and above all
 * that they never keep anybody from it. Each test begins a session, lets the advertisements arrive
 * through a subject when it chooses, and watches whether the session goes on. The screens are
 * replaced by the `schedule` mock, whose return value plays the user's answer. A table at the end
 * checks how pickAds shares out the turns.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, Subject, of, throwError } from 'rxjs';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { MessageService } from '@/core/bus/message.service';
import { Advertisement } from '@/models/advertisement';
import { AbTestService } from '@/session/ab-test.service';
import { AnalyticsService } from '@/session/analytics.service';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import { AdRewardCheckService } from '../public/ad-reward-check.service';
import { AdsBaseService } from '../public/ads.service';
import { AdRewardModalService } from './ad-reward-modal.service';
import { pickAds } from './pick-ads';

const occasion = { mode: 'quiz', feature: 'quiz' } as const;

describe('AdRewardModalService', () => {
  const schedule = vi.fn<() => Observable<unknown>>();
  let ads$: Subject<readonly Advertisement[]>;
  let service: AdRewardModalService;
  let hasGoneOn: boolean;
  // Can be called again for a further session, since it resets the flag first.
  const begin = () => {
    hasGoneOn = false;
    service.openModalIfApplicable(occasion).subscribe(() => (hasGoneOn = true));
  };

  const answer = (ads: readonly Advertisement[]) => {
    ads$.next(ads);
    ads$.complete();
  };
  /** The screens load from files of their own. */
  const goOn = () => vi.waitFor(() => expect(hasGoneOn).toBe(true), { timeout: 20_000 });

  beforeEach(() => {
    localStorage.clear();
    // RxJS times its delays with setInterval, so a test can move them by hand. setTimeout stays
    // real.
    vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
    schedule.mockReset();
    ads$ = new Subject();
    TestBed.configureTestingModule({
      providers: [
        { provide: AbTestService, useValue: { shouldShowAdRewardScreen: () => of(true) } },
        { provide: AdsBaseService, useValue: { getAds: () => ads$ } },
        { provide: AnalyticsService, useValue: new FakeAnalytics() },
        { provide: PlatformModalService, useValue: { schedule } },
      ],
    });
    service = TestBed.inject(AdRewardModalService);
  });
  afterEach(() => void vi.useRealTimers());

  it('keeps nobody from learning while the advertisements take their time, and offers them at the next session', async () => {
    begin();
    vi.advanceTimersByTime(2000);
    expect(hasGoneOn).toBe(true);
    // The answer comes after the session went on, so no screen may open over it.
    answer([{ id: 1 }]);
    expect(schedule).not.toHaveBeenCalled();

    schedule.mockReturnValue(of({ shouldShowAds: false }));
    // The subject has completed and gives nothing to new subscribers, so the advertisement must
    // have been kept from the late answer. A declined offer ends it after one screen.
    begin();
    await goOn();
    expect(schedule).toHaveBeenCalledOnce();
  });

  it('hides advertisements for ten minutes after the last screen was closed', async () => {
    schedule.mockReturnValue(of({ shouldShowAds: true, didUserEarnReward: true }));
    begin();
    answer([{ id: 1 }]);
    await goOn();
    const check = TestBed.inject(AdRewardCheckService);
    // One second short of the ten minutes; the two seconds added below make it 601 and so pass the
    // limit.
    vi.setSystemTime(Date.now() + 599_000);
    expect(check.shouldHideAds()).toBe(true);
    begin();
    // The mock counts from the start of the test, so the second session must not add to the three
    // screens. It also goes on at once, without waiting.
    expect([hasGoneOn, schedule.mock.calls.length]).toEqual([true, 3]);
    vi.setSystemTime(Date.now() + 2000);
    expect(check.shouldHideAds()).toBe(false);
  });

  it('asks nobody who comes back to a session that is going on', () => {
    TestBed.inject(MessageService).sendLearnFlashcardsPageOpenChange(true);
    // No advertisements are answered here: the session must go on without them.
    begin();
    expect(hasGoneOn).toBe(true);
  });

  it('lets people learn when a screen cannot be shown', async () => {
    schedule.mockReturnValue(throwError(() => new Error('No chunk')));
    begin();
    answer([{ id: 1 }]);
    await goOn();
  });
});

// Each session takes up to two and begins where the last one stopped. Of "abc" the first gets a
// and b, the second c and, from the start again, a. A single one is not shown twice in a session.
it.each([
  ['abc', ['ab', 'ca', 'bc', 'ab']],
  ['abcde', ['ab', 'cd', 'ea', 'bc', 'de', 'ab']],
  ['a', ['a', 'a']],
])('gives each of %s its turn', (ads, expected) => {
  // Carried from one session to the next, as pickAds itself is only told where to begin.
  let start = 0;
  const sessions = expected.map(() => {
    const { picked, nextStart } = pickAds([...ads], start);
    start = nextStart;
    return picked.join('');
  });
  expect(sessions).toEqual(expected);
});
