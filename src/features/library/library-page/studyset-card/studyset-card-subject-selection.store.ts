import { Injectable, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Observable, ReplaySubject, Subject, distinctUntilChanged, filter, switchMap, take, tap } from 'rxjs';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { MaintopicSelectionClosingAction } from '@/features/studyset-creation/public/maintopic-selection';
import { StudysetCardSubjectSelectionService } from '@/features/studyset-creation/public/studyset-card-subject-selection.service';
import {
  SubjectSelectionCta,
  SubjectSelectionList,
  canAddSubject,
  canSuggestSubject,
  hasSuggestedSubject,
  needsSubjectConfirmation,
} from '@/features/studyset-creation/public/subject-tagging';
import { Maintopic, getMaintopicEventName } from '@/models/maintopic';
import { Studyset } from '@/models/studyset';
import { isStudysetCreator } from '@/models/studyset-predicates';
import { AnalyticsService } from '@/session/analytics.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';

/** For analytics: what a tap is for, and the place of the card in its list. */
interface Context {
  readonly source: SubjectSelectionCta;
  readonly sequence: number;
}

/** What one card of the library says about its subject, and what can be done about it. */
@Injectable()
export class StudysetCardSubjectSelectionStore {
  private readonly subjectSelectionService = inject(StudysetCardSubjectSelectionService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loadingService = inject(LoadingService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  private readonly studysetId$ = new ReplaySubject<number>(1);
  private readonly user = toSignal(this.userStoreFacade.user$);
  private readonly userMaintopicIds = toSignal(this.userStoreFacade.userMaintopicIds$);

  readonly studyset = toSignal(
    this.studysetId$.pipe(
      distinctUntilChanged(),
      switchMap((id) => this.studysetsStoreFacade.studysetById(id)),
    ),
  );
  /** That of others for the creator, of the user for everybody else. */
  private readonly suggestedMaintopicId = computed(() => {
    const studyset = this.studyset();
    if (!isStudysetCreator(studyset)) return studyset?.suggestedMaintopicId || undefined;
    const suggestions = Object.values(studyset?.maintopicSuggestions ?? {});
    return this.subjectSelectionService.getSuggestedSubject(suggestions, this.userMaintopicIds());
  });
  readonly suggestedMaintopic = inject(MaintopicsStoreFacade).followMaintopic(this.suggestedMaintopicId);

  readonly vm = computed(() => {
    const studyset = this.studyset();
    const user = this.user();
    if (!studyset) return undefined;
    const tutorial = this.subjectSelectionService.tutorialStudysetInformation();
    return {
      studyset,
      // On a phone the library is there before the user
      canChoose: canAddSubject(studyset) || (!!user && canSuggestSubject(studyset, user)),
      /** Waits for the creator, on both sides. */
      isSuggested: needsSubjectConfirmation(studyset) || hasSuggestedSubject(studyset),
      canConfirm: needsSubjectConfirmation(studyset),
      deferredTutorialId: tutorial?.studysetId === studyset.id ? tutorial.tutorialElementId : undefined,
    };
  });

  private readonly selections$ = new Subject<Context>();

  constructor() {
    // A second tap begins anew
    this.selections$.pipe(switchMap((context) => this.select(context))).subscribe();
  }

  setStudysetId(id: number): void {
    this.studysetId$.next(id);
    this.studysetsStoreFacade
      .studysetById(id)
      .pipe(
        take(1),
        switchMap((studyset) =>
          this.userStoreFacade.user$.pipe(
            take(1),
            tap((user) => this.subjectSelectionService.checkIfIsFirstWithAddOrSuggestButton(studyset, user)),
          ),
        ),
      )
      .subscribe();
  }

  onAddSuggestSubjectClick(sequence: number): void {
    const source = isStudysetCreator(this.studyset()) ? SubjectSelectionCta.ASSIGN : SubjectSelectionCta.SUGGEST;
    this.selections$.next({ source, sequence });
  }
  onCreatorEditSuggestedSubjectClick(sequence: number): void {
    this.selections$.next({ source: SubjectSelectionCta.REASSIGN, sequence });
  }
  onCreatorConfirmSuggestedSubjectClick(sequence: number): void {
    const studyset = this.studyset();
    const maintopic = this.suggestedMaintopic();
    // Saving an unknown one would take all suggestions away
    if (!studyset || !maintopic) return;
    const context = { source: SubjectSelectionCta.CONFIRM, sequence };
    this.track('studyset_select_subject_complete', studyset, context, maintopic);
    this.loadingService
      .whileLoading(() =>
        this.subjectSelectionService.updateMaintopic(studyset, maintopic, { removeSuggestions: true }),
      )
      .subscribe();
  }

  private select(context: Context): Observable<boolean> {
    const studyset = this.studyset() as Studyset;
    const isReassigned = context.source === SubjectSelectionCta.REASSIGN;
    const current = isReassigned ? this.suggestedMaintopic() : undefined;
    this.track('subject_create_maintopic_open', studyset, context, current);
    return this.subjectSelectionService.showSelectionModal(studyset).pipe(
      take(1),
      filter((result) => {
        const isChosen = !!result && result.closingAction !== MaintopicSelectionClosingAction.CANCEL;
        if (!isChosen) this.track('subject_create_maintopic_cancel', studyset, context);
        return isChosen;
      }),
      switchMap((result) => {
        const maintopic = result?.selectedMaintopics?.[0] as Maintopic;
        this.track('studyset_select_subject_complete', studyset, context, maintopic);
        return this.loadingService
          .whileLoading(() =>
            context.source === SubjectSelectionCta.SUGGEST
              ? this.subjectSelectionService.updateSuggestion(studyset, maintopic)
              : this.subjectSelectionService.updateMaintopic(studyset, maintopic, { removeSuggestions: isReassigned }),
          )
          .pipe(
            tap((isSaved) => {
              if (isReassigned) return;
              if (isSaved) this.subjectSelectionService.showSuccessToast(studyset, maintopic, context.sequence);
              else this.subjectSelectionService.showErrorAlert();
            }),
          );
      }),
    );
  }

  private track(action: string, studyset: Studyset, { source, sequence }: Context, maintopic?: Maintopic): void {
    this.analyticsService.trackEvent({
      action,
      properties: {
        courseSubjectId: studyset.id,
        list: source === SubjectSelectionCta.SUGGEST ? SubjectSelectionList.FAVORITES : SubjectSelectionList.MINE,
        sequence,
        contributionGroup: studyset.contributionGroup,
        source,
        ...(maintopic && {
          subjectMaintopicId: maintopic.id,
          subjectMaintopicName: getMaintopicEventName(maintopic),
        }),
      },
    });
  }
}
