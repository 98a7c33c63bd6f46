import { TestBed } from '@angular/core/testing';
import { Observable, ReplaySubject, filter, map, of } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { SocketMessage, SocketService } from '@/core/socket/socket.service';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { BulkGenerateFlashcardsService, StudysetGenerationResult } from './bulk-generate-flashcards.service';

const type = 'generate_flashcards_topic';
const settled = () => new Promise((resolve) => setTimeout(resolve));

describe('BulkGenerateFlashcardsService', () => {
  let received$: ReplaySubject<SocketMessage>;
  let sent: unknown[];
  let bodies: unknown[];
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
    const post = (_: string, body: unknown) => {
      bodies.push(body);
      return of({ id: 1, type, studyset_id: 5 });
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
    report(1, 'ready', [{ id: 9, question_html: [{ text: '' }], answer_html: [] }]);
    const results: unknown[] = [];
    service.generate(5, { feature: AiGeneratedSource.EXPLAIN_AI, topic: 'Cells', flashcardAmount: 40 }).subscribe({
      next: (result) => results.push(result),
      complete: () => results.push('done'),
    });
    report(1, 'ready', []);
    await settled();
    expect(results).toEqual([{ generatedFlashcardCount: 1 }, 'done']);
    expect(sent).toEqual([{ type: 'task_ack', data: { id: 1 } }]);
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
    open();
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
});
