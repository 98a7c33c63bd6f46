/*
 * Decides when somebody is offered help with writing flashcards. Two tutorials for the studyset
 * pages share one trigger chain and differ only in the sessions they accept, the first or the
 * later ones; a third waits for the page on which flashcards are written. The shared chain goes
 * from the session to the page view, the loaded studysets and the open studyset, and looks at the
 * user last. Users who have reached the known count trigger none of the three.
 */
import { inject } from '@angular/core';
import { Observable, distinctUntilChanged, filter, map, of, switchMap, take, timer } from 'rxjs';
import { GlobalElementId } from '@/core/util/element-ids';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { User } from '@/models/user';
import { SessionService } from '@/session/session.service';
import { CELEBRATION_DURATION_MS } from '../public/celebration-duration';
import { ContextualTutorialId } from '../public/contextual-tutorial-id';
import { PageViewPattern } from '../public/page-view-pattern';
import { AppTutorial } from './app-tutorial';

/** Who has written so many flashcards knows how. */
const KNOWN_FLASHCARD_COUNT = 5;

/**
 * A missing count is taken as 0, so such a user is new; with 4 flashcards one still is, with 5 no
 * longer.
 */
function isNewToFlashcards({ createdFlashcardCount = 0 }: User): boolean {
  return createdFlashcardCount < KNOWN_FLASHCARD_COUNT;
}

abstract class CreateFlashcardsTutorialBase extends AppTutorial {
  readonly category = 'create_flashcards';
  readonly associatedPages = [PageViewPattern.STUDYSET_DETAIL_FLASHCARD_TAB, PageViewPattern.STUDYSET_DETAIL_ALL_TAB];
  override readonly explanations = [
    {
      element: GlobalElementId.CREATE_FLASHCARDS_BUTTON,
      icon: 'app-icon-flashcards',
      titleTranslationKey: 'CONTEXTUAL_TUTORIAL.CREATE_FLASHCARDS.TITLE',
      contentTranslationKey: 'CONTEXTUAL_TUTORIAL.CREATE_FLASHCARDS.CONTENT',
    },
  ];

  /**
   * Ids are compared outside the inner streams, so neither a change of the same studyset nor
   * another view of its page passes twice in a row. If a second own studyset turns up while the
   * timer runs, switchMap drops the timer and no new one is needed. The page views are asked last,
   * after the wait, so that a visit made in the meantime still holds the tutorial back.
   */
  protected readonly trigger$ = inject(SessionService).session$.pipe(
    filter((session) => this.isItsSession(session)),
    switchMap(() => this.pageViewTrackingService.observe(PageViewPattern.STUDYSET_DETAIL_ALL_TAB)),
    switchMap(() => this.studysetsLoaded$),
    switchMap(() => this.studyset$),
    distinctUntilChanged((previous, { id }) => previous.id === id),
    filter((studyset) => isOwnStudyset(studyset)),
    switchMap(({ id }) => this.hasOtherStudysets(id)),
    switchMap((hasOthers) =>
      this.userStoreFacade.user$.pipe(
        take(1),
        filter(isNewToFlashcards),
        // The first studyset is celebrated before
        switchMap(() => (hasOthers ? of(undefined) : timer(CELEBRATION_DURATION_MS + 1000))),
      ),
    ),
    // That count is as old as the login, and nobody needs to be shown where they have been
    filter(() => !this.pageViewTrackingService.hasSeen(PageViewPattern.CREATE_FLASHCARDS)),
  );

  protected abstract isItsSession(session: number): boolean;

  /**
   * Stays subscribed and answers anew with each list; an empty list, or one with this studyset
   * alone, gives false.
   */
  private hasOtherStudysets(studysetId: number): Observable<boolean> {
    return this.studysetsStoreFacade.ownRootStudysets$.pipe(
      map((studysets) => studysets.some(({ id }) => id !== studysetId)),
    );
  }
}

export class CreateFlashcardsNewUserTutorial extends CreateFlashcardsTutorialBase {
  readonly id = ContextualTutorialId.CREATE_FLASHCARDS_NEW_USER;

  protected isItsSession(session: number): boolean {
    return session === 1;
  }
}

export class CreateFlashcardsExistingUserTutorial extends CreateFlashcardsTutorialBase {
  readonly id = ContextualTutorialId.CREATE_FLASHCARDS_EXISTING_USER;

  protected isItsSession(session: number): boolean {
    return session > 1;
  }
}

/** The page on which flashcards are written praises the first ones. */
export class CreateFlashcardsGamificationTutorial extends AppTutorial {
  readonly id = ContextualTutorialId.CREATE_FLASHCARDS_GAMIFICATION;
  readonly category = 'create_flashcards';
  readonly associatedPages = [PageViewPattern.CREATE_FLASHCARDS];

  protected readonly trigger$ = this.pageViewTrackingService.observe(PageViewPattern.CREATE_FLASHCARDS).pipe(
    switchMap(() => this.userStoreFacade.user$.pipe(take(1))),
    filter(isNewToFlashcards),
  );
}
