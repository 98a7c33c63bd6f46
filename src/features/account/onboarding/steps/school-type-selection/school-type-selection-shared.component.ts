/*
 * Once the country is known, two requests run from it: one for its states, one for its kinds of
 * school. The tiles wait for both, and the tapped one is tracked and stored together with the
 * state. The state is a two-way model, so a parent can show it and let the pupil change it, while
 * this component sets its first value.
 */
import { Component, inject, model } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Observable, map, of, switchMap, take, withLatestFrom } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { filterDefined } from '@/core/util/stream-operators';
import { SchoolService } from '@/data/api/schools/school.service';
import { CountryState, GERMAN_SPEAKING_COUNTRY_IDS } from '@/models/country';
import { ClassLevels, SchoolType, SchoolTypeId } from '@/models/school';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { ListRetryComponent } from '../../list-retry/list-retry.component';
import { OfferedListsService } from '../../list-retry/offered-lists.service';
import { AnswerTile, TileQuestionComponent } from '../../tile-question/tile-question.component';
import { OnboardingStore } from '../../../public/onboarding.store';

/** Asks for the kind of school. Where schools differ by state it also knows the pupil's state. */
@Component({
  selector: 'app-school-type-selection-shared',
  imports: [ListRetryComponent, TileQuestionComponent],
  providers: [OfferedListsService],
  template: `
    <div class="step-container">
      <app-tile-question
        headingTranslationKey="ONBOARDING.SCHOOL_TYPE.HEADER"
        [tiles]="states() && tiles()"
        (answered)="continue($event)"
      >
        <ng-content />
        <app-list-retry />
      </app-tile-question>
    </div>
  `,
})
export class SchoolTypeSelectionSharedComponent {
  readonly state = model<CountryState>();

  private readonly offeredListsService = inject(OfferedListsService);
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly schoolService = inject(SchoolService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly translationService = inject(TranslationService);
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * Takes the first defined country only, so a later change of the selection does not load the
   * lists again under the user. `states` and `tiles` each subscribe to it.
   */
  private readonly countryId$ = this.onboardingStore.userSelection$.pipe(
    map(({ countryId }) => countryId),
    filterDefined(),
    take(1),
  );
  /** Undefined until they have been asked for; none where schools are the same in the whole country. */
  readonly states = toSignal(this.countryId$.pipe(switchMap((countryId) => this.getStates(countryId))));
  /**
   * The template shows them as `states() && tiles()`: an empty list of states is truthy and lets
   * the tiles through, whereas undefined holds them back. An answer thus cannot be given before
   * the state has been preselected.
   */
  protected readonly tiles = toSignal(
    this.countryId$.pipe(
      switchMap((countryId) => this.getSchoolTypes(countryId)),
      map((schoolTypes) => schoolTypes.map(toTile)),
    ),
  );

  protected continue(schoolType: SchoolType): void {
    this.analyticsService.trackEvent({
      action: 'onboarding_select_school_type',
      properties: { schoolType: schoolType.name },
    });
    // Where schools do not differ by state, `getStates` leaves the state untouched, and it is
    // passed on as the parent left it.
    this.onboardingStore.patchUserSelectionAndContinue({ schoolType, state: this.state() });
  }

  private getStates(countryId: number): Observable<readonly CountryState[]> {
    // Emits at once rather than completing empty, since the tiles would otherwise wait for the
    // states forever.
    if (!GERMAN_SPEAKING_COUNTRY_IDS.includes(countryId)) return of([]);
    return this.schoolService.getStates(countryId).pipe(
      withLatestFrom(this.userStoreFacade.user$),
      map(([states, { stateId }]) => {
        // Prefers the state saved with the user and falls back to the first one. With ids 1, 2, 3
        // and a saved 2 it is the second; with a saved 9 or none, the first; with an empty list,
        // undefined.
        this.state.set(states.find(({ id }) => id === stateId) ?? states[0]);
        return states;
      }),
      this.offeredListsService.orRetry<readonly CountryState[]>([]),
    );
  }

  /**
   * The entry for other schools is appended after `orRetry`, so that even an empty list from there
   * leaves one tile to answer with. It carries all class levels, as nothing narrower is known
   * about such a school.
   */
  private getSchoolTypes(countryId: number): Observable<readonly SchoolType[]> {
    return this.schoolService.getSchoolTypes(countryId).pipe(
      this.offeredListsService.orRetry<readonly SchoolType[]>([]),
      map((schoolTypes) => [
        ...schoolTypes,
        {
          id: SchoolTypeId.OTHER,
          name: this.translationService.get('ONBOARDING.SCHOOL_TYPE.OTHER'),
          countryId,
          classLevels: ClassLevels,
          iconName: 'app-icon-ellipsis-horizontal-fill',
          colorId: 7,
        },
      ]),
    );
  }
}

/**
 * The whole school type travels as the tile's value, which is how `continue` gets it back without
 * a lookup by id.
 */
function toTile(schoolType: SchoolType): AnswerTile<SchoolType> {
  const { name, iconName, colorId } = schoolType;
  return { value: schoolType, translationKey: name, icon: iconName, colorId };
}
