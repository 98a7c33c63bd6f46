import { Json, isList, mapperOf, readList } from '@/core/util/key-mapping';
import { Advertisement } from './advertisement';

/** What the server puts between the cards of the feed. */
export interface FeedItem {
  readonly id: number;
  readonly category: string;
  readonly headline: string;
  readonly text: string;
  readonly image: string;
  readonly link: string;
  readonly ads: readonly Advertisement[];
}

export const FeedItem = {
  fromJson: (json: Json): FeedItem =>
    ({ ...json, ads: json['ads'] ? readList(json['ads'], Advertisement.fromJson) : [] }) as unknown as FeedItem,
  /** Empty for anything but a list. */
  listFromJson: (json: unknown): FeedItem[] => (isList(json) ? readList(json, FeedItem.fromJson) : []),
};

export interface FeedWelcomeMessage {
  readonly title: string;
  readonly subtitle: string;
}
export const FeedWelcomeMessage = mapperOf<FeedWelcomeMessage>({ title: 'title', subtitle: 'subtitle' });

export interface FeedStreak {
  /** Days in a row on which the user was there. */
  readonly currentLoggedInStreak: number;
  /** Those of this week, Monday being 0. */
  readonly currentWeeklyStreak: readonly number[];
}
export const FeedStreak = mapperOf<FeedStreak>({
  currentLoggedInStreak: 'current_logged_in_streak',
  currentWeeklyStreak: 'current_weekly_streak',
});

export const FeedConditionalActionType = {
  CREATE_STUDYSET: 'create_studyset',
  CREATE_FLASHCARDS: 'create_flashcards',
  SPACED_REPETITION_START: 'spaced_repetition_start',
  SPACED_REPETITION_LEARN: 'spaced_repetition_learn',
  SPACED_REPETITION_REVIEW: 'spaced_repetition_review',
} as const;
export type FeedConditionalActionType = (typeof FeedConditionalActionType)[keyof typeof FeedConditionalActionType];

export interface FeedConditionalActionData {
  /** Of flashcards. */
  readonly count?: number;
  readonly studysetId?: number;
  readonly studysetName?: string;
}

/** The one thing that the server suggests to do next. */
export interface FeedConditionalAction {
  /** The server may know more than this app. */
  readonly action: FeedConditionalActionType;
  readonly data: FeedConditionalActionData | null;
}

const ActionData = mapperOf<FeedConditionalActionData>({
  count: 'count',
  studysetId: 'studyset_id',
  studysetName: 'studyset_name',
});
export const FeedConditionalAction = {
  fromJson: ({ action, data }: Json): FeedConditionalAction => ({
    action: action as FeedConditionalActionType,
    data: data ? ActionData.fromJson(data as Json) : null,
  }),
};
