/*
 * Shows an exercise, takes its rating and leads on to its neighbours, while the data sits in a
 * store that belongs to this page. Loading starts with the constructor; Ionic's hooks then keep
 * the store informed whether the page is in view, and the same flag guards against moving on
 * twice. A changed filter can keep the exercise, open a neighbour or leave the page without a
 * match. User actions are mostly recorded through one small tracking method.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, ElementRef, computed, inject, signal, viewChild } from '@angular/core';
import { iosTransitionAnimation } from '@ionic/core/components';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { EventProperties } from '@/core/analytics/analytics-event';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslateObjectPipe } from '@/core/i18n/translate-object.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { ReportActionsService } from '@/features/flashcards/public/report-actions.service';
import { ReportContentType } from '@/features/guidance/public/feedback.service';
import { getDefaultExerciseFilter, isExerciseInFilter } from '@/models/exercise-filter';
import { FeedbackState, FeedbackStateExerciseTrackingValues } from '@/models/feedback-state';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { UtilsService } from '@/ui/overlays/utils.service';
import { AutoScaleHtmlDirective } from '@/ui/rich-text/auto-scale-html.directive';
import { LatexRendererDirective } from '@/ui/rich-text/latex-renderer.directive';
import { ACCORDION_TIME, AccordionComponent } from '@/ui/widgets/accordion/accordion.component';
import { FeedbackFooterComponent } from '@/ui/widgets/feedback-footer/feedback-footer.component';
import { PageNavButtonComponent } from '@/ui/widgets/feedback-footer/page-nav-button.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { ScrollIntoViewDirective } from '@/ui/widgets/scrolling/scroll-into-view.directive';
import { ScrollToElementButtonComponent } from '@/ui/widgets/scrolling/scroll-to-element-button.component';
import { SwipeableNavigationTabDirective } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tab.directive';
import { SwipeableNavigationTabsComponent } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tabs.component';
import { ExerciseFilterPage, ExerciseFilterService } from '../exercise-filter/exercise-filter.service';
import { ExerciseHintModalService } from '../exercise-hint-modal/exercise-hint-modal.service';
import { ExerciseMetadataComponent } from '../exercise-metadata/exercise-metadata.component';
import { ExerciseSolutionComponent } from '../exercise-solution/exercise-solution.component';
import { ExerciseTextComponent } from '../exercise-text.component';
import { ExercisePageStore } from './exercise-page.store';

/** One exercise with its solutions. Each has a page of its own, which takes the place of the one before. */
@Component({
  selector: 'app-exercise-page',
  imports: [
    AccordionComponent,
    AutoScaleHtmlDirective,
    ButtonComponent,
    ExerciseMetadataComponent,
    ExerciseSolutionComponent,
    ExerciseTextComponent,
    FeedbackFooterComponent,
    IconButtonComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonToolbar,
    LatexRendererDirective,
    ListStateComponent,
    MirelColorDirective,
    NgTemplateOutlet,
    PageNavButtonComponent,
    ScrollIntoViewDirective,
    ScrollToElementButtonComponent,
    SwipeableNavigationTabDirective,
    SwipeableNavigationTabsComponent,
    TranslateObjectPipe,
    TranslatePipe,
  ],
  providers: [ExercisePageStore],
  templateUrl: './exercise-page.component.html',
  styleUrl: './exercise-page.component.css',
})
export class ExercisePageComponent {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly exerciseFilterService = inject(ExerciseFilterService);
  private readonly exerciseHintModalService = inject(ExerciseHintModalService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly reportActionsService = inject(ReportActionsService);
  private readonly utilsService = inject(UtilsService);
  /**
   * Provided by this component, so another exercise page gets a store of its own and shares no
   * state with this one.
   */
  protected readonly store = inject(ExercisePageStore);

  protected readonly question = viewChild<ElementRef<HTMLElement>>('question');
  /**
   * Undefined while the button is not rendered, hence the optional call in forgetPosition.
   */
  private readonly scrollButton = viewChild(ScrollToElementButtonComponent);

  protected readonly ACCORDION_TIME = ACCORDION_TIME;
  /**
   * True when the chosen filter leaves out this exercise and there is no neighbour to go to.
   * Resetting the filter clears it.
   */
  protected readonly hasNoMatches = signal(false);
  protected readonly isScrollButtonVisible = signal(false);
  /**
   * Index of the tab, from 0; the label of the same tab counts from 1.
   */
  protected readonly currentSolution = signal(0);
  /**
   * Takes the exercise's title, then the studyset's name, then an empty text. Without a match the
   * exercise's title is skipped, so the studyset's name stands there although the exercise is
   * still in the store.
   */
  protected readonly title = computed(
    () => (this.hasNoMatches() ? undefined : this.store.exercise()?.title) ?? this.store.studyset()?.name ?? '',
  );
  /**
   * The first solution gets tabId 0 and the number 1 in its label. Until the exercise has loaded
   * the list is empty.
   */
  protected readonly solutionTabs = computed(() =>
    (this.store.exercise()?.solutions ?? []).map((solution, tabId) => ({
      solution,
      tab: { tabId, translationKey: 'EXERCISE.SOLUTION_X', translationParams: { num: tabId + 1 } },
    })),
  );

  constructor() {
    // A constructor can't wait, so the page first renders without its data, and what is computed
    // above has to cope with a missing exercise or studyset.
    void this.store.load();
  }

  /**
   * Ionic can keep a page alive after it has been left, so creation and destruction do not tell
   * whether it is in view. These two hooks do.
   */
  ionViewWillEnter(): void {
    this.store.isInView.set(true);
  }
  ionViewWillLeave(): void {
    this.store.isInView.set(false);
  }

  /**
   * Does not navigate by itself; it records the tap and puts the filter back to the default, if
   * there is a context to hold it.
   */
  protected onBackButtonClick(): void {
    this.track('exercise_back_button_click');
    this.store.context?.setFilter(getDefaultExerciseFilter());
  }

  protected async openOtherExercise(id: number, { back }: { readonly back: boolean }): Promise<void> {
    const { context, isInView } = this.store;
    // A second tap, while this page moves away, would leave one out
    if (!context || !isInView()) return;
    // Must be set before the first await, so that a second tap already finds it false and returns
    // above.
    isInView.set(false);
    this.track(back ? 'exercise_open_previous' : 'exercise_open_next');
    const animationDirection = back ? 'back' : 'forward';
    // Replacing the URL keeps the exercises passed through out of the history, so going back
    // leaves the whole row instead of stepping through it. The direction only affects how the
    // change looks.
    const hasOpened = await context.open(id, {
      replaceUrl: true,
      animation: iosTransitionAnimation,
      animationDirection,
    });
    // The page has stayed, so Ionic will not call ionViewWillEnter, and without this line the
    // buttons for other exercises would stay dead.
    if (!hasOpened) isInView.set(true);
  }

  protected async openFilterModal(): Promise<void> {
    const page = ExerciseFilterPage.PRACTICE;
    this.track('exercise_filter_open', { page });
    // Takes signals, not their values, so reading neighborIds after the dialog gives the
    // neighbours as they are then.
    const { studyset, textbookContext, exercise, neighborIds } = this.store;
    const filter = await this.exerciseFilterService.showFilterModal({ page, studyset: studyset(), textbookContext });
    // Undefined means that the filter is as before, so the exercise and its neighbours can stay.
    if (!filter) return;
    const { nextExerciseId, previousExerciseId } = neighborIds();
    // The next exercise is preferred. At the end of the list, with no next one and 7 as the
    // previous, otherId is 7 and the page moves back.
    const otherId = nextExerciseId ?? previousExerciseId;
    // With a match this is false and the page stays. Without one it is true only if there is no
    // neighbour; otherwise the exercise is replaced below.
    this.hasNoMatches.set(!isExerciseInFilter(exercise(), filter) && !otherId);
    if (!isExerciseInFilter(exercise(), filter) && otherId)
      await this.openOtherExercise(otherId, { back: !nextExerciseId });
  }

  /**
   * Brings back the exercise that the filter had hidden: with the flag cleared, its title shows
   * again. Nothing is opened anew.
   */
  protected onResetFilter(): void {
    this.store.context?.setFilter(getDefaultExerciseFilter());
    this.hasNoMatches.set(false);
    this.track('exercise_filter_reset', { page: ExerciseFilterPage.PRACTICE });
  }

  /** Goes on when the page is left: the last rating counts. */
  protected async setCurrentFeedback(id: number, state: FeedbackState): Promise<void> {
    const { context } = this.store;
    if (!context) return;
    // Recorded before the rating is sent, so ratings that fail afterwards are counted too.
    this.track('exercise_feedback', { state: FeedbackStateExerciseTrackingValues[state] });
    try {
      await firstValueOrNull(context.rate(id, state));
    } catch (error) {
      // The error ends here: it is logged and shown to the user, and the promise still resolves
      // for the caller.
      this.loggerService.warn('The exercise was not rated:', error);
      this.utilsService.alertAboutError(error);
    }
  }

  /**
   * This hint belongs to the question, so no step is passed and the sheet's title names none.
   */
  protected showHint(hint: string): void {
    void this.exerciseHintModalService.showModal(hint);
    this.track('exercise_show_hint', { type: 'question' });
  }

  /**
   * Opening or closing the short answer moves what lies below it, so a saved scroll position would
   * no longer fit.
   */
  protected onShortAnswerToggle(): void {
    this.track('exercise_toggle_short_answer');
    this.forgetPosition();
  }
  /**
   * Another solution can have a different length and other steps, so the position saved for the
   * last one is dropped as well.
   */
  protected onSolutionTabChanged(tabId: number): void {
    this.currentSolution.set(tabId);
    this.track('exercise_switch_solution_tab');
    this.forgetPosition();
  }
  /** What stands there now is something else. */
  protected forgetPosition(): void {
    this.scrollButton()?.resetSavedScrollPosition();
  }
  protected onScroll(type: 'to_question' | 'to_step'): void {
    this.track('exercise_scroll_button_click', { type });
  }

  protected openTextbook(id: number): void {
    void this.navigationService.navigateToTextbook(id);
    this.track('exercise_textbook_click');
  }

  protected async showReportMenu(): Promise<void> {
    const exercise = this.store.exercise();
    // Before the exercise has loaded there is no id to report. The studyset may be missing, and
    // its id is then undefined.
    if (!exercise) return;
    await this.reportActionsService.showReportMenu({
      reportedContentId: exercise.id,
      contentType: ReportContentType.EXERCISE,
      studysetId: this.store.studyset()?.id,
    });
  }

  private track(action: string, properties?: EventProperties): void {
    this.analyticsService.trackEvent({ action, properties });
  }
}
