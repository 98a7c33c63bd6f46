import { Json } from '@/core/util/key-mapping';
import { GERMAN_SPEAKING_COUNTRY_IDS } from './country';

/** The countries that a studyset is meant for, as the backend takes them. Only some have school types and classes. */
export function toStudysetCountries(
  countryIds: readonly number[],
  schoolTypeId?: number,
  classLevels?: readonly number[],
): Json[] {
  const school = {
    ...(schoolTypeId && { school_types: [{ id: schoolTypeId }] }),
    ...(classLevels && { class_levels: classLevels }),
  };
  return countryIds.map((id) => ({ id, ...(GERMAN_SPEAKING_COUNTRY_IDS.includes(id) && school) }));
}
