import { Injectable, inject, signal } from '@angular/core';
import { Observable, catchError, defaultIfEmpty, defer, finalize, map, of } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { ElementId } from '@/core/util/element-ids';
import { findFirstIncludedIn, mostFrequentElements } from '@/core/util/lists';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { DeferredTutorialAction, DeferredTutorialService } from '@/features/guidance/public/deferred-tutorial.service';
import { Maintopic, getMaintopicEventName } from '@/models/maintopic';
import { MaintopicSelectionMode } from '@/models/pseudo-maintopics';
import { Studyset } from '@/models/studyset';
import { isOwnRootStudyset, isStudysetCreator } from '@/models/studyset-predicates';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { User } from '@/models/user';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { ToastPosition, ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { TaggedStudysetService } from '../maintopics/tagged-studyset.service';
import { MaintopicSelectionModalMode, MaintopicSelectionResult } from './maintopic-selection';
import { MaintopicSelectionModalService } from './maintopic-selection-modal.service';
import { MaintopicSelectionLocation } from './studyset-creation.types';
import {
  SubjectSelectionCta,
  SubjectSelectionList,
  canAddSubject,
  canSuggestSubject,
  needsSubjectConfirmation,
} from './subject-tagging';

const TOAST_DURATION_MS = 5000;

/** Lets the user say in the library which subject a studyset belongs to. */
@Injectable({ providedIn: 'root' })
export class StudysetCardSubjectSelectionService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly deferredTutorialService = inject(DeferredTutorialService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly maintopicSelectionModalService = inject(MaintopicSelectionModalService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly taggedStudysetService = inject(TaggedStudysetService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  private readonly countedIds = new Set<number>();
  /** On how many cards each action was offered since the start of the app. */
  addSubjectButtonCount = 0;
  suggestSubjectButtonCount = 0;
  confirmSubjectButtonCount = 0;

  private readonly tutorialStudyset = signal<
    { readonly studysetId: number; readonly tutorialElementId: string } | undefined
  >(undefined);
  /** The one card that explains how subjects are chosen, and the id that its button gets for that. */
  readonly tutorialStudysetInformation = this.tutorialStudyset.asReadonly();

  /** Each studyset counts once, however often the library is entered. */
  determineCtaForTracking(studyset: Studyset, user: User): void {
    if (this.countedIds.has(studyset.id)) return;
    this.countedIds.add(studyset.id);
    if (canAddSubject(studyset)) this.addSubjectButtonCount++;
    if (canSuggestSubject(studyset, user)) this.suggestSubjectButtonCount++;
    if (needsSubjectConfirmation(studyset)) this.confirmSubjectButtonCount++;
  }

  /** The first card of the user's own that offers something keeps the explanation. */
  checkIfIsFirstWithAddOrSuggestButton(studyset: Studyset, user: User): void {
    const hasButton = canAddSubject(studyset) || canSuggestSubject(studyset, user);
    if (!hasButton || this.tutorialStudyset() || !isOwnRootStudyset(studyset)) return;
    if (this.deferredTutorialService.isActionCompleted(DeferredTutorialAction.CHOOSE_MAINTOPIC)) return;
    this.tutorialStudyset.set({ studysetId: studyset.id, tutorialElementId: ElementId.CHOOSE_MAINTOPIC });
  }

  showSelectionModal(studyset: Studyset): Observable<MaintopicSelectionResult | undefined> {
    return defer(() => {
      this.taggedStudysetService.currentStudyset.set(studyset);
      return this.maintopicSelectionModalService.show({
        maintopicSelectionMode: MaintopicSelectionMode.NONE,
        requiresConfirmation: true,
        showHeader: true,
        mode: MaintopicSelectionModalMode.SINGLE,
        location: MaintopicSelectionLocation.LIBRARY,
        titleTranslationKey: 'CREATE_EDIT_SUBJECT.SELECT_MAINTOPIC',
        confirmButtonTranslationKey: 'GLOBAL.SAVE',
      });
    }).pipe(finalize(() => this.taggedStudysetService.currentStudyset.set(undefined)));
  }

  /** Without a subject the studyset loses its own. Emits whether it worked, and never fails. */
  updateMaintopic(
    studyset: Studyset,
    maintopic?: Maintopic,
    { removeSuggestions = false }: { readonly removeSuggestions?: boolean } = {},
  ): Observable<boolean> {
    const builder = new StudysetUpdateBuilder(studyset).maintopicId(maintopic?.id ?? null);
    return this.update(removeSuggestions ? builder.maintopicSuggestions(null) : builder);
  }

  /** The same for what somebody other than the creator says. */
  updateSuggestion(studyset: Studyset, maintopic?: Maintopic): Observable<boolean> {
    return this.update(new StudysetUpdateBuilder(studyset).suggestedMaintopic(maintopic?.id ?? null));
  }

  /** Thanks, and offers to undo. Takes the studyset as it was before. `sequence` is the place of its card in the list. */
  showSuccessToast(studyset: Studyset, maintopic: Maintopic, sequence: number): void {
    const thanksKey = isStudysetCreator(studyset) ? 'THANK_YOU_CREATOR' : 'THANK_YOU_CONSUMER';
    void this.utilsService.showToastMessage(
      this.translationService.get(`SUBJECT_TAGGING.${thanksKey}`),
      ToastType.SUCCESS,
      ToastPosition.BOTTOM,
      TOAST_DURATION_MS,
      {
        text: this.translationService.get('SUBJECT_TAGGING.UNDO'),
        handler: () => this.undo(studyset, maintopic, sequence),
      },
    );
  }

  showErrorAlert(error?: unknown): void {
    if (!this.utilsService.handlePotentialOfflineError(error))
      void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
  }

  /** What most have suggested; between equals the user's own subjects win, then the earlier one. */
  getSuggestedSubject(
    suggestedIds: readonly number[] = [],
    userMaintopicIds: readonly number[] = [],
  ): number | undefined {
    const candidates = mostFrequentElements(suggestedIds);
    return findFirstIncludedIn(candidates, userMaintopicIds) ?? candidates[0];
  }

  private update(builder: StudysetUpdateBuilder): Observable<boolean> {
    return this.studysetsService.updateStudyset(builder).pipe(
      map(() => true),
      catchError((error: unknown) => {
        this.loggerService.error('Error when updating studyset', error);
        return of(false);
      }),
      // Nothing comes back in a maintenance
      defaultIfEmpty(false),
    );
  }

  private undo(studyset: Studyset, maintopic: Maintopic, sequence: number): void {
    const isCreator = isStudysetCreator(studyset);
    this.analyticsService.trackEvent({
      action: 'subject_create_maintopic_undo',
      properties: {
        courseSubjectId: studyset.id,
        subjectMaintopicId: maintopic.id,
        subjectMaintopicName: getMaintopicEventName(maintopic),
        list: isCreator ? SubjectSelectionList.MINE : SubjectSelectionList.FAVORITES,
        sequence,
        contributionGroup: studyset.contributionGroup,
        source: isCreator ? SubjectSelectionCta.ASSIGN : SubjectSelectionCta.SUGGEST,
      },
    });
    this.loadingService
      .whileLoading(() => (isCreator ? this.updateMaintopic(studyset) : this.updateSuggestion(studyset)))
      .subscribe((isDone) => {
        if (!isDone) this.showErrorAlert();
      });
  }
}
