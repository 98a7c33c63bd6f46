/*
 * Shows one summary for reading and, in edit mode, for writing, together with its title, outline,
 * favorite button and report menu. The store belongs to this page alone; it loads the summary and
 * holds the saver through which changes go out. The Ionic view hooks switch isInView, and effects
 * tie the back button and the swipe gesture to it. A changed title goes from titleControl through
 * updateSummaryName() to the saver, after a pause in typing or when editing or the view ends.
 * Leaving the view and destroying the component both ask the saver to save.
 */
import {
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  effect,
  inject,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Platform } from '@ionic/angular/platform';
import { debounceTime } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { ScreenOrientationService } from '@/core/platform/screen-orientation.service';
import { ElementId } from '@/core/util/element-ids';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { ReportActionsService } from '@/features/flashcards/public/report-actions.service';
import { ReportContentType } from '@/features/guidance/public/feedback.service';
import { WebAppPrompt } from '@/features/guidance/public/web-app-prompt';
import { StudysetFavoriteLocation } from '@/features/library/public/studyset-card/studyset-favorite-location';
import { SharedState } from '@/models/shared-state';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { SummaryTranslationKey, getSummaryTranslationKey } from '@/models/summary-translation-key';
import { AnalyticsService } from '@/session/analytics.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { FavoriteIconComponent } from '@/ui/kit/favorite-icon/favorite-icon.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { UtilsService } from '@/ui/overlays/utils.service';
import { SummaryTranslationKeyPipe } from '@/ui/widgets/summary-translation-key.pipe';
import { SummaryEditorComponent } from './summary-editor/summary-editor.component';
import { getSummaryHeadlines, joinElements } from './summary-elements';
import { SummaryOutlineService } from './summary-outline/summary-outline.service';
import { SummaryPageStore } from './summary-page.store';
import { SummaryViewComponent } from './summary-view/summary-view.component';
import { TextPlace, findTextPlace, goToTextPlace } from './text-place';

/** In milliseconds. */
const SCROLL_DURATION = 1000;
/**
 * Counted from the last change: typing at 0 ms and again at 400 ms leads to one call at 1400 ms.
 */
const TITLE_DELAY = 1000;
/** After overlays, before the page goes. */
const BACK_BUTTON_PRIORITY = 10;

/** Labels of paragraphs, which the styles of a text show: see `theme/content.css`. */
const SummaryParagraphHeadingVariable = {
  DEEP_DIVE: '--summary-deep-dive-heading',
  DEFINITION: '--summary-definition-heading',
  EXAMPLE: '--summary-example-heading',
  OVERVIEW: '--summary-overview-heading',
} as const;

/** One note of a studyset, to be read and by its author also to be written in. */
@Component({
  selector: 'app-summary-page',
  imports: [
    FavoriteIconComponent,
    IconButtonComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonToolbar,
    LinkButtonComponent,
    ReactiveFormsModule,
    SpinnerComponent,
    SummaryEditorComponent,
    SummaryTranslationKeyPipe,
    SummaryViewComponent,
    TranslatePipe,
  ],
  providers: [SummaryPageStore],
  templateUrl: './summary-page.component.html',
  styleUrl: './summary-page.component.css',
})
export class SummaryPageComponent {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly platform = inject(Platform);
  private readonly reportActionsService = inject(ReportActionsService);
  private readonly screenOrientationService = inject(ScreenOrientationService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly summaryOutlineService = inject(SummaryOutlineService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);
  private readonly webAppPrompt = new WebAppPrompt('notes');
  readonly store = inject(SummaryPageStore);
  protected readonly saver = this.store.saver;

  protected readonly ElementId = ElementId;
  protected readonly SummaryTranslationKey = SummaryTranslationKey;
  protected readonly defaultBackUrl = `studyset/${this.store.studysetId}?selection=summaries`;

  private readonly content = viewChild.required(IonContent);
  private readonly text = viewChild('text', { read: ElementRef<HTMLElement> });
  protected readonly editor = viewChild<SummaryEditorComponent>('editor');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private selectedHeadline?: number;

  protected readonly isInView = signal(false);
  protected readonly editMode = signal(false);
  /** At the last change between reading and writing, both of which go on there. */
  protected readonly place = signal<TextPlace | undefined>(undefined);
  private readonly name = computed(() => this.store.summary()?.name);
  protected readonly titleControl = new FormControl('', { nonNullable: true });
  /** Nobody is kept for long: what is not saved by then is so later. */
  protected readonly isHeld = computed(() => this.saver.hasPendingUpdate() && !this.saver.isSlow());
  /** Stays once it is there, so that the heart can be taken back. */
  protected readonly showFavoriteButton = linkedSignal<boolean | undefined, boolean>({
    // Undefined until the studyset is loaded, then true for one of somebody else that is not yet a
    // favorite.
    source: () => {
      const studyset = this.store.studyset();
      return studyset && !isOwnStudyset(studyset) && !studyset.isFavorite;
    },
    // A tap on the heart makes the source false, but the previous value is true and wins, so the
    // button stays. A studyset that is a favorite from the start gives false, and no button
    // appears.
    computation: (isOffered, previous) => previous?.value || !!isOffered,
  });

  constructor() {
    effect(() => {
      for (const [name, variable] of Object.entries(SummaryParagraphHeadingVariable)) {
        const label = this.translationService.get(`SUMMARY.PARAGRAPH.${name}`);
        // JSON.stringify puts the label in quotes and escapes quotes within it, as a CSS string
        // needs it.
        document.documentElement.style.setProperty(variable, JSON.stringify(label));
      }
    });
    effect((onCleanup) => {
      // A note below another stays alive
      if (!this.isInView()) return;
      // While the page is held, the press ends here and nothing behind this handler hears of it.
      // isHeld() is read at the press, so the handler need not be registered again when it
      // changes.
      const backButton = this.platform.backButton.subscribeWithPriority(BACK_BUTTON_PRIORITY, (passOn) => {
        if (!this.isHeld()) passOn();
      });
      onCleanup(() => backButton.unsubscribe());
    });
    const appStoreFacade = inject(AppStoreFacade);
    effect((onCleanup) => {
      if (!this.isInView() || !this.editMode()) return;
      appStoreFacade.setSwipeGestureEnabled(false);
      // Runs when the view is left, when edit mode ends and when the page is destroyed, so the
      // gesture does not stay disabled.
      onCleanup(() => appStoreFacade.setSwipeGestureEnabled(true));
    });
    effect(() => {
      if (this.saver.hasPendingUpdate()) this.webAppPrompt.schedule();
    });
    effect(() => {
      // A title that somebody has begun to change is not overwritten by a name from the store.
      // After resetTitle() the control is no longer dirty and follows the store again.
      if (this.name() !== undefined && !this.titleControl.dirty) this.resetTitle();
    });
    this.titleControl.valueChanges
      .pipe(debounceTime(TITLE_DELAY), takeUntilDestroyed())
      .subscribe(() => this.updateSummaryName());
    // Covers a page that is destroyed without the leave hook having run.
    inject(DestroyRef).onDestroy(() => void this.saver.save());
    void this.load();
  }

  ionViewDidEnter(): void {
    this.isInView.set(true);
    this.analyticsService.trackPageView('Summary');
    // Rotation is free just while this page is in view; ionViewWillLeave() sets the default again.
    void this.screenOrientationService.unlock();
  }
  ionViewWillLeave(): void {
    this.isInView.set(false);
    // The pause after typing may not be over yet, so the title is taken over here, before the save
    // below.
    this.updateSummaryName();
    void this.saver.save();
    void this.screenOrientationService.setToDefaultBehaviour();
  }

  protected toggleEditMode(): void {
    const editMode = !this.editMode();
    // Has to be read before the mode changes, while the old view is still in the DOM.
    this.place.set(findTextPlace(this.host));
    this.editMode.set(editMode);
    this.analyticsService.trackEvent({ action: editMode ? 'summary_editor_open' : 'summary_editor_close' });
    if (editMode) return;
    this.saver.settle();
    // The text for reading is there only after the next render. The injector is passed because
    // this method runs outside an injection context.
    afterNextRender({ write: () => void goToTextPlace(this.host, this.place()) }, { injector: this.injector });
    this.updateSummaryName();
    // updateSummaryName() skips a blank title, so the name from the store is put back.
    if (!this.titleControl.value.trim()) this.resetTitle();
  }

  protected retrySavingSummary(): void {
    void this.saver.save();
  }

  protected toggleFavorite(): void {
    const studyset = this.store.studyset();
    if (!studyset) return;
    const isFavorite = !studyset.isFavorite;
    this.studysetsService
      .markStudysetAsFavorite(studyset, { isFavorite, location: StudysetFavoriteLocation.SEARCH })
      .subscribe({
        next: () => {
          // The toast belongs to adding; taking the heart back goes without one.
          const params = { subjectName: studyset.name };
          if (isFavorite)
            void this.utilsService.showToastMessage(
              this.translationService.get('SUMMARY.SUBJECT_ADDED_AS_FAVORITE', params),
            );
        },
        error: (error: unknown) => this.utilsService.alertAboutError(error),
      });
  }

  protected async showOutline(): Promise<void> {
    const summary = this.store.summary();
    if (!summary) return;
    // The index counts the headings in the HTML of the summary and is used below on the rendered
    // text. Both use the same selector, and they have to agree in number and order for the right
    // heading to be found.
    const headlines = getSummaryHeadlines(joinElements(summary));
    const index = await this.summaryOutlineService.show(headlines, this.selectedHeadline);
    // Compared with undefined, as 0 stands for the first heading.
    if (index === undefined) return;
    this.selectedHeadline = index;
    const heading = this.text()?.nativeElement.querySelectorAll('h1, h2, h3, h4, h5, h6')[index];
    if (heading) await this.scrollTo(heading);
  }

  protected async showReportMenu(): Promise<void> {
    const summary = this.store.summary();
    if (!summary) return;
    await this.reportActionsService.showReportMenu({
      reportedContentId: summary.id,
      contentType: ReportContentType.NOTE_EXPLANATIONS,
      studysetId: this.store.studysetId,
      isPrivate: summary.sharedState === SharedState.PRIVATE,
    });
  }

  private async load(): Promise<void> {
    const summary = await this.store.load();
    // Undefined when no summary came, which keeps the page in reading mode.
    const isEmpty = summary?.summaryElements.every(({ text }) => !text);
    // A note without text opens for writing at once if the user may edit it. The test for
    // editMode() matters because the user can have switched during the loading, and a toggle would
    // then switch back.
    if (isEmpty && this.store.canEdit() && !this.editMode()) this.toggleEditMode();
  }

  /** The name that every new note gets stands there only as a hint. */
  private resetTitle(): void {
    const name = this.name() ?? '';
    const key = getSummaryTranslationKey(SummaryTranslationKey.DEFAULT_NAME, this.store.studyset());
    // reset() also clears the dirty state, on which the effect for the name and
    // updateSummaryName() depend. Without an event, the delayed update is not started by it.
    this.titleControl.reset(name === this.translationService.get(key) ? '' : name, { emitEvent: false });
  }

  private updateSummaryName(): void {
    const name = this.titleControl.value.trim();
    // Reached from the timer, from leaving the view and from ending edit mode, so it has to bear
    // repeated calls. If the name is "Cells" and the field holds " Cells ", trimming makes them
    // equal and nothing is sent.
    if (!this.titleControl.dirty || !name || !this.store.canEdit() || name === this.name()) return;
    this.webAppPrompt.schedule();
    this.saver.rename(name);
    void this.saver.save();
  }

  private async scrollTo(element: Element): Promise<void> {
    const scroller = await this.content().getScrollElement();
    // Turns a position on the screen into one within the scrolled content. A heading at 500 in a
    // scroller that starts at 100 and is scrolled by 300 gives 500 - 100 + 300 = 700.
    const top = element.getBoundingClientRect().top - scroller.getBoundingClientRect().top + scroller.scrollTop;
    // With reduced motion the duration is 0, so the page jumps to the heading without an
    // animation.
    const wantsMotion = !matchMedia('(prefers-reduced-motion: reduce)').matches;
    await this.content().scrollToPoint(0, top, wantsMotion ? SCROLL_DURATION : 0);
  }
}
