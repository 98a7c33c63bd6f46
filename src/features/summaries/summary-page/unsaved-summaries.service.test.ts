/*
 * Tests how a saver from `UnsavedSummariesService` behaves when answers come late, out of order,
 * or after somebody else has written. A small fake server holds one note and queues its answers,
 * and fake timers stand in for the waiting. Each test therefore decides step by step which request
 * is answered and how much time passes. The order of the `answer` calls is what the tests are
 * about, so moving one changes the case.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, Subject, defer } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from '@/core/platform/platform.service';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { SummariesStoreFacade } from '@/data/store/summaries/summaries-store.facade';
import { Summary, SummaryElementDiff } from '@/models/summary';
import { UnsavedSummariesService } from './unsaved-summaries.service';

/**
 * Both repeat values that the saver keeps to itself, and have to change with them, or the timers
 * would not fire when the tests expect it.
 */
const QUIET_TIME = 500;
const CHECK_DELAY = 10_000;

/** A note on a server that answers when the test says so. */
function setUp() {
  let stored = '<p>a</p>';
  const answers: (() => void)[] = [];
  // `defer` runs the work on subscription: a read captures the text of that moment and a write is
  // stored at once. Only the answer waits in the queue.
  const whenTold = <Answer>(work: () => Answer) =>
    defer(() => {
      // What the server has when it is asked
      const answer = work();
      const answer$ = new Subject<Answer>();
      answers.push(() => {
        answer$.next(answer);
        answer$.complete();
      });
      return answer$;
    });
  const server = {
    getSummary: () =>
      whenTold(() => ({ id: 7, name: 'Cells', summaryElements: [{ id: 1, text: stored }], summaryImages: [] })),
    bulkUpdateSummaryElements: ({ summaryElementDiffs: [diff] }: { summaryElementDiffs: SummaryElementDiff[] }) =>
      whenTold(() => void (stored = diff!.summaryElement.text.replaceAll(' elementid="1"', ''))),
  };
  // With `EMPTY` from `summaryById` the saver finds no card to update, so the fake needs no
  // `setSummary`.
  TestBed.configureTestingModule({
    providers: [
      { provide: AppStoreFacade, useValue: { connectionInfo$: EMPTY } },
      { provide: LoggerService, useValue: { warn: vi.fn() } },
      { provide: PlatformService, useValue: { paused$: () => EMPTY } },
      { provide: SummariesStoreFacade, useValue: { summaryById: () => EMPTY } },
      { provide: SummaryService, useValue: server },
    ],
  });
  TestBed.inject(AuthStore).setAuthData({ id: 1, token: 'token' });
  const saver = TestBed.inject(UnsavedSummariesService).getSaver(5, 7);
  const editor = { text: '', read: () => editor.text, show: (html: string) => void (editor.text = html) };
  /** The oldest question unless told otherwise. */
  const answer = async (index = 0) => {
    // Advancing by 0 ms lets the promises that follow the answer run, so that the saver's next
    // request is in the queue afterwards.
    answers.splice(index, 1)[0]?.();
    await vi.advanceTimersByTimeAsync(0);
  };
  const load = async (): Promise<Summary> => {
    // Not awaited yet, since it cannot finish before the next line answers it.
    const loaded = saver.load();
    await answer();
    return loaded;
  };
  return {
    saver,
    editor,
    answer,
    load,
    stored: () => stored,
    storeElsewhere: (html: string) => void (stored = html),
    type: (html: string) => {
      editor.text = html;
      saver.onEdit();
    },
  };
}

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers();
});
afterEach(() => vi.useRealTimers());

it('holds the page until the last letter has arrived', async () => {
  const { saver, editor, answer, load, stored, type } = setUp();
  await load();
  saver.attach(editor);
  type('<p>ab</p>');
  await vi.advanceTimersByTimeAsync(QUIET_TIME);
  // Answers the read that comes before each save. The write then stores `ab` at once, while its
  // own answer is still held back.
  await answer();
  type('<p>abc</p>');
  // The write is confirmed while the timer for `abc` runs, so the update stays pending.
  await answer();
  expect([stored(), saver.hasPendingUpdate()]).toEqual(['<p>ab</p>', true]);
  await vi.advanceTimersByTimeAsync(QUIET_TIME);
  await answer();
  expect(saver.hasPendingUpdate()).toBe(true);
  await answer();
  expect([stored(), saver.hasPendingUpdate()]).toEqual(['<p>abc</p>', false]);
});

it('shows what was just saved although the note was asked for before', async () => {
  const { saver, editor, answer, load, type } = setUp();
  await load();
  saver.attach(editor);
  type('<p>ab</p>');
  await vi.advanceTimersByTimeAsync(QUIET_TIME);
  saver.detach(editor);
  const loaded = saver.load();
  // The queue holds the save's read and then that of `load`, which has captured `a`. The first
  // answer lets the write join the queue, `answer(1)` confirms it, and the old `a` arrives last.
  await answer();
  await answer(1);
  await answer();
  expect((await loaded).summaryElements[0]?.text).toBe('<p elementid="1">ab</p>');
});

it('brings back a text over which another device has saved at the same moment', async () => {
  const { saver, editor, answer, load, stored, storeElsewhere, type } = setUp();
  await load();
  saver.attach(editor);
  type('<p>a</p><p>mine</p>');
  await vi.advanceTimersByTimeAsync(QUIET_TIME);
  await answer();
  await answer();
  // Overwrites the text after the save was confirmed; only the check after `CHECK_DELAY` can
  // notice.
  storeElsewhere('<p>theirs</p><p>a</p>');
  await vi.advanceTimersByTimeAsync(CHECK_DELAY);
  // The check reads the other text, and the next answer confirms the joined one.
  await answer();
  await answer();
  expect(stored()).toBe('<p>theirs</p><p>a</p><p>mine</p>');
  expect(editor.text.replaceAll(' elementid="1"', '')).toBe(stored());
});

it('keeps a text for its user while somebody else is logged in', async () => {
  const { saver, editor, load, type } = setUp();
  await load();
  saver.attach(editor);
  type('<p>ab</p>');
  // The read that starts here is left unanswered, so the text is still unsaved when the user
  // changes.
  await vi.advanceTimersByTimeAsync(QUIET_TIME);
  const service = TestBed.inject(UnsavedSummariesService);
  const logIn = (id: number) => {
    TestBed.inject(AuthStore).setAuthData({ id, token: 'token' });
    return service.getSaver(5, 7).getUnsaved()?.html;
  };
  expect([logIn(2), logIn(1)]).toEqual([undefined, '<p>ab</p>']);
});
