/*
 * Numbers the degrees and picks, by country, which of them are on offer.
 */
import { CountryId } from './country';

export const Degree = { OTHER: 0, MASTER: 1, BACHELOR: 2, STAATSEXAMEN: 3, DIPLOM: 4, MAGISTER: 5, PHD: 6 } as const;
export type Degree = (typeof Degree)[keyof typeof Degree];

/** Those that can be chosen. */
export function getDegreesForCountry(countryId: number | undefined): Degree[] {
  const { BACHELOR, MASTER, STAATSEXAMEN, DIPLOM, MAGISTER, PHD, OTHER } = Degree;
  // An undefined country takes the second list too, so PhD is offered and the Staatsexamen is not.
  return countryId === CountryId.GERMANY
    ? [BACHELOR, MASTER, STAATSEXAMEN, DIPLOM, MAGISTER, OTHER]
    : [BACHELOR, MASTER, PHD, OTHER];
}
