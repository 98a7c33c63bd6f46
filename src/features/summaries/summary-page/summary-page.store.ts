/*
 * Looks after the page of one note: reads its two ids from the route, loads the note and its
 * studyset, and says whether the user may edit. The note itself is held by the saver that
 * `UnsavedSummariesService` hands out, so `summary` here is the saver's own signal. `load` runs
 * both fetches side by side and either gives the note, keeps what is shown already, or sends the
 * user away. `deleteUntouchedTemplate` is for leaving: it removes a note made from a template in
 * which nothing was changed.
 */
import { Injectable, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { EMPTY, firstValueFrom, map } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { isRefused } from '@/core/http/is-refused';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { SummariesStoreFacade } from '@/data/store/summaries/summaries-store.facade';
import { isOriginalStudyset, isOwnStudyset } from '@/models/studyset-predicates';
import { Summary } from '@/models/summary';
import { SummaryTranslationKey, getSummaryTranslationKey } from '@/models/summary-translation-key';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UnsavedSummariesService } from './unsaved-summaries.service';

/** In milliseconds: the server dates both by itself. */
const MAX_AGE_OF_UNTOUCHED = 1000;

/** The note that the address of the page names, and its studyset. */
@Injectable()
export class SummaryPageStore {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly summaryService = inject(SummaryService);
  private readonly summariesStoreFacade = inject(SummariesStoreFacade);
  private readonly unsavedSummariesService = inject(UnsavedSummariesService);
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;

  /**
   * An absent parameter becomes 0 and one that is no number becomes NaN. Neither is greater than
   * 0, so `hasAddress` is false for both. It reads both ids, so they have to be declared above it.
   */
  readonly studysetId = Number(this.params.get('studysetId'));
  private readonly summaryId = Number(this.params.get('summaryId'));
  /**
   * True from the moment a deletion starts, not from its end.
   */
  private isDeleted = false;
  private readonly hasAddress = this.studysetId > 0 && this.summaryId > 0;

  /**
   * Undefined until the store gives a studyset, and for good without an address, as `EMPTY` never
   * gives a value.
   */
  readonly studyset = toSignal(this.hasAddress ? inject(StudysetsStoreFacade).studysetById(this.studysetId) : EMPTY);
  readonly isOriginalStudyset = computed(() => isOriginalStudyset(this.studyset()));

  readonly saver = this.unsavedSummariesService.getSaver(this.studysetId, this.summaryId);
  readonly summary = this.saver.summary;
  /**
   * False until both the studyset and the note are there, so nothing can be edited while either is
   * loading.
   */
  readonly canEdit = computed(() => {
    const studyset = this.studyset();
    return !!studyset && isOwnStudyset(studyset) && !!this.summary()?.isCreator;
  });

  /** Gives nothing when it leaves the page. */
  async load(): Promise<Summary | undefined> {
    const { studysetId } = this;
    if (!this.hasAddress) return void this.navigationService.navigateToLibrary();
    // Without it the library opens
    const hasStudyset = firstValueOrNull(this.studysetsService.fetchStudysetIfNecessary(studysetId)).then(
      () => true,
      () => false,
    );
    // The studyset was asked for above and is awaited only later. Its failure was turned into
    // `false` there, so it cannot become an unhandled rejection while the note is still loading.
    try {
      const summary = await this.saver.load();
      if (!(await hasStudyset)) return undefined;
      this.analyticsService.trackEvent({
        action: 'summary_open',
        properties: { summaryAiGenSource: summary.aiGeneratedSource },
      });
      return summary;
    } catch (error) {
      this.loggerService.warn('The note did not load:', error);
      // What was there the last time, and can be read and changed until the server answers
      if (this.summary() || !(await hasStudyset)) return undefined;
      const studyset = this.studyset();
      // Deleted on another device, or not shared any more
      const isGone = isRefused(error);
      // The card is removed only if the list has this id, and only with a studyset, which
      // `deleteSummary` needs.
      const listedIds = await firstValueFrom(this.summariesStoreFacade.summaryIds(studysetId));
      if (isGone && studyset && listedIds?.includes(this.summaryId))
        this.summariesStoreFacade.deleteSummary(studyset, this.summaryId);
      // Not awaited: `load` ends at once, and the callback of the message does the navigation.
      void this.customDialogService.showAlertMessage(
        isGone ? 'ERROR.ERROR_UNAVAILABLE' : getSummaryTranslationKey(SummaryTranslationKey.ERROR_GET_ONE, studyset),
        () => this.navigationService.navigateBackToStudyset(studysetId, 'from_error'),
      );
      return undefined;
    }
  }

  async deleteUntouchedTemplate(): Promise<void> {
    const [studyset, summary] = [this.studyset(), this.summary()];
    if (!studyset || !summary || !this.canEdit() || !summary.template || this.saver.hasUserEditedSummary) return;
    const { created = '', updated = '' } = summary;
    // Dates 400 ms apart let the deletion go on, 1000 ms keep the note. A date that cannot be
    // parsed gives NaN, for which `<` is false, so the negated test keeps the note too; `>=` would
    // let it through.
    if (!(Math.abs(Date.parse(updated) - Date.parse(created)) < MAX_AGE_OF_UNTOUCHED)) return;
    this.loggerService.debug('Deleting untouched summary template');
    // The guard may ask twice
    if (this.isDeleted) return;
    // Set before the request, so that a second call during the wait sends nothing.
    this.isDeleted = true;
    try {
      // Any answer becomes `true`, so a null can only mean that the request ended without one.
      // Then the saver is not forgotten and nothing is tracked.
      const answer = await firstValueOrNull(
        this.loadingService.whileLoading(() =>
          this.summaryService.deleteSummary(studyset, summary.id).pipe(map(() => true)),
        ),
      );
      if (!answer) return;
      this.unsavedSummariesService.forget(summary.id);
      this.analyticsService.trackEvent({ action: 'notes_from-template_removed' });
    } catch (error) {
      // Lets a later call try again after a failure.
      this.isDeleted = false;
      this.loggerService.warn('The untouched note was not deleted:', error);
      void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
    }
  }
}
