import { Injectable, Signal, inject } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Dictionary } from '@ngrx/entity';
import equal from 'fast-deep-equal';
import { Observable, combineLatest, distinctUntilChanged, filter, map, of, switchMap, take } from 'rxjs';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { TranslationService } from '@/core/i18n/translation.service';
import { StoreFacade } from '@/core/util/store.facade';
import { Maintopic } from '@/models/maintopic';
import { MaintopicRequestParams } from '@/models/maintopic-request-params';
import {
  ALL_SUBJECTS_MAINTOPIC,
  MY_SUBJECTS_MAINTOPIC,
  MaintopicSelectionMode,
  OTHER_MAINTOPIC,
  PseudoMaintopicId,
  getPseudoMaintopicsForMode,
} from '@/models/pseudo-maintopics';
import { User } from '@/models/user';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { MaintopicsActions, maintopicsFeature } from './maintopics.slice';

const AFTER_EXAMS = Number.MAX_SAFE_INTEGER;

export interface MaintopicsOptions {
  /** Those who write the makers' own studysets see all subjects. */
  readonly filter?: (maintopic: Maintopic, user: User) => boolean;
  readonly mode?: MaintopicSelectionMode;
  /** By name, those of exams first. Entries that are no subjects come at the start unless told otherwise. */
  readonly sorted?: boolean | { readonly customMaintopicsPosition: 'start' | 'end' };
}

@Injectable({ providedIn: 'root' })
export class MaintopicsStoreFacade extends StoreFacade {
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly translationService = inject(TranslationService);
  private readonly environment = inject(EnvironmentBase);

  readonly allMaintopics$ = this.store.select(maintopicsFeature.selectMaintopics);
  /** Silent until a list has been loaded. */
  readonly maintopicEntities$ = this.store.select(maintopicsFeature.selectMaintopicsState).pipe(
    filter(({ requestParams }) => !!requestParams),
    map(({ entities }) => entities),
    distinctUntilChanged(),
  );
  readonly currentMaintopicId$ = this.store.select(maintopicsFeature.selectCurrentMaintopicId);
  readonly currentMaintopic$ = this.currentMaintopicId$.pipe(switchMap((id) => this.maintopicById(id)));

  /** The list of this moment, once there is a user. */
  maintopics({ filter: isWanted, mode, sorted }: MaintopicsOptions = {}): Observable<readonly Maintopic[]> {
    return combineLatest([this.allMaintopics$, this.userStoreFacade.user$]).pipe(
      take(1),
      map(([all, user]) => {
        const wanted =
          isWanted && !this.environment.CONTENT_CREATORS ? all.filter((maintopic) => isWanted(maintopic, user)) : all;
        const subjects = sorted ? this.sort(wanted) : wanted;
        const others = getPseudoMaintopicsForMode(mode);
        const isOthersLast = typeof sorted === 'object' && sorted.customMaintopicsPosition === 'end';
        return isOthersLast ? [...subjects, ...others] : [...others, ...subjects];
      }),
    );
  }

  /** Whether the store holds the list for these, and not for other parameters. */
  maintopicsLoaded(params: MaintopicRequestParams): Observable<boolean> {
    return this.store.select(maintopicsFeature.selectRequestParams).pipe(map((loaded) => equal(loaded, params)));
  }

  /** Waits for a list where it needs one. Undefined for a subject that the list lacks. */
  maintopicById(id: number | undefined): Observable<Maintopic | undefined> {
    if (id === undefined) return of(undefined);
    const entities$ = id > 0 ? this.maintopicEntities$ : this.store.select(maintopicsFeature.selectEntities);
    return entities$.pipe(
      map((entities) => findMaintopic(id, entities)),
      distinctUntilChanged((previous, maintopic) => !!maintopic && maintopic.id === previous?.id),
    );
  }

  /** The same as a signal that follows the id, for the fields of a component. */
  followMaintopic(id: Signal<number | undefined>): Signal<Maintopic | undefined> {
    return toSignal(toObservable(id).pipe(switchMap((newId) => this.maintopicById(newId))));
  }

  setMaintopics(maintopics: readonly Maintopic[], requestParams: MaintopicRequestParams): void {
    this.dispatch(MaintopicsActions.setAllMaintopics({ maintopics, requestParams }));
  }
  setCurrentMaintopicId(maintopicId: number): void {
    this.dispatch(MaintopicsActions.setCurrentMaintopicId({ maintopicId }));
  }

  private sort(maintopics: readonly Maintopic[]): Maintopic[] {
    return this.translationService
      .sortListByLocalizedProperty(maintopics, LocalizedPropertyName.NAME)
      .sort((a, b) => (a.examId ?? AFTER_EXAMS) - (b.examId ?? AFTER_EXAMS));
  }
}

/** The backend's list may hold an entry of its own for "other". */
function findMaintopic(id: number, entities: Dictionary<Maintopic>): Maintopic | undefined {
  if (id === PseudoMaintopicId.OTHER) return OTHER_MAINTOPIC;
  if (id === PseudoMaintopicId.ALL_SUBJECTS) return ALL_SUBJECTS_MAINTOPIC;
  return id === PseudoMaintopicId.MY_SUBJECTS ? MY_SUBJECTS_MAINTOPIC : entities[id];
}
