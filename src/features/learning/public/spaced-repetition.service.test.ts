/*
 * Drives SpacedRepetitionService against stubs that write down what they are asked to do, so a
 * start is checked by the order of its steps: switching on, opening the session, tracking.
 * Requests for cards and ratings go to a testing HTTP backend instead, where a test can read the
 * query or let an attempt fail.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { UserService } from '@/data/api/user/user.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { FeedbackState } from '@/models/feedback-state';
import { StudysetFactory } from '@/models/studyset.factory';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { NavigationService } from '@/session/navigation.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { FlashcardsAnalyticsService, SpacedRepetitionStart } from './session/flashcards-analytics.service';
import { InstructionScreenModalService } from '../spaced-repetition/instruction-screen/instruction-screen-modal.service';
import { SpacedRepetitionService } from './spaced-repetition.service';

describe('SpacedRepetitionService', () => {
  // What the instructions emit when they close. The stub reads it at that moment, so a test sets
  // it before it starts the action.
  let answer: boolean | undefined;
  let steps: (string | undefined)[];
  let service: SpacedRepetitionService;

  beforeEach(() => {
    // The note of the first session ever is kept here. Left over from another test, it would
    // change the intent that is tracked.
    localStorage.clear();
    steps = [];
    const trackSpacedRepetitionStartEvent = (_: unknown, start: SpacedRepetitionStart) => steps.push(start.intent);
    const updateStudyset = ({ studyset }: StudysetUpdateBuilder) => {
      steps.push(studyset.isSpacedRepetitionStarted ? 'switched on' : 'paused');
      return of(studyset);
    };
    const instructions = { shouldShowInstructionScreenModal: () => true, showModal: () => of(answer) };
    // The store's lookup is `of`, so it emits the id itself. That is truthy and passes for a
    // stored studyset, which is why setStudyset needs no stub.
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: FlashcardsAnalyticsService, useValue: { trackSpacedRepetitionStartEvent } },
        { provide: InstructionScreenModalService, useValue: instructions },
        {
          provide: NavigationService,
          useValue: { navigateToLearnSpacedRepetition: async () => steps.push('session') },
        },
        { provide: StudysetsService, useValue: { updateStudyset } },
        { provide: StudysetsStoreFacade, useValue: { studysetByIdUnfiltered: of } },
        { provide: UserService, useValue: {} },
        { provide: UtilsService, useValue: {} },
        { provide: UserStoreFacade, useValue: { user$: of({ settings: {} }) } },
      ],
    });
    service = TestBed.inject(SpacedRepetitionService);
  });

  // In the second row three learned cards count as progress, so the start ends after switching on:
  // no session is opened and no intent is tracked.
  it.each([
    ['a first session', true, {}, ['switched on', 'session', 'first_time_ever']],
    ['no session where there is progress from before a pause', true, { learnedCount: 3 }, ['switched on']],
    ['nothing when the learner goes back', false, {}, []],
    ['nothing when the instructions are closed in another way', undefined, {}, []],
  ])('starts with %s', async (_case, given, counts, expected) => {
    answer = given;
    const studyset = StudysetFactory.create({ id: 5, ...counts });
    // firstValueFrom rejects when a stream ends without a value, so the last two rows also prove
    // that the action emits when nothing was started.
    await firstValueFrom(service.performSpacedRepetitionAction('start', studyset, 'test'));
    expect(steps).toEqual(expected);
  });

  it('tells the first session of all from the first one in a studyset', async () => {
    answer = true;
    const start = (id: number) =>
      firstValueFrom(service.performSpacedRepetitionAction('start', StudysetFactory.create({ id }), 'test'));
    // This start leaves the note in local storage. The next one finds it and falls back to the
    // intent for a single studyset.
    await start(5);
    await start(6);
    expect(steps.filter((step) => step?.startsWith('first'))).toEqual([
      'first_time_ever',
      'first_time_in_the_studyset',
    ]);
  });

  it('leaves the size of a session to the server for a user without one, and asks for the newest cards', () => {
    service.getFlashcardsToReview({ id: 5 }).subscribe();
    const { request } = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.includes('/5/flashcards/'));
    // There is no quantity because the user's settings are empty, and no s_trash because hidden
    // cards are filtered out: undefined values do not get into the query.
    expect(request.params.toString()).toBe(
      'sr_mode=review&all=true&order=anti-chronological&s_bad=true&s_medium=true&s_good=true&s_unseen=true',
    );
  });

  it('counts a rating as saved that arrives at the third attempt, two seconds after each failure', () => {
    vi.useFakeTimers();
    const http = TestBed.inject(HttpTestingController);
    const attempt = () => http.expectOne('/api/studysets/5/flashcards/7/');
    let savedId: number | undefined;
    service
      .updateFlashcardState(5, 7, { state: FeedbackState.SPACED_REPETITION_EASY, timeToAnswer: '00:00:01' })
      .subscribe(({ id }) => (savedId = id));
    for (let i = 0; i < 2; i++) {
      attempt().flush(null, { status: 500, statusText: 'Error' });
      vi.advanceTimersByTime(1999);
      // Throws if a request is open, so it proves that no new attempt has been made after 1999 ms.
      // The next millisecond completes the delay of 2000.
      http.verify();
      vi.advanceTimersByTime(1);
    }
    attempt().flush({ id: 7, question_html: [], answer_html: [] });
    expect(savedId).toBe(7);
  });
});
