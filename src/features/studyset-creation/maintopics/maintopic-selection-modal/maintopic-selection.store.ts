/*
 * Keeps the state of one open list of subjects: what is offered, what is chosen, which subjects
 * are the user's own and what is searched for. A config is merged into the defaults, then the
 * offered subjects and the user's ids are loaded as one snapshot that fills the state. The shown
 * sections are derived from it by filtering, grouping and sorting. Taps change only the selection,
 * while editing changes the user's subjects locally until edit mode ends and they are saved.
 * Choosing and removing compare objects, so the entries passed in must come from the shown
 * sections.
 */
import { Injectable, computed, inject } from '@angular/core';
import { ComponentStore } from '@ngrx/component-store';
import { EMPTY, Observable, catchError, combineLatest, map, switchMap, take, tap } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { TranslationService } from '@/core/i18n/translation.service';
import { pluck } from '@/core/util/functions';
import { MaintopicsProxyService } from '@/data/api/maintopics/maintopics-proxy.service';
import { UserService } from '@/data/api/user/user.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { Maintopic } from '@/models/maintopic';
import {
  ALL_SUBJECTS_MAINTOPIC,
  MaintopicSelectionMode,
  PseudoMaintopicId,
  isPseudoMaintopic,
} from '@/models/pseudo-maintopics';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { MaintopicSelectionConfig, MaintopicSelectionModalMode } from '../../public/maintopic-selection';
import { MaintopicSelectionLocation } from '../../public/studyset-creation.types';
import { MaintopicSelectionUtilService } from '../maintopic-selection-util.service';
import { TaggedStudysetService } from '../tagged-studyset.service';

interface MaintopicSelectionState {
  readonly config: MaintopicSelectionConfig;
  /** What is offered, in the order in which it came. */
  readonly allMaintopics: readonly Maintopic[];
  /**
   * Edits stay in this list alone until edit mode ends and its ids are sent.
   */
  readonly userMaintopics: readonly Maintopic[];
  readonly selectedMaintopics: readonly Maintopic[];
  readonly searchText: string;
  readonly showSpinner: boolean;
  /** The list did not come. */
  readonly hasFailed: boolean;
  /** Whether the user changes which subjects are their own. */
  readonly isEditMode: boolean;
}

/**
 * Stands in for each option that the opener leaves out. The spinner is on from the start, so the
 * state says loading, and not empty, before the first load.
 */
const initialState: MaintopicSelectionState = {
  config: {
    initialSelection: [],
    maintopicSelectionMode: MaintopicSelectionMode.MAINTOPIC_ALL_SELECTABLE,
    showHeader: false,
    requiresConfirmation: false,
    mode: MaintopicSelectionModalMode.MULTIPLE,
    canEdit: false,
    titleTranslationKey: 'SEARCH_FILTER.SUBJECTS',
    confirmButtonTranslationKey: 'SEARCH_FILTER.APPLY',
  },
  allMaintopics: [],
  userMaintopics: [],
  selectedMaintopics: [],
  searchText: '',
  showSpinner: true,
  hasFailed: false,
  isEditMode: false,
};

@Injectable()
export class MaintopicSelectionStore extends ComponentStore<MaintopicSelectionState> {
  private readonly maintopicsProxyService = inject(MaintopicsProxyService);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly maintopicSelectionUtilService = inject(MaintopicSelectionUtilService);
  private readonly taggedStudysetService = inject(TaggedStudysetService);
  private readonly userService = inject(UserService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly translationService = inject(TranslationService);

  readonly config = this.selectSignal((state) => state.config);
  readonly searchText = this.selectSignal((state) => state.searchText);
  readonly showSpinner = this.selectSignal((state) => state.showSpinner);
  readonly hasFailed = this.selectSignal((state) => state.hasFailed);
  readonly isEditMode = this.selectSignal((state) => state.isEditMode);
  readonly selectedMaintopics = this.selectSignal((state) => state.selectedMaintopics);
  private readonly allMaintopics = this.selectSignal((state) => state.allMaintopics);
  private readonly userMaintopics = this.selectSignal((state) => state.userMaintopics);

  readonly showEditIcon = computed(() => this.config().canEdit && !this.isEditMode());
  /**
   * Nothing can be applied while the user's subjects are being edited, nor without a choice, as
   * when a list opens with no initial selection.
   */
  readonly isApplyDisabled = computed(() => this.isEditMode() || !this.selectedMaintopics().length);
  readonly selectedMaintopicIds = computed(() => new Set(this.selectedMaintopics().map(pluck('id'))));
  /** The sections as they are shown. */
  readonly results = computed(() => {
    // The search comes first, so it also thins out the entries that are no subject.
    const offered = this.maintopicSelectionUtilService.getFilteredList(this.searchText(), this.allMaintopics());
    const userMaintopicIds = this.userMaintopics().map(pluck('id'));
    const { custom, user, other } = this.maintopicSelectionUtilService.getGroupedLists(userMaintopicIds, offered);
    const groupSelected = this.config().mode === MaintopicSelectionModalMode.MULTIPLE;
    const options = { groupSelected };
    return { custom, ...this.maintopicSelectionUtilService.sortLists(user, other, this.selectedMaintopics(), options) };
  });

  /**
   * The config must be merged before load reads it; a key given as undefined still overwrites the
   * default. A new call drops a load that is still running. The error is caught inside switchMap,
   * so it ends only that load and the effect can serve a retry. The handler alertAndEnd is a field
   * set further down, which works because it is read only when a call comes in.
   */
  readonly initialize = this.effect<Partial<MaintopicSelectionConfig>>((config$) =>
    config$.pipe(
      tap((config) => this.patchState((state) => ({ config: { ...state.config, ...config } }))),
      switchMap(() =>
        this.load().pipe(
          tap({ error: () => this.patchState({ showSpinner: false, hasFailed: true }) }),
          catchError(this.alertAndEnd),
        ),
      ),
    ),
  );
  private readonly saveUserMaintopics = this.effect<void>((saves$) =>
    saves$.pipe(
      switchMap(() =>
        this.save().pipe(
          // The changes are still there to be saved
          tap({ error: () => this.patchState({ isEditMode: true }) }),
          catchError(this.alertAndEnd),
        ),
      ),
    ),
  );

  constructor() {
    // Runs before the field initialisers above, so the signals find a state to select from.
    super(initialState);
  }

  /**
   * Clears hasFailed itself, as a successful load does not touch it. The empty config keeps what
   * was merged at opening.
   */
  retry(): void {
    this.patchState({ showSpinner: true, hasFailed: false });
    this.initialize({});
  }

  setSearchText(searchText: string): void {
    this.patchState({ searchText });
  }

  /** Saves the user's subjects when it ends. */
  toggleEditMode(): void {
    const isEditMode = !this.isEditMode();
    this.patchState({ isEditMode });
    // Comes after the patch: a save that fails at once sets edit mode to true, which the patch
    // would else overwrite.
    if (!isEditMode) this.saveUserMaintopics();
  }

  /**
   * Expects a subject that is not in the list yet; duplicates are not looked for.
   */
  addMaintopic(maintopic: Maintopic): void {
    this.changeUserMaintopics([...this.userMaintopics(), maintopic]);
  }
  removeMaintopic(maintopic: Maintopic): void {
    this.changeUserMaintopics(this.userMaintopics().filter((own) => own !== maintopic));
  }

  onMaintopicClick(maintopic: Maintopic): void {
    const selected = this.selectedMaintopics();
    const isSelected = selected.includes(maintopic);
    const isSingle = this.config().mode === MaintopicSelectionModalMode.SINGLE;
    // Leaves before tracking and patching, so a repeated tap is not counted.
    if (isSingle && isSelected) return;
    this.trackSelection(maintopic, !isSelected);
    this.patchState({ selectedMaintopics: isSingle ? [maintopic] : toggle(maintopic, selected) });
  }

  /**
   * Waits for the fetch, then takes the first pair of subjects and user. Without take(1), later
   * changes of either would overwrite edits and taps with a fresh state.
   */
  private load(): Observable<unknown> {
    const { maintopicSelectionMode: mode, initialSelection } = this.config();
    return this.maintopicsProxyService.fetchMaintopicsIfNecessary().pipe(
      switchMap(() => combineLatest([this.maintopicsStoreFacade.maintopics({ mode }), this.userStoreFacade.user$])),
      take(1),
      tap(([allMaintopics, { maintopicIds = [] }]) => {
        const own = this.maintopicSelectionUtilService.getUserMaintopics(maintopicIds, allMaintopics);
        // The initial selection is matched by id and replaced by the offered objects, in the order
        // of the offered list. Ids that are not offered drop out: from 4 and 98 only subject 4
        // stays chosen.
        this.patchState({
          allMaintopics,
          userMaintopics: this.translationService.sortListByLocalizedProperty(own, LocalizedPropertyName.NAME),
          selectedMaintopics: allMaintopics.filter(({ id }) => initialSelection.some((initial) => initial.id === id)),
          showSpinner: false,
        });
      }),
    );
  }

  private save(): Observable<unknown> {
    // One user is enough: without take(1) each later change of the user would start another
    // update. The builder gets the full list of ids and not the difference.
    return this.userStoreFacade.user$.pipe(
      take(1),
      map((user) => new UserUpdateBuilder(user).maintopicIds(this.userMaintopics().map(pluck('id')))),
      switchMap((builder) => this.loadingService.whileLoading(() => this.userService.updateUser(builder))),
    );
  }

  private changeUserMaintopics(userMaintopics: readonly Maintopic[]): void {
    this.patchState({ userMaintopics });
    this.maintopicSelectionUtilService.trackUserMaintopicChange(userMaintopics, this.config().location);
  }

  private trackSelection(maintopic: Maintopic, selected: boolean): void {
    const { location } = this.config();
    const subjectName = this.translationService.getLocalizedProperty(maintopic, LocalizedPropertyName.NAME);
    // False or undefined outside the library or without a studyset, and spreading either below
    // adds no property.
    const studyset = location === MaintopicSelectionLocation.LIBRARY && this.taggedStudysetService.currentStudyset();
    this.analyticsService.trackEvent({
      action: 'search_maintopic_filter_topic_click',
      properties: {
        subjectName,
        selected,
        location,
        ...(studyset && { contributionGroup: studyset.contributionGroup }),
      },
    });
    if (selected && maintopic.id === PseudoMaintopicId.MY_SUBJECTS)
      this.analyticsService.trackEvent({ action: 'search_filter_my_subjects_select', properties: { location } });
  }

  /**
   * An arrow function, since it is handed to catchError without its object. EMPTY ends the failed
   * call without a value.
   */
  private readonly alertAndEnd = (error: unknown) => {
    this.loggerService.error(error);
    void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
    return EMPTY;
  };
}

/** An entry that is no subject stands alone, and in place of none. */
function toggle(maintopic: Maintopic, selected: readonly Maintopic[]): readonly Maintopic[] {
  // From Biology, adding Art gives both; an entry that is no subject then replaces both, and a
  // subject added after it replaces that entry.
  if (!selected.includes(maintopic))
    return isPseudoMaintopic(maintopic)
      ? [maintopic]
      : [...selected.filter((other) => !isPseudoMaintopic(other)), maintopic];
  const others = selected.filter((other) => other !== maintopic);
  // The last entry taken away leaves the one for all subjects, so a tap does not make a choice of
  // several empty.
  return others.length ? others : [ALL_SUBJECTS_MAINTOPIC];
}
