/*
 * Turns the current search into a new studyset: the text becomes its name, and a single chosen
 * subject is taken over. The request runs under the loading indicator. On success a toast, the
 * transition to the new studyset and an analytics event follow, on failure a log entry and an
 * alert.
 */
import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { injectLazily } from '@/core/util/inject-lazily';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { isPseudoMaintopic } from '@/models/pseudo-maintopics';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { SearchParams } from '../public/search-filters';

const TRACKING_SOURCE = 'search';

/** Makes the studyset that the user did not find. */
@Injectable({ providedIn: 'root' })
export class StudysetFromSearchService {
  /**
   * Through the dynamic import the guidance code can stay in a chunk of its own instead of loading
   * along with the search.
   */
  private readonly automaticTransitionService = injectLazily(() =>
    import('@/features/guidance/public/automatic-transition.service').then((m) => m.AutomaticTransitionService),
  );
  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  create({ searchText, searchFilters: { maintopics } }: SearchParams): void {
    const [maintopic] = maintopics;
    // With two subjects there is no clear choice, and a pseudo one is not taken over, so the id
    // stays undefined. A single real subject with id 7 gives 7.
    const maintopicId = maintopics.length === 1 && !isPseudoMaintopic(maintopic) ? maintopic?.id : undefined;
    // The text is passed on as it was typed, untrimmed.
    const creation = { name: searchText, colorId: 0, isShared: false, maintopicId, trackingSource: TRACKING_SOURCE };
    this.loadingService
      .whileLoading(() => this.studysetsService.createStudyset(creation))
      .subscribe({
        // Neither the toast nor the transition is waited for, so the event goes out while they may
        // still be running.
        next: ({ id: studysetId }) => {
          void this.utilsService.showToastMessage(this.translationService.get('SUBJECT_SEARCH.SUBJECT_CREATED'));
          void this.automaticTransitionService.executeStudysetTransition(
            { studysetId, selection: StudysetDetailSelection.ALL },
            { studysetTrackingSource: TRACKING_SOURCE },
          );
          this.analyticsService.trackEvent({ action: 'subject_search_create_subject' });
        },
        error: (error: unknown) => {
          this.loggerService.error(error);
          void this.customDialogService.showAlertMessage('ERROR.ERROR_CREATE_SUBJECT');
        },
      });
  }
}
