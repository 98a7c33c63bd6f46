import { Injectable, inject } from '@angular/core';
import { BehaviorSubject, Observable, distinctUntilChanged, filter, map, merge, switchMap, tap } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { Flashcard } from '@/models/flashcard';
import { AsyncTask, AsyncTaskReference, isTaskFinished } from './async-task';
import { AsyncTaskService } from './async-task.service';

export const TOPIC_MIN_FLASHCARD_AMOUNT = 1;
export const TOPIC_MAX_FLASHCARD_AMOUNT = 15;

const GENERATION_TYPES = ['generate_flashcards_topic', 'generate_flashcards_text', 'generate_flashcards_document'];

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
export interface StudysetGenerationResult extends FlashcardGenerationResult {
  readonly studysetId: number;
}

/** Lets the server write flashcards into a studyset. */
@Injectable({ providedIn: 'root' })
export class BulkGenerateFlashcardsService {
  private readonly asyncTaskService = inject(AsyncTaskService);
  private readonly baseService = inject(BaseService);
  private readonly loggerService = inject(LoggerService);

  private readonly processing$ = new BehaviorSubject<ReadonlySet<number>>(new Set());
  /** The socket repeats what it has said on the same connection. */
  private readonly announcedIds = new Set<AsyncTask['id']>();

  constructor() {
    merge(
      ...GENERATION_TYPES.map((type) =>
        this.asyncTaskService.subscribeToAsyncTask({ type }, { shouldReportProgress: true }),
      ),
    ).subscribe((task) => {
      if (task.studysetId) this.setProcessing(task.studysetId, !isTaskFinished(task));
    });
  }

  /** Ends when the cards are there. */
  generate(studysetId: number, params: BulkGenerateParams): Observable<FlashcardGenerationResult> {
    return this.run(studysetId, `studysets/${studysetId}/flashcards/bulk-generate/`, toBackendParameters(params));
  }
  generateFromDocument(studysetId: number, slidesetId: number, body: Json): Observable<FlashcardGenerationResult> {
    return this.run(studysetId, `studysets/${studysetId}/slidesets/${slidesetId}/flashcards/bulk-generate/`, body);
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
        if (task.status !== 'failed' && task.payload) return { studysetId, ...toResult(task) };
        this.loggerService.warn('task failed', task);
        return undefined;
      }),
    );
  }

  private run(studysetId: number, path: string, body: Json): Observable<FlashcardGenerationResult> {
    this.setProcessing(studysetId, true);
    return this.baseService.post<Json>(path, body, { version: '2.1' }).pipe(
      // No task will ever say that it has ended
      tap({ error: () => this.setProcessing(studysetId, false) }),
      map(AsyncTaskReference.fromJson),
      switchMap(({ id, type }) => this.asyncTaskService.subscribeToAsyncTask({ id, type, studysetId })),
      map((task) => {
        if (!task.payload) throw new Error('No payload received');
        return toResult(task);
      }),
    );
  }

  private setProcessing(studysetId: number, isProcessing: boolean): void {
    const ids = new Set(this.processing$.value);
    if (isProcessing) ids.add(studysetId);
    else ids.delete(studysetId);
    this.processing$.next(ids);
  }
}

function toResult({ payload }: AsyncTask): FlashcardGenerationResult {
  return { generatedFlashcardCount: Flashcard.listFromJson(payload).length };
}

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
