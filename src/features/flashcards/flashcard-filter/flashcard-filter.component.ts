import {
  Component,
  DestroyRef,
  ElementRef,
  OnInit,
  TemplateRef,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { haveSameElements } from '@/core/util/lists';
import { StudygroupsStoreFacade } from '@/data/store/studygroups/studygroups-store.facade';
import { FeedbackStateFilterConverter } from '@/models/feedback-state-filter';
import { FlashcardCreatorMode } from '@/models/flashcard-creator-mode';
import {
  FlashcardFilterSettings,
  FlashcardLocation,
  areFilterSettingsEqual,
  getDefaultFilterSettings,
  isExamAiOnly,
} from '@/models/flashcard-filter-settings';
import { FlashcardOrderMode } from '@/models/flashcard-order-mode';
import { FlashcardQuestionType, QuestionTypeOptions } from '@/models/flashcard-question-type';
import { QuizQuantityLimits } from '@/models/quiz-quantity-limits';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { TAG_ID_NO_TAGS } from '@/models/tag';
import { SHOULD_RENAME_LEARN_MODES } from '@/session/learn-modes-renaming';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { FeedbackStateItemIconComponent } from '@/ui/widgets/feedback-states/feedback-state-item-icon.component';
import { getFeedbackStateItems } from '@/ui/widgets/feedback-states/feedback-state-items';
import { FeedbackStatesSelectionComponent } from '@/ui/widgets/feedback-states/feedback-states-selection.component';
import { FilterDialogPresentationComponent } from '@/ui/widgets/filter-dialog/filter-dialog-presentation.component';
import { FilterSelectComponent } from '@/ui/widgets/filter-dialog/filter-select.component';
import { SelectViewComponent } from '@/ui/widgets/filter-dialog/select-view.component';
import { NumberInputComponent } from '@/ui/widgets/number-input/number-input.component';
import {
  FilterDialogDynamicUpdate,
  FlashcardFilterDelegate,
  FlashcardFilterModalOptions,
} from '../public/flashcard-filter-modal.service';
import { FilterQuestionTypeSelectionComponent } from './filter-question-type-selection.component';
import { FilterTagSelectionComponent } from './filter-tag-selection.component';
import { getFlashcardFilterTexts } from './flashcard-filter-texts';
import { TranslateJoinPipe } from './translate-join.pipe';

const { SMART, RANDOM, NEWEST_FIRST, OLDEST_FIRST } = FlashcardOrderMode;
const { MAX_AI_POWERED_QUANTITY } = QuizQuantityLimits;

/** The content of the dialog. Open it with FlashcardFilterModalService. */
@Component({
  selector: 'app-flashcard-filter',
  imports: [
    ButtonComponent,
    FeedbackStateItemIconComponent,
    FeedbackStatesSelectionComponent,
    FilterDialogPresentationComponent,
    FilterQuestionTypeSelectionComponent,
    FilterSelectComponent,
    FilterTagSelectionComponent,
    MirelColorDirective,
    NumberInputComponent,
    SelectViewComponent,
    SlideToggleComponent,
    SpinnerComponent,
    TranslateJoinPipe,
    TranslatePipe,
  ],
  templateUrl: './flashcard-filter.component.html',
  styleUrl: './flashcard-filter.component.css',
})
export class FlashcardFilterComponent implements OnInit {
  readonly options = input.required<FlashcardFilterModalOptions>();
  readonly delegate = input<FlashcardFilterDelegate>();

  private readonly destroyRef = inject(DestroyRef);
  private readonly studygroupsStoreFacade = inject(StudygroupsStoreFacade);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly settings = linkedSignal(() => this.options().initialFilterSettings);
  /**
   * How many cards the quiz will have. The settings keep how many the user asked for, since a filter that fits fewer
   * cards may be taken back.
   */
  protected readonly quantity = linkedSignal(() => this.options().initialFilterSettings.quantity);
  protected readonly maxQuantity = linkedSignal(() => this.options().quantityBounds?.maxQuantity);
  protected readonly update = signal<FilterDialogDynamicUpdate>({});
  protected readonly subPage = signal<TemplateRef<unknown> | null>(null);

  protected readonly studyset = computed(() => this.options().studyset);
  protected readonly isOwn = computed(() => isOwnStudyset(this.studyset()));
  protected readonly isQuiz = computed(() => this.options().location === FlashcardLocation.QUIZ);
  protected readonly isLearning = computed(() => this.options().location === FlashcardLocation.LEARN);
  protected readonly hasRatedCards = computed(
    () => this.studyset().flashcardCount !== this.studyset().flashcardUnseenCount,
  );
  private readonly studygroup = toSignal(
    toObservable(this.studyset).pipe(
      switchMap(({ studygroupId }) => this.studygroupsStoreFacade.studygroupById(studygroupId)),
    ),
  );
  protected readonly hasSeveralCreators = computed(() => this.isOwn() && (this.studygroup()?.members.length ?? 0) > 1);

  private readonly shouldRenameLearnModes = inject(SHOULD_RENAME_LEARN_MODES);
  protected readonly texts = computed(() =>
    getFlashcardFilterTexts(this.options().location, this.shouldRenameLearnModes()),
  );

  protected readonly orderOptions = computed(() =>
    this.isLearning() ? [SMART, RANDOM, NEWEST_FIRST, OLDEST_FIRST] : [NEWEST_FIRST, OLDEST_FIRST],
  );
  protected readonly creatorOptions = computed(() => [
    FlashcardCreatorMode.ALL,
    ...(this.options().showUniversityCreators ? [FlashcardCreatorMode.UNIVERSITY] : []),
    FlashcardCreatorMode.OWN,
  ]);
  protected readonly tags = linkedSignal(() => this.options().studysetTags ?? []);
  protected readonly offeredTags = computed(() => this.tags().filter(({ flashcardCount }) => flashcardCount > 0));

  protected readonly defaults = computed(() => getDefaultFilterSettings(this.options().location));
  protected readonly isDefaultFilter = computed(() => areFilterSettingsEqual(this.settings(), this.defaults()));
  protected readonly isCustomFeedbackStateFilter = computed(
    () => !FeedbackStateFilterConverter.equal(this.defaults().feedbackStateFilter, this.settings().feedbackStateFilter),
  );
  protected readonly hasCustomQuestionTypes = computed(
    () => !haveSameElements(this.settings().questionTypes, this.defaults().questionTypes),
  );

  protected readonly shownFeedbackStates = computed(() =>
    getFeedbackStateItems().filter(({ state }) => this.settings().feedbackStateFilter[state]),
  );
  protected readonly selectedTagNames = computed(() => {
    const { filterTagIds = [] } = this.settings();
    return this.offeredTags()
      .filter(({ id }) => filterTagIds.includes(id))
      .map(({ name }) => name)
      .join(', ');
  });
  protected readonly selectsUntagged = computed(() => !!this.settings().filterTagIds?.includes(TAG_ID_NO_TAGS));
  protected readonly questionTypeKeys = computed(() => {
    const { questionTypes = [] } = this.settings();
    if (questionTypes.length === QuestionTypeOptions.length) return ['FILTER.ALL_QUESTION_TYPES'];
    return QuestionTypeOptions.filter(({ type }) => questionTypes.includes(type)).map(
      (option) => option.translationKey,
    );
  });

  ngOnInit(): void {
    if (!this.isQuiz()) return;
    this.delegate()
      ?.dynamicUpdate$?.pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((update) => this.applyUpdate(update));
  }

  protected edit(changes: Partial<FlashcardFilterSettings>): void {
    this.replaceSettings({ ...this.settings(), ...changes });
  }
  protected reset(): void {
    this.replaceSettings(this.defaults());
  }

  protected chooseQuantity(quantity: number): void {
    this.quantity.set(quantity);
    this.edit({ quantity });
  }
  /** Pages that the user has closed, not left, hand over nothing. */
  protected closeSubPage(changes: Partial<FlashcardFilterSettings> | undefined): void {
    this.subPage.set(null);
    if (changes) this.edit(changes);
  }
  protected closeQuestionTypes(questionTypes: readonly FlashcardQuestionType[] | undefined): void {
    if (!questionTypes || !isExamAiOnly({ questionTypes })) {
      this.closeSubPage(questionTypes && { questionTypes });
      return;
    }
    const lower = (quantity: number = MAX_AI_POWERED_QUANTITY) => Math.min(quantity, MAX_AI_POWERED_QUANTITY);
    this.maxQuantity.update(lower);
    this.quantity.update(lower);
    this.closeSubPage({ questionTypes, quantity: lower(this.settings().quantity) });
  }

  protected confirm(): void {
    this.close(this.isQuiz() ? { ...this.settings(), quantity: this.quantity() } : this.settings());
  }
  protected close(settings?: FlashcardFilterSettings): void {
    void this.host.nativeElement.closest('ion-modal')?.dismiss(settings);
  }

  private replaceSettings(settings: FlashcardFilterSettings): void {
    this.settings.set(settings);
    this.delegate()?.setFilterSettings(settings);
  }

  private applyUpdate(update: FilterDialogDynamicUpdate): void {
    const { isLoading, maxQuantity, quantity } = update;
    this.update.set(update);
    if (maxQuantity !== undefined) {
      this.maxQuantity.set(
        isExamAiOnly(this.settings()) ? Math.min(maxQuantity, MAX_AI_POWERED_QUANTITY) : maxQuantity,
      );
    }
    // While cards are loading it is still the number of the previous ones, and would undo what the user has just chosen
    const available = isLoading ? this.quantity() : quantity;
    if (available !== undefined) this.quantity.set(Math.min(available, this.maxQuantity() ?? available));
  }
}
