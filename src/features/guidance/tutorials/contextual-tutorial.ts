import { inject } from '@angular/core';
import { Observable, Subject, defer, map, merge, repeat, take, takeUntil } from 'rxjs';
import { ContextualTutorialId } from '../public/contextual-tutorial-id';
import { PageViewPattern } from '../public/page-view-pattern';
import { ContextualTutorialStore } from './contextual-tutorial.store';

/** One bubble beside what it explains. */
export interface TutorialExplanation {
  /** The id of what it points at, or how to find that. */
  readonly element: string | (() => HTMLElement | null | undefined);
  /** Class of the icon before the title. */
  readonly icon?: string;
  readonly titleTranslationKey: string;
  readonly contentTranslationKey: string;
  /** Leaves the bubble out. */
  readonly skipWhen?: () => boolean | Promise<boolean>;
  /** Side of the target; without it the one with more room. */
  readonly position?: ExplanationPosition;
}
export type ExplanationPosition = 'top' | 'right' | 'bottom' | 'left';

/** What explains a page when somebody first gets to it. */
export abstract class ContextualTutorial {
  abstract readonly id: ContextualTutorialId;
  /** Under which its events are counted. */
  abstract readonly category: string;
  /** It ends when the user leaves them. */
  abstract readonly associatedPages: readonly PageViewPattern[];
  /** Without any, its page carries the tutorial out and says when it is completed. */
  readonly explanations: readonly TutorialExplanation[] = [];
  /** Emits whenever the tutorial would be of use. */
  protected abstract readonly trigger$: Observable<unknown>;

  private readonly store = inject(ContextualTutorialStore);
  private readonly manualTrigger$ = new Subject<void>();
  private readonly reset$ = new Subject<void>();

  /** Whether the address is one of its pages. */
  belongsTo(url: string): boolean {
    return this.associatedPages.some((page) => new RegExp(page).test(url));
  }

  start(): void {
    this.manualTrigger$.next();
  }
  /** After it has come without being shown: lets it come again. */
  reset(): void {
    this.reset$.next();
  }

  /** The tutorial itself, at its first trigger, and at the first after each reset. Ends when it is completed. */
  asObservable(): Observable<ContextualTutorial> {
    return defer(() =>
      merge(this.trigger$, this.manualTrigger$).pipe(
        take(1),
        map(() => this),
        repeat({ delay: () => this.reset$ }),
        takeUntil(this.store.onCompletion(this.id)),
      ),
    );
  }
}
