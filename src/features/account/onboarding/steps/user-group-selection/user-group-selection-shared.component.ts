/*
 * Loads the countries and the user, preselects a country and only then shows the answer tiles. The
 * country is shared with the parent through a two-way model, so the parent can display and change
 * it. An answer needs a country: without one the parent is asked to show an alert, otherwise
 * country and user group are stored together and the onboarding continues.
 */
import { Component, inject, model, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { combineLatest, take } from 'rxjs';
import { AnalyticsService } from '@/session/analytics.service';
import { CountryService } from '@/data/api/countries/country.service';
import { Country, CountryId } from '@/models/country';
import { UserGroup } from '@/models/user-group';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { ListRetryComponent } from '../../list-retry/list-retry.component';
import { OfferedListsService } from '../../list-retry/offered-lists.service';
import { AnswerTile, TileQuestionComponent } from '../../tile-question/tile-question.component';
import { OnboardingStore } from '../../../public/onboarding.store';
import { UserGroupEventsService } from './user-group-events.service';

/** Asks where the user learns. Also knows their country, which decides about everything that follows. */
@Component({
  selector: 'app-user-group-selection-shared',
  imports: [ListRetryComponent, TileQuestionComponent],
  providers: [OfferedListsService],
  template: `
    <div class="step-container">
      <app-tile-question
        headingTranslationKey="ONBOARDING.USER_GROUP.HEADING"
        [tiles]="isCountryKnown() ? userGroupItems : undefined"
        (answered)="continue($event)"
      >
        <ng-content />
        <app-list-retry />
      </app-tile-question>
    </div>
  `,
})
export class UserGroupSelectionSharedComponent {
  /**
   * Undefined until it is preselected or chosen, and also when the preselection finds no match.
   */
  readonly country = model<Country>();
  /** Key of a text that the user must see. */
  readonly alertMessageRequest = output<string>();

  /**
   * The last tile stands for all remaining groups, which are told apart later.
   */
  protected readonly userGroupItems: readonly AnswerTile<UserGroup>[] = [
    {
      value: UserGroup.PUPIL,
      translationKey: 'ONBOARDING.USER_GROUP.SCHOOL',
      icon: 'app-icon-school-secondary',
      colorId: 1,
    },
    {
      value: UserGroup.STUDENT,
      translationKey: 'ONBOARDING.USER_GROUP.UNIVERSITY',
      icon: 'app-icon-university',
      colorId: 2,
    },
    {
      value: UserGroup.OTHER,
      translationKey: 'ONBOARDING.USER_GROUP.OTHER',
      icon: 'app-icon-ellipsis-horizontal-fill',
      colorId: 7,
    },
  ];

  /** Or could not be found out: whoever answers earlier would be told to choose one. */
  protected readonly isCountryKnown = signal(false);

  private readonly onboardingStore = inject(OnboardingStore);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly userGroupEventsService = inject(UserGroupEventsService);

  constructor() {
    const countries$ = inject(CountryService).getAllCountries();
    // Waits for both the countries and the first user. Later changes of the user are ignored,
    // while another emission of the countries runs the preselection again.
    combineLatest([
      countries$.pipe(inject(OfferedListsService).orRetry<readonly Country[]>([])),
      // Who has just signed up may still be on the way, too
      inject(UserStoreFacade).user$.pipe(take(1)),
    ])
      .pipe(takeUntilDestroyed())
      .subscribe(([countries, { countryId }]) => {
        // A missing country id, or 0, falls back to the USA.
        this.preselect(countries, countryId || CountryId.USA);
        // Set even if no country was found, since the user can still choose one by hand. Setting
        // it after the preselection keeps the tiles hidden until the country is decided.
        this.isCountryKnown.set(true);
      });
  }

  protected continue(userGroup: UserGroup): void {
    const countryId = this.country()?.id;
    // Emits the alert and leaves the step as it is, with nothing tracked or stored.
    if (countryId === undefined) return this.alertMessageRequest.emit('ONBOARDING.USER_GROUP.COUNTRY_REQUIRED');
    // Others tell in the next step what they are
    if (userGroup !== UserGroup.OTHER) this.userGroupEventsService.trackSelection(userGroup);
    this.onboardingStore.patchUserSelectionAndContinue({ countryId, userGroup });
  }

  private preselect(countries: readonly Country[], countryId: number): void {
    // Somebody in a hurry may have chosen one meanwhile
    if (this.country()) return;
    // With the empty fallback list nothing is found: no event is sent, the country stays
    // undefined, and an answer then leads to the alert.
    const country = countries.find(({ id }) => id === countryId);
    if (country) {
      this.analyticsService.trackEvent({
        action: 'onboarding_preselect_country',
        properties: { countryId, name: country.nameLocalized['en'] },
      });
    }
    this.country.set(country);
  }
}
