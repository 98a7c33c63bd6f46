import { Injectable, inject } from '@angular/core';
import { Observable, concatMap, filter, map, timer } from 'rxjs';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { ContextualTutorialId } from '../public/contextual-tutorial-id';
import { ContextualTutorial } from './contextual-tutorial';

/** Ends a tutorial early. */
export abstract class ContextualTutorialError extends Error {}

export class TutorialRouteChangedError extends ContextualTutorialError {
  constructor(id: ContextualTutorialId) {
    super(`Route changed unexpectedly. Tutorial "${id}" was aborted. It will retry at the next opportunity.`);
  }
}

/** A sheet or a dialog has come above it. */
export class TutorialCoveredError extends ContextualTutorialError {
  constructor(id: ContextualTutorialId) {
    super(`Something else opened. Tutorial "${id}" was aborted. It will retry at the next opportunity.`);
  }
}

/** Watches whether the user stays where a tutorial belongs. */
@Injectable({ providedIn: 'root' })
export class ContextualTutorialErrorService {
  private readonly routerStoreFacade = inject(RouterStoreFacade);

  /** Emits for every address that is none of the tutorial's pages; the current one is the first that it looks at. */
  onUnexpectedRouteChange(tutorial: ContextualTutorial): Observable<TutorialRouteChangedError> {
    return this.routerStoreFacade.url$.pipe(
      concatMap((url) => timer(0).pipe(map(() => url))),
      filter((url) => !tutorial.belongsTo(url)),
      map(() => new TutorialRouteChangedError(tutorial.id)),
    );
  }
}
