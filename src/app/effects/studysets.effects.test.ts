/*
 * Runs the real root reducers and effects together and checks what a single change of studysets
 * sets off. Covered are the numbers of a parent, the content in the other slices, the fetching of
 * the library after a login and the copy in the device database. Each test acts through the store
 * facades and reads the outcome from the store, the stream of actions, the replaced fetch service
 * or the repository. Time is faked, so that delayed writes can be brought about step by step.
 */
import { TestBed } from '@angular/core/testing';
import { Actions, provideEffects } from '@ngrx/effects';
import { provideStore } from '@ngrx/store';
import { BehaviorSubject, EMPTY, firstValueFrom } from 'rxjs';
import { rootEffects, rootReducers } from '@/app/root.store';
import { AuthStore } from '@/core/auth/auth.store';
import { FakePhone } from '@/core/platform/phone.testing';
import { FetchStudysetsService } from '@/data/api/studysets/fetch-studysets.service';
import { ContributionGroup, Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { User } from '@/models/user';
import { ExercisesStoreFacade } from '@/data/store/exercises/exercises-store.facade';
import { SlidesetsStoreFacade } from '@/data/store/slidesets/slidesets-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { Summary } from '@/models/summary';
import { SummariesStoreFacade } from '@/data/store/summaries/summaries-store.facade';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { provideDeviceDatabase } from '@/data/device/device-database.testing';
import { StudysetsRepository } from '@/data/device/studysets.repository';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { TargetMarketEffects } from './target-market.effects';

const user = (id: number) => User.fromJson({ id, user: {}, settings: {}, testgroups: [] });
/**
 * Has fewer flashcards than its subtopic, 5 against 7, so that deleting the subtopic reaches the
 * lower limit of zero.
 */
const root = StudysetFactory.create({ id: 1, subtopicCount: 1, flashcardCount: 5, summaryCount: 2 });
const subtopic = StudysetFactory.create({ id: 2, parentId: 1, flashcardCount: 7, summaryCount: 1 });

describe('what follows a change of studysets', () => {
  let store: StudysetsStoreFacade;
  // Shared by the tests and not renewed between them, so a test that sets it to true has to set it
  // back.
  const isOnboardingRunning$ = new BehaviorSubject(false);
  // Completes without a value, as it is the number of calls that matters.
  const fetchMaintopicsAndStudysets = vi.fn(() => EMPTY);
  let phone: FakePhone;

  beforeEach(() => {
    vi.useFakeTimers();
    fetchMaintopicsAndStudysets.mockClear();
    // Starts as a browser; the tests for the device switch this over themselves.
    phone = new FakePhone({ isDevice: false });
    TestBed.configureTestingModule({
      providers: [
        provideStore(rootReducers),
        provideEffects(rootEffects),
        provideDeviceDatabase(),
        phone.providers,
        { provide: OnboardingStoreToken, useValue: { isRunning$: isOnboardingRunning$ } },
        // Has nothing to do with studysets, and would need much of the app
        { provide: TargetMarketEffects, useValue: {} },
        { provide: FetchStudysetsService, useValue: { fetchMaintopicsAndStudysets } },
      ],
    });
    store = TestBed.inject(StudysetsStoreFacade);
  });
  afterEach(() => {
    TestBed.inject(AuthStore).setAuthData(undefined);
    vi.useRealTimers();
  });

  // Takes the present state and ends, so it has to be called again after each change.
  const parent = () => firstValueFrom(store.studysetById(1));

  it('counts subtopics, documents and notes once in each studyset that holds them', async () => {
    store.setStudysets([root, subtopic]);
    store.addStudyset(StudysetFactory.create({ id: 3, parentId: 1 }));
    TestBed.inject(SlidesetsStoreFacade).addSlideset(1, { id: 9, name: 'Cells', studysetIds: [1, 2] });
    TestBed.inject(SummariesStoreFacade).addSummary(subtopic, Summary.fromJson({ id: 8 }));
    // Adding studyset 3 raises the subtopics from 1 to 2. The document belongs to both 1 and 2,
    // yet counts once in the parent, and the subtopic's new note makes 2 + 1 = 3.
    expect(await parent()).toMatchObject({ subtopicCount: 2, slidesetCount: 1, summaryCount: 3 });
    expect(await firstValueFrom(store.studysetById(2))).toMatchObject({ slidesetCount: 1, summaryCount: 2 });
    // The object handed over still has its numbers from before the additions: no document and one
    // note. The parent therefore keeps 1 - 0 = 1 document and 3 - 1 = 2 notes, while its
    // flashcards stop at 0.
    store.deleteStudyset(subtopic);
    expect(await parent()).toMatchObject({ subtopicCount: 1, flashcardCount: 0, slidesetCount: 1, summaryCount: 2 });
  });

  it('takes the content of a removed studyset out of every slice', () => {
    // Asked for beforehand, so that whatever the facades set up is in place when the action comes.
    // The instances themselves are not needed.
    for (const facade of [SlidesetsStoreFacade, SummariesStoreFacade, TagsStoreFacade, ExercisesStoreFacade])
      TestBed.inject<unknown>(facade);
    const types: string[] = [];
    // Subscribed after the setup, so the list begins with the removal.
    TestBed.inject(Actions).subscribe(({ type }) => types.push(type));
    store.removeStudyset(1);
    // The order counts as well: the removal leads to the general request, and the slices follow
    // it.
    expect(types).toEqual([
      '[STUDYSETS] Remove Studyset',
      '[STUDYSETS] Remove Content For Studyset',
      '[SLIDSETS] Remove Slidesets For Studyset',
      '[SUMMARIES] Remove Summaries For Studyset',
      '[TAGS] Remove Tags For Studyset',
      '[EXERCISES] Remove Exercises For Studyset',
    ]);
  });

  it('fetches the library for each user who logs in, but not before the first questions are answered', async () => {
    const authStore = TestBed.inject(AuthStore);
    const userStore = TestBed.inject(UserStoreFacade);
    // Emptying the list while counting gives the calls since the last question, not since the
    // start.
    const fetches = () => fetchMaintopicsAndStudysets.mock.calls.splice(0).length;
    isOnboardingRunning$.next(true);
    authStore.setAuthData({ id: 1, token: 'token' });
    // Signed in and with a user, but the first questions are still open.
    userStore.setUser(user(1));
    expect(fetches()).toBe(0);
    isOnboardingRunning$.next(false);
    // A change to the same user must not fetch again, so the count stays at one.
    userStore.updateUser({ language: 'de' });
    expect(fetches()).toBe(1);

    store.setStudysets([root]);
    userStore.logout();
    expect(await firstValueFrom(store.ownRootStudysets$)).toEqual([]);
    authStore.setAuthData({ id: 1, token: 'token' });
    // The token alone is not enough; the fetch waits for the user. After a logout the same id
    // counts as a new login.
    expect(fetches()).toBe(0);
    userStore.setUser(user(1));
    expect(fetches()).toBe(1);
  });

  describe('on the device', () => {
    const named = (id: number, name: string): Studyset => ({ ...root, id, name });
    // Asks for 2 as well, so that the subtopic would show up if it were stored by mistake.
    const rows = async () =>
      (await TestBed.inject(StudysetsRepository).getItemsWithPrimaryKeys([1, 2, 3])).map(
        ({ id, name }) => `${id} ${name}`,
      );

    // Runs after the outer hook, which has just made a new phone, and before the first change to
    // the store.
    beforeEach(() => void (phone.isDevice = true));

    it('has own root studysets as the store has them, quick changes of one in one go', async () => {
      store.setStudyset(named(1, 'a'));
      store.addStudyset(named(3, 'a'));
      store.setStudyset(subtopic);
      store.setStudyset({ ...named(4, 'a'), contributionGroup: ContributionGroup.CONSUMER });
      // The code of the database comes with its first use
      await vi.waitFor(async () => expect(await rows()).toEqual(['1 a', '3 a']), { timeout: 10_000 });

      store.updateStudyset({ id: 1, changes: { name: 'b' } });
      store.updateStudyset({ id: 1, changes: { name: 'c' } });
      await vi.advanceTimersByTimeAsync(1000);
      // A second after two quick changes the row is still the old one: they are being held back.
      expect(await rows()).toEqual(['1 a', '3 a']);
      // A change to another studyset ends the waiting for the first. Studyset 1 is written with
      // its last name, "c", while 3 begins a wait of its own and follows after the next 1.5
      // seconds.
      store.updateStudyset({ id: 3, changes: { name: 'c' } });
      await vi.waitFor(async () => expect(await rows()).toEqual(['1 c', '3 a']));
      await vi.advanceTimersByTimeAsync(1500);
      await vi.waitFor(async () => expect(await rows()).toEqual(['1 c', '3 c']));
      store.removeStudyset(1);
      await vi.waitFor(async () => expect(await rows()).toEqual(['3 c']));
    });
  });
});
