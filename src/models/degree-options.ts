/*
 * Holds the display data of the degrees: one ordered list with label key, icon and colour, and one
 * table of fixed English names. Both are keyed by the numeric Degree values, so a new degree needs
 * an entry in each.
 */
import { Degree } from './degree';

/** A degree as lists show it. */
export interface DegreeOption {
  readonly value: Degree;
  readonly translationKey: string;
  readonly icon: string;
  readonly colorId: number;
}

/**
 * The order is set here and not by the numbers: Bachelor, 2, comes before Master, 1. An entry left
 * out of this array still compiles, whereas the record of English names must cover each Degree.
 */
export const DegreeOptions: readonly DegreeOption[] = [
  { value: Degree.BACHELOR, translationKey: 'ONBOARDING.DEGREE.BACHELOR', icon: 'app-icon-degree', colorId: 1 },
  { value: Degree.MASTER, translationKey: 'ONBOARDING.DEGREE.MASTER', icon: 'app-icon-degree', colorId: 0 },
  { value: Degree.PHD, translationKey: 'ONBOARDING.DEGREE.PHD', icon: 'app-icon-degree', colorId: 2 },
  { value: Degree.STAATSEXAMEN, translationKey: 'ONBOARDING.DEGREE.STAATSEXAMEN', icon: 'app-icon-degree', colorId: 6 },
  { value: Degree.DIPLOM, translationKey: 'ONBOARDING.DEGREE.DIPLOM', icon: 'app-icon-degree', colorId: 5 },
  { value: Degree.MAGISTER, translationKey: 'ONBOARDING.DEGREE.MAGISTER', icon: 'app-icon-degree', colorId: 3 },
  { value: Degree.OTHER, translationKey: 'ONBOARDING.DEGREE.OTHER', icon: 'app-icon-help', colorId: 7 },
];

/** For whoever describes the user in English, whatever the app speaks. */
export const DegreeEnglishNames: Readonly<Record<Degree, string>> = {
  [Degree.BACHELOR]: 'Bachelor',
  [Degree.MASTER]: 'Master',
  [Degree.PHD]: 'PhD',
  [Degree.STAATSEXAMEN]: 'Staatsexamen',
  [Degree.DIPLOM]: 'Diploma',
  [Degree.MAGISTER]: 'Magister',
  [Degree.OTHER]: 'Other',
};
