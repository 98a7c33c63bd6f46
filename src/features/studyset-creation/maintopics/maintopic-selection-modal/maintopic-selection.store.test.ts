/*
 * Tests the store of the subject list against the real user and maintopics slices, while fetching,
 * saving, dialogs and analytics are mocks. A fixed user and seven subjects are put into the slices
 * before each test. The tests then open the store with a config, tap or edit entries by name and
 * read the signals and the calls of the mocks. As fetching and saving answer synchronously, the
 * outcome can be read right after each call without waiting.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { of, throwError } from 'rxjs';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { MaintopicsProxyService } from '@/data/api/maintopics/maintopics-proxy.service';
import { UserService } from '@/data/api/user/user.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { maintopicsFeature } from '@/data/store/maintopics/maintopics.slice';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { Maintopic } from '@/models/maintopic';
import { getMaintopicRequestParams } from '@/models/maintopic-request-params';
import { User } from '@/models/user';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { MaintopicSelectionConfig } from '../../public/maintopic-selection';
import { MaintopicSelectionStore } from './maintopic-selection.store';

/**
 * The ids follow the position, from 1: Zoology is 1, Applied Physics 2, Biology 4 and Art 7.
 */
const NAMES = ['Zoology', 'Applied Physics', 'ACT Reading', 'Biology', 'Microbiology', 'AP Art', 'Art'];
const subjects = NAMES.map((en, index) => Maintopic.fromJson({ id: index + 1, name_localized: { en } }));

describe('MaintopicSelectionStore', () => {
  const trackEvent = vi.fn<AnalyticsService['trackEvent']>();
  const updateUser = vi.fn<UserService['updateUser']>();
  const showAlertMessage = vi.fn();
  const fetchMaintopicsIfNecessary = vi.fn(() => of(undefined));
  let store: MaintopicSelectionStore;

  beforeEach(() => {
    // The mocks are shared by the tests, so the calls counted in one must be forgotten before the
    // next.
    vi.clearAllMocks();
    updateUser.mockReturnValue(of(undefined));
    TestBed.configureTestingModule({
      providers: [
        MaintopicSelectionStore,
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({
          [userFeature.name]: userFeature.reducer,
          [maintopicsFeature.name]: maintopicsFeature.reducer,
        }),
        { provide: EnvironmentBase, useValue: environment },
        { provide: AnalyticsService, useValue: { trackEvent } },
        { provide: CustomDialogService, useValue: { showAlertMessage } },
        { provide: MaintopicsProxyService, useValue: { fetchMaintopicsIfNecessary } },
        { provide: UserService, useValue: { updateUser } },
      ],
    });
    // No subject has the id 99, so only Applied Physics and Art show up as the user's own.
    const user = User.fromJson({ id: 1, user: {}, settings: {}, testgroups: [], subjects: [2, 7, 99] });
    TestBed.inject(UserStoreFacade).setUser(user);
    TestBed.inject(MaintopicsStoreFacade).setMaintopics(subjects, getMaintopicRequestParams(user));
    store = TestBed.inject(MaintopicSelectionStore);
  });

  const open = (config: Partial<MaintopicSelectionConfig> = {}) => store.initialize(config);
  // Gives the very object that the store offers, which matters because taps and removals compare
  // objects and not ids. A name that the search has filtered out gives undefined in spite of the
  // cast.
  const find = (name: string) =>
    Object.values(store.results())
      .flat()
      .find((entry) => nameOf(entry) === name) as Maintopic;
  const tap = (name: string) => store.onMaintopicClick(find(name));
  const selected = () => store.selectedMaintopics().map(nameOf);

  it('puts the user’s subjects first, and those of exams with many subjects last', () => {
    open();
    expect(store.results().user.map(nameOf)).toEqual(['Applied Physics', 'Art']);
    expect(store.results().other.map(nameOf)).toEqual(['Biology', 'Microbiology', 'Zoology', 'ACT Reading', 'AP Art']);
    // A chosen subject moves to the top of its section, even one of an exam that would else stand
    // last.
    tap('AP Art');
    expect(store.results().other.map(nameOf).slice(0, 2)).toEqual(['AP Art', 'Biology']);
    store.setSearchText('BIO');
    expect(Object.values(store.results()).flat().map(nameOf)).toEqual(['Biology', 'Microbiology']);
  });

  it('offers to try again when the subjects did not come', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    // Fails once; the retry meets the default answer again.
    fetchMaintopicsIfNecessary.mockReturnValueOnce(throwError(() => new Error('No answer')));
    open({ mode: 'single' });
    expect([store.showSpinner(), store.hasFailed()]).toEqual([false, true]);
    store.retry();
    expect([store.hasFailed(), store.config().mode]).toEqual([false, 'single']);
    expect(find('Biology')).toBeDefined();
  });

  it('never leaves a choice of several empty, and lets no subject stand beside an entry for many', () => {
    // Not offered: an entry of another list, and one that is gone
    open({
      maintopicSelectionMode: 'ALL_AND_MINE_SELECTABLE',
      initialSelection: [{ ...subjects[3]! }, { ...subjects[0]!, id: 98 }],
    });
    // The comma taps first and then records the selection. Biology is chosen from the start, as
    // its copy is matched by id, so Art joins it; the entry for the user's subjects replaces both,
    // Biology replaces that, and taking Biology away brings in the entry for all.
    const steps = ['Art', 'MAINTOPIC.ONLY_MY_SUBJECTS', 'Biology', 'Biology'].map((name) => (tap(name), selected()));
    expect(steps).toEqual([
      ['Biology', 'Art'],
      ['MAINTOPIC.ONLY_MY_SUBJECTS'],
      ['Biology'],
      ['MAINTOPIC.ALL_SUBJECTS'],
    ]);
  });

  it('does not count a second tap on the one chosen subject', () => {
    open({ mode: 'single' });
    ['Zoology', 'Art', 'Art'].forEach(tap);
    expect(selected()).toEqual(['Art']);
    // Zoology and Art are counted; the repeated tap returns before it is tracked.
    expect(trackEvent).toHaveBeenCalledTimes(2);
  });

  it('saves the user’s subjects each time that editing ends, also after a failure', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    open();
    store.toggleEditMode();
    store.addMaintopic(find('Biology'));
    store.removeMaintopic(find('Art'));
    // From 2 and 7, adding 4 and taking 7 away leaves 2 and 4.
    expect(store.results().user.map(nameOf)).toEqual(['Applied Physics', 'Biology']);
    expect(updateUser).not.toHaveBeenCalled();
    updateUser.mockReturnValueOnce(throwError(() => new Error('No answer')));
    store.toggleEditMode();
    expect(showAlertMessage).toHaveBeenCalledExactlyOnceWith('ERROR.ERROR_GENERIC');
    expect(store.isEditMode()).toBe(true);
    // The failed save has switched editing on again, so this ends it a second time and sends the
    // same ids.
    store.toggleEditMode();
    const bodies = updateUser.mock.calls.map(([builder]: [UserUpdateBuilder]) => builder.getBackendBody());
    expect(bodies).toEqual([{ subjects: [2, 4] }, { subjects: [2, 4] }]);
  });
});

/**
 * Entries that are no subject come out as their translation key, real subjects as their English
 * name.
 */
function nameOf({ nameLocalized, nameTranslationKey }: Maintopic): string | undefined {
  return nameTranslationKey ?? nameLocalized?.['en'];
}
