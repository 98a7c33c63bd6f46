import { TestBed } from '@angular/core/testing';
import { Subject, firstValueFrom, of, throwError } from 'rxjs';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { TranslationService } from '@/core/i18n/translation.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { Maintopic } from '@/models/maintopic';
import { ContributionGroup, Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { User } from '@/models/user';
import { UserGroup } from '@/models/user-group';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { MaintopicSelectionModalService } from './maintopic-selection-modal.service';
import { StudysetCardSubjectSelectionService } from './studyset-card-subject-selection.service';
import { canAddSubject, canSuggestSubject, hasSuggestedSubject, needsSubjectConfirmation } from './subject-tagging';

const pupil = { userGroup: UserGroup.PUPIL, countryId: 227 } as User;
const own = StudysetFactory.create({ id: 4 });
const foreign = StudysetFactory.create({
  id: 5,
  contributionGroup: ContributionGroup.CONSUMER,
  targetGroups: [UserGroup.PUPIL],
  creatorCountryId: 227,
});
const suggestions = { maintopicSuggestions: { 7: 5 } };

it.each<[string, Studyset, string[]]>([
  ['an own studyset', own, ['add']],
  ['one with a subject', { ...own, maintopicId: 3 }, []],
  ['one for which others suggest', { ...own, ...suggestions }, ['confirm']],
  ['one with a subject for which others suggest', { ...own, ...suggestions, maintopicId: 3 }, ['confirm']],
  ['a subtopic', { ...own, ...suggestions, parentId: 2 }, []],
  ['somebody else’s', foreign, ['suggest']],
  ['one of the makers', { ...foreign, partner: 'quillora' }, []],
  ['one for students', { ...foreign, targetGroups: [UserGroup.STUDENT] }, []],
  ['one from abroad', { ...foreign, creatorCountryId: 382 }, []],
  ['one that waits for its creator', { ...foreign, suggestedMaintopicId: 3 }, ['suggested']],
])('%s offers a pupil the right choice of a subject', (_, studyset, offered) => {
  const possible = {
    add: canAddSubject(studyset),
    confirm: needsSubjectConfirmation(studyset),
    suggest: canSuggestSubject(studyset, pupil),
    suggested: hasSuggestedSubject(studyset),
  };
  expect(Object.entries(possible).flatMap(([name, isPossible]) => (isPossible ? name : []))).toEqual(offered);
});

describe('StudysetCardSubjectSelectionService', () => {
  const updateStudyset = vi.fn<StudysetsService['updateStudyset']>();
  const showToastMessage = vi.fn<UtilsService['showToastMessage']>();
  const showAlertMessage = vi.fn();
  let service: StudysetCardSubjectSelectionService;

  beforeEach(() => {
    vi.clearAllMocks();
    updateStudyset.mockImplementation(({ studyset }) => of(studyset));
    TestBed.configureTestingModule({
      providers: [
        { provide: EnvironmentBase, useValue: environment },
        { provide: StudysetsService, useValue: { updateStudyset } },
        { provide: AnalyticsService, useValue: { trackEvent: vi.fn() } },
        { provide: CustomDialogService, useValue: { showAlertMessage } },
        { provide: MaintopicSelectionModalService, useValue: {} },
        { provide: UtilsService, useValue: { showToastMessage, handlePotentialOfflineError: () => false } },
        { provide: TranslationService, useValue: { get: (key: string) => key, language$: new Subject() } },
      ],
    });
    service = TestBed.inject(StudysetCardSubjectSelectionService);
  });
  const sentBodies = () =>
    updateStudyset.mock.calls.map(([builder]: [StudysetUpdateBuilder]) => builder.getBackendBody());

  it.each([
    [[5, 7, 5, 7], [7], 7],
    [[5, 7, 5, 7], [], 5],
    [[7, 5, 5], [7], 5],
    [[3, 9], [9], 9],
    [[], [9], undefined],
  ])('of the suggestions %s, with the user’s subjects %s, %s is offered', (suggestedIds, userIds, expected) => {
    expect(service.getSuggestedSubject(suggestedIds, userIds)).toBe(expected);
  });

  it('explains the choice on the first card of the user’s own, for good', () => {
    for (const studyset of [foreign, own, { ...own, id: 6 }])
      service.checkIfIsFirstWithAddOrSuggestButton(studyset, pupil);
    expect(service.tutorialStudysetInformation()?.studysetId).toBe(4);
  });

  it('says when a subject could not be stored, and never fails', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const subject = Maintopic.fromJson({ id: 3 });
    expect(await firstValueFrom(service.updateMaintopic(own, subject, { removeSuggestions: true }))).toBe(true);
    updateStudyset.mockReturnValueOnce(throwError(() => new Error('No answer')));
    expect(await firstValueFrom(service.updateSuggestion(foreign, subject))).toBe(false);
    expect(sentBodies()).toEqual([{ subject: 3, subject_suggestions: null }, { subject_suggestion: 3 }]);
  });

  it.each([
    [own, { subject: null }],
    [foreign, { subject_suggestion: null }],
  ])('takes back what was chosen, and tells when that fails', (studyset, body) => {
    vi.spyOn(console, 'error').mockReturnValue();
    service.showSuccessToast(studyset, Maintopic.fromJson({ id: 3 }), 0);
    const undo = showToastMessage.mock.lastCall?.[4]?.handler as () => void;
    undo();
    expect(showAlertMessage).not.toHaveBeenCalled();
    updateStudyset.mockReturnValueOnce(throwError(() => new Error('No answer')));
    undo();
    expect(sentBodies()).toEqual([body, body]);
    expect(showAlertMessage).toHaveBeenCalledOnce();
  });
});
