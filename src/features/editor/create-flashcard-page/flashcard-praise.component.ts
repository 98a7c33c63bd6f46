/*
 * Waits for the tutorial to be on, fetches the user to learn how many cards exist already, and
 * from then on numbers each created card itself. The number picks the message: up to the fifth
 * card a toast appears, and the fifth also completes the tutorial and sets off the confetti.
 * Beyond that, nothing is shown.
 */
import { Component, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map, switchMap, take } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { UserService } from '@/data/api/user/user.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { ContextualTutorialId } from '@/features/guidance/public/contextual-tutorial-id';
import { ContextualTutorialService } from '@/features/guidance/public/contextual-tutorial.service';
import { ConfettiCanvasComponent } from '@/ui/kit/confetti-canvas/confetti-canvas.component';
import { EmoteGif } from '@/ui/kit/emotes/emote-gif';
import { AnimatedToastComponent } from '@/ui/widgets/animated-toast/animated-toast.component';

/** By the number of flashcards that the user has written. */
const Messages = ['FIRST', 'SECOND', 'THIRD', 'FOURTH', 'LAST'] as const;
const category = 'create_flashcards';

/** Praises new users for each of their first five flashcards. */
@Component({
  selector: 'app-flashcard-praise',
  imports: [AnimatedToastComponent, ConfettiCanvasComponent],
  template: `
    <app-animated-toast
      top
      [show]="isShown()"
      [source]="image"
      [text]="text()"
      (closeRequest)="onAnimatedToastCloseRequest()"
    />
    <ui-confetti-canvas />
  `,
  // Above the page's title: below it the next question is being typed
  styles: `
    :host {
      --animated-toast-height: 100%;
      --animated-toast-border-radius: 0;
      position: absolute;
      inset: var(--ion-safe-area-top, 0px) 0 0;
      overflow: hidden;
      font-size: var(--font-size-body-small);
      pointer-events: none;
    }
  `,
})
export class FlashcardPraiseComponent {
  private readonly contextualTutorialService = inject(ContextualTutorialService);
  private readonly translationService = inject(TranslationService);
  private readonly confetti = viewChild.required(ConfettiCanvasComponent);

  protected readonly image = EmoteGif.CLAPPING_HANDS;
  protected readonly isShown = signal(false);
  protected readonly text = signal('');

  constructor() {
    const userService = inject(UserService);
    const { user$ } = inject(UserStoreFacade);
    const messageService = inject(MessageService);
    // The user is fetched before the store is read, and take(1) fixes the count to start from;
    // later changes of the user don't restart the numbering. The index of map starts at 0, hence
    // the 1: with 2 cards written before, the next one is 2 + 0 + 1 = 3. A user without a count
    // starts from 0.
    this.contextualTutorialService
      .on(ContextualTutorialId.CREATE_FLASHCARDS_GAMIFICATION)
      .pipe(
        // Cards can have been written elsewhere
        switchMap(() => userService.fetchUser()),
        switchMap(() => user$.pipe(take(1))),
        switchMap(({ createdFlashcardCount = 0 }) =>
          messageService.onFlashcardCreated().pipe(map((_, index) => createdFlashcardCount + index + 1)),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((count) => this.praise(count));
  }

  /**
   * The toast only asks to be closed; the state is kept here. It has to go back to false, or the
   * next praise would change nothing but the text.
   */
  protected onAnimatedToastCloseRequest(): void {
    this.isShown.set(false);
  }

  private praise(count: number): void {
    // Counts start at 1 and the list at 0: card 3 takes index 2, 'THIRD'. Card 6 finds nothing and
    // ends here, as does everybody who had five cards before.
    const message = Messages[count - 1];
    if (!message) return;
    const isLast = count === Messages.length;
    const progress = isLast
      ? this.translationService.get('GLOBAL.CONGRATULATIONS')
      : this.translationService.get('CREATE_FLASHCARD_GAMIFICATION.PROGRESS', { count });
    this.text.set(`${progress} ${this.translationService.get(`CREATE_FLASHCARD_GAMIFICATION.MESSAGE.${message}`)}`);
    // Without effect while the toast is still open: then only its text changes.
    this.isShown.set(true);
    this.contextualTutorialService.trackCelebration({ category, type: `toaster_message${count}` });
    // From here on only the fifth card.
    if (!isLast) return;
    this.contextualTutorialService.markCompleted(ContextualTutorialId.CREATE_FLASHCARDS_GAMIFICATION);
    void this.confetti().triggerConfetti();
    // Sent in addition to toaster_message5 above. The 5 is written out here, so it has to follow
    // if the number of messages changes.
    this.contextualTutorialService.trackCelebration({ category, type: 'confetti_and_toaster_message5' });
  }
}
