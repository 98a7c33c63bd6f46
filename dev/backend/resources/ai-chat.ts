import { readBody, type Json, type Route } from '../api.ts';

interface Message {
  readonly role: string;
  readonly content?: string;
  readonly template?: string;
  readonly values?: Readonly<Record<string, string | undefined>>;
}

const TOPICS = {
  de: '["Grundbegriffe", "Wichtige Formeln", "Geschichte des Fachs", "Methoden", "Typische Fehler", "Anwendungen"]',
  en: '["Basic terms", "Key formulas", "History of the field", "Methods", "Common mistakes", "Applications"]',
};

const EXAM = {
  en: {
    label: 'Question: ',
    right: 'That is correct. You have named the most important point, and nothing is missing.',
    wrong: 'That is not quite it. Look at the flashcard again: the answer to this question stands there.',
    example: 'A correct answer could be: ',
  },
  de: {
    label: 'Frage: ',
    right: 'Das stimmt. Du hast das Wichtigste genannt, und es fehlt nichts.',
    wrong: 'Das trifft es noch nicht. Sieh dir die Karteikarte noch einmal an: Dort steht die Antwort.',
    example: 'Eine richtige Antwort wäre zum Beispiel: ',
  },
  fr: {
    label: 'Question : ',
    right: 'C’est juste. Tu as nommé le plus important.',
    wrong: 'Ce n’est pas tout à fait ça. Relis la carte.',
    example: 'Une réponse juste serait par exemple : ',
  },
  es: {
    label: 'Pregunta: ',
    right: 'Es correcto. Has nombrado lo más importante.',
    wrong: 'No es del todo correcto. Vuelve a leer la tarjeta.',
    example: 'Una respuesta correcta sería, por ejemplo: ',
  },
};

/** Asks what the cards ask, one after the other, and finds right whatever stands in them. */
function examine(messages: readonly Message[], template: string): string {
  const texts = EXAM[(/_(de|fr|es)$/.exec(template)?.[1] ?? 'en') as keyof typeof EXAM];
  const material = messages.find(({ values }) => values?.['flashcard_content'])?.values?.['flashcard_content'] ?? '';
  const cards = material.split('\n').map((line) => /^Q: (.*); A: (.*)$/s.exec(line) ?? ['', line, '']);
  const answer = messages.findLast(({ values }) => values?.['user_answer'])?.values?.['user_answer'] ?? '';
  const isRight = material.toLowerCase().includes(answer.toLowerCase());
  const asked = messages.filter(({ role }) => role === 'assistant');
  if (template.includes('review_score')) return isRight ? '[8]' : '[3]';
  if (template.includes('review_empty_answer'))
    return texts.example + (cards.find(([, question]) => question === asked.at(-1)?.content)?.[2] ?? '');
  if (template.includes('review')) return isRight ? texts.right : texts.wrong;
  return texts.label + cards[asked.length % cards.length]?.[1];
}

function answer(messages: readonly Message[], language: unknown): string {
  const { content = '', template = '' } = messages.at(-1) ?? { role: '' };
  if (template.startsWith('exam_')) return examine(messages, template);
  if (template === 'topics_suggestions') return language === 'de' ? TOPICS.de : TOPICS.en;
  return `You asked: ${content}`;
}

export const routes: Route[] = [
  {
    method: 'POST',
    path: 'ai/chat/generic/',
    answer: ({ account, body }): Json => {
      const messages = readBody(body, ['messages', 'feature'])['messages'] as Message[];
      return { choices: [{ message: { role: 'assistant', content: answer(messages, account.user['language']) } }] };
    },
  },
];
