/*
 * Derives what the header shows from the studyset and the user, and runs the choice of a subject.
 * A click opens the selection modal, its result is either dropped as cancelled or saved behind the
 * loading indicator, and the save ends in a toast or an alert. The opening, the cancelling and the
 * successful end are each tracked with the same source.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { EMPTY, switchMap } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { MaintopicSelectionClosingAction } from '@/features/studyset-creation/public/maintopic-selection';
import { StudysetCardSubjectSelectionService } from '@/features/studyset-creation/public/studyset-card-subject-selection.service';
import { canAddSubject, canSuggestSubject } from '@/features/studyset-creation/public/subject-tagging';
import { Maintopic, getMaintopicEventName } from '@/models/maintopic';
import { Studyset } from '@/models/studyset';
import { isOriginalStudyset, isStudysetCreator } from '@/models/studyset-predicates';
import { AnalyticsService } from '@/session/analytics.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { MaintopicBadgeComponent } from '@/ui/widgets/studyset-badges/maintopic-badge.component';
import { QloBadgeComponent } from '@/ui/widgets/studyset-badges/qlo-badge.component';
import { BreadcrumbsComponent } from './breadcrumbs.component';

/**
 * Goes along with each event that track() sends from here.
 */
const source = 'studyset_view_header';

/** Name and subject of a studyset, on top of its page. */
@Component({
  selector: 'app-studyset-header',
  imports: [BreadcrumbsComponent, MaintopicBadgeComponent, QloBadgeComponent, TranslatePipe],
  templateUrl: './studyset-header.component.html',
  styleUrl: './studyset-header.component.css',
  host: { '[class.hidden]': '!isVisible()' },
})
export class StudysetHeaderComponent {
  readonly studyset = input<Studyset>();
  readonly maintopic = input<Maintopic>();
  readonly isVisible = input(true);

  private readonly subjectSelectionService = inject(StudysetCardSubjectSelectionService);
  private readonly loadingService = inject(LoadingService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly user = toSignal(inject(UserStoreFacade).user$);

  protected readonly isOriginal = computed(() => isOriginalStudyset(this.studyset()));
  /**
   * The breadcrumbs include the studyset itself, so one entry means a root and two or more mean a
   * subtopic. While no studyset is set the length counts as 0.
   */
  protected readonly isSubtopic = computed(() => (this.studyset()?.breadcrumbs.length ?? 0) > 1);
  /** Who made the studyset decides; a pupil of the same kind may help with that of somebody else. */
  protected readonly canChooseSubject = computed(() => {
    const user = this.user();
    // The user is undefined until the store has emitted one, and then a suggestion is not offered
    // yet; canAddSubject() does not depend on it.
    return canAddSubject(this.studyset()) || (!!user && canSuggestSubject(this.studyset(), user));
  });
  protected readonly subjectCreationLabel = computed(() =>
    isStudysetCreator(this.studyset()) ? 'SUBJECT_TAGGING.ADD_SUBJECT' : 'SUBJECT_TAGGING.SUGGEST_SUBJECT',
  );

  protected onAddSubjectClick(): void {
    // Read once and handed on to save(), so the whole course stays with the studyset that was
    // clicked, even if the input changes while the modal is open.
    const studyset = this.studyset();
    if (!studyset) return;
    this.track('subject_create_maintopic_open');
    this.subjectSelectionService
      .showSelectionModal(studyset)
      .pipe(
        switchMap((result) => {
          const maintopic = result?.selectedMaintopics?.[0];
          // A selected maintopic does not count if the modal was closed by cancelling. The check
          // for a missing maintopic comes first and also covers a missing result, so closingAction
          // can be read after it.
          if (!maintopic || result.closingAction === MaintopicSelectionClosingAction.CANCEL) {
            this.track('subject_create_maintopic_cancel');
            return EMPTY;
          }
          return this.save(studyset, maintopic);
        }),
      )
      .subscribe();
  }

  private save(studyset: Studyset, maintopic: Maintopic) {
    // The creator sets the maintopic itself, anybody else sends a suggestion. This is the same
    // distinction that subjectCreationLabel makes, so the label and the effect of the click have
    // to change together.
    return this.loadingService
      .whileLoading(() =>
        isStudysetCreator(studyset)
          ? this.subjectSelectionService.updateMaintopic(studyset, maintopic)
          : this.subjectSelectionService.updateSuggestion(studyset, maintopic),
      )
      .pipe(
        switchMap((isSaved) => {
          // A failed save is expected here as a false value, not as an error of the stream. It
          // shows the alert and sends no completion event.
          if (!isSaved) this.subjectSelectionService.showErrorAlert();
          else {
            this.track('studyset_select_subject_complete', { selectedMaintopic: getMaintopicEventName(maintopic) });
            this.subjectSelectionService.showSuccessToast(studyset, maintopic, 0);
          }
          // All effects have happened by now, so the stream completes without a value.
          return EMPTY;
        }),
      );
  }

  private track(action: string, properties = {}): void {
    // The spread comes last, so a property named source passed by a caller would replace the
    // common one.
    this.analyticsService.trackEvent({ action, properties: { source, ...properties } });
  }
}
