/*
 * Coordinates the card in front, the cards below it, the stickers and the typed answer through
 * each change of card. A swipe or a call from the host passes a readiness check, then the card
 * flies out while the cards below move up, and the end is reported. From then on the stack waits,
 * not ready and with gestures off, until onNewFlashcard puts the front card back with new content.
 * The readiness signal is the lock that keeps two changes from overlapping, and the two transition
 * flags tell in which direction the stack is going.
 */
import {
  AfterViewInit,
  Component,
  DestroyRef,
  effect,
  computed,
  inject,
  input,
  model,
  numberAttribute,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FlashcardContentComponent } from '@/features/flashcards/public/flashcard-view/flashcard-content.component';
import { FlashcardMode } from '@/features/flashcards/public/flashcard-view/flashcard-mode';
import {
  FlippableCardBackDirective,
  FlippableCardComponent,
  FlippableCardFrontDirective,
} from '@/features/flashcards/public/flashcard-view/flippable-card.component';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { isFlippableFlashcard, isTutorialFlashcard } from '@/models/flashcard-type';
import { Tag } from '@/models/tag';
import { RecordingTrigger } from '@/models/user-recording';
import { CustomTrackingEventsService } from '@/session/custom-tracking-events.service';
import { ScreenRecordingService } from '@/session/screen-recording.service';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { FlashcardTransitionRequest, TypedAnswerMode } from '../learning.types';
import { FlashcardsTutorialService } from '../session/flashcards-tutorial.service';
import { SpacedRepetitionStateConverter } from '../session/spaced-repetition-state.converter';
import { FlashcardAnswerInputComponent } from '../typed-answer/flashcard-answer-input.component';
import { TypedAnswerStore } from '../typed-answer/typed-answer.store';
import { BackgroundFlashcardsComponent } from './background-flashcards.component';
import { FeedbackStickersComponent } from './feedback-stickers.component';
import { FlashcardAnswerCompareComponent } from './flashcard-answer-compare.component';
import { SwipeDirection, SwipeableCardComponent, SwipeableCardContentDirective } from './swipeable-card.component';

/** In milliseconds, for a card that the finger has already moved, and for one that lies in place. */
const SWIPED_DURATION = 300;
const RESTING_DURATION = 400;
const FLIP_DURATION = 500;

/**
 * A value that is not a number counts as 1, which leaves the durations as they are.
 */
const toFactor = (value: unknown) => numberAttribute(value, 1);

/** Where a rated card goes. */
const SwipeDirections: Readonly<Partial<Record<FeedbackState, SwipeDirection>>> = {
  [FeedbackState.GOOD]: SwipeDirection.RIGHT,
  [FeedbackState.BAD]: SwipeDirection.LEFT,
  [FeedbackState.MEDIUM]: SwipeDirection.UP,
  [FeedbackState.HIDDEN]: SwipeDirection.DOWN,
  [FeedbackState.UNRATED]: SwipeDirection.LEFT,
};

/**
 * The stack of cards on which people learn. A tap turns the card, a swipe rates it. The host decides what a rating means
 * and hands over the next card with `onNewFlashcard`, at the start and after every `animateToNextFlashcardEnd`.
 */
@Component({
  selector: 'app-swipeable-flashcard',
  imports: [
    BackgroundFlashcardsComponent,
    FeedbackStickersComponent,
    FlashcardAnswerCompareComponent,
    FlashcardAnswerInputComponent,
    FlashcardContentComponent,
    FlippableCardBackDirective,
    FlippableCardComponent,
    FlippableCardFrontDirective,
    SpinnerComponent,
    SwipeableCardComponent,
    SwipeableCardContentDirective,
  ],
  templateUrl: './swipeable-flashcard.component.html',
  styleUrl: './swipeable-flashcard.component.css',
  host: { '[attr.can-animate-to-next-flashcard]': 'canAnimateToNextFlashcardState()' },
})
export class SwipeableFlashcardComponent implements AfterViewInit {
  /**
   * Setting it from outside changes the content and the typed answer store, but only
   * onNewFlashcard also puts the card back in place and makes the stack ready.
   */
  readonly currentFlashcard = model<Flashcard>();
  /**
   * Lies below only while going back, so it has to be set before animateToPreviousFlashcard is
   * called.
   */
  readonly previousFlashcard = input<Flashcard>();
  readonly nextFlashcard = input<Flashcard>();
  readonly subjectTags = input<readonly Tag[]>([]);
  readonly onlyShowSelfAppliedTags = input(false);
  readonly mode = input<FlashcardMode>(FlashcardMode.NORMAL);
  readonly questionAnswerSwap = input(false);
  readonly showFirstBackFlashcard = input(true);
  readonly showSecondBackFlashcard = input(true);
  /** For the durations of a change of card, and of a turn. */
  readonly nextFlashcardAnimationFactor = input(1, { transform: toFactor });
  readonly flipFlashcardAnimationFactor = input(1, { transform: toFactor });
  /**
   * Without it the store keeps the mode it has.
   */
  readonly typedAnswerMode = input<TypedAnswerMode>();

  /** Whether a change of card would be accepted now. */
  readonly canAnimateToNextFlashcard = output<boolean>();
  readonly animateToNextFlashcardStart = output<FlashcardTransitionRequest>();
  /** The card has left: time for `onNewFlashcard`. */
  readonly animateToNextFlashcardEnd = output<FlashcardTransitionRequest>();
  readonly moreClicked = output<Event>();
  /** Whether the choice was right. */
  readonly flashcardAnswered = output<boolean>();
  readonly addTagClicked = output();

  private readonly customTrackingEventsService = inject(CustomTrackingEventsService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly flashcardsTutorialService = inject(FlashcardsTutorialService);
  private readonly screenRecordingService = inject(ScreenRecordingService);
  private readonly typedAnswerStore = inject(TypedAnswerStore);

  /**
   * Not required, unlike the front: neither the answer input nor the back content has to be
   * rendered, so calls to them are optional.
   */
  private readonly answerInput = viewChild(FlashcardAnswerInputComponent);
  private readonly backContent = viewChild<FlashcardContentComponent>('backContent');
  private readonly backgroundFlashcards = viewChild.required(BackgroundFlashcardsComponent);
  private readonly flippableCard = viewChild.required(FlippableCardComponent);
  private readonly frontContent = viewChild.required<FlashcardContentComponent>('frontContent');
  private readonly stickers = viewChild.required(FeedbackStickersComponent);
  private readonly swipeableCard = viewChild.required(SwipeableCardComponent);

  /** Release distance, at which the stickers can be seen fully. */
  protected readonly nextFlashcardThresholdPx = 100;
  protected readonly canAnimateToNextFlashcardState = signal(false);
  /**
   * This flag and the next are set before a flight and cleared only when onNewFlashcard brings a
   * card, so they outlast the flight while that card is still loading.
   */
  protected readonly isTransitioningToNextFlashcard = signal(false);
  protected readonly isTransitioningToPreviousFlashcard = signal(false);
  protected readonly showCurrentFlashcardSpinner = signal(false);
  protected readonly isScrollingDisabled = signal(false);
  /**
   * With requireSync the store has to emit on subscription, otherwise creating this component
   * throws.
   */
  protected readonly typedAnswer = toSignal(this.typedAnswerStore.vm$, { requireSync: true });
  protected readonly flipDuration = computed(() => FLIP_DURATION * this.flipFlashcardAnimationFactor());
  /** What the first card below shows. */
  protected readonly flashcardBelow = computed(() =>
    this.isTransitioningToPreviousFlashcard() ? this.previousFlashcard() : this.nextFlashcard(),
  );
  /**
   * Counts a tutorial view once for each stack, however many tutorial cards come by.
   */
  private hasTrackedTutorialView = false;

  constructor() {
    // The store still holds what the last stack left behind
    this.typedAnswerStore.resetUserAnswer();
    // Runs for a new card and for a changed swap. The store calls are untracked so that signals
    // read inside them do not trigger it too.
    effect(() => {
      const swap = this.questionAnswerSwap();
      const flashcard = this.currentFlashcard();
      untracked(() => {
        this.typedAnswerStore.setSwapQuestionAnswer(swap);
        this.typedAnswerStore.setCurrentFlashcard(flashcard);
      });
    });
    effect(() => {
      const mode = this.typedAnswerMode();
      if (mode) untracked(() => this.typedAnswerStore.setMode(mode));
    });
    // The store outlives this component, so typing left open would still be active for the next
    // stack.
    this.destroyRef.onDestroy(() => this.typedAnswerStore.setActive(false));
  }

  ngAfterViewInit(): void {
    void this.backgroundFlashcards().animateBackFlashcardsToInitialPosition();
  }

  /** Shows the card, or that it is on its way. */
  onNewFlashcard(flashcard: Flashcard | undefined): void {
    if (flashcard) {
      this.currentFlashcard.set(flashcard);
      if (isTutorialFlashcard(flashcard) && !this.hasTrackedTutorialView) {
        this.hasTrackedTutorialView = true;
        this.flashcardsTutorialService.trackView();
      }
      // The front card is used again for each flashcard, so what its contents hold from the last
      // one has to go.
      this.frontContent().reset();
      this.backContent()?.reset();
      this.isTransitioningToNextFlashcard.set(false);
      this.isTransitioningToPreviousFlashcard.set(false);
    }
    // Without a card the old one stays set and the transition flags stay up; the stack shows the
    // spinner until a call brings a card.
    this.showCurrentFlashcardSpinner.set(!flashcard);
    // Has to come before gestures are enabled: a finger already dragging moves the card at once
    // then, and a later reset would undo that.
    this.resetFlashcard();
    this.swipeableCard().setGesturesEnabled(!!flashcard);
    this.setReadiness(!!flashcard);
  }

  /** For a rating, or for going on without one. Nothing happens while the stack is busy. */
  animateToNextFlashcard(request: FlashcardTransitionRequest, offset = 0): void {
    // Readiness is false from the start of a flight until the next card has come, so a second
    // click in that time is dropped, not queued.
    if (!this.canAnimateToNextFlashcardState()) return;
    // Set before the flight, so that onSettled can see that the first card is already leaving.
    this.isTransitioningToNextFlashcard.set(true);
    if (isTutorialFlashcard(this.currentFlashcard())) this.flashcardsTutorialService.trackInteraction('swipe');
    void this.animateToFlashcard(request, offset);
  }
  /**
   * The current card flies to the right as with a good rating, but without a sticker, and the flag
   * puts the previous card below it.
   */
  animateToPreviousFlashcard(offset = 0): void {
    if (!this.canAnimateToNextFlashcardState()) return;
    this.isTransitioningToPreviousFlashcard.set(true);
    void this.animateToFlashcard({ feedbackState: 'previous', eventTrackingAction: 'back_button_click' }, offset);
  }

  protected onSettled(): void {
    // Who is quick has rated the first card by now: it must not be rated again on its way out
    const isBusy = this.isTransitioningToNextFlashcard() || this.isTransitioningToPreviousFlashcard();
    // A card rated 200 ms after the start flies until 600 ms at factor 1, so the settling at 500
    // ms falls into its flight and must not unlock the stack.
    if (!this.showCurrentFlashcardSpinner() && !isBusy) this.setReadiness(true);
  }

  protected onPanHorizontally(offset: number): void {
    this.isScrollingDisabled.set(true);
    this.stickers().adjustStickerOpacity(offset);
    // The card below starts to come into view as soon as the upper one moves, so it has to be
    // clear by then.
    if (offset) this.backgroundFlashcards().disableBlur();
  }
  protected onPanEnd(offset: number): void {
    const flashcard = this.currentFlashcard();
    // A swipe can end while the stack is locked, for instance before the cards have settled. The
    // card then goes back instead of being rated.
    if (!flashcard || !this.canAnimateToNextFlashcardState()) {
      void this.onPanCancel(offset);
      return;
    }
    this.isScrollingDisabled.set(false);
    const feedbackState = offset > 0 ? FeedbackState.GOOD : FeedbackState.BAD;
    // Only a swipe to the right hands the advertisement on; it is read from the card before the
    // change begins.
    if (feedbackState === FeedbackState.GOOD) this.frontContent().openAd(flashcard.advertisement, { bySwiping: true });
    this.animateToNextFlashcard({ feedbackState, eventTrackingAction: 'rate_swipe' }, offset);
  }
  protected async onPanCancel(offset: number): Promise<void> {
    this.isScrollingDisabled.set(false);
    // Locks the stack for the way back, so that a button cannot send the card off while it is
    // still returning.
    this.setReadiness(false);
    // Not awaited: the stickers fade while the card moves back, both in 200 ms.
    void this.stickers().reversePanAnimationForOpacity(offset);
    await this.swipeableCard().reverseSwipeAnimation(offset);
    // The view may have been destroyed during the animation, and emitting from an output then
    // throws.
    if (this.destroyRef.destroyed) return;
    this.setReadiness(true);
    this.resetFlashcard();
  }

  protected async flipCard(): Promise<void> {
    // Kept from before the turn, so that the tracking below belongs to the card that was flipped
    // even if another has come since.
    const flashcard = this.currentFlashcard();
    if (!this.flippableCard().canFlip() || !isFlippableFlashcard(flashcard)) return;
    await this.flippableCard().flip();
    if (isTutorialFlashcard(flashcard)) this.flashcardsTutorialService.trackInteraction('flip');
    this.customTrackingEventsService.onFlashcardFlipped();
  }

  protected openTypingAnswer(): void {
    this.typedAnswerStore.setActive(true);
    void this.screenRecordingService.handleScreenRecording(RecordingTrigger.TYPING_ANSWER);
  }
  protected closeTypingAnswer(): void {
    this.typedAnswerStore.setActive(false);
  }
  protected userAnswerSent(answer: string): void {
    // An empty answer is neither stored nor does it turn the card.
    if (!answer) return;
    this.typedAnswerStore.submitUserAnswer(answer);
    // The answer is in the store before the turn begins. A card that is already flipped stays as
    // it is.
    if (!this.flippableCard().isFlipped()) void this.flipCard();
  }

  /**
   * Shared by both directions. Callers have checked readiness and set the transition flag, since
   * nothing here does.
   */
  private async animateToFlashcard(request: FlashcardTransitionRequest, offset: number): Promise<void> {
    this.setReadiness(false);
    // While gestures are off, a finger put down only speeds up the running flight; its drag is
    // taken up once they are on again.
    this.swipeableCard().setGesturesEnabled(false);
    const { direction, duration } = this.planFlight(request, offset);
    if (request.feedbackState !== 'previous') this.stickers().showSticker(request.feedbackState);
    this.animateToNextFlashcardStart.emit(request);

    // Starts the flight without waiting, so that the cards below move along with it. Without a
    // direction the card leaves to the left from its resting place. The check is for undefined
    // because LEFT is 0 and a falsy test would lose the offset of a swipe to the left.
    const flight = this.swipeableCard().animateSwiping(
      direction ?? SwipeDirection.LEFT,
      direction === undefined ? 0 : offset,
      duration,
    );
    this.backgroundFlashcards().disableBlur();
    this.backgroundFlashcards().zoomBackFlashcardsIn(duration);
    // The answer belongs to the card that is leaving and must not show up with the next one.
    this.answerInput()?.reset();
    this.typedAnswerStore.resetUserAnswer();
    await flight;

    if (this.destroyRef.destroyed) return;
    this.stickers().resetStickers();
    // Turned back only now that the card is off the screen, where nobody sees it.
    this.flippableCard().resetCardFlip();
    // The card stays out there until the host answers with onNewFlashcard.
    this.animateToNextFlashcardEnd.emit(request);
  }

  /**
   * Chooses direction and duration. With an offset of 130 and a factor of 0.5, GOOD flies right in
   * 300 * 0.5 = 150 ms; the same rating by a button, with offset 0, takes 400 * 0.5 = 200 ms.
   */
  private planFlight({ feedbackState }: FlashcardTransitionRequest, offset: number) {
    const isPrevious = feedbackState === 'previous';
    // MEDIUM and HIDDEN leave upwards and downwards from the resting place, so an offset does not
    // shorten their flight.
    const isSwiped =
      offset !== 0 && (isPrevious || feedbackState === FeedbackState.GOOD || feedbackState === FeedbackState.BAD);
    const duration = (isSwiped ? SWIPED_DURATION : RESTING_DURATION) * this.nextFlashcardAnimationFactor();
    if (isPrevious) return { direction: SwipeDirection.RIGHT, duration };
    // Going on without a rating: the caller picks the side and ignores the offset.
    if (feedbackState === undefined) return { direction: undefined, duration };
    // Spaced repetition states are converted first, because the table of directions has entries
    // for the plain ratings only.
    return {
      direction: SwipeDirections[SpacedRepetitionStateConverter.convertFromSpacedRepetition(feedbackState)],
      duration,
    };
  }

  /** The card takes the place of the one below, which has shown the same until now. */
  private resetFlashcard(): void {
    // Does nothing if the cards below were not zoomed in, as after a cancelled swipe or for the
    // first card.
    this.backgroundFlashcards().zoomBackFlashcardsOut();
    this.stickers().resetStickers();
    this.swipeableCard().reset();
    // The card in front covers the one below again, which may now hold content that should not be
    // readable yet.
    this.backgroundFlashcards().enableBlur();
  }

  private setReadiness(isReady: boolean): void {
    // The signal comes first, so that a listener that starts the next change right away already
    // finds the stack ready.
    this.canAnimateToNextFlashcardState.set(isReady);
    this.canAnimateToNextFlashcard.emit(isReady);
  }
}
