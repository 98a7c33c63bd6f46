/*
 * Checks the bulk generation against a faked socket and a faked POST, with the real task service
 * in between. The tests push task messages through `report` and set `answer$` to what the server
 * replies, then compare the emitted results, the bodies posted and the acknowledgements sent.
 * Messages are replayed to late subscribers, like those of a socket that repeats itself. The fakes
 * are rebuilt before each test.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, Observable, ReplaySubject, filter, map, of, throwError } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { SocketMessage, SocketService } from '@/core/socket/socket.service';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { BulkGenerateFlashcardsService, StudysetGenerationResult } from './bulk-generate-flashcards.service';

const type = 'generate_flashcards_topic';
const card = { id: 9, question_html: [{ text: '' }], answer_html: [] };
/**
 * Acknowledgements go out on the asap scheduler, which runs before a timeout, so this wait lets
 * them through.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

describe('BulkGenerateFlashcardsService', () => {
  let received$: ReplaySubject<SocketMessage>;
  let sent: unknown[];
  let bodies: unknown[];
  let answer$: Observable<unknown>;
  let service: BulkGenerateFlashcardsService;
  const report = (id: number, status: string, payload?: unknown) =>
    received$.next({ type: 'task', data: { id, type, studyset_id: 5, status, payload, error: 'too long' } });

  beforeEach(() => {
    received$ = new ReplaySubject();
    sent = [];
    bodies = [];
    const socket = {
      getMessagesForType: (wanted: string): Observable<unknown> =>
        received$.pipe(
          filter((message) => message.type === wanted),
          map(({ data }) => data),
        ),
      sendMessage: (message: SocketMessage) => sent.push(message),
    };
    answer$ = of({ id: 1, type, studyset_id: 5 });
    // Reads `answer$` at the time of the call, so a test can change the reply between two tries.
    const post = (_: string, body: unknown) => {
      bodies.push(body);
      return answer$;
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: SocketService, useValue: socket },
        { provide: BaseService, useValue: { post } },
      ],
    });
    service = TestBed.inject(BulkGenerateFlashcardsService);
  });

  it('counts the cards of a task, also of one that ended before it was followed, and acknowledges it once', async () => {
    report(1, 'ready', [card]);
    const results: unknown[] = [];
    service.generate(5, { feature: AiGeneratedSource.EXPLAIN_AI, topic: 'Cells', flashcardAmount: 40 }).subscribe({
      next: (result) => results.push(result),
      complete: () => results.push('done'),
    });
    // The repeat does not change the count, since the stream ended with the first message, and its
    // acknowledgement is dropped as a duplicate.
    report(1, 'ready', []);
    await settled();
    expect(results).toEqual([{ generatedFlashcardCount: 1 }, 'done']);
    expect(sent).toEqual([{ type: 'task_ack', data: { id: 1 } }]);
    // 40 is above the maximum of 15 and gets cut to it; a missing createTag is sent as false.
    expect(bodies).toMatchObject([{ topic: 'Cells', flashcard_amount: 15, create_tag: false }]);
  });

  it('tells each page of a studyset about a task once, however often pages open', () => {
    const told: (StudysetGenerationResult | undefined)[] = [];
    const open = () => service.onGenerateFlashcardsCompletion(5).subscribe((result) => told.push(result));
    const page = open();
    report(2, 'working');
    report(2, 'ready', []);
    report(3, 'failed');
    page.unsubscribe();
    // The second page gets all three messages replayed, but both finished ids are already
    // announced.
    open();
    // An empty payload is still a result, with 0 cards; the failed task gives undefined.
    expect(told).toEqual([{ studysetId: 5, generatedFlashcardCount: 0 }, undefined]);
  });

  it('is processing from the request to the end of the task', () => {
    const states: boolean[] = [];
    service.isProcessing(5).subscribe((isProcessing) => states.push(isProcessing));
    service.generate(5, { feature: AiGeneratedSource.FREE_TEXT, text: 'Long' }).subscribe({ error: () => undefined });
    report(1, 'working');
    report(1, 'failed');
    expect(states).toEqual([false, true, false]);
  });

  it('makes nothing twice when only the answer to the first try was lost', () => {
    vi.useFakeTimers();
    const results: unknown[] = [];
    const generate = (topic: string) =>
      service.generate(5, { feature: AiGeneratedSource.GENERATE_FROM_TOPICS, topic }).subscribe({
        next: ({ generatedFlashcardCount }) => results.push(generatedFlashcardCount),
        error: () => results.push('failed'),
      });
    // Heard 1 ms before the first tries, so task 7 is too old to be the lost work of one of them.
    report(7, 'ready', [card]);
    vi.advanceTimersByTime(1);
    answer$ = throwError(() => new Error('No answer'));
    ['Cells', 'Genes', 'Plants'].forEach(generate);
    report(8, 'ready', [card, card]);
    report(9, 'working');
    answer$ = of({ id: 10, type, studyset_id: 5 });
    // Cells takes over task 8, which is ready with 2 cards, and Genes task 9, which still runs.
    // Plants finds nothing left and posts only when the 1500 ms are over, which makes the fourth
    // body and task 10.
    ['Cells', 'Genes', 'Plants'].forEach(generate);
    expect(bodies).toHaveLength(3);
    vi.advanceTimersByTime(1500);
    expect(bodies).toHaveLength(4);
    report(9, 'ready', []);
    report(10, 'ready', [card]);
    expect(results).toEqual(['failed', 'failed', 'failed', 2, 0, 1]);
    vi.useRealTimers();
  });

  it('gives the flashcards back when the server falls silent', () => {
    vi.useFakeTimers();
    const states: boolean[] = [];
    service.isProcessing(5).subscribe((isProcessing) => states.push(isProcessing));
    service.generate(5, { feature: AiGeneratedSource.FREE_TEXT, text: 'Long' }).subscribe();
    vi.advanceTimersByTime(100_000);
    // Starts the wait anew: at 200 s there have been only 100 s of silence, at 300 s there have
    // been 200 s, and the limit must lie between.
    report(1, 'working');
    vi.advanceTimersByTime(100_000);
    expect(states).toEqual([false, true]);
    vi.advanceTimersByTime(100_000);
    expect(states).toEqual([false, true, false]);
    vi.useRealTimers();
  });

  it.each([
    ['fails', throwError(() => new Error('500'))],
    ['ends without a word, as during maintenance', EMPTY],
  ])('is not processing after a start that %s', (_, start$) => {
    answer$ = start$;
    const states: boolean[] = [];
    service.isProcessing(5).subscribe((isProcessing) => states.push(isProcessing));
    const fail = vi.fn();
    service.generate(5, { feature: AiGeneratedSource.FREE_TEXT, text: 'Long' }).subscribe({ error: fail });
    // An empty start is turned into an error, so both cases end the processing and reach the error
    // handler.
    expect(states).toEqual([false, true, false]);
    expect(fail).toHaveBeenCalledOnce();
  });
});
