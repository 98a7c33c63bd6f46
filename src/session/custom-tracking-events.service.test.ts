/*
 * Checks when the service reports a good user and which audience names go along. Every start
 * builds a new injector over the same localStorage, so stored values carry over as they do between
 * launches of the app. The analytics fake writes into one shared list, which flip hands back once
 * the pending send has run.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { User } from '@/models/user';
import { UserGroup } from '@/models/user-group';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AnalyticsService } from './analytics.service';
import { CustomTrackingEventsService } from './custom-tracking-events.service';

const PUPIL = UserGroup.PUPIL;
const TEACHER = UserGroup.TEACHER;

describe('CustomTrackingEventsService', () => {
  let sent: string[];

  beforeEach(() => localStorage.clear());

  /** A start of the app; the storage is that of the start before. */
  function start(user: Partial<User> = { userGroup: PUPIL }): CustomTrackingEventsService {
    sent = [];
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: UserStoreFacade, useValue: { userAvailable$: of(user) } },
        {
          provide: AnalyticsService,
          useValue: {
            // Only this call and the Facebook one write to the list. Singular and Firebase events
            // are swallowed and never show up in the expectations.
            trackEvent: ({ action, properties }: { action: string; properties: { action: string } }) =>
              sent.push(`${action} ${properties.action}`),
            trackSingularEvent: vi.fn(),
            trackFirebaseEvent: vi.fn(),
            trackFacebookEvent: (name: string) => sent.push(name),
          },
        },
      ],
    });
    const service = TestBed.inject(CustomTrackingEventsService);
    service.init();
    return service;
  }
  async function flip(service: CustomTrackingEventsService, times: number): Promise<string[]> {
    for (let flips = 0; flips < times; flips++) service.onFlashcardFlipped();
    // The service awaits the user before it sends, so the list is still unchanged right after the
    // flips. With zero flips this line only waits for what an earlier call began.
    await Promise.resolve();
    return sent;
  }

  it('sees a good user in the fifth flipped card, over several starts and only once', async () => {
    expect(await flip(start(), 4)).toEqual([]);
    expect(await flip(start(), 1)).toEqual(['good_user_indicator_1 five_flashcard_flips', 'EVENT_NAME_START_TRIAL']);
    // This start finds the stored mark, so neither the new subject nor five more flips send
    // anything.
    const next = start();
    next.onSubjectCreated();
    expect(await flip(next, 5)).toEqual([]);
  });

  it.each([
    ['a younger pupil', { userGroup: PUPIL, classLevel: 10 }, []],
    ['an older pupil', { userGroup: PUPIL, classLevel: 11 }, ['good_user_11_to_13_or_student', 'good_user_11_to_13']],
    ['a teacher', { userGroup: TEACHER }, ['good_user_11_to_13_or_student', 'good_user_student']],
  ])('names the audience of %s who creates a studyset', async (_, user, names) => {
    const service = start(user);
    service.onSubjectCreated();
    expect(await flip(service, 0)).toEqual([
      'good_user_indicator_1 create_subject',
      'EVENT_NAME_START_TRIAL',
      ...names,
    ]);
  });

  it.each([
    ['counts anew after a count that cannot be read', 'unreadable', true],
    ['no longer sends when the fifth flip has gone by', '5', false],
  ])('%s', async (_, stored, isSent) => {
    localStorage.setItem('flashcard_flip_count', stored);
    // A stored 5 becomes 6 with the first flip and never equals 5 again. The unreadable count
    // starts from 0, and its fifth flip sends two entries, as a pupil without a class level adds
    // no audience names.
    expect(await flip(start(), 5)).toHaveLength(isSent ? 2 : 0);
  });
});
