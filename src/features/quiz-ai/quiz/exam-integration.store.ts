import { DestroyRef, Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Observable, Subject, finalize, takeUntil, tap, throwError } from 'rxjs';
import {
  ComponentStoreDevToolsService,
  ComponentStoreName,
} from '@/core/component-store/component-store-dev-tools.service';
import { Flashcard } from '@/models/flashcard';
import { Studyset } from '@/models/studyset';
import { planExam } from './exam-plan';
import { LocalSmartExamService } from './local-smart-exam.service';
import { ExamQuestionEntry, SmartExam, createFlashcardFromExamEntry } from './smart-exam';

interface ExamIntegrationState {
  readonly flashcardIdsToBeReplacedByExamQuestions: readonly number[];
  readonly smartExam: SmartExam | undefined;
  readonly isLoadingQuestions: boolean;
  /** Of the question that is asked, or will be next. */
  readonly currentIndex: number;
}

const initialState: ExamIntegrationState = {
  flashcardIdsToBeReplacedByExamQuestions: [],
  smartExam: undefined,
  isLoadingQuestions: false,
  currentIndex: 0,
};

/**
 * The questions that the AI writes while a quiz is taken. Each comes in place of a card; when one fails, the next one takes
 * its place. The page of the quiz provides it.
 */
@Injectable()
export class ExamIntegrationStore {
  private readonly destroyRef = inject(DestroyRef);
  private readonly localSmartExamService = inject(LocalSmartExamService);
  private readonly state = signal(initialState);
  private readonly stopped$ = new Subject<void>();

  readonly currentExamEntry = computed(() => this.state().smartExam?.questionEntries[this.state().currentIndex]);
  private readonly currentQuestion = computed(() => this.currentExamEntry()?.question);
  /** Stays the same while its answer is reviewed. */
  private readonly currentFlashcard = computed(() => {
    const question = this.currentQuestion();
    return question === undefined ? undefined : createFlashcardFromExamEntry({ question });
  });

  constructor() {
    inject(ComponentStoreDevToolsService).linkComponentStoreToGlobalState(
      toObservable(this.state),
      ComponentStoreName.EXAM_INTEGRATION,
    );
  }

  /** Has the questions written, and answers with the cards that the quiz goes through. None if they say too little. */
  setupExamQuestionCandidatesAndReturnAdaptedFlashcardList(
    studyset: Studyset,
    flashcards: readonly Flashcard[],
    options: Parameters<typeof planExam>[1],
  ): readonly Flashcard[] | undefined {
    const plan = planExam(flashcards, options);
    if (!plan.sources.length) return undefined;
    const count = plan.flashcardIdsToBeReplacedByExamQuestions.length;
    const introduction = this.localSmartExamService.createIntroduction(studyset, plan.sources, count);
    this.patch({
      flashcardIdsToBeReplacedByExamQuestions: plan.flashcardIdsToBeReplacedByExamQuestions,
      smartExam: { introduction, questionEntries: [] },
      isLoadingQuestions: true,
    });
    this.localSmartExamService
      .getExamQuestions$(introduction, count)
      .pipe(
        takeUntil(this.stopped$),
        takeUntilDestroyed(this.destroyRef),
        finalize(() => this.patch({ isLoadingQuestions: false })),
      )
      .subscribe((question) => this.changeEntries((entries) => [...entries, { question }]));
    return plan.flashcards;
  }

  /** Whether the question that replaces the card may still come. */
  isWaitingForQuestion(flashcard: Flashcard): boolean {
    return this.isToBeReplaced(flashcard) && !this.currentFlashcard() && this.state().isLoadingQuestions;
  }
  /** The card with the question; the given one when it is not replaced. */
  getExamQuestionIfApplicable(flashcard: Flashcard): Flashcard {
    return (this.isToBeReplaced(flashcard) && this.currentFlashcard()) || flashcard;
  }

  answerReview$(answer: string): Observable<ExamQuestionEntry> {
    const { smartExam, currentIndex } = this.state();
    const entry = this.currentExamEntry();
    if (!smartExam || !entry) return throwError(() => new Error('There is no question'));
    const update = (answered: ExamQuestionEntry) =>
      this.changeEntries((entries) => entries.with(currentIndex, answered));
    update({ ...entry, answer });
    return this.localSmartExamService
      .reviewUserAnswer(smartExam.introduction, entry.question, answer)
      .pipe(tap(update));
  }

  /** Once for every question that was asked. */
  incrementIndex(): void {
    this.patch({ currentIndex: this.state().currentIndex + 1 });
  }
  /** No further questions are written. Those that are there will be asked. */
  stopWriting(): void {
    this.stopped$.next();
  }
  reset(): void {
    this.stopWriting();
    this.state.set(initialState);
  }

  private isToBeReplaced({ id }: Flashcard): boolean {
    return this.state().flashcardIdsToBeReplacedByExamQuestions.includes(id);
  }
  /** Questions and reviews arrive in any order: neither may undo the other. */
  private changeEntries(change: (entries: readonly ExamQuestionEntry[]) => readonly ExamQuestionEntry[]): void {
    const { smartExam } = this.state();
    if (smartExam) this.patch({ smartExam: { ...smartExam, questionEntries: change(smartExam.questionEntries) } });
  }
  private patch(changes: Partial<ExamIntegrationState>): void {
    this.state.update((state) => ({ ...state, ...changes }));
  }
}
