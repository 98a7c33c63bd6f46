/*
 * Flattens one response into analytics properties: type and English question, and then, as far as
 * they exist, the rating, the choices and the rated statements.
 */
import { EventProperties } from '@/core/analytics/analytics-event';
import { SurveyStepResponse, SurveyStepType } from '@/core/bus/survey';

/** What analytics learns of an answer: never what was written. */
export function getResponseProperties(response: SurveyStepResponse): EventProperties {
  const { type, questionEn: question, choicesResponse, multipleRatingsResponse, singleRatingResponse } = response;
  const { choices = [], isSingleChoice } = choicesResponse ?? {};
  // Used for single choices only, and empty if none is selected. Otherwise each option becomes a
  // flag of its own, such as bus: true and home: false.
  const chosen = choices.find(({ isSelected }) => isSelected)?.gText ?? '';
  return {
    type,
    question,
    ...(type === SurveyStepType.SINGLE_RATING && { value: singleRatingResponse }),
    ...(isSingleChoice
      ? { selectedOption: chosen }
      : Object.fromEntries(choices.map(({ gText, isSelected }) => [gText, isSelected]))),
    ...Object.fromEntries((multipleRatingsResponse ?? []).map(({ name, value }) => [name, value])),
  };
}
