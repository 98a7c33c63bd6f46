import { readBody, type Route } from '../api.ts';

/** The AI answers whatever it is asked with the question. */
export const routes: Route[] = [
  {
    method: 'POST',
    path: 'ai/chat/generic/',
    answer: ({ body }) => {
      const { messages } = readBody(body, ['messages', 'feature']);
      const { content = '' } = (messages as { content?: string }[]).at(-1) ?? {};
      return { choices: [{ message: { role: 'assistant', content: `You asked: ${content}` } }] };
    },
  },
];
