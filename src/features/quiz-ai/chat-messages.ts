import { PromptTemplateKey } from './prompt-templates';

type ChatRole = 'system' | 'user' | 'assistant';

export interface ChatContentMessage {
  readonly role: ChatRole;
  readonly content: string;
}

/** The backend writes the prompt of this name and puts in the values. */
export interface ChatTemplateMessage {
  readonly role: ChatRole;
  readonly template: PromptTemplateKey;
  readonly values: Readonly<Record<string, string | number | undefined>>;
}

export interface ChatRequest {
  readonly messages: readonly (ChatContentMessage | ChatTemplateMessage)[];
  /** What asks, such as "exam". */
  readonly feature: string;
}
