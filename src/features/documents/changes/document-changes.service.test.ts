/*
 * Runs DocumentChangesService against a fake memory and fake API services; the sender between them
 * is not replaced here. Each change that reaches the fake server is noted in `heard` and stays
 * open until the test answers it with `accept` or `fail`, oldest first. A second `startApp` with
 * the same memory plays the next start of the app, since it builds the test module anew and only
 * the memory carries over.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Subject, defer } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { AnnotationsService } from '@/data/api/slidesets/annotations.service';
import { SlidesService } from '@/data/api/slidesets/slides.service';
import { SlidesetsService } from '@/data/api/slidesets/slidesets.service';
import { Annotation, AnnotationUpdateBuilder } from '@/models/annotation';
import { UtilsService } from '@/ui/overlays/utils.service';
import { KeptDocumentChange } from './document-change';
import { DocumentChangesService } from './document-changes.service';
import { KeptDocumentChanges } from './kept-document-changes';

const address = { studysetId: 5, slidesetId: 7 };
const tell = vi.fn();
/**
 * A timer fires only after the waiting promise callbacks have run, so one await lets a chain of
 * them come to rest.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

/** The device's own memory, which outlives the app. */
class FakeMemory implements Pick<KeptDocumentChanges, 'getAll' | 'put' | 'delete' | 'clear'> {
  readonly all = new Map<string, KeptDocumentChange>();
  /**
   * A copy, so that entries deleted while the service walks through the list do not disturb the
   * walk.
   */
  readonly getAll = async () => [...this.all.values()];
  readonly put = async (kept: KeptDocumentChange) => void this.all.set(kept.key, kept);
  readonly delete = async (key: string) => void this.all.delete(key);
  readonly clear = async () => this.all.clear();
}

/** A server that answers when the test says so, and knows the annotations of one document. */
function startApp(memory: FakeMemory, onServer: readonly Annotation[] = [], userId = 1) {
  const heard: string[] = [];
  const answers: Subject<Annotation>[] = [];
  const connectionInfo$ = new Subject<{ isConnected: boolean }>();
  // Deferred, so that a question counts when somebody subscribes and not when the method is merely
  // called.
  const ask = (question: string) =>
    defer(() => {
      heard.push(question);
      const answer$ = new Subject<Annotation>();
      answers.push(answer$);
      return answer$;
    });
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      { provide: AppStoreFacade, useValue: { connectionInfo$ } },
      { provide: KeptDocumentChanges, useValue: memory },
      {
        provide: AnnotationsService,
        useValue: {
          // Answers by itself and is not noted, so `heard` holds nothing but creations, changes
          // and deletions.
          getAnnotations: () => defer(async () => onServer),
          createAnnotation: (_: number, __: number, slideId: number, xfdf: string) =>
            ask(`create ${xfdf} on ${slideId}`),
          updateAnnotation: (_: number, __: number, { annotation }: AnnotationUpdateBuilder) =>
            ask(`change ${annotation.id} to ${annotation.xfdfString}`),
          deleteAnnotation: (_: number, __: number, ___: number, id: number) => ask(`delete ${id}`),
        },
      },
      { provide: SlidesService, useValue: { getSlides: () => defer(async () => [{ id: 71 }, { id: 72 }]) } },
      { provide: SlidesetsService, useValue: {} },
      { provide: UtilsService, useValue: { showToastMessage: tell } },
    ],
  });
  // Must come before the service is injected: its first load starts while it is constructed and
  // ends at once without a user.
  TestBed.inject(AuthStore).setAuthData({ id: userId, token: 'token' });
  const service = TestBed.inject(DocumentChangesService);
  return {
    heard,
    service,
    // Without an xfdfString this deletes the annotation. Page 2 belongs to the second slide above,
    // hence the 72 in what the server hears.
    draw: (tronID: string, xfdfString?: string, delay = 0) =>
      service.save({ ...address, kind: 'annotation', tronID, pageNumber: 2, xfdfString }, { delay }),
    accept: async (id: number, tronID: string) => {
      // The request has to be in the queue before it can be answered, and what follows from the
      // answer has to be done before the test looks.
      await settle();
      answers.shift()!.next({ id, slideId: 72, tronID, xfdfString: '' });
      await settle();
    },
    fail: async (status: number) => {
      await settle();
      // Status 0 is what Angular reports when no answer came, so the change is kept; 400 counts as
      // a refusal.
      answers.shift()!.error(new HttpErrorResponse({ status }));
      await settle();
    },
    reconnect: async () => {
      // The service ignores repeated equal values, so a second call on the same app would not
      // start another attempt.
      connectionInfo$.next({ isConnected: true });
      await settle();
    },
  };
}

it('sends what changes while a stroke is still on its way after it, and only the last of it', async () => {
  const { draw, accept, heard } = startApp(new FakeMemory());
  draw('a', 'line');
  await settle();
  draw('a', 'moved');
  // Replaces 'moved' under the same key while 'line' is still on its way. The answer to 'line'
  // then does not match the newer entry, which stays and goes out next.
  draw('a', 'moved again');
  await accept(9, 'a');
  expect(heard).toEqual(['create line on 72', 'change 9 to moved again']);
  // The change to 'moved again' is still open here, so the deletion waits until that is answered.
  draw('a', undefined);
  await accept(9, 'a');
  expect(heard).toContain('delete 9');
});

it('keeps a stroke without an answer over the end of the app, and does not make it twice', async () => {
  const memory = new FakeMemory();
  const first = startApp(memory);
  first.draw('a', 'arrived');
  first.draw('b', 'lost');
  // Answers the request for 'a', the older one. The one for 'b' stays open, so both strokes are
  // still in memory.
  await first.fail(0);
  // The server does know 'a' although its answer was lost. The stroke is therefore matched by its
  // tronID and changed under id 9, while the unknown 'b' is created.
  const second = startApp(memory, [{ id: 9, slideId: 72, tronID: 'a', xfdfString: '' }]);
  await settle();
  expect(second.heard).toEqual(['change 9 to arrived', 'create lost on 72']);
  await second.accept(9, 'a');
  await second.accept(10, 'b');
  expect(memory.all.size).toBe(0);
});

it('tries again when the connection returns, and shows meanwhile what was drawn', async () => {
  const { draw, fail, reconnect, heard, service } = startApp(new FakeMemory());
  draw('a', 'line');
  await fail(0);
  // The fake server has no annotations, so this one can come only from the unsent changes.
  expect(await service.getAnnotations(address)).toMatchObject([{ tronID: 'a', xfdfString: 'line' }]);
  await reconnect();
  // The failed attempt and its repetition.
  expect(heard).toHaveLength(2);
});

it('gives up what the server refuses, and never sends what somebody else has drawn', async () => {
  const memory = new FakeMemory();
  const first = startApp(memory);
  first.draw('a', 'refused');
  await first.fail(400);
  expect(memory.all.size).toBe(0);
  expect(tell).toHaveBeenCalledOnce();
  first.draw('b', 'line');
  // The stroke 'b' was kept for user 1. Loading for user 2 deletes it instead of sending it.
  const second = startApp(memory, [], 2);
  await settle();
  expect([second.heard, memory.all.size]).toEqual([[], 0]);
});
