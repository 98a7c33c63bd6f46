import { Injectable, inject } from '@angular/core';
import {
  EMPTY,
  Observable,
  catchError,
  combineLatest,
  distinctUntilChanged,
  first,
  map,
  startWith,
  switchMap,
} from 'rxjs';
import { Variant } from '@/core/analytics/amplitude-plugin';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { User } from '@/models/user';
import { UserFeaturesService } from '@/data/store/user/user-features.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AmplitudeService } from './amplitude.service';
import { BetaUserTestGroups, ExperimentFlag, TestGroup, TestGroupValue } from './experiments';

/** What an experiment answers while nothing is tried out. */
const CONTROL = 'control';

/**
 * Says which variant of the app's behaviour the user gets: by the backend's test groups, which come with the user, and by
 * Amplitude's experiments. Developers can choose for themselves in local storage, as plain text under the key of a group
 * or experiment, except in release builds.
 */
@Injectable({ providedIn: 'root' })
export class AbTestService {
  private readonly amplitudeService = inject(AmplitudeService);
  private readonly environment = inject(EnvironmentBase);
  private readonly loggerService = inject(LoggerService);
  private readonly userFeaturesService = inject(UserFeaturesService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /** Like everything about test groups silent until there is a user. */
  getBackendAbTest(testGroup: TestGroup): Observable<number> {
    return this.userStoreFacade.user$.pipe(
      map((user) => this.getTestGroupValue(testGroup, user)),
      distinctUntilChanged(),
    );
  }

  isInTestGroup(testGroup: TestGroup, value: number = TestGroupValue.TRUE): Observable<boolean> {
    return this.userStoreFacade.user$.pipe(
      map(
        (user) =>
          this.getTestGroupValue(testGroup, user) === value ||
          (BetaUserTestGroups.includes(testGroup) && this.userFeaturesService.isDefaultBetaUser(user)),
      ),
      distinctUntilChanged(),
    );
  }

  shouldShowAdsInCreatorMode(): Observable<boolean> {
    return this.isInOneOf(TestGroup.SHOW_ADS_IN_CREATOR_MODE, TestGroup.SHOW_ADS_IN_CREATOR_MODE_EXISTING_USERS);
  }
  shouldShowAdsInCreatorModeWeb(): Observable<boolean> {
    return this.isInOneOf(TestGroup.SHOW_ADS_IN_CREATOR_MODE, TestGroup.SHOW_ADS_IN_CREATOR_MODE_EXISTING_USERS_WEB);
  }
  shouldEnableDarkTheme(): Observable<boolean> {
    return this.isInTestGroup(TestGroup.DARK_THEME);
  }
  shouldShowInterstitialAds(): Observable<boolean> {
    return this.isInTestGroup(TestGroup.INTERSTITIAL_ADS_IN_FC_LEARNING);
  }
  shouldShowCloseButtonForAdsInLearningModes(): Observable<boolean> {
    return this.isInTestGroup(TestGroup.AD_CLOSE_BUTTON_IN_LEARNING_MODES);
  }
  shouldShowLibrary2LevelView(): Observable<boolean> {
    return this.isInTestGroup(TestGroup.LIBRARY_2_LEVEL_VIEW);
  }
  shouldShowAdRewardScreen(): Observable<boolean> {
    return this.isInTestGroup(TestGroup.AD_REWARDS);
  }

  /** Never fails. Without a value everything stays as it is; the variant of interest is mostly "treatment". */
  async getExperimentValue(flag: ExperimentFlag): Promise<Variant> {
    const override = this.getLocalOverride(flag) || (this.isE2E && CONTROL);
    return override ? { value: override } : this.amplitudeService.getVariant(flag);
  }

  /** For the developer tools: the values by flag, at once with what is known, then with what Amplitude says. */
  getAllExperimentsWithLocalOverrides(): Observable<Readonly<Record<string, string>>> {
    return this.amplitudeService.isAmplitudeExperimentReady$.pipe(
      first((isReady) => isReady),
      switchMap(() => this.amplitudeService.fetchAllVariants()),
      catchError((error: unknown) => {
        this.loggerService.warn('The experiments could not be fetched:', error);
        return EMPTY;
      }),
      startWith({}),
      map((variants: Readonly<Record<string, Variant>>) => {
        const flags = [
          ...Object.values(ExperimentFlag),
          ...Object.keys(variants).filter((flag) => variants[flag]?.value),
        ];
        return Object.fromEntries(
          flags.map((flag) => [flag, localStorage.getItem(flag) ?? variants[flag]?.value ?? CONTROL]),
        );
      }),
    );
  }

  private isInOneOf(...testGroups: TestGroup[]): Observable<boolean> {
    return combineLatest(testGroups.map((testGroup) => this.isInTestGroup(testGroup))).pipe(
      map((answers) => answers.includes(true)),
    );
  }

  private getTestGroupValue(testGroup: TestGroup, { testGroups }: User): number {
    const override = this.getLocalOverride(testGroup);
    if (override !== undefined) return Number(override) || TestGroupValue.FALSE;
    return this.isE2E ? TestGroupValue.FALSE : Number(testGroups[testGroup]) || TestGroupValue.FALSE;
  }

  private getLocalOverride(key: string): string | undefined {
    const override = this.environment.release ? null : localStorage.getItem(key);
    if (override === null) return undefined;
    this.loggerService.debug('Local override:', key, override);
    return override;
  }

  /** Journeys see the same app whatever is being tried out. */
  private get isE2E(): boolean {
    return this.environment.name === 'E2E';
  }
}
