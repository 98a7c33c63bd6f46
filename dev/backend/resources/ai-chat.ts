import { readBody, type Route } from '../api.ts';

const TOPICS = {
  de: '["Grundbegriffe", "Wichtige Formeln", "Geschichte des Fachs", "Methoden", "Typische Fehler", "Anwendungen"]',
  en: '["Basic terms", "Key formulas", "History of the field", "Methods", "Common mistakes", "Applications"]',
};

/** The AI answers whatever it is asked with the question, or with topics to learn. */
export const routes: Route[] = [
  {
    method: 'POST',
    path: 'ai/chat/generic/',
    answer: ({ account, body }) => {
      const { messages } = readBody(body, ['messages', 'feature']);
      const { content = '', template } = (messages as { content?: string; template?: string }[]).at(-1) ?? {};
      const topics = account.user['language'] === 'de' ? TOPICS.de : TOPICS.en;
      const answer = template === 'topics_suggestions' ? topics : `You asked: ${content}`;
      return { choices: [{ message: { role: 'assistant', content: answer } }] };
    },
  },
];
