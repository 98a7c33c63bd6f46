import { Injectable, inject } from '@angular/core';
import { Observable, defer, take } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { uniqueElements } from '@/core/util/lists';
import { voidOnce$ } from '@/core/util/stream-operators';
import { FeedbackState } from '@/models/feedback-state';
import { Studyset } from '@/models/studyset';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import {
  FlashcardCountDecrementAction,
  FlashcardCountIncrementAction,
  FlashcardStateUpdateAction,
  StudysetNumbersAction,
} from './studyset-numbers.actions';
import { StudysetsStoreFacade } from './studysets-store.facade';

type CountChange = readonly [studysetId: number, action: StudysetNumbersAction];

/** What the counts need to know of a card that has left a studyset. */
interface RemovedFlashcard {
  /** Every studyset that held it. */
  readonly studysetIds: readonly number[];
  readonly feedbackState: FeedbackState;
}

/**
 * Keeps the counts of the studysets in the store right, so that no change of a card needs them fetched again. Inside an
 * effect call it once a turn: there the store takes changes only afterwards, and a second call would undo the first.
 */
@Injectable({ providedIn: 'root' })
export class StudysetNumbersService {
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly loggerService = inject(LoggerService);

  /** For a card that was rated. It may belong to several studysets. */
  updateFlashcardNumbers(
    studyset: Pick<Studyset, 'id'>,
    otherStudysetIds: readonly number[],
    previousState: FeedbackState,
    newState: FeedbackState,
  ): void {
    const action = new FlashcardStateUpdateAction(previousState, newState);
    const studysetIds = uniqueElements([studyset.id, ...otherStudysetIds]);
    this.applyAll(studysetIds.map((id) => [id, action]));
  }

  /** For cards that were added. */
  incrementFlashcardsCount(studyset: Pick<Studyset, 'id' | 'parentId'>, amount = 1, includeParent = true): void {
    const studysetIds = includeParent && studyset.parentId ? [studyset.id, studyset.parentId] : [studyset.id];
    this.applyAll(studysetIds.map((id) => [id, new FlashcardCountIncrementAction(amount)]));
  }

  /** For cards that were removed, from all their studysets. */
  decrementFlashcardsCountBy(
    studyset: Pick<Studyset, 'id' | 'parentId'>,
    flashcards: readonly RemovedFlashcard[],
    { onlyUpdateSelf = false }: { readonly onlyUpdateSelf?: boolean } = {},
  ): void {
    // Thousands of cards may go at once: those of one rating are counted together
    const amounts = new Map<number, Map<FeedbackState, number>>();
    // A card that was made offline does not name the parent
    const parentIds = studyset.parentId ? [studyset.parentId] : [];
    for (const { studysetIds, feedbackState } of flashcards)
      for (const id of uniqueElements([studyset.id, ...(onlyUpdateSelf ? [] : [...parentIds, ...studysetIds])])) {
        const amountByState = amounts.get(id) ?? new Map<FeedbackState, number>();
        amounts.set(id, amountByState.set(feedbackState, (amountByState.get(feedbackState) ?? 0) + 1));
      }
    this.applyAll(
      [...amounts].flatMap(([id, amountByState]) =>
        [...amountByState].flatMap(([state, amount]): CountChange[] => [
          [id, new FlashcardStateUpdateAction(state, undefined, amount)],
          [id, new FlashcardCountDecrementAction(amount)],
        ]),
      ),
    );
  }

  /** Emits once when all are done. Those that the store lacks are left out. */
  applyActionToStudysets(
    studysetIds: readonly number[],
    change: (builder: StudysetUpdateBuilder) => void,
  ): Observable<void> {
    return defer(() => {
      for (const id of studysetIds)
        this.change(id, change, () =>
          this.loggerService.info(`The studyset with the id ${id} does not exist in the store. Action is discarded`),
        );
      return voidOnce$;
    });
  }

  /** One update for each studyset, whatever happened to it. */
  private applyAll(changes: readonly CountChange[]): void {
    const pending = new Map<number, StudysetNumbersAction[]>();
    for (const [id, action] of changes) {
      this.loggerService.debug(`pushing ${action.type} ACTION for studysetId ${id}`);
      const actions = pending.get(id);
      if (actions) actions.push(action);
      else pending.set(id, [action]);
    }
    this.loggerService.info('### UPDATE ALL STUDYSETS', pending);
    for (const [id, actions] of pending)
      this.change(
        id,
        (builder) => {
          for (const action of actions) {
            this.loggerService.debug(`executing ${action.constructor.name} for studyset with id ${id}`, action);
            action.execute(builder);
          }
        },
        () =>
          this.loggerService.warn(
            `The studyset with the id ${id} does not exist in the store. ${actions.length} actions are discarded`,
          ),
      );
  }

  private change(id: number, change: (builder: StudysetUpdateBuilder) => void, onMissing: () => void): void {
    this.studysetsStoreFacade
      .studysetByIdUnfiltered(id)
      .pipe(take(1))
      .subscribe((studyset) => {
        if (!studyset) return onMissing();
        const builder = new StudysetUpdateBuilder(studyset);
        change(builder);
        this.studysetsStoreFacade.updateStudyset(builder.partialUpdate);
      });
  }
}
