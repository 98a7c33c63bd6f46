import { Maintopic } from '@/models/maintopic';

/** What the list below the search field offers. The numbers go to analytics. */
export const SearchBarOptionType = {
  HISTORY: 0,
  /** A studyset of the makers' own. */
  SUGGESTION: 1,
  AUTOCOMPLETE: 2,
  /** A subject. */
  MAINTOPIC: 3,
  /** The text as it was typed. */
  FALLBACK: 4,
} as const;
export type SearchBarOptionType = (typeof SearchBarOptionType)[keyof typeof SearchBarOptionType];

export interface SearchBarOption {
  readonly type: SearchBarOptionType;
  /** What is searched for; of a subject its name for analytics. */
  readonly value: string;
  readonly maintopic?: Maintopic;
  readonly studysetId?: number;
}
