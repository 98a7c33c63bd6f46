import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { Subject, of, throwError } from 'rxjs';
import { provideTexts } from '@/core/i18n/texts.testing';
import { TagsProxyService } from '@/data/api/tags/tags-proxy.service';
import { StudygroupsStoreFacade } from '@/data/store/studygroups/studygroups-store.facade';
import { studygroupsFeature } from '@/data/store/studygroups/studygroups.slice';
import {
  FlashcardFilterSettings,
  FlashcardLocation,
  getDefaultFilterSettings,
} from '@/models/flashcard-filter-settings';
import { ContributionGroup, Studyset } from '@/models/studyset';
import { StudysetFactory } from '@/models/studyset.factory';
import { Studygroup } from '@/models/studygroup';
import { AbTestService } from '@/session/ab-test.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { FilterDialogDynamicUpdate, FlashcardFilterModalOptions } from '../public/flashcard-filter-modal.service';
import { FlashcardFilterComponent } from './flashcard-filter.component';

const { CONSUMER, CREATOR } = ContributionGroup;
const { LEARN, LIST, QUIZ } = FlashcardLocation;
const tag = (id: number, name: string, flashcardCount = 1) => ({ id, name, colorId: 0, flashcardCount, creator: 1 });

const getTags = vi.fn<TagsProxyService['getTags']>();

function open(location: FlashcardLocation, options: Partial<FlashcardFilterModalOptions> = {}, memberCount = 2) {
  TestBed.configureTestingModule({
    providers: [
      provideStore({ [studygroupsFeature.name]: studygroupsFeature.reducer }),
      provideTexts(),
      { provide: TagsProxyService, useValue: { getTags } },
      { provide: UtilsService, useValue: { showToastMessage: vi.fn() } },
      { provide: AbTestService, useValue: { getExperimentValue: async () => ({}) } },
    ],
  });
  const members = Array.from({ length: memberCount }, (_, id) => ({ id, isAdmin: !id, email: '' }));
  TestBed.inject(StudygroupsStoreFacade).setStudygroup({ id: 7, members } as Partial<Studygroup> as Studygroup);
  const dynamicUpdate$ = new Subject<FilterDialogDynamicUpdate>();
  const setFilterSettings = vi.fn<(settings: FlashcardFilterSettings) => void>();
  const dismiss = vi.fn<(settings?: FlashcardFilterSettings) => void>();

  const fixture = TestBed.createComponent(FlashcardFilterComponent);
  const modal = Object.assign(document.createElement('ion-modal'), { dismiss });
  modal.append(fixture.nativeElement);
  // Switches tell nothing outside the document
  document.body.append(modal);
  onTestFinished(() => modal.remove());
  fixture.componentRef.setInput('options', {
    location,
    initialFilterSettings: getDefaultFilterSettings(location),
    studyset: studyset(),
    studysetTags: [tag(1, 'Exam'), tag(2, 'Cells'), tag(3, 'Unused', 0)],
    showUniversityCreators: true,
    untaggedItemsCount: 3,
    ...options,
  });
  fixture.componentRef.setInput('delegate', { dynamicUpdate$, setFilterSettings, destroy: vi.fn() });
  fixture.detectChanges();

  const query = (selector: string) => [...modal.querySelectorAll<HTMLElement>(selector)];
  const tap = (text: string) => {
    const page = modal.querySelector('.sub-page.open');
    query('button, label')
      .filter((button) => button.closest('.sub-page') === page)
      .find((button) => `${button.ariaLabel} ${button.textContent}`.includes(text))!
      .click();
    fixture.detectChanges();
  };
  return {
    dismiss,
    setFilterSettings,
    tap,
    /** Opens the page of a filter, taps what is on it and goes back. */
    choose(filter: string, ...choices: string[]) {
      [filter, ...choices, 'GLOBAL.BACK'].forEach(tap);
    },
    inform(update: FilterDialogDynamicUpdate) {
      dynamicUpdate$.next(update);
      fixture.detectChanges();
    },
    rows: () => query('.filters .label, .filters label span[id]').map(({ textContent }) => textContent),
    value: (label: string) =>
      query('app-filter-select')
        .find(({ textContent }) => textContent.includes(label))!
        .querySelector('.content')!.textContent,
    quantity: () =>
      `${query('input').map((field) => (field as HTMLInputElement).value)} ${query('.input-text')[0]?.textContent}`,
  };
}

function studyset(more: Partial<Studyset> = {}): Studyset {
  return StudysetFactory.create({
    contributionGroup: CREATOR,
    flashcardCount: 40,
    flashcardUnseenCount: 10,
    studygroupId: 7,
    ...more,
  });
}

const [STATUS, ORDER, CREATED_BY, TAG] = ['FILTER.STATUS', 'FILTER.ORDER', 'FILTER.CREATOR', 'FILTER.TAG'];
const OWN_TAGS = 'FILTER.ONLY_SHOW_SELF_APPLIED_TAGS';

describe('FlashcardFilterComponent', () => {
  it.each<[string, FlashcardLocation, Partial<Studyset>, number, (string | undefined)[]]>([
    ['an own list', LIST, {}, 2, [STATUS, ORDER, CREATED_BY, TAG, OWN_TAGS]],
    ['a set that nobody else writes', LIST, {}, 1, [STATUS, ORDER, TAG, OWN_TAGS]],
    ['cards that were never rated', LIST, { flashcardUnseenCount: 40 }, 1, [ORDER, TAG, OWN_TAGS]],
    [
      "somebody else's set",
      LEARN,
      { contributionGroup: CONSUMER },
      2,
      [STATUS, ORDER, TAG, 'FILTER.QUESTION_ANSWER_SWAP'],
    ],
    ['a quiz', QUIZ, {}, 2, [STATUS, CREATED_BY, TAG, 'FILTER.QUESTION_TYPE']],
  ])('offers for %s what makes sense there', (_, location, changes, memberCount, expected) => {
    expect(open(location, { studyset: studyset(changes) }, memberCount).rows()).toEqual(expected);
  });

  it('hands over what was chosen on the pages, and nothing of a page that was closed', () => {
    const { choose, dismiss, tap, value } = open(LEARN);
    choose('FILTER.TAG', 'Cells', 'FILTER.NO_TAG');
    expect(value('FILTER.TAG')).toContain('Cells, FILTER.NO_TAG');
    choose('FILTER.STATUS', 'FILTER.UNCLEAR');
    ['FILTER.ORDER', 'FILTER.ORDER_RANDOM', 'FILTER.QUESTION_ANSWER_SWAP'].forEach(tap);
    ['FILTER.STATUS', 'FILTER.UNSEEN', 'GLOBAL.CLOSE', 'FLASHCARDS.SETTINGS_SAVE'].forEach(tap);
    const { feedbackStateFilter, ...defaults } = getDefaultFilterSettings(LEARN);
    expect(dismiss).toHaveBeenCalledExactlyOnceWith({
      ...defaults,
      feedbackStateFilter: { ...feedbackStateFilter, 0: false },
      filterTagIds: [2, -1],
      orderMode: 'FILTER.ORDER_RANDOM',
      questionAnswerSwap: true,
    });
  });

  it('asks again for tags that did not come with the cards', () => {
    getTags.mockReturnValueOnce(throwError(() => 'no network'));
    getTags.mockReturnValueOnce(of({ allParentTags: [], studysetTags: [tag(2, 'Cells')] }));
    const { choose, value } = open(LIST, { studysetTags: [] });
    choose('FILTER.TAG', 'GLOBAL.RETRY', 'Cells');
    expect(value('FILTER.TAG')).toContain('Cells');
  });

  it('resets what the dialog does not show, too', () => {
    const initialFilterSettings = { ...getDefaultFilterSettings(LIST), searchString: 'cell', filterTagIds: [1] };
    const { dismiss, tap } = open(LIST, { initialFilterSettings });
    ['SEARCH_FILTER.CLEAR_FILTERS', 'FLASHCARDS.SHOW'].forEach(tap);
    expect(dismiss).toHaveBeenCalledExactlyOnceWith(getDefaultFilterSettings(LIST));
  });

  describe('for a quiz of 30 out of 40 cards', () => {
    const openQuiz = () =>
      open(QUIZ, {
        initialFilterSettings: getDefaultFilterSettings(QUIZ, 30),
        quantityBounds: { minQuantity: 3, maxQuantity: 40 },
      });

    it('goes on asking for 30 while a filter fits fewer, and starts with what there is', () => {
      const { choose, dismiss, inform, quantity, setFilterSettings, tap } = openQuiz();
      choose('FILTER.TAG', 'Cells');
      inform({ quantity: 0, maxQuantity: 0, isButtonDisabled: true });
      expect(quantity()).toBe('0 / 0');
      choose('FILTER.TAG', 'FILTER.SELECT_ALL');
      expect(setFilterSettings.mock.lastCall![0]).toMatchObject({ quantity: 30, filterTagIds: undefined });
      inform({ quantity: 20, maxQuantity: 20 });
      tap('SMART_EXAM.SETTINGS_CONFIRM_BUTTON');
      expect(dismiss).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ quantity: 20 }));
    });

    it('keeps a number that the user has just chosen while its cards are loading', () => {
      vi.useFakeTimers();
      const { inform, quantity, tap } = openQuiz();
      inform({ quantity: 30, maxQuantity: 40 });
      tap('UI_COMPONENTS.NUMBER_INPUT.MORE');
      vi.advanceTimersByTime(300);
      vi.useRealTimers();
      inform({ quantity: 30, maxQuantity: 40, isLoading: true });
      expect(quantity()).toBe('31 / 40');
    });

    it('asks at most 10 questions that only AI can score, and always in some way', () => {
      const { choose, inform, quantity, setFilterSettings, tap } = openQuiz();
      const others = ['QUIZ.QUESTION_TYPE_LABEL.SHORT_ANSWER', 'FILTER.MULTIPLE_CHOICE', 'FILTER.AUTO_GENERATED'];
      choose('FILTER.QUESTION_TYPE', ...others, 'FREE_ANSWER');
      expect(setFilterSettings).not.toHaveBeenCalled();
      ['FREE_ANSWER', 'GLOBAL.BACK'].forEach(tap);
      expect(quantity()).toBe('10 / 10');
      expect(setFilterSettings).toHaveBeenLastCalledWith(expect.objectContaining({ quantity: 10, questionTypes: [3] }));
      inform({ quantity: 40, maxQuantity: 40 });
      expect(quantity()).toBe('10 / 10');
    });
  });
});
