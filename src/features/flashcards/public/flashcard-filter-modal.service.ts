import { Injectable, forwardRef, inject } from '@angular/core';
import { Observable, of } from 'rxjs';

/** Resolves with the new settings, or with nothing when the dialog is dismissed. */
type ShowModal = (options: object, delegate: object) => Promise<object | undefined>;

/** The dialog with the filters and settings of flashcard lists, learning modes and quizzes. */
@Injectable({ providedIn: 'root' })
export class FlashcardFilterModalService {
  readonly isShown$: Observable<boolean> = of(false);
  readonly showModal: ShowModal = async () => undefined;
}

/** What a quiz sees of it. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => QuizFilterModalService) })
export abstract class QuizFilterModalBaseService {
  abstract readonly isShown$: Observable<boolean>;
  abstract readonly showModal: ShowModal;
}

@Injectable({ providedIn: 'root' })
export class QuizFilterModalService extends QuizFilterModalBaseService {
  private readonly flashcardFilterModalService = inject(FlashcardFilterModalService);

  readonly isShown$ = this.flashcardFilterModalService.isShown$;
  readonly showModal = this.flashcardFilterModalService.showModal;
}
