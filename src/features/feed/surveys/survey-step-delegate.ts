import { SurveyStep, SurveyStepResponse } from '@/core/bus/survey';

/** Who collects the answers. */
export interface SurveyStepDelegate {
  onSurveyStepResponse(response: SurveyStepResponse): void;
  /** What was answered before the user went back. */
  getEarlierResponse(): SurveyStepResponse | undefined;
}

export function createResponse(
  { type, gid, questionEn, question }: SurveyStep,
  answer: Partial<SurveyStepResponse>,
): SurveyStepResponse {
  return { type, gid, questionEn, question, ...answer };
}
