/*
 * Builds the steps of the NPS survey and turns the answers into what the receiving form expects.
 * createNpsSurvey() supplies the translated questions; completeNpsResponses() later takes the
 * responses, puts words in place of the agreement numbers and appends a random id and facts about
 * the user. Those facts come from small label functions that look values up in the tables and have
 * a fallback for what the tables lack. The question ids link both halves.
 */
import { Survey, SurveyStepResponse, SurveyStepType } from '@/core/bus/survey';
import { DurationMs, millisecondsSince } from '@/core/util/dates';
import { User } from '@/models/user';
import { UserGroup } from '@/models/user-group';

/** Fields of the form that collects the answers. */
export const NpsSurveyQuestionId = {
  QUESTION_1: 906333421,
  QUESTION_2: 746474110,
  QUESTION_3: 1114744502,
  UUID: 1898529225,
  APP_USAGE: 1409990077,
  COUNTRY: 638772328,
  SCHOOL_TYPE: 2118055187,
  USER_AGE: 584610698,
  DEVICE_INFO: 1888264905,
} as const;

/**
 * The position matters: a rating of 1 takes the first label and 5 the last.
 */
const AGREEMENTS = ['Strongly disagree', 'Disagree', 'Neither agree nor disagree', 'Agree', 'Strongly agree'];

/** By the number of days that somebody has had an account for less than. */
const APP_USAGES: readonly (readonly [days: number, label: string])[] = [
  [1, 'I just started today.'],
  [7, 'Up to one week.'],
  [30, 'Up to one month.'],
  [120, 'Up to four months.'],
  [180, 'Up to 6 months.'],
  [365, 'Up to one year.'],
];

/**
 * Keyed by the country ids of the user's data. An id that is not listed is sent as its number.
 */
const COUNTRIES: Readonly<Record<number, string>> = {
  318: 'Austria',
  227: 'Germany',
  340: 'Switzerland',
  382: 'USA',
  381: 'United Kingdom',
  350: 'Spain',
  265: 'Canada',
  238: 'France',
};

/**
 * Groups may be left out; getUserGroupLabel() then answers 'unknown'.
 */
const USER_GROUPS: Partial<Record<UserGroup, string>> = {
  [UserGroup.PUPIL]: 'High School / Middle School / etc.',
  [UserGroup.STUDENT]: 'College / University/ etc.',
  [UserGroup.TRAINEE]: 'I am a Trainee.',
  [UserGroup.LANGUAGE_LEARNER]: 'Language learner',
  [UserGroup.TEACHER]: 'Teacher',
};

/** By the youngest who belong to them, the oldest first. */
const AGE_GROUPS: readonly (readonly [minimum: number, label: string])[] = [
  [41, '41 and older'],
  [30, '30 - 40'],
  [26, '26 - 29'],
  [22, '22 - 25'],
  [19, '19 - 21'],
  [14, '14 - 18'],
];

export function createNpsSurvey(gid: string, translate: (key: string) => string): Survey {
  // The texts on display are translated, while questionEn stays English whatever the language.
  const text = (key: string) => translate(`SURVEY.NPS.${key}`);
  return {
    gid,
    steps: [
      {
        type: SurveyStepType.MULTIPLE_RATINGS,
        gid: NpsSurveyQuestionId.QUESTION_1,
        questionEn: "Please rate the following statements about the app from 'Strongly disagree' to 'Strongly agree'.",
        question: text('Q1'),
        scaleNames: [...'ABCDEFGHI'].map((letter) => text(`Q1_${letter}`)),
        lowRatingHint: text('Q1_LOW_RATING_HINT'),
        highRatingHint: text('Q1_HIGH_RATING_HINT'),
      },
      {
        type: SurveyStepType.SINGLE_RATING,
        gid: NpsSurveyQuestionId.QUESTION_2,
        questionEn: 'How likely would it be for you to recommend the app to a classmate, friend or colleague?',
        question: text('Q2_V2'),
      },
      {
        type: SurveyStepType.FREE_TEXT,
        gid: NpsSurveyQuestionId.QUESTION_3,
        questionEn: 'What would be the main reason for your rating? (optional)',
        question: text('Q3_V2'),
      },
    ],
  };
}

/** The form wants words for the agreement, and to know who answers. */
export function completeNpsResponses(
  responses: readonly SurveyStepResponse[],
  user: User,
  system: 'Android' | 'iOS' | 'Other',
): readonly SurveyStepResponse[] {
  // The user's answers come first, unchanged but for question 1. The UUID is new on each call, so
  // completing the same responses twice gives two different ids.
  return [
    ...responses.map(withAgreements),
    { gid: NpsSurveyQuestionId.UUID, type: SurveyStepType.FREE_TEXT, freeTextResponse: crypto.randomUUID() },
    createHiddenChoice(NpsSurveyQuestionId.APP_USAGE, getAppUsageLabel(user.appUser.dateJoined)),
    createHiddenChoice(NpsSurveyQuestionId.COUNTRY, getCountryLabel(user.countryId)),
    createHiddenChoice(NpsSurveyQuestionId.SCHOOL_TYPE, getUserGroupLabel(user.userGroup)),
    createHiddenChoice(NpsSurveyQuestionId.USER_AGE, getAgeGroup(user.birthday)),
    createHiddenChoice(NpsSurveyQuestionId.DEVICE_INFO, system),
  ];
}

export function getAppUsageLabel(dateJoined: string | undefined): string {
  const days = millisecondsSince(dateJoined ?? NaN) / DurationMs.DAY;
  // The limits must ascend, as the first one above the number of days wins. Exactly 1 day is not
  // below 1 but below 7, so it gives 'Up to one week.', and 365 days match no limit.
  return APP_USAGES.find(([limit]) => days < limit)?.[1] ?? 'More than one year.';
}

export function getCountryLabel(countryId: number | undefined): string {
  // An id of 0 counts as missing, too.
  if (!countryId) return 'unknown';
  return COUNTRIES[countryId] ?? String(countryId);
}

export function getUserGroupLabel(userGroup: UserGroup | undefined): string {
  // A missing group is looked up as OTHER, which has no label in the table.
  return USER_GROUPS[userGroup ?? UserGroup.OTHER] ?? 'unknown';
}

export function getAgeGroup(birthday: string | undefined): string {
  if (!birthday) return 'unknown';
  // Only the date part is read, so a time after it does no harm. Text such as 'soon' gives NaN,
  // which fails each comparison below and ends as 'unknown'.
  const [year = NaN, month = NaN, day = NaN] = birthday.slice(0, 10).split('-').map(Number);
  const today = new Date();
  // Months count from 0 in Date. The birthday begins at local midnight, so the new age holds for
  // the whole day.
  const isBirthdayAhead = today < new Date(today.getFullYear(), month - 1, day);
  // Born on 1990-12-31 and asked on 2020-12-30: 2020 - 1990 - 1 = 29, which is '26 - 29'.
  const age = today.getFullYear() - year - Number(isBirthdayAhead);
  // The minimums must descend for the first match to be the right group. Nobody under 14 matches.
  return AGE_GROUPS.find(([minimum]) => age >= minimum)?.[1] ?? 'unknown';
}

function withAgreements(response: SurveyStepResponse): SurveyStepResponse {
  if (response.gid !== NpsSurveyQuestionId.QUESTION_1) return response;
  const ratings = (response.multipleRatingsResponse ?? []).map(({ name, value }) => ({
    name,
    value: AGREEMENTS[Number(value) - 1] ?? value,
  }));
  return { ...response, multipleRatingsResponse: ratings };
}

/**
 * Shapes a fact that the user was not asked for as a single-choice question with its one choice
 * selected.
 */
function createHiddenChoice(gid: number, gText: string): SurveyStepResponse {
  const choices = [{ gText, isSelected: true, displayedText: '' }];
  return { gid, type: SurveyStepType.MULTIPLE_CHOICE, choicesResponse: { choices, isSingleChoice: true } };
}
