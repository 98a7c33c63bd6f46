/*
 * Connects the bars, tutorial hints, feedback and screen rotation of an Ionic page to the document
 * shown in it. The stores are provided by the component, so they live and end with one page. After
 * the first render the page hands its element to the document store, and once that has set a
 * viewer, taps, hints and fitting to the width take effect. Changes to the bars run through one
 * helper that keeps the text in place. Ionic's view hooks cover entering and leaving, since Ionic
 * can keep a page alive behind another.
 */
import {
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  effect,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { EMPTY, bufferWhen, delay, filter, switchMap, take } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { MessageService } from '@/core/bus/message.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { PlatformService } from '@/core/platform/platform.service';
import { ScreenOrientationService } from '@/core/platform/screen-orientation.service';
import { ElementId } from '@/core/util/element-ids';
import { ReportActionsService } from '@/features/flashcards/public/report-actions.service';
import {
  DeferredTutorialAction,
  DeferredTutorialBaseService,
} from '@/features/guidance/public/deferred-tutorial.service';
import { FeedbackService, ReportContentType } from '@/features/guidance/public/feedback.service';
import { WebAppPrompt } from '@/features/guidance/public/web-app-prompt';
import { AnalyticsService } from '@/session/analytics.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { FeedbackFooterComponent } from '@/ui/widgets/feedback-footer/feedback-footer.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { AnnotationToolOptionsComponent } from '../annotation-tools/annotation-tool-options.component';
import { AnnotationToolsToolbarComponent } from '../annotation-tools/annotation-tools-toolbar.component';
import { DocumentSearchComponent } from '../document-search/document-search.component';
import { AnnotationTool } from '../public/pdf/annotation-tool';
import { DocumentToolbarComponent } from './document-toolbar/document-toolbar.component';
import { DocumentViewerStore } from './document-viewer.store';
import { EditModeStore } from './edit-mode.store';
import { SlideRatingsStore } from './slide-ratings.store';

// In milliseconds.
const DOUBLE_TAP = 300;
const HINT_DELAY = 500;

/** One document, to read, rate and draw on. */
@Component({
  selector: 'app-document-viewer-page',
  imports: [
    AnnotationToolOptionsComponent,
    AnnotationToolsToolbarComponent,
    DocumentSearchComponent,
    DocumentToolbarComponent,
    FeedbackFooterComponent,
    IconButtonComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonTitle,
    IonToolbar,
    ListStateComponent,
    SpinnerComponent,
    TranslatePipe,
  ],
  templateUrl: './document-viewer-page.component.html',
  styleUrl: './document-viewer-page.component.css',
  providers: [DocumentViewerStore, EditModeStore, SlideRatingsStore],
})
export class DocumentViewerPageComponent {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly deferredTutorialService = inject(DeferredTutorialBaseService);
  private readonly feedbackService = inject(FeedbackService);
  private readonly injector = inject(Injector);
  private readonly messageService = inject(MessageService);
  private readonly platformService = inject(PlatformService);
  private readonly reportActionsService = inject(ReportActionsService);
  private readonly screenOrientationService = inject(ScreenOrientationService);
  protected readonly store = inject(DocumentViewerStore);
  protected readonly editMode = inject(EditModeStore);
  protected readonly ratings = inject(SlideRatingsStore);

  /**
   * Reading it before the first render throws, which is why opening waits for afterNextRender.
   */
  private readonly host = viewChild.required<ElementRef<HTMLElement>>('document');

  protected readonly ElementId = ElementId;
  protected readonly backUrl = `studyset/${this.store.address.studysetId}?selection=documents`;
  protected readonly isIpad = this.platformService.isIOS && this.platformService.isTablet;
  protected readonly viewer = this.store.viewer;
  protected readonly isSearchActive = signal(false);
  /** Nothing but the document. */
  protected readonly readerModeActive = signal(false);
  /** Its toolbar and what belongs to it. */
  protected readonly isReadable = computed(() => !!this.viewer() && !this.ratings.noSlidesToShow());
  /**
   * An open search hides the footer unless the device is a tablet. Edit mode, reader mode and a
   * selected annotation hide it everywhere.
   */
  protected readonly showFeedbackFooter = computed(
    () =>
      this.isReadable() &&
      !this.editMode.isEditMode() &&
      !this.readerModeActive() &&
      (!this.isSearchActive() || this.platformService.isTablet) &&
      !this.editMode.styledAnnotation(),
  );

  constructor() {
    const webAppPrompt = new WebAppPrompt('documents');
    afterNextRender(() => this.open());
    // Lets the screen turn while the page is open; ionViewWillLeave restores the default.
    void this.screenOrientationService.unlock();
    // The phone may close the app from then on
    this.platformService
      .paused$()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.store.saveAll());
    const orientation = toSignal(inject(AppStoreFacade).screenOrientation$);
    const isPhone = this.platformService.getCurrentPlatform() === 'mobile';
    // On a phone, a type such as 'landscape-primary' turns reader mode on and a portrait one turns
    // it off. Reader mode itself is not read here, so a tap can change it until the next rotation.
    // Leaving edit mode runs the effect again and applies the current orientation.
    effect(() => {
      const type = orientation();
      if (type && isPhone && !this.editMode.isEditMode()) this.readerModeActive.set(type.startsWith('landscape'));
    });
    // Follows the taps of whichever viewer is current and stays silent while there is none.
    const tap$ = toObservable(this.viewer).pipe(switchMap((viewer) => viewer?.tap$ ?? EMPTY));
    // The first tap opens a window of 300 ms, and all taps within it arrive together. Taps at 0
    // and 200 ms give a count of 2 at 300 ms; a lone tap gives 1 after the same wait.
    tap$
      .pipe(
        bufferWhen(() => tap$.pipe(take(1), delay(DOUBLE_TAP))),
        takeUntilDestroyed(),
      )
      .subscribe((taps) => this.onTaps(taps.length));
    // Runs once per page: opening the document again does not bring the hints back.
    toObservable(this.viewer)
      .pipe(filter(Boolean), take(1), delay(HINT_DELAY), takeUntilDestroyed())
      .subscribe(() =>
        this.deferredTutorialService.onActionsExecutable([
          DeferredTutorialAction.RATE_SLIDES,
          DeferredTutorialAction.EDIT_DOCUMENT,
        ]),
      );
    // While all pages were filtered out it had no width
    effect(() => this.isReadable() && this.viewer()?.fitTo('width'));
    // A missing viewer counts as page 1, so opening a document at its start does not schedule the
    // prompt. Page 2 or edit mode does.
    effect(() => {
      const page = this.viewer()?.currentPage() ?? 1;
      if (page > 1 || this.editMode.isEditMode()) webAppPrompt.schedule();
    });
  }

  /**
   * Runs on each entry, also on a return to a page that was kept, whereas the constructor runs
   * once.
   */
  ionViewDidEnter(): void {
    this.analyticsService.trackPageView('DocumentViewer');
    this.analyticsService.trackEvent({ action: 'slides_open' });
    this.messageService.sendDocumentOpenChange(true);
  }
  ionViewWillLeave(): void {
    // Saved while leaving, when the viewer is still there to ask. Destroying the store closes it.
    this.store.savePage();
    void this.screenOrientationService.setToDefaultBehaviour();
    this.deferredTutorialService.removeAllTooltips();
  }
  ionViewDidLeave(): void {
    this.messageService.sendDocumentOpenChange(false);
  }

  protected open(): void {
    void this.store.open(this.host().nativeElement);
  }

  protected onCloseDocument(): void {
    void this.feedbackService.showCustomAppRating();
  }
  protected onMoreClicked(): void {
    const { studysetId, slidesetId: reportedContentId } = this.store.address;
    void this.reportActionsService.showReportMenu({
      reportedContentId,
      contentType: ReportContentType.DOCUMENT,
      studysetId,
    });
  }

  /**
   * The bars differ between the modes, so the switch has to go through holdPlace.
   */
  protected toggleEditMode(): void {
    this.holdPlace(() => this.editMode.toggleEditMode());
  }
  protected selectTool(tool: AnnotationTool): void {
    this.holdPlace(() => this.editMode.selectTool(tool));
  }
  protected toggleSearch(): void {
    // Worked out beforehand so that the signal and the name of the event agree: opening the search
    // tracks 'slides_search_mode_enter'.
    const isActive = !this.isSearchActive();
    this.holdPlace(() => this.isSearchActive.set(isActive));
    this.analyticsService.trackEvent({ action: `slides_search_mode_${isActive ? 'enter' : 'leave'}` });
  }
  protected setPageNumber(page: number): void {
    this.viewer()?.showPage(page);
    this.analyticsService.trackEvent({ action: 'slides_set_current_page' });
  }

  private onTaps(count: number): void {
    // While editing, taps only fold the tool options. Otherwise a single tap switches reader mode,
    // and two or more change no bars.
    if (this.editMode.isEditMode()) this.editMode.toolOptionsExpanded.set(false);
    else if (count === 1)
      this.holdPlace(() => {
        this.readerModeActive.update((isActive) => !isActive);
        this.isSearchActive.set(false);
      });
  }

  /** What somebody reads stays where it is on the screen while the bars above it come or go. */
  private holdPlace(changeBars: () => void): void {
    // Measures where the document starts on the screen. If a bar of 56 pixels above it vanishes,
    // the top goes from 56 to 0 and the viewer is scrolled by 0 - 56 = -56, which makes up for the
    // shift.
    const getTop = () => this.host().nativeElement.getBoundingClientRect().top;
    // Has to be taken before the change, or there is nothing to compare with.
    const before = getTop();
    changeBars();
    // Signals reach the DOM with the next render, so the second measurement waits for it. The
    // injector is passed because event handlers run outside an injection context.
    afterNextRender({ read: () => this.viewer()?.scrollBy(getTop() - before) }, { injector: this.injector });
  }
}
