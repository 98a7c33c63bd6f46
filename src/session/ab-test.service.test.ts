/*
 * Checks where `AbTestService` takes its answers from: an override in local storage, the test
 * groups of the user in the store, or a mocked `AmplitudeService`. Which one counts depends on the
 * environment, so each test builds the service through `create` and then puts a user from `userIn`
 * into the store.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { User } from '@/models/user';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { AbTestService } from './ab-test.service';
import { AmplitudeService } from './amplitude.service';
import { ExperimentFlag, TestGroup } from './experiments';

const { DARK_THEME, AD_REWARDS } = TestGroup;
const FLAG = ExperimentFlag.LEARN_MODES_RENAMING;

/**
 * Turns `{ a: 1 }` into `[{ name: 'a', value: 1 }]`, the backend's form. The empty `user` and
 * `settings` are needed because `User.fromJson` throws without them.
 */
function userIn(testGroups: Readonly<Record<string, number>>, featureGroups: readonly string[] = []): User {
  const testgroups = Object.entries(testGroups).map(([name, value]) => ({ name, value }));
  return User.fromJson({ id: 7, user: {}, settings: {}, testgroups, feature_groups: featureGroups });
}

describe('AbTestService', () => {
  // Shared by all tests, so its calls are cleared before each. The text of its answer shows that
  // the outside was asked.
  const getVariant = vi.fn(async () => ({ value: 'from Amplitude' }));

  beforeEach(() => {
    // Overrides would otherwise outlive the test that set them.
    localStorage.clear();
    getVariant.mockClear();
  });

  // Has to run before anything is injected, as the test bed cannot be configured afterwards. The
  // given settings come last and so replace those of the environment.
  function create(settings: Partial<EnvironmentBase> = {}): AbTestService {
    TestBed.configureTestingModule({
      providers: [
        provideStore({ [userFeature.name]: userFeature.reducer }),
        { provide: EnvironmentBase, useValue: { ...environment, LOGGER: { LEVEL: 'warn' }, ...settings } },
        { provide: AmplitudeService, useValue: { getVariant } },
      ],
    });
    return TestBed.inject(AbTestService);
  }

  // After the title come the settings, the override, the expected test group value and the
  // expected variant. The user is always in group 1, so a 0 or 2 shows that the store did not
  // decide.
  it.each<[string, Partial<EnvironmentBase>, string | undefined, number, string]>([
    ['a release build ignores overrides', { release: true }, '0', 1, 'from Amplitude'],
    ['without overrides the outside decides', {}, undefined, 1, 'from Amplitude'],
    ['developers decide for themselves', {}, '2', 2, '2'],
    ['an override that is no number is 0 for a test group', {}, 'treatment', 0, 'treatment'],
    ['nothing is tried out in journeys', { name: 'E2E' }, undefined, 0, 'control'],
    ['journeys can ask for a variant', { name: 'E2E' }, '1', 1, '1'],
  ])('%s', async (_, settings, override, value, variant) => {
    // The test group and the flag are each looked up under their own name. '0' is a non-empty
    // string and therefore gets stored too.
    if (override) for (const key of [AD_REWARDS, FLAG]) localStorage.setItem(key, override);
    const service = create(settings);
    TestBed.inject(UserStoreFacade).setUser(userIn({ [AD_REWARDS]: 1 }));
    expect(await firstValueFrom(service.getBackendAbTest(AD_REWARDS))).toBe(value);
    expect(await firstValueFrom(service.isInTestGroup(AD_REWARDS, value))).toBe(true);
    expect(await service.getExperimentValue(FLAG)).toEqual({ value: variant });
    // An override or a journey must be answered without a call to the outside.
    expect(getVariant).toHaveBeenCalledTimes(variant === 'from Amplitude' ? 1 : 0);
  });

  it('answers for the user of the moment, and lets beta users see the dark theme only', () => {
    const service = create();
    const facade = TestBed.inject(UserStoreFacade);
    const answers: string[] = [];
    service.isInTestGroup(DARK_THEME).subscribe((isIn) => answers.push(`dark ${isIn}`));
    service.isInTestGroup(AD_REWARDS).subscribe((isIn) => answers.push(`rewards ${isIn}`));
    // Without a user there is no answer yet, not even false.
    expect(answers).toEqual([]);
    facade.setUser(userIn({ [AD_REWARDS]: 0 }, ['dogfooding']));
    facade.logout();
    facade.setUser(userIn({ [AD_REWARDS]: 1 }));
    // The first user sees the dark theme through 'dogfooding' alone, while the rewards stay at
    // their group of 0. Logging out adds no answer. The second user lacks the feature group but
    // has rewards at 1, so both answers flip.
    expect(answers).toEqual(['dark true', 'rewards false', 'dark false', 'rewards true']);
  });
});
