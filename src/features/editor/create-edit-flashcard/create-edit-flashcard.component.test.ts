/*
 * Tests what the flashcard editor submits when an existing card is opened and saved. The real
 * component runs with real store slices, but its template is cut down to a save button, so the
 * payload comes from the form as the class filled it. Each test calls open, optionally changes the
 * surroundings, and then looks at the result of save.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { appStateFeature } from '@/core/app-state/app-state.slice';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { AuthStore } from '@/core/auth/auth.store';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { tagsFeature } from '@/data/store/tags/tags.slice';
import { userFeature } from '@/data/store/user/user.slice';
import { TagInputModalService } from '@/features/flashcards/public/flashcard-tags/tag-input-modal.service';
import { CreateEditFlashcardMode } from '@/models/create-edit-mode';
import { Flashcard } from '@/models/flashcard';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { StudysetFactory } from '@/models/studyset.factory';
import { TagContentType } from '@/models/tag';
import { AnalyticsService } from '@/session/analytics.service';
import { SelectModalService } from '@/ui/overlays/select-modal/select-modal.service';
import { CreateOrUpdateFlashcardPayload } from '../public/editor.types';
import { CreateEditFlashcardComponent } from './create-edit-flashcard.component';

const STUDYSET_ID = 4;
const entry = (text: string) => ({ text, isCorrect: true });
/**
 * A minimal card with one question and one answer; the given fields come last and override these.
 */
const card = (fields: Partial<Flashcard>) =>
  FlashcardFactory.create({
    id: 1,
    questionFlashcardEntry: entry('Q'),
    answerFlashcardEntries: [entry('A')],
    ...fields,
  });
const tag = (id: number) => ({ id, name: `Tag ${id}`, colorId: 0, flashcardCount: 0 });

describe('a flashcard in the editor', () => {
  function open(flashcard: Flashcard) {
    // With imports emptied and the template replaced, the child components are not created, so the
    // view queries for the editor and the typed-ahead field find nothing.
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          [appStateFeature.name]: appStateFeature.reducer,
          [tagsFeature.name]: tagsFeature.reducer,
          [userFeature.name]: userFeature.reducer,
        }),
        { provide: AnalyticsService, useValue: new FakeAnalytics() },
        { provide: SelectModalService, useValue: {} },
        { provide: TagInputModalService, useValue: {} },
      ],
    }).overrideComponent(CreateEditFlashcardComponent, {
      set: { imports: [], template: '<button (click)="createOrUpdateFlashcardClick()">Save</button>' },
    });
    TestBed.inject(AuthStore).setAuthData({ id: 1, token: '' });
    const fixture = TestBed.createComponent(CreateEditFlashcardComponent);
    // The inputs are set before the first change detection, because ngOnInit reads the mode and
    // the flashcard and fills the form from them.
    fixture.componentRef.setInput('mode', CreateEditFlashcardMode.EDIT);
    fixture.componentRef.setInput('studyset', StudysetFactory.create({ id: STUDYSET_ID }));
    fixture.componentRef.setInput('flashcard', flashcard);
    fixture.autoDetectChanges();
    let payload: CreateOrUpdateFlashcardPayload | undefined;
    // The output emits inside the click handler, so payload is filled by the time click() returns.
    fixture.componentInstance.createOrUpdateFlashcard.subscribe((value) => (payload = value));
    const save = async () => {
      // Lets pending effects and renderings finish first, such as the one that adopts tags after
      // they have loaded.
      await fixture.whenStable();
      (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
      return payload!;
    };
    return { save };
  }
  // Puts the tags into the store under the studyset the component was opened with; under another
  // id the component would not see them.
  const loadTags = (...ids: number[]) =>
    TestBed.inject(TagsStoreFacade).setTags(
      STUDYSET_ID,
      { allParentTags: ids.map(tag), studysetTags: [] },
      TagContentType.FLASHCARDS,
    );

  it('keeps its tags before they have loaded, and those that only another studyset knows', async () => {
    // Tag 77 is missing from the list loaded later, -3 is an id made offline, and 2 was put on the
    // card by others.
    const { save } = open(card({ tagIds: [1, 77, -3], communityAppliedTagIds: [2] }));
    // With no tags loaded the stored ids go out unchanged, and the community tag 2 is not yet
    // among them.
    expect((await save()).tagIds).toEqual([1, 77, -3]);
    const none = new Map<number, number>();
    // Announces that the server has given tag -3 the id 3, which the form must take over.
    TestBed.inject(ServerIdsService).announce({ studysets: none, flashcards: none, tags: new Map([[-3, 3]]) });
    loadTags(1, 2, 3, 4);
    const { tagIds } = await save();
    // Tag 2 has become the card's own, -3 is now 3, and 77 is kept although the list lacks it. Tag
    // 4 is loaded but not on the card, so it stays out. Sorting leaves the order of the ids out of
    // the test.
    expect([...tagIds].sort((a, b) => a - b)).toEqual([1, 2, 3, 77]);
  });

  it('opens although the server has left out hints and explanation', async () => {
    // The cast is needed because the Flashcard type does not allow these nulls.
    const { save } = open({ ...card({}), hints: null, solution: null } as unknown as Flashcard);
    // Both nulls must come out as empty values, not as null, and must not stop the form from being
    // filled.
    expect(await save()).toMatchObject({ questionHtml: 'Q', hints: [], solution: '' });
  });
});
