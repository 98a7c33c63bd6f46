import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { StoreFacade } from '@/core/util/store.facade';
import { filterDefined } from '@/core/util/stream-operators';
import { AnswerShuffleOrder } from '@/models/answer-shuffle-order';
import { Flashcard } from '@/models/flashcard';
import { FlashcardsActions, flashcardsFeature } from './flashcards.slice';
import { FlashcardUpdate } from './flashcards.state';

/** The flashcards that screens have loaded, each studyset with its own copy of a card. */
@Injectable({ providedIn: 'root' })
export class FlashcardsStoreFacade extends StoreFacade {
  constructor() {
    super();
    this.addSlice(flashcardsFeature);
  }

  /** Undefined while the store lacks the card. */
  flashcardByIdUnfiltered(studysetId: number, flashcardId: number): Observable<Flashcard | undefined> {
    return this.store.select(flashcardsFeature.selectFlashcard(studysetId, flashcardId));
  }
  /** Silent while the store lacks the card. */
  flashcardById(studysetId: number, flashcardId: number): Observable<Flashcard> {
    return this.flashcardByIdUnfiltered(studysetId, flashcardId).pipe(filterDefined());
  }
  shuffleOrderById(flashcardId: number): Observable<AnswerShuffleOrder | undefined> {
    return this.store.select(flashcardsFeature.selectShuffleOrder(flashcardId));
  }

  /** What only the store knows of a card stays, such as the device's copies of its images. */
  upsertFlashcard(studysetId: number, flashcard: Flashcard): void {
    this.dispatch(FlashcardsActions.upsertFlashcard({ studysetId, flashcard }));
  }
  upsertFlashcards(studysetId: number, flashcards: readonly Flashcard[]): void {
    this.dispatch(FlashcardsActions.upsertFlashcards({ studysetId, flashcards }));
  }
  setFlashcard(studysetId: number, flashcard: Flashcard): void {
    this.dispatch(FlashcardsActions.setFlashcard({ studysetId, flashcard }));
  }
  /** For a card that comes back under another id. */
  replaceFlashcard(studysetId: number, flashcardId: number, replaceWith: Flashcard): void {
    this.dispatch(FlashcardsActions.replaceFlashcard({ studysetId, flashcardId, replaceWith }));
  }

  /** Changes nothing when the store lacks the card. */
  updateFlashcard(studysetId: number, update: FlashcardUpdate): void {
    this.dispatch(FlashcardsActions.updateFlashcard({ studysetId, update }));
  }
  updateFlashcards(studysetId: number, updates: readonly FlashcardUpdate[]): void {
    this.dispatch(FlashcardsActions.updateFlashcards({ studysetId, updates }));
  }
  /** For a document that is gone: its cards belong to none from then on. */
  removeSlidesetReferencesById(studysetId: number, slidesetId: number): void {
    this.dispatch(FlashcardsActions.removeSlidesetReferences({ studysetId, slidesetId }));
  }

  deleteFlashcard(studysetId: number, flashcardId: number): void {
    this.dispatch(FlashcardsActions.removeFlashcard({ studysetId, flashcardId }));
  }
  bulkDeleteFlashcards(studysetId: number, flashcardIds: readonly number[]): void {
    this.dispatch(FlashcardsActions.bulkRemoveFlashcards({ studysetId, flashcardIds }));
  }
  clearFlashcards(studysetId: number): void {
    this.dispatch(FlashcardsActions.clearFlashcards({ studysetId }));
  }

  setShuffleOrder(flashcardId: number, shuffleOrder: AnswerShuffleOrder): void {
    this.dispatch(FlashcardsActions.setShuffleOrder({ flashcardId, shuffleOrder }));
  }
  /** Forgets the orders of all other cards. */
  setShuffleOrderDictionary(shuffleOrderDictionary: Readonly<Record<number, AnswerShuffleOrder>>): void {
    this.dispatch(FlashcardsActions.setMultipleShuffleOrders({ shuffleOrderDictionary }));
  }
}
