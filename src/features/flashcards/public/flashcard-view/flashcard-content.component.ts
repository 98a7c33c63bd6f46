/*
 * Shows the question or answer side of a card together with its tags, hints, solution, options and
 * advertisement. What is shown derives from the inputs, and taps leave as outputs, so the parent
 * decides what follows. In a multiple choice the picks are collected here until the result is
 * certain; then the solution appears and the result is emitted once. Logo, options and tags are
 * computed per card and do not follow later changes of other data. For a card that comes anew the
 * parent calls `reset()`, which hides the solution and scrolls to the top.
 */
import {
  Component,
  ElementRef,
  Signal,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { filter, map, switchMap, take } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { isImageLoaded } from '@/core/util/html';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { NimbraMobileComponent } from '@/features/feed/public/nimbra-mobile/nimbra-mobile.component';
import { AdLocation } from '@/models/ad-location';
import { Advertisement } from '@/models/advertisement';
import { AnswerShuffleOrder } from '@/models/answer-shuffle-order';
import { Flashcard, FlashcardEntry } from '@/models/flashcard';
import { getFlashcardQuestionType } from '@/models/flashcard-question-type';
import { FlashcardType, getFlashcardType, isStudyFlashcard } from '@/models/flashcard-type';
import { isOriginalStudyset } from '@/models/studyset-predicates';
import { Tag } from '@/models/tag';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { EmoteSentiment } from '@/ui/kit/emotes/emote-gif';
import { ScrollViewComponent } from '@/ui/kit/scroll-view/scroll-view.component';
import { ImagePopoverTriggerDirective } from '@/ui/widgets/image-popover/image-popover-trigger.directive';
import { AiGeneratedDisclaimerComponent } from '../flashcard-badges/ai-generated-disclaimer.component';
import { FlashcardSearchBadgesComponent } from '../flashcard-badges/flashcard-search-badges.component';
import { QuizQuestionTypeInfoComponent } from '../flashcard-badges/quiz-question-type-info.component';
import { MultipleChoiceFlashcardOptionComponent } from '../flashcard-entry/multiple-choice-flashcard-option.component';
import { RandomEmoteDirective } from '../flashcard-entry/random-emote.directive';
import { ScalableFlashcardEntryViewComponent } from '../flashcard-entry/scalable-flashcard-entry-view.component';
import { FlashcardTag, FlashcardTagsService } from '../flashcard-tags/flashcard-tags.service';
import { TagListComponent } from '../flashcard-tags/tag-list.component';
import { FlashcardHintModalService } from '../../flashcard-hint-modal/flashcard-hint-modal.service';
import { FlashcardMode } from './flashcard-mode';

/** One side of a card with all that the learner can do on it. It decides a multiple choice, but turns and rates nothing. */
@Component({
  selector: 'app-flashcard-content',
  imports: [
    NimbraMobileComponent,
    AiGeneratedDisclaimerComponent,
    ButtonComponent,
    FlashcardSearchBadgesComponent,
    IconButtonComponent,
    ImagePopoverTriggerDirective,
    MultipleChoiceFlashcardOptionComponent,
    QuizQuestionTypeInfoComponent,
    RandomEmoteDirective,
    ScalableFlashcardEntryViewComponent,
    ScrollViewComponent,
    TagListComponent,
    TranslatePipe,
  ],
  templateUrl: './flashcard-content.component.html',
  styleUrl: './flashcard-content.component.css',
})
export class FlashcardContentComponent {
  readonly flashcard = input<Flashcard>();
  readonly studysetTags = input<readonly Tag[]>();
  /** Leaves out the tags that others have put on the card. */
  readonly onlyShowSelfAppliedTags = input(false);
  readonly isFlashcardBackSide = input(false, { transform: booleanAttribute });
  /** Asks for the question. */
  readonly questionAnswerSwap = input(false);
  /** While the card is dragged. */
  readonly scrollingDisabled = input(false, { transform: booleanAttribute });
  readonly mode = input<FlashcardMode>(FlashcardMode.NORMAL);
  /** The learner works with this view; others only lie below it. */
  readonly sendAdEvents = input(false, { transform: booleanAttribute });
  readonly isTypeAnswerButtonVisible = input(false, { transform: booleanAttribute });
  readonly isTypeAnswerButtonDisabled = input(false, { transform: booleanAttribute });
  readonly showMoreMenu = input(true);
  /** The prompt below the card; none without a key. */
  readonly answerTextTranslationKey = input('FLASHCARDS.HOW_WELL_DO_YOU_KNOW_THIS_CARD');
  readonly showBadges = input(false, { transform: booleanAttribute });

  readonly addTagClicked = output();
  readonly moreClicked = output<Event>();
  /** The card wants to be turned. */
  readonly contentClicked = output();
  /** Whether the choice was right. */
  readonly flashcardAnswered = output<boolean>();
  readonly typeAnswerButtonClick = output();
  readonly closeAdRequest = output();

  private readonly authStore = inject(AuthStore);
  private readonly flashcardHintModalService = inject(FlashcardHintModalService);
  private readonly flashcardTagsService = inject(FlashcardTagsService);
  private readonly flashcardsStoreFacade = inject(FlashcardsStoreFacade);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  /**
   * The studyset of the current route. A missing or unreadable id becomes 0 or NaN and is filtered
   * out, so this stays undefined until there is a usable one.
   */
  private readonly studyset = toSignal(
    inject(ActivatedRoute).paramMap.pipe(
      map((params) => Number(params.get('studysetId'))),
      filter(Boolean),
      switchMap((id) => this.studysetsStoreFacade.studysetById(id)),
    ),
  );
  /**
   * Undefined until the store has answered, which counts as online.
   */
  private readonly isOffline = toSignal(inject(AppStoreFacade).showOfflineDisclaimer$);
  /**
   * Reads the element instead of the component, since `reset()` sets its scroll position.
   */
  private readonly scrollArea = viewChild.required<unknown, ElementRef<HTMLElement>>(ScrollViewComponent, {
    read: ElementRef,
  });
  /**
   * Undefined while the template renders no ad; `openAd()` then does nothing.
   */
  private readonly adSlot = viewChild(NimbraMobileComponent);

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  /**
   * Templates reach only members of the class, so the enum has to be one.
   */
  protected readonly EmoteSentiment = EmoteSentiment;

  // What belongs to the card stays while the card does: the screen must not change under the learner's eyes
  protected readonly partnerLogoSource = this.perFlashcard((flashcard) => {
    const studyset = this.studyset();
    // No logo on the user's own cards or in an original studyset. Otherwise the card's logo goes
    // before that of the studyset.
    if (flashcard.creator === this.authStore.userId || isOriginalStudyset(studyset)) return '';
    return flashcard.partnerLogo || studyset?.partnerLogo || '';
  });
  /**
   * Undefined unless this is the front of a multiple choice. The order is settled once per card,
   * so the options do not jump while the learner chooses.
   */
  protected readonly answerEntries = this.perFlashcard((flashcard) =>
    this.isMultipleChoice() && !this.isFlashcardBackSide() ? this.getOptions(flashcard) : undefined,
  );
  protected readonly flashcardTags = linkedSignal<unknown, readonly FlashcardTag[]>({
    // A new array each time, so a new card or a changed restriction computes the tags again. The
    // studyset's tags are missing here on purpose of the rule above: their change alone does not
    // alter the row.
    source: () => [this.flashcard(), this.onlyShowSelfAppliedTags()],
    computation: () =>
      untracked(() =>
        this.flashcardTagsService.getFlashcardTags(this.flashcard(), this.studysetTags(), {
          onlySelfApplied: this.onlyShowSelfAppliedTags(),
        }),
      ),
  });

  protected readonly isMultipleChoice = computed(
    () => getFlashcardType(this.flashcard()) === FlashcardType.MULTIPLE_CHOICE,
  );
  protected readonly questionType = computed(() => getFlashcardQuestionType(this.flashcard()));
  protected readonly isQuizMode = computed(() => this.mode() === FlashcardMode.QUIZ);
  protected readonly isConsumerStudysetMode = computed(() => this.mode() === FlashcardMode.CONSUMER_STUDYSET);
  protected readonly showPartnerLogo = computed(() => !this.isOffline() && !!this.partnerLogoSource());
  /**
   * In normal mode a study card shows the tag row even when it is empty; in a consumer studyset it
   * needs at least one tag.
   */
  protected readonly showTags = computed(
    () =>
      isStudyFlashcard(this.flashcard()) &&
      (this.mode() === FlashcardMode.NORMAL || (this.isConsumerStudysetMode() && !!this.flashcardTags().length)),
  );
  protected readonly showMoreButton = computed(
    () =>
      !this.isQuizMode() && !this.isFlashcardBackSide() && this.showMoreMenu() && isStudyFlashcard(this.flashcard()),
  );
  protected readonly showFlashcardHeader = computed(
    () => this.showTags() || this.showMoreButton() || this.isQuizMode(),
  );
  /**
   * Modes other than quiz and spaced repetition share the general flashcard location.
   */
  protected readonly adLocation = computed(() => {
    if (this.isQuizMode()) return AdLocation.QUIZ;
    return this.mode() === FlashcardMode.SPACED_REPETITION ? AdLocation.SPACED_REPETITION : AdLocation.FLASHCARD;
  });
  /** The text of this side. With options the question always comes first. */
  protected readonly entry = computed(() => {
    const flashcard = this.flashcard();
    // Without options the question shows when both flags are equal: front and not swapped, or back
    // and swapped. Front and swapped gives the answer.
    const showsQuestion = this.isMultipleChoice()
      ? !this.isFlashcardBackSide()
      : this.isFlashcardBackSide() === this.questionAnswerSwap();
    // The first answer stands for the answer side, and without a card there is no entry.
    return showsQuestion ? flashcard?.questionFlashcardEntry : flashcard?.answerFlashcardEntries[0];
  });

  /**
   * True once a multiple choice is decided, until `reset()`. It also keeps `decide()` from
   * answering twice.
   */
  protected readonly showSolution = signal(false);
  protected readonly correctAnswer = signal(false);
  /**
   * The options chosen so far. They belong to one list of options, so a new list empties them,
   * which `reset()` does not do itself.
   */
  private readonly picks = linkedSignal<unknown, readonly FlashcardEntry[]>({
    source: this.answerEntries,
    computation: () => [],
  });

  /**
   * On the front the solution stays hidden until the choice is decided; the back shows it at once.
   */
  protected readonly solution = computed(() =>
    this.isFlashcardBackSide() || this.showSolution() ? this.flashcard()?.solution : '',
  );
  protected readonly hints = computed(() => this.flashcard()?.hints ?? []);

  /** For a card that comes anew. */
  reset(): void {
    this.showSolution.set(false);
    this.correctAnswer.set(false);
    // The scroll area is a required view query and throws if read too early, so `reset()` may be
    // called only once the view exists.
    this.scrollArea().nativeElement.scrollTop = 0;
  }
  openAd(ad: Advertisement | undefined, { bySwiping = false } = {}): void {
    if (ad) this.adSlot()?.triggerAdClick(ad, this.adLocation(), bySwiping);
  }
  closeAd(): void {
    this.closeAdRequest.emit();
  }

  /**
   * A wrong pick decides at once, otherwise the last right one does. With two right options the
   * first right pick leaves 1 of 2 and waits; the second makes 2 of 2 and decides.
   */
  protected pick(entry: FlashcardEntry): void {
    this.picks.update((picks) => [...picks, entry]);
    const correctCount = this.answerEntries()?.filter(({ isCorrect }) => isCorrect).length;
    if (!entry.isCorrect || this.picks().length === correctCount) this.decide();
  }
  protected onContentClick(event: Event): void {
    // Stops the tap in every case, even when the card is not asked to turn, so elements around it
    // do not react.
    event.stopPropagation();
    // Options are answered by picking and an ad has its own click, so a tap on the content turns
    // neither.
    if (this.isMultipleChoice() || this.flashcard()?.advertisement) return;
    // A picture opens by itself
    if (event.target instanceof HTMLImageElement && isImageLoaded(event.target)) return;
    this.contentClicked.emit();
  }
  protected onMoreClick(event: Event): void {
    event.stopPropagation();
    this.moreClicked.emit(event);
  }
  protected onTypeAnswerClick(event: Event): void {
    // Returns before the event is stopped, so a tap on the disabled button still reaches the
    // elements around it.
    if (this.isTypeAnswerButtonDisabled()) return;
    event.stopPropagation();
    this.typeAnswerButtonClick.emit();
  }
  protected showHints(): void {
    void this.flashcardHintModalService.show({ hints: this.hints() });
  }
  protected showSolutionText(solution: string): void {
    void this.flashcardHintModalService.show({ solution });
  }

  private decide(): void {
    // Later picks change nothing: the answer is emitted once for each time the solution is hidden.
    if (this.showSolution()) return;
    this.showSolution.set(true);
    // Right only if no wrong option was picked. `pick()` adds its entry first, so the list is not
    // empty here.
    this.correctAnswer.set(this.picks().every(({ isCorrect }) => isCorrect));
    this.flashcardAnswered.emit(this.correctAnswer());
  }

  /** New objects every time, or options would keep the choice of the last time. */
  private getOptions({ id, answerFlashcardEntries, autoGeneratedMCEntries }: Flashcard): FlashcardEntry[] {
    // Filled by the subscription below, which must deliver during the call. If the store has no
    // order, or none at once, it stays empty.
    let order: AnswerShuffleOrder = [];
    this.flashcardsStoreFacade
      .shuffleOrderById(id)
      .pipe(take(1))
      .subscribe((storedOrder) => (order = storedOrder ?? []));
    const generatedCount = order.filter(({ useAutoGeneratedMCEntries }) => useAutoGeneratedMCEntries).length;
    // A stored order fits only if it covers both lists exactly. With 1 answer and 3 generated
    // options it needs 4 places, 3 of them marked as generated. If the card now has 2 generated
    // ones, 3 is not 2 and the order is ignored.
    const isUsable =
      generatedCount === autoGeneratedMCEntries.length &&
      order.length - generatedCount === answerFlashcardEntries.length;
    // Each place names a list and an index in it. Without a fitting order the card's own answers
    // come in their own sequence, without the generated ones.
    const entries = isUsable
      ? order.map(
          ({ index, useAutoGeneratedMCEntries }) =>
            (useAutoGeneratedMCEntries ? autoGeneratedMCEntries : answerFlashcardEntries)[index],
        )
      : answerFlashcardEntries;
    // An index outside its list gives undefined, and such places are left out. The others are
    // copied.
    return entries.flatMap((entry) => (entry ? { ...entry } : []));
  }

  /**
   * Computes a value once for each card object. Signals that `read` uses are untracked, so only a
   * new value of the `flashcard` input runs it again. Put nothing in `read` that has to follow
   * other signals while the card stays.
   */
  private perFlashcard<Value>(read: (flashcard: Flashcard) => Value): Signal<Value | undefined> {
    return computed(() => {
      const flashcard = this.flashcard();
      return flashcard && untracked(() => read(flashcard));
    });
  }
}
