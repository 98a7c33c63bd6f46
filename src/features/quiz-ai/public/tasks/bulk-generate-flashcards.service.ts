/*
 * Starts the generation of flashcards on the server, follows it by socket messages and reports how
 * many cards came out. A start goes through the create-once service, whose reply names the task to
 * follow until its payload arrives. Meanwhile the constructor listens to all generation tasks,
 * which drives the processing state of the studysets and remembers tasks that a repeated start may
 * take over instead of making a second one. The claimed ids are shared between all requests, so no
 * task is taken over twice.
 */
import { Injectable, inject } from '@angular/core';
import {
  BehaviorSubject,
  Observable,
  distinctUntilChanged,
  filter,
  map,
  merge,
  of,
  switchMap,
  take,
  tap,
  throwIfEmpty,
  timer,
} from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { AI_TIME_LIMIT } from '@/core/http/base.service';
import { CreateOnceService } from '@/core/http/create-once.service';
import { Json } from '@/core/util/key-mapping';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { Flashcard } from '@/models/flashcard';
import { AsyncTask, AsyncTaskReference, isTaskFinished } from './async-task';
import { AsyncTaskService } from './async-task.service';

export const TOPIC_MIN_FLASHCARD_AMOUNT = 1;
export const TOPIC_MAX_FLASHCARD_AMOUNT = 15;

const GenerationType = {
  TOPIC: 'generate_flashcards_topic',
  TEXT: 'generate_flashcards_text',
  DOCUMENT: 'generate_flashcards_document',
} as const;
type GenerationType = (typeof GenerationType)[keyof typeof GenerationType];
/**
 * The constructor and `onGenerateFlashcardsCompletion` both go by this list, so a type added above
 * is followed in both.
 */
const GENERATION_TYPES = Object.values(GenerationType);

/** In milliseconds. So long a second try waits to hear that the first one has arrived after all. */
const PATIENCE = 1500;

/** Either a topic or a text. */
export interface BulkGenerateParams {
  readonly feature: AiGeneratedSource;
  readonly topic?: string;
  readonly text?: string;
  /** For a topic; the length of a text decides by itself. */
  readonly flashcardAmount?: number;
  readonly createTag?: boolean;
}

export interface FlashcardGenerationResult {
  readonly generatedFlashcardCount: number;
}
interface HeardTask {
  readonly task: AsyncTask;
  readonly heardAt: Date;
}
export interface StudysetGenerationResult extends FlashcardGenerationResult {
  readonly studysetId: number;
}

/** Lets the server write flashcards into a studyset. */
@Injectable({ providedIn: 'root' })
export class BulkGenerateFlashcardsService {
  private readonly asyncTaskService = inject(AsyncTaskService);
  private readonly createOnceService = inject(CreateOnceService);
  private readonly loggerService = inject(LoggerService);

  private readonly processing$ = new BehaviorSubject<ReadonlySet<number>>(new Set());
  /** By the id of the studyset: what ends its processing when nothing more is heard of it. */
  private readonly silenceTimers = new Map<number, ReturnType<typeof setTimeout>>();
  /** The socket repeats what it has said on the same connection. */
  private readonly announcedIds = new Set<AsyncTask['id']>();
  /** By their ids. One that no request knows as its own belongs to a request whose answer was lost. */
  private readonly heardTasks$ = new BehaviorSubject<ReadonlyMap<AsyncTask['id'], HeardTask>>(new Map());
  /**
   * Filled from the replies to starts and from tasks taken over by a second try.
   */
  private readonly knownIds = new Set<AsyncTask['id']>();

  constructor() {
    merge(
      ...GENERATION_TYPES.map((type) =>
        this.asyncTaskService.subscribeToAsyncTask({ type }, { shouldReportProgress: true }),
      ),
    ).subscribe((task) => {
      const heard = this.heardTasks$.value;
      // Keeps the first time, or the repeat of an old task would look newer than a request and
      // could be taken for its result.
      const heardAt = heard.get(task.id)?.heardAt ?? new Date();
      this.heardTasks$.next(new Map(heard).set(task.id, { task, heardAt }));
      if (task.studysetId) this.setProcessing(task.studysetId, !isTaskFinished(task));
    });
  }

  /** Ends when the cards are there. */
  generate(studysetId: number, params: BulkGenerateParams): Observable<FlashcardGenerationResult> {
    const path = `studysets/${studysetId}/flashcards/bulk-generate/`;
    // Has to be the type that the server gives the task, since `findUnknownTask` compares it to
    // recognise lost work.
    const type = params.topic ? GenerationType.TOPIC : GenerationType.TEXT;
    return this.run(studysetId, type, path, toBackendParameters(params));
  }
  generateFromDocument(studysetId: number, slidesetId: number, body: Json): Observable<FlashcardGenerationResult> {
    const path = `studysets/${studysetId}/slidesets/${slidesetId}/flashcards/bulk-generate/`;
    return this.run(studysetId, GenerationType.DOCUMENT, path, body);
  }

  isProcessing(studysetId: number): Observable<boolean> {
    return this.processing$.pipe(
      map((ids) => ids.has(studysetId)),
      distinctUntilChanged(),
    );
  }

  /** Each finished task once, wherever it was started; undefined for one that has failed. */
  onGenerateFlashcardsCompletion(studysetId: number): Observable<StudysetGenerationResult | undefined> {
    return this.asyncTaskService.onCompletion(studysetId, GENERATION_TYPES).pipe(
      filter(({ id }) => !this.announcedIds.has(id)),
      tap(({ id }) => this.announcedIds.add(id)),
      map((task) => {
        // An empty list counts as a payload and gives 0; a task that is ready without a payload is
        // treated like a failed one.
        if (task.status !== 'failed' && task.payload) return { studysetId, ...toResult(task) };
        this.loggerService.warn('task failed', task);
        return undefined;
      }),
    );
  }

  private run(
    studysetId: number,
    type: GenerationType,
    path: string,
    body: Json,
  ): Observable<FlashcardGenerationResult> {
    // Set at the call, not on subscription.
    this.setProcessing(studysetId, true);
    // No task will ever say that it has ended
    const stop = () => this.setProcessing(studysetId, false);
    // The order of the steps matters: a start that ends empty must become an error before `tap`,
    // which then stops the processing. Unsubscribing stops it as well while the start is still
    // open; later the constructor's listener ends it. A task taken over may have finished already
    // and is then used as it is, without waiting for another message.
    return this.createOnceService
      .create<AsyncTaskReference | AsyncTask>({
        path,
        body,
        version: '2.1',
        serialize: AsyncTaskReference.fromJson,
        find: (firstTry) => this.findUnknownTask(studysetId, type, firstTry),
      })
      .pipe(
        throwIfEmpty(() => new Error('Not started')),
        tap({ next: ({ id }) => id !== undefined && this.knownIds.add(id), error: stop, unsubscribe: stop }),
        switchMap((task) =>
          'status' in task && isTaskFinished(task)
            ? of(task)
            : this.asyncTaskService.subscribeToAsyncTask({ id: task.id, type: task.type, studysetId }),
        ),
        map((task) => {
          if (!task.payload) throw new Error('No payload received');
          return toResult(task);
        }),
      );
  }

  private findUnknownTask(studysetId: number, type: GenerationType, since: Date): Observable<AsyncTask | undefined> {
    // A task fits if it was first heard of no earlier than the first try and no request owns it.
    // Failed ones are left out, so that the second try can start new work.
    const isMeant = ({ task, heardAt }: HeardTask) =>
      task.studysetId === studysetId &&
      task.type === type &&
      task.status !== 'failed' &&
      heardAt >= since &&
      !this.knownIds.has(task.id);
    // The current map comes at once, so a task already heard of is found without delay; otherwise
    // later messages have 1500 ms before undefined says that there is none. With tasks 8 and 9
    // unclaimed, the first caller gets 8 and the second 9, since a map keeps its insertion order.
    return merge(
      this.heardTasks$.pipe(
        map((tasks) => [...tasks.values()].find(isMeant)?.task),
        filter((task) => !!task),
      ),
      timer(PATIENCE).pipe(map(() => undefined)),
    ).pipe(
      take(1),
      // At once, since other requests may look for theirs
      tap((task) => task && this.knownIds.add(task.id)),
    );
  }

  private setProcessing(studysetId: number, isProcessing: boolean): void {
    // Every call ends the old countdown, so progress messages keep a long task marked as
    // processing.
    clearTimeout(this.silenceTimers.get(studysetId));
    const ids = new Set(this.processing$.value);
    if (isProcessing) {
      ids.add(studysetId);
      // The flashcards are hidden meanwhile
      this.silenceTimers.set(
        studysetId,
        setTimeout(() => this.setProcessing(studysetId, false), AI_TIME_LIMIT),
      );
    } else ids.delete(studysetId);
    this.processing$.next(ids);
  }
}

function toResult({ payload }: AsyncTask): FlashcardGenerationResult {
  return { generatedFlashcardCount: Flashcard.listFromJson(payload).length };
}

/**
 * Clamps the amount for a topic: 40 becomes 15, 0 becomes 1, and a missing one stays undefined.
 * With a text it is dropped. The amount is taken out of `params` first, so the unclamped number
 * does not slip through the spread.
 */
function toBackendParameters({ createTag, flashcardAmount, ...params }: BulkGenerateParams): Json {
  const amount =
    params.text || flashcardAmount === undefined
      ? undefined
      : Math.min(Math.max(flashcardAmount, TOPIC_MIN_FLASHCARD_AMOUNT), TOPIC_MAX_FLASHCARD_AMOUNT);
  return {
    ...params,
    createTag,
    flashcardAmount: amount,
    flashcard_amount: amount,
    create_tag: createTag ?? false,
  };
}
