/*
 * Answers yes-or-no questions about a user from single fields of the profile, where a missing
 * field counts as no.
 */
import { CountryId, GERMAN_SPEAKING_COUNTRY_IDS } from './country';
import { User } from './user';
import { UserGroup } from './user-group';

export function isPupil({ userGroup }: User): boolean {
  return userGroup === UserGroup.PUPIL;
}

/** Whether the profile has a school to show. */
export function hasSchoolDetails(user: User): boolean {
  // One of the three details is enough, but only for a pupil. An id of 0 or an empty name counts
  // as missing.
  return isPupil(user) && !!(user.schoolTypeId || user.schoolTypeName || user.classLevel);
}

/** From Germany, Austria or Switzerland. */
export function isDachUser({ countryId }: User): boolean {
  return !!countryId && GERMAN_SPEAKING_COUNTRY_IDS.includes(countryId);
}
export function isUkUser({ countryId }: User): boolean {
  return countryId === CountryId.UK;
}
export function isFrenchUser({ countryId }: User): boolean {
  return countryId === CountryId.FRANCE;
}

export function hasUsedWebApp({ usedPlatforms }: User): boolean {
  // Without a list of platforms the optional call gives undefined, which `!!` turns into false.
  return !!usedPlatforms?.includes('web');
}
export const hasVisitedWebApp = hasUsedWebApp;
