/*
 * Starts the learning mode that is picked and dismisses the modal around it. The studyset comes in
 * as an input, but its id is used to follow the stored version, and the handlers act on
 * currentStudyset, which prefers that one. Each handler checks for itself whether its mode may run
 * offline, then starts it and calls close(). Spaced repetition also hands its type to close(), so
 * that whoever opened the menu learns of it.
 */
import { Component, ElementRef, afterNextRender, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { of, switchMap } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { FlashcardQuizService } from '@/features/quiz-ai/public/flashcard-quiz.service';
import { QuizHistoriesStore } from '@/features/quiz-ai/public/quiz-histories.store';
import { Studyset } from '@/models/studyset';
import { SHOULD_RENAME_LEARN_MODES } from '@/session/learn-modes-renaming';
import { NavigationService } from '@/session/navigation.service';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { AiLearnModeWidgetComponent } from '../ai-learn-mode-widget.component';
import { FlashcardDashboardSettingsModalService } from '../../public/flashcard-dashboard-settings-modal.service';
import { LearnModeType, getLearnModeOrder } from '../learn-mode-type';
import { PracticeLearnModeWidgetComponent } from '../practice-learn-mode-widget.component';
import { PracticeProgressUtil } from '../practice-progress-util';
import { SpacedRepetitionLearnModeWidgetComponent } from '../spaced-repetition-learn-mode-widget.component';
import { SpacedRepetitionMode } from '../../public/learning.types';
import { SpacedRepetitionUtilService } from '../../public/spaced-repetition-util.service';
import { SpacedRepetitionService } from '../../public/spaced-repetition.service';

const TRACKING_SOURCE = 'floating_learn_button_menu';

/** The learning modes of a studyset below each other. What is chosen starts while the menu closes. */
@Component({
  selector: 'app-learn-context-menu',
  imports: [
    AiLearnModeWidgetComponent,
    BottomSheetTemplateComponent,
    MirelColorDirective,
    PracticeLearnModeWidgetComponent,
    SpacedRepetitionLearnModeWidgetComponent,
    TranslatePipe,
  ],
  templateUrl: './learn-context-menu.component.html',
  styleUrl: './learn-context-menu.component.css',
})
export class LearnContextMenuComponent {
  readonly studyset = input<Studyset>();
  readonly isOffline = input(false);
  /**
   * Whether practice can go on without a connection; the other modes do not look at it.
   */
  readonly isStudysetSynchronized = input(false);

  private readonly flashcardDashboardSettingsModalService = inject(FlashcardDashboardSettingsModalService);
  private readonly flashcardQuizService = inject(FlashcardQuizService);
  private readonly navigationService = inject(NavigationService);
  private readonly quizHistoriesStore = inject(QuizHistoriesStore);
  private readonly spacedRepetitionService = inject(SpacedRepetitionService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly Mode = LearnModeType;
  protected readonly SpacedRepetitionMode = SpacedRepetitionMode;
  protected readonly shouldRenameLearnModes = inject(SHOULD_RENAME_LEARN_MODES);
  /**
   * Emits when the id changes, not for each new studyset object, so the two subscriptions below
   * survive updates of the same studyset.
   */
  private readonly studysetId$ = toObservable(computed(() => this.studyset()?.id));
  /**
   * switchMap drops the stream of the previous studyset when the id changes. Until the store has
   * answered, this is undefined and currentStudyset falls back on the input.
   */
  private readonly storedStudyset = toSignal(
    this.studysetId$.pipe(switchMap((id) => (id ? this.studysetsStoreFacade.studysetById(id) : of(undefined)))),
  );
  /** Follows what changes while the menu is open. */
  protected readonly currentStudyset = computed(() => this.storedStudyset() ?? this.studyset());
  /**
   * Undefined while there is no id or no answer yet.
   */
  protected readonly latestQuizHistory = toSignal(
    this.studysetId$.pipe(
      switchMap((id) => (id ? this.quizHistoriesStore.latestQuizHistoryByStudysetId$(id) : of(undefined))),
    ),
  );
  protected readonly chunkSize = toSignal(inject(SpacedRepetitionUtilService).getSpacedRepetitionChunkSize());
  /**
   * Based on the current studyset, so a rating that reaches the store while the menu is open
   * counts here too.
   */
  protected readonly hasStartedPractice = computed(() =>
    PracticeProgressUtil.shouldShowProgressBar(this.currentStudyset()),
  );
  protected readonly modes = computed(() => getLearnModeOrder(this.isOffline()));
  /**
   * Offline there are no headings, even for a studyset whose spaced repetition has started.
   */
  protected readonly hasHeadings = computed(
    () => !this.isOffline() && !!this.currentStudyset()?.isSpacedRepetitionStarted,
  );

  /**
   * The import runs after the first render so that it does not hold up the menu. It is only a head
   * start, which is why a failure is swallowed.
   */
  constructor() {
    // By the time that somebody has chosen, the first card need not wait for its page
    afterNextRender(() => void import('../../learning.routes').catch(() => undefined));
  }

  protected startSpacedRepetition(action: 'start' | SpacedRepetitionMode): void {
    if (this.isOffline()) return;
    // The subscription is not tied to this component, so the action goes on after the menu has
    // been closed and destroyed.
    this.spacedRepetitionService
      .performSpacedRepetitionAction(action, this.currentStudyset(), TRACKING_SOURCE)
      .subscribe();
    this.close(LearnModeType.SPACED_REPETITION);
  }
  /**
   * Opens the settings without calling close(), unlike the handlers that start a mode.
   */
  protected spacedRepetitionOptionsClick(): void {
    const studyset = this.currentStudyset();
    if (studyset && !this.isOffline()) void this.flashcardDashboardSettingsModalService.showModal(studyset);
  }
  /**
   * Works offline too, provided that the studyset is synchronized; otherwise the tap does nothing
   * and the menu stays open.
   */
  protected practice(): void {
    const studyset = this.currentStudyset();
    if (!studyset || (this.isOffline() && !this.isStudysetSynchronized())) return;
    void this.navigationService.navigateToLearnFlashcards(studyset.id, { trackingSource: TRACKING_SOURCE });
    this.close();
  }
  /**
   * Needs a connection in any case: a synchronized studyset is not enough here, in contrast to
   * practice().
   */
  protected startSmartExam(): void {
    const studyset = this.currentStudyset();
    if (!studyset || this.isOffline()) return;
    this.flashcardQuizService.startQuizForStudysetId(studyset.id, TRACKING_SOURCE);
    this.close();
  }

  /**
   * The argument becomes the data of the dismissal. Practice and the exam pass none, so the opener
   * gets undefined, just as when the menu is closed without a choice.
   */
  protected close(chosen?: LearnModeType): void {
    void this.host.nativeElement.closest('ion-modal')?.dismiss(chosen);
  }
}
