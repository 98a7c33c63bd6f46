/*
 * Waits for the results of flashcard generation for one studyset, gathers those that come close
 * together, asks for the studyset anew and then tells the flashcard data service and the user. The
 * pipeline is built in the constructor and stands idle until follow() names a studyset.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, buffer, concatMap, connect, debounceTime, map, switchMap } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { filterDefined, orElse } from '@/core/util/stream-operators';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { FlashcardDataService } from '@/features/learning/public/flashcard-data/flashcard-data.service';
import { BulkGenerateFlashcardsService } from '@/features/quiz-ai/public/tasks/bulk-generate-flashcards.service';
import { UtilsService } from '@/ui/overlays/utils.service';

/**
 * The silence that must follow a result before its group closes. Results at 0, 300 and 700 ms make
 * one group, which closes at 1200 ms.
 */
const PAUSE_MS = 500;

/** Brings flashcards that the server has written to the open page of their studyset, whoever has asked for them. */
@Injectable()
export class GeneratedFlashcardsService {
  private readonly bulkGenerateFlashcardsService = inject(BulkGenerateFlashcardsService);
  private readonly flashcardDataService = inject(FlashcardDataService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);
  private readonly studysetId$ = new Subject<number>();

  constructor() {
    this.studysetId$
      .pipe(
        switchMap((id) => this.announceFlashcards(id)),
        takeUntilDestroyed(inject(DestroyRef)),
      )
      .subscribe();
  }

  follow(studysetId: number): void {
    // A new id makes switchMap drop the old studyset's results, also those still waiting in the
    // buffer. The same id again starts afresh too.
    this.studysetId$.next(studysetId);
  }

  /**
   * Groups are taken in turn by concatMap, so one that closes during a slow fetch waits and is not
   * lost. The count comes from the results, not from the fetched studyset: results of 8 and 5
   * cards give 13.
   */
  private announceFlashcards(id: number) {
    return this.bulkGenerateFlashcardsService.onGenerateFlashcardsCompletion(id).pipe(
      filterDefined(),
      // Several topics end at nearly the same time, and one message tells of all their cards
      connect((results$) => results$.pipe(buffer(results$.pipe(debounceTime(PAUSE_MS))))),
      concatMap((results) =>
        this.studysetsService.getStudyset(id, { shouldFetchOnline: true }).pipe(
          orElse<unknown>(undefined),
          map(() => results.reduce((sum, { generatedFlashcardCount }) => sum + generatedFlashcardCount, 0)),
        ),
      ),
      map((count) => {
        this.flashcardDataService.onNewFlashcardsAdded(id);
        void this.utilsService.showToastMessage(
          this.translationService.get('SMART_CREATION.FLASHCARDS_CREATED_SNACKBAR', { count }),
        );
      }),
    );
  }
}
