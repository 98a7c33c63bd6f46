/*
 * Plays through how ratings of exercises reach the server and the store, with a server whose
 * answers the test gives by hand. `start` builds the app anew and returns the controls: `load` and
 * `rate` send requests, while `answerList` and the subjects in `patches` answer them. Requests
 * stay open until then, so a test decides which answer comes first. The exercise is the same one
 * throughout, with id 5.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Subject, defer, firstValueFrom } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { ExercisesStoreFacade } from '@/data/store/exercises/exercises-store.facade';
import { FeedbackState } from '@/models/feedback-state';
import { ExercisesService } from './exercises.service';

const { BAD, GOOD, MEDIUM, UNRATED } = FeedbackState;
/**
 * Angular reports status 0 when no answer came back, which sets a lost connection apart from a
 * refusal such as 500.
 */
const UNHEARD = new HttpErrorResponse({ status: 0 });
/**
 * A timeout runs after the pending promise callbacks, which gives the queue time to move on to the
 * next request.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

/** The app as it starts, with a server that answers when the test says so. */
function start() {
  // Drops the services of the previous call but not `localStorage`. A second `start` within a test
  // therefore acts like closing and reopening the app.
  TestBed.resetTestingModule();
  const lists: Subject<unknown>[] = [];
  const patches: { state: number; answer$: Subject<unknown> }[] = [];
  const connectionInfo$ = new Subject<{ isConnected: boolean }>();
  // Recorded on subscription, not on the call, so `lists` holds only requests that were really
  // sent.
  const answerLater = (answers: Subject<unknown>[]) =>
    defer(() => {
      answers.push(new Subject());
      return answers.at(-1)!;
    });
  const baseService = {
    get: () => answerLater(lists),
    patch: (_: string, { state }: { state: number }) =>
      defer(() => {
        patches.push({ state, answer$: new Subject() });
        return patches.at(-1)!.answer$;
      }),
  };
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      { provide: AppStoreFacade, useValue: { connectionInfo$ } },
      { provide: BaseService, useValue: baseService },
    ],
  });
  TestBed.inject(AuthStore).setAuthData({ id: 1, token: 'token' });
  const service = TestBed.inject(ExercisesService);
  const facade = TestBed.inject(ExercisesStoreFacade);
  return {
    patches,
    connectionInfo$,
    load: () => service.loadTextbookExerciseChunk(2, 21).subscribe(),
    answerList: (state: number) => {
      const exercise = { id: 5, state, hints: [], solutions: [], textbooks: [], textbook_exercise_images: [] };
      // Answers the oldest open list request first.
      lists.shift()!.next({ results: [exercise], count: 1 });
    },
    // Subscribes at once, so the request can be checked without awaiting the result. It resolves
    // in both cases, and "saved" also covers a rating that is only kept for later.
    rate: (state: FeedbackState) =>
      firstValueFrom(service.updateExerciseStateForTextbookChapter(2, 21, 5, state)).then(
        () => 'saved',
        () => 'refused',
      ),
    getState: async () => (await firstValueFrom(facade.exerciseById(5)))?.state,
  };
}

describe('ratings of exercises', () => {
  // Ratings kept by one test would else be applied and sent in the next.
  beforeEach(() => localStorage.clear());

  it('show once the server has accepted them, one after the other, and an older list does not undo them', async () => {
    const { load, answerList, rate, patches, getState } = start();
    load();
    answerList(UNRATED);
    // This second list is asked for before the ratings and answered after them, so it brings the
    // outdated state.
    load();
    void rate(BAD);
    void rate(GOOD);
    // GOOD waits until BAD has been answered, since both belong to the same exercise.
    expect(patches.map(({ state }) => state)).toEqual([BAD]);
    expect(await getState()).toBe(UNRATED);
    patches[0]!.answer$.next({});
    patches[0]!.answer$.complete();
    await settle();
    patches[1]!.answer$.next({});
    expect(await getState()).toBe(GOOD);
    answerList(UNRATED);
    expect(await getState()).toBe(GOOD);
  });

  it('stay as they were when the server refuses a new one', async () => {
    const { load, answerList, rate, patches, getState } = start();
    load();
    answerList(MEDIUM);
    const rated = rate(GOOD);
    patches[0]!.answer$.error(new HttpErrorResponse({ status: 500 }));
    // The entries are evaluated in order, so the state is read after the refusal has arrived.
    expect([await rated, await getState()]).toEqual(['refused', MEDIUM]);
  });

  it('are kept without a connection, also when the app is closed, and sent when there is one', async () => {
    const first = start();
    first.load();
    first.answerList(UNRATED);
    const rated = first.rate(GOOD);
    first.patches[0]!.answer$.error(UNHEARD);
    expect([await rated, await first.getState()]).toEqual(['saved', GOOD]);

    const second = start();
    second.load();
    second.answerList(UNRATED);
    // The server still says UNRATED; GOOD comes from the rating kept in the storage.
    expect(await second.getState()).toBe(GOOD);
    // The answered list shows that there is a connection, which alone makes the kept rating go out
    // again.
    expect(second.patches.map(({ state }) => state)).toEqual([GOOD]);
    second.patches[0]!.answer$.error(UNHEARD);
    await settle();
    // The second attempt was unheard too, so the rating waits again until this signal sends it.
    second.connectionInfo$.next({ isConnected: true });
    second.patches[1]!.answer$.next({});

    const third = start();
    third.load();
    third.answerList(BAD);
    // The accepted rating is no longer kept, so the state from the server counts again.
    expect(await third.getState()).toBe(BAD);
  });
});
