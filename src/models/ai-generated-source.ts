/** Where AI-generated content came from, as the server and analytics name it. */
export const AiGeneratedSource = {
  EXPLAIN_AI: 'explain-ai',
  ONBOARDING: 'onboarding',
  FREE_TEXT: 'studyset_flow_text_ai',
  GENERATE_FROM_TOPICS: 'studyset_flow_topics_ai',
  GENERATE_FROM_DOCUMENT: 'studyset_flow_document_ai',
} as const;
export type AiGeneratedSource = (typeof AiGeneratedSource)[keyof typeof AiGeneratedSource];
