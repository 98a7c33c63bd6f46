import { Injectable, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { EMPTY } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { isOriginalStudyset, isOwnStudyset } from '@/models/studyset-predicates';
import { Summary } from '@/models/summary';
import { SummaryTranslationKey, getSummaryTranslationKey } from '@/models/summary-translation-key';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { insertSummaryImageSources, tagSummaryElements } from './summary-elements';

/** The note that the address of the page names, and its studyset. */
@Injectable()
export class SummaryPageStore {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly summaryService = inject(SummaryService);
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;

  readonly studysetId = Number(this.params.get('studysetId'));
  readonly summaryId = Number(this.params.get('summaryId'));
  private readonly hasAddress = this.studysetId > 0 && this.summaryId > 0;

  readonly studyset = toSignal(this.hasAddress ? inject(StudysetsStoreFacade).studysetById(this.studysetId) : EMPTY);
  /** As it is shown: its blocks name their elements, its pictures have their addresses. */
  readonly summary = signal<Summary | undefined>(undefined);
  readonly isOriginalStudyset = computed(() => isOriginalStudyset(this.studyset()));
  readonly canEdit = computed(() => {
    const studyset = this.studyset();
    return !!studyset && isOwnStudyset(studyset) && !!this.summary()?.isCreator;
  });

  /** Gives the note as the server has it, or nothing when it leaves the page. */
  async load(): Promise<Summary | undefined> {
    const { studysetId, summaryId } = this;
    if (!this.hasAddress) return void this.navigationService.navigateToLibrary();
    try {
      const [summary] = await Promise.all([
        firstValueOrNull(this.summaryService.getSummary(studysetId, summaryId)),
        // Without it the library opens
        firstValueOrNull(this.studysetsService.fetchStudysetIfNecessary(studysetId)).catch(() => undefined),
      ]);
      if (!summary) return undefined;
      this.analyticsService.trackEvent({
        action: 'summary_open',
        properties: { summaryAiGenSource: summary.aiGeneratedSource },
      });
      this.summary.set(insertSummaryImageSources(tagSummaryElements(summary)));
      return summary;
    } catch (error) {
      this.loggerService.warn('The note did not load:', error);
      void this.customDialogService.showAlertMessage(
        getSummaryTranslationKey(SummaryTranslationKey.ERROR_GET_ONE, this.studyset()),
        () => this.navigationService.navigateBackToStudyset(studysetId, 'from_error'),
      );
      return undefined;
    }
  }
}
