/*
 * Checks two rules of FirstStepsService against the real store reducers and message bus, with
 * analytics, phone and navigation faked. The first test follows the flashcard step through a
 * change of user, deletions and a creation. The second checks which studyset the flashcard step
 * opens when the library's filter hides them all.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { appStateFeature } from '@/core/app-state/app-state.slice';
import { MessageService } from '@/core/bus/message.service';
import { FakePhone } from '@/core/platform/phone.testing';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { maintopicsFeature } from '@/data/store/maintopics/maintopics.slice';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { studysetsFeature } from '@/data/store/studysets/studysets.slice';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { StudysetFactory } from '@/models/studyset.factory';
import { ContributionGroup } from '@/models/studyset';
import { User } from '@/models/user';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { FirstStepId, FirstStepsService } from './first-steps.service';

/**
 * Shared by the tests of this file and not reset between them; only the second one leads to a
 * call.
 */
const navigateToCreateFlashcard = vi.fn<NavigationService['navigateToCreateFlashcard']>();

function setUp() {
  const phone = new FakePhone();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideStore({
        [appStateFeature.name]: appStateFeature.reducer,
        [maintopicsFeature.name]: maintopicsFeature.reducer,
        [studysetsFeature.name]: studysetsFeature.reducer,
        [userFeature.name]: userFeature.reducer,
      }),
      phone.providers,
      { provide: AnalyticsService, useClass: FakeAnalytics },
      { provide: NavigationService, useValue: { navigateToCreateFlashcard } },
    ],
  });
  // Must come after configureTestingModule, as the first inject fixes the providers.
  const service = TestBed.inject(FirstStepsService);
  let steps: Partial<Record<FirstStepId, boolean>> = {};
  // The subscription keeps the streams running, so that messages sent later are counted. isDone
  // reads the variable at each call and thus sees the latest state.
  service.completedSteps$.subscribe((completed) => (steps = completed));
  return { service, isDone: (id: FirstStepId) => steps[id] };
}

it('counts the cards of each user anew, and never below none', () => {
  const { isDone } = setUp();
  const [users, messages] = [TestBed.inject(UserStoreFacade), TestBed.inject(MessageService)];
  users.setUser({ id: 1, createdFlashcardCount: 3 } as User);
  expect(isDone(FirstStepId.FIRST_FLASHCARD)).toBe(true);
  users.logout();
  // The 3 cards of the first user must not carry over, so the step is open again.
  users.setUser({ id: 2, createdFlashcardCount: 0 } as User);
  expect(isDone(FirstStepId.FIRST_FLASHCARD)).toBe(false);
  // Two deletions at a count of 0 leave it at 0, and the creation makes it 1. Without the floor it
  // would be -2 + 1 = -1 and the step would stay open.
  messages.sendOnDeletedFlashcards({ studysetId: 5, flashcardIds: [1, 2] });
  messages.sendOnFlashcardCreated({ id: 3 });
  expect(isDone(FirstStepId.FIRST_FLASHCARD)).toBe(true);
});

it('puts the first card into the newest studyset when the library is filtered by another subject', async () => {
  const { service } = setUp();
  // Both studysets have maintopic 0, so the filter by maintopic 2 set below lists neither.
  const own = { contributionGroup: ContributionGroup.CREATOR, maintopicId: 0 };
  TestBed.inject(StudysetsStoreFacade).setStudysets([
    StudysetFactory.create({ ...own, id: 5, created: '2026-01-02T10:00:00Z' }),
    StudysetFactory.create({ ...own, id: 6, created: '2026-01-03T10:00:00Z' }),
  ]);
  TestBed.inject(MaintopicsStoreFacade).setCurrentMaintopicId(2);
  service.goToStep(FirstStepId.FIRST_FLASHCARD);
  // goToStep returns before the studyset has been looked up, so the call has to be waited for.
  // Studyset 6 was created a day after 5.
  await vi.waitFor(() => expect(navigateToCreateFlashcard).toHaveBeenCalledWith(6, 'onboarding'));
});
