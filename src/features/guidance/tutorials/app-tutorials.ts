/*
 * Defines when tutorials start and what they point at, and lists the tutorial classes in order of
 * precedence. Each class names its pages and, where it has any, the explanations with the element
 * to highlight; its trigger$ begins with a page view and, where needed, goes on to check studysets
 * from the store. Nothing here shows a tutorial: the classes only describe it for the base class.
 * Fields that a trigger reads while it is built must stand above it.
 */
import { filter, firstValueFrom, map, switchMap, take, takeWhile, timer } from 'rxjs';
import { findShownElement } from '@/core/util/element-geometry';
import { ElementId, GlobalElementId } from '@/core/util/element-ids';
import { isFavoriteStudyset, isOwnStudyset } from '@/models/studyset-predicates';
import { ContextualTutorialId } from '../public/contextual-tutorial-id';
import { PageViewPattern } from '../public/page-view-pattern';
import { AppTutorial } from './app-tutorial';
import {
  CreateFlashcardsExistingUserTutorial,
  CreateFlashcardsGamificationTutorial,
  CreateFlashcardsNewUserTutorial,
} from './create-flashcards-tutorials';

export class CreateStudyplanEventTutorial extends AppTutorial {
  readonly id = ContextualTutorialId.CREATE_STUDYPLAN_EVENT;
  readonly category = 'add_calendar_event';
  readonly associatedPages = [PageViewPattern.STUDYPLAN_TAB];
  override readonly explanations = [
    {
      element: GlobalElementId.CREATE_STUDYPLAN_EVENT_BUTTON,
      icon: 'app-icon-calendar',
      titleTranslationKey: 'CONTEXTUAL_TUTORIAL.CREATE_STUDYPLAN_EVENT.TITLE',
      contentTranslationKey: 'CONTEXTUAL_TUTORIAL.CREATE_STUDYPLAN_EVENT.CONTENT',
    },
  ];

  /**
   * The visit alone is enough; no data has to be loaded first.
   */
  protected readonly trigger$ = this.pageViewTrackingService.observe(PageViewPattern.STUDYPLAN_TAB);
}

/**
 * Explains the library in up to three steps: a studyset card, the heart of an original and the
 * button to create a studyset. The middle step can drop out.
 */
export class StudysetLibraryTutorial extends AppTutorial {
  readonly id = ContextualTutorialId.STUDYSET_LIBRARY;
  readonly category = 'studysets_library';
  readonly associatedPages = [PageViewPattern.LIBRARY_TAB];
  override readonly explanations = [
    {
      // A function rather than an id, since the cards are found by a selector and the lookup has
      // to wait until they are on the page.
      element: () => findShownElement('app-studysets-page app-studyset-card'),
      icon: 'app-icon-folder',
      titleTranslationKey: 'CONTEXTUAL_TUTORIAL.STUDYSETS_LIBRARY.EXPLAIN_STUDYSETS.TITLE',
      contentTranslationKey: 'CONTEXTUAL_TUTORIAL.STUDYSETS_LIBRARY.EXPLAIN_STUDYSETS.CONTENT',
    },
    {
      element: findHeartOfOriginal,
      icon: 'app-icon-follow',
      titleTranslationKey: 'CONTEXTUAL_TUTORIAL.STUDYSETS_LIBRARY.EXPLAIN_ORIGINALS.TITLE',
      contentTranslationKey: 'CONTEXTUAL_TUTORIAL.STUDYSETS_LIBRARY.EXPLAIN_ORIGINALS.CONTENT',
      // An arrow function, so that this stays the tutorial and the check runs when it is called,
      // not when the class is created.
      skipWhen: async () => !(await this.isHeartShown()),
    },
    {
      element: GlobalElementId.CREATE_STUDYSET_BUTTON,
      icon: 'app-icon-add',
      titleTranslationKey: 'CONTEXTUAL_TUTORIAL.STUDYSETS_LIBRARY.CREATE_STUDYSET.TITLE',
      contentTranslationKey: 'CONTEXTUAL_TUTORIAL.STUDYSETS_LIBRARY.CREATE_STUDYSET.CONTENT',
    },
  ];

  /**
   * A visit before the studysets are loaded is not lost: the trigger waits for them and fires
   * then.
   */
  protected readonly trigger$ = this.pageViewTrackingService
    .observe(PageViewPattern.LIBRARY_TAB)
    .pipe(switchMap(() => this.studysetsLoaded$));

  /** A studyset of the makers with cards that are due shows their number in its place. */
  private async isHeartShown(): Promise<boolean> {
    // Asks for originals only after loading, as the answer could be premature before that.
    const hasOriginal$ = this.studysetsLoaded$.pipe(
      switchMap(() => this.studysetsStoreFacade.studysetsContainOriginal$),
    );
    // Without an original there is no heart to look for, so the page is not searched.
    if (!(await firstValueFrom(hasOriginal$))) return false;
    // The cards may still be on their way
    return firstValueFrom(
      timer(0, 100).pipe(
        take(10),
        map(() => !!findHeartOfOriginal()),
        takeWhile((isShown) => !isShown, true),
      ),
    );
  }
}

/**
 * Used both to highlight the heart and to check for it, so the two cannot disagree about which
 * element is meant.
 */
function findHeartOfOriginal(): HTMLElement | undefined {
  return findShownElement('app-studysets-page [data-original-studyset] ui-favorite-icon');
}

/**
 * Suggests an exam date to users who have studysets of their own but no date on them yet.
 */
export class CreateStudysetExamDateTutorial extends AppTutorial {
  readonly id = ContextualTutorialId.CREATE_STUDYSET_EXAM_DATE;
  readonly category = 'add_exam_date';
  readonly associatedPages = [PageViewPattern.STUDYSET_DETAIL_CREATE];
  override readonly explanations = [
    {
      element: ElementId.STUDYSET_EXAM_DATE_INPUT,
      icon: 'app-icon-calendar',
      titleTranslationKey: 'CONTEXTUAL_TUTORIAL.CREATE_STUDYSET_EXAM_DATE.TITLE',
      contentTranslationKey: 'CONTEXTUAL_TUTORIAL.CREATE_STUDYSET_EXAM_DATE.CONTENT',
    },
  ];

  /**
   * Takes the user's own studysets once per visit, so a later change to them does not start it.
   * Two studysets without a date pass; an empty list, or a single one with a date, does not.
   */
  protected readonly trigger$ = this.pageViewTrackingService.observe(PageViewPattern.STUDYSET_DETAIL_CREATE).pipe(
    switchMap(() => this.studysetsLoaded$),
    switchMap(() => this.studysetsStoreFacade.ownRootStudysets$.pipe(take(1))),
    filter((studysets) => !!studysets.length && !studysets.some(({ examDate }) => examDate)),
  );
}

/** For who looks at studysets and has not kept any. */
export class SaveStudysetTutorial extends AppTutorial {
  readonly id = ContextualTutorialId.SAVE_STUDYSET;
  readonly category = 'mark_studyset_favourite';
  readonly associatedPages = [PageViewPattern.STUDYSET_DETAIL, PageViewPattern.CONSUMER_STUDYSET];
  override readonly explanations = [
    {
      element: GlobalElementId.FAVOR_STUDYSET_BUTTON,
      icon: 'app-icon-follow',
      titleTranslationKey: 'CONTEXTUAL_TUTORIAL.SAVE_STUDYSET.TITLE',
      contentTranslationKey: 'CONTEXTUAL_TUTORIAL.SAVE_STUDYSET.CONTENT',
    },
  ];

  /**
   * Runs from the second visit on. The favourites are read once per visit and must be empty. The
   * studyset on display is checked last and goes on being observed, so it can pass later, for
   * instance when it arrives after the page; the user's own studysets never pass.
   */
  protected readonly trigger$ = this.pageViewTrackingService.observe(PageViewPattern.STUDYSET_DETAIL).pipe(
    filter((visits) => visits >= 2),
    switchMap(() => this.studysetsLoaded$),
    switchMap(() => this.studysetsStoreFacade.favoriteStudysets$.pipe(take(1))),
    filter((favorites) => !favorites.length),
    switchMap(() => this.studyset$),
    filter((studyset) => !isOwnStudyset(studyset) && !isFavoriteStudyset(studyset)),
  );
}

/** The session itself shows how to turn and to swipe. */
export class StudyFlashcardsTutorial extends AppTutorial {
  readonly id = ContextualTutorialId.STUDY_FLASHCARDS;
  readonly category = 'flip_swipe_flashcard';
  readonly associatedPages = [PageViewPattern.LEARN_FLASHCARDS, PageViewPattern.SPACED_REPETITION];

  /**
   * Reads associatedPages during initialisation, so that field has to stay above this one.
   */
  protected readonly trigger$ = this.pageViewTrackingService.observeMany(this.associatedPages);
}

export class LearnFlashcardsTutorial extends AppTutorial {
  readonly id = ContextualTutorialId.LEARN_FLASHCARDS;
  readonly category = 'study_flashcards';
  readonly associatedPages = [PageViewPattern.STUDYSET_DETAIL_FLASHCARD_TAB, PageViewPattern.STUDYSET_DETAIL_ALL_TAB];
  override readonly explanations = [
    {
      element: ElementId.LEARN_FLASHCARDS_BUTTON,
      icon: 'app-icon-flashcards',
      titleTranslationKey: 'CONTEXTUAL_TUTORIAL.STUDY_FLASHCARDS.TITLE',
      contentTranslationKey: 'CONTEXTUAL_TUTORIAL.STUDY_FLASHCARDS.CONTENT',
    },
  ];

  /**
   * Either tab starts it, but only for a studyset with cards. As the studyset is observed, a count
   * that rises from 0 to 1 while the page is open lets it through, too.
   */
  protected readonly trigger$ = this.pageViewTrackingService.observeMany(this.associatedPages).pipe(
    switchMap(() => this.studyset$),
    filter(({ flashcardCount }) => flashcardCount > 0),
  );
}

/** Of those that concern the same page the first one comes first. */
export const APP_TUTORIALS = [
  CreateFlashcardsNewUserTutorial,
  CreateFlashcardsExistingUserTutorial,
  CreateFlashcardsGamificationTutorial,
  CreateStudyplanEventTutorial,
  StudysetLibraryTutorial,
  CreateStudysetExamDateTutorial,
  SaveStudysetTutorial,
  StudyFlashcardsTutorial,
  LearnFlashcardsTutorial,
];
