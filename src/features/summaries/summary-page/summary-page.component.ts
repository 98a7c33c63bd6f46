import { Component, ElementRef, computed, effect, inject, linkedSignal, viewChild } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { ScreenOrientationService } from '@/core/platform/screen-orientation.service';
import { ElementId } from '@/core/util/element-ids';
import { StudysetFavoriteLocation } from '@/features/library/public/studyset-card/studyset-favorite-location';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { ReportActionsService } from '@/features/flashcards/public/report-actions.service';
import { ReportContentType } from '@/features/guidance/public/feedback.service';
import { SharedState } from '@/models/shared-state';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { SummaryTranslationKey } from '@/models/summary-translation-key';
import { AnalyticsService } from '@/session/analytics.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { FavoriteIconComponent } from '@/ui/kit/favorite-icon/favorite-icon.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { UtilsService } from '@/ui/overlays/utils.service';
import { SummaryTranslationKeyPipe } from '@/ui/widgets/summary-translation-key.pipe';
import { getSummaryHeadlines } from './summary-elements';
import { SummaryOutlineService } from './summary-outline/summary-outline.service';
import { SummaryPageStore } from './summary-page.store';
import { SummaryViewComponent } from './summary-view/summary-view.component';

/** In milliseconds. */
const SCROLL_DURATION = 1000;

/** Labels of paragraphs, which the styles of a text show: see `theme/content.css`. */
const SummaryParagraphHeadingVariable = {
  DEEP_DIVE: '--summary-deep-dive-heading',
  DEFINITION: '--summary-definition-heading',
  EXAMPLE: '--summary-example-heading',
  OVERVIEW: '--summary-overview-heading',
} as const;

/** One note of a studyset. */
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
    SpinnerComponent,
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
  private readonly reportActionsService = inject(ReportActionsService);
  private readonly screenOrientationService = inject(ScreenOrientationService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly summaryOutlineService = inject(SummaryOutlineService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);
  protected readonly store = inject(SummaryPageStore);

  protected readonly ElementId = ElementId;
  protected readonly SummaryTranslationKey = SummaryTranslationKey;
  protected readonly defaultBackUrl = `studyset/${this.store.studysetId}?selection=summaries`;

  private readonly content = viewChild.required(IonContent);
  private readonly text = viewChild('text', { read: ElementRef<HTMLElement> });
  private selectedHeadline?: number;

  /** Stays once it is there, so that the heart can be taken back. */
  protected readonly showFavoriteButton = linkedSignal<boolean | undefined, boolean>({
    source: () => {
      const studyset = this.store.studyset();
      return studyset && !isOwnStudyset(studyset) && !studyset.isFavorite;
    },
    computation: (isOffered, previous) => previous?.value || !!isOffered,
  });
  protected readonly isOutlineOffered = computed(() => this.store.isOriginalStudyset());

  constructor() {
    effect(() => {
      for (const [name, variable] of Object.entries(SummaryParagraphHeadingVariable)) {
        const label = this.translationService.get(`SUMMARY.PARAGRAPH.${name}`);
        document.documentElement.style.setProperty(variable, JSON.stringify(label));
      }
    });
    void this.store.load();
  }

  ionViewDidEnter(): void {
    this.analyticsService.trackPageView('Summary');
    void this.screenOrientationService.unlock();
  }
  ionViewWillLeave(): void {
    void this.screenOrientationService.setToDefaultBehaviour();
  }

  protected toggleFavorite(): void {
    const studyset = this.store.studyset();
    if (!studyset) return;
    const isFavorite = !studyset.isFavorite;
    this.studysetsService
      .markStudysetAsFavorite(studyset, { isFavorite, location: StudysetFavoriteLocation.SEARCH })
      .subscribe({
        next: () => {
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
    const html = this.store.summary()?.summaryElements.map(({ text }) => text);
    const index = await this.summaryOutlineService.show(
      getSummaryHeadlines(html?.join('') ?? ''),
      this.selectedHeadline,
    );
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

  private async scrollTo(element: Element): Promise<void> {
    const scroller = await this.content().getScrollElement();
    const top = element.getBoundingClientRect().top - scroller.getBoundingClientRect().top + scroller.scrollTop;
    const wantsMotion = !matchMedia('(prefers-reduced-motion: reduce)').matches;
    await this.content().scrollToPoint(0, top, wantsMotion ? SCROLL_DURATION : 0);
  }
}
