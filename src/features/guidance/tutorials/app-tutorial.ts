/*
 * Gives the tutorials of the app shared streams and stores from which each builds its trigger$. A
 * subclass can use them in its own field initialisers, because the fields of a base class are set
 * first. Instances need an injection context.
 */
import { inject } from '@angular/core';
import { Observable, filter, map, switchMap } from 'rxjs';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { filterDefined } from '@/core/util/stream-operators';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { Studyset } from '@/models/studyset';
import { PageViewTrackingService } from '../public/page-view-tracking.service';
import { ContextualTutorial } from './contextual-tutorial';

/** What the triggers of tutorials are made of. Their stages switch: a new visit begins anew. */
export abstract class AppTutorial extends ContextualTutorial {
  protected readonly pageViewTrackingService = inject(PageViewTrackingService);
  protected readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  protected readonly userStoreFacade = inject(UserStoreFacade);

  /**
   * Lets only true through, so whatever is chained behind it waits for the studysets.
   */
  protected readonly studysetsLoaded$ = this.studysetsStoreFacade.studysetsLoaded$.pipe(filter((isLoaded) => isLoaded));
  /** The one whose page is open. */
  protected readonly studyset$: Observable<Studyset> = inject(RouterStoreFacade)
    .routeParam('studysetId')
    .pipe(
      filterDefined(),
      map(Number),
      switchMap((id) => this.studysetsStoreFacade.studysetById(id)),
    );
}
