/*
 * Describes the screen recordings that the server can ask for, by trigger and platform, and
 * provides the mapper that reads such a request from JSON.
 */
import { mapperOf } from '@/core/util/key-mapping';

/** What starts a recording of the screen. */
export const RecordingTrigger = {
  FIRST_SESSION: 'First session',
  SEARCH: 'Search',
  TYPING_ANSWER: 'Typing answer',
  SPACED_REPETITION: 'Spaced repetition',
  AFTER_SIGNUP: 'After Signup',
  STUDYSET_FILTERS: 'Studyset filters',
  SMART_EXAM: 'SmartExam',
} as const;
export type RecordingTrigger = (typeof RecordingTrigger)[keyof typeof RecordingTrigger];

/**
 * These numbers are the ones in the JSON: `platform: 2` is read as `BOTH`.
 */
export const RecordingPlatform = { MOBILE: 0, WEB: 1, BOTH: 2 } as const;
export type RecordingPlatform = (typeof RecordingPlatform)[keyof typeof RecordingPlatform];

/** A recording that the server wants from the user. */
export interface UserRecording {
  readonly name: RecordingTrigger;
  readonly platform: RecordingPlatform;
}

/**
 * Only key names are mapped here; nothing in this mapping restricts the values to those listed
 * above.
 */
export const UserRecording = mapperOf<UserRecording>({ name: 'name', platform: 'platform' });
