/*
 * Composes chat answers from fixed texts and from the request itself. The POST route hands the
 * whole list of messages to `answer`, which goes by the template of the last one and leaves exam
 * templates to `examine`. No state is kept between requests: how far an exam has come is read from
 * the messages sent along each time. The two GET routes build explanations and lists of topics in
 * the language of the account.
 */
import { ClientMistake, readBody, type ApiRequest, type Json, type Route } from '../api.ts';

/**
 * Only `role` is required. The readers below put an empty string in place of whatever else is
 * absent.
 */
interface Message {
  readonly role: string;
  readonly content?: string;
  readonly template?: string;
  readonly values?: Readonly<Record<string, string | undefined>>;
}

/**
 * Each list is JSON written as a string, because it is sent as the `content` of a message, which
 * is text.
 */
const TOPICS = {
  de: '["Grundbegriffe", "Wichtige Formeln", "Geschichte des Fachs", "Methoden", "Typische Fehler", "Anwendungen"]',
  en: '["Basic terms", "Key formulas", "History of the field", "Methods", "Common mistakes", "Applications"]',
};

/**
 * The keys have to match the endings that `examine` takes from template names; a further language
 * also needs its ending in the pattern there. The question follows `label` directly, so the space
 * at its end matters.
 */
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
  // `exam_review_de` gives German. A name without one of the three endings gives English.
  const texts = EXAM[(/_(de|fr|es)$/.exec(template)?.[1] ?? 'en') as keyof typeof EXAM];
  // The cards come from the first message that carries any, while the answer further down comes
  // from the last one that has any. The client therefore has to send the early messages again with
  // each request.
  const material = messages.find(({ values }) => values?.['flashcard_content'])?.values?.['flashcard_content'] ?? '';
  // `Q: 2 + 2; A: 4` becomes the question `2 + 2` and the answer `4`. A line of another form
  // counts as a question with an empty answer. Splitting gives at least one line even for empty
  // material, so `cards` is never empty and the remainder taken at the end is always a number.
  const cards = material.split('\n').map((line) => /^Q: (.*); A: (.*)$/s.exec(line) ?? ['', line, '']);
  const answer = messages.findLast(({ values }) => values?.['user_answer'])?.values?.['user_answer'] ?? '';
  // The answer has to occur word for word in the material, in questions or answers, though case is
  // ignored. With `Q: Capital of France; A: Paris`, `paris` is right and `It is Paris` is wrong.
  // An empty answer is contained in any text.
  const isRight = material.toLowerCase().includes(answer.toLowerCase());
  const asked = messages.filter(({ role }) => role === 'assistant');
  // The order of these tests matters: the last one looks for `review`, which the two longer names
  // contain as well.
  if (template.includes('review_score')) return isRight ? '[8]' : '[3]';
  if (template.includes('review_empty_answer'))
    return texts.example + (cards.find(([, question]) => question === asked.at(-1)?.content)?.[2] ?? '');
  if (template.includes('review')) return isRight ? texts.right : texts.wrong;
  // The number of assistant messages so far picks the next card and starts over after the last.
  // With three cards and four such messages, 4 % 3 = 1 asks the second card.
  return texts.label + cards[asked.length % cards.length]?.[1];
}

function answer(messages: readonly Message[], language: unknown): string {
  // An empty list falls back to an object without content or template, so the answer is then `You
  // asked: ` with nothing after it.
  const { content = '', template = '' } = messages.at(-1) ?? { role: '' };
  if (template.startsWith('exam_')) return examine(messages, template);
  if (template === 'topics_suggestions') return language === 'de' ? TOPICS.de : TOPICS.en;
  return `You asked: ${content}`;
}

/**
 * Both languages need the same keys, since `explain` takes a missing heading as a sign that the
 * style does not exist.
 */
const STYLES = {
  en: {
    simplify: 'In short',
    elaborate: 'Step by step',
    explain_with_example: 'An example',
    explain_with_poem: 'A poem',
    fantasy_story_style: 'Once upon a time',
    video_game_style: 'Level 1',
    humor_style: 'Not quite seriously',
  },
  de: {
    simplify: 'Kurz gesagt',
    elaborate: 'Schritt für Schritt',
    explain_with_example: 'Ein Beispiel',
    explain_with_poem: 'Ein Gedicht',
    fantasy_story_style: 'Es war einmal',
    video_game_style: 'Level 1',
    humor_style: 'Nicht ganz ernst',
  },
};

/** It explains how to get behind anything, which is never wrong. */
const EXPLANATION = {
  en: (text: string) => `“${text}” is easier to understand in three steps.

First, say in one sentence what it means. If you get stuck, look at your notes: the definition is usually at the start of the chapter.

Then find an example of your own. What you have thought of yourself stays with you much longer than what you have only read.

Finally, ask what it is connected with. What comes before it, what follows from it, and what would be different without it? Once you can answer that, you can also explain “${text}” to somebody else, and that is the best test there is.`,
  de: (text: string) => `„${text}“ verstehst du am leichtesten in drei Schritten.

Sag zuerst in einem Satz, was es bedeutet. Wenn du nicht weiterkommst, hilft ein Blick in deine Notizen: Die Definition steht meist am Anfang des Kapitels.

Such dir dann ein eigenes Beispiel. Was du dir selbst ausgedacht hast, bleibt viel länger im Kopf als das, was du nur gelesen hast.

Frag dich zum Schluss, womit es zusammenhängt. Was kommt davor, was folgt daraus, und was wäre ohne es anders? Wenn du das weißt, kannst du „${text}“ auch anderen erklären, und das ist die beste Probe.`,
};

const RECOMMENDED = {
  en: ['working memory', 'null hypothesis', 'action potential', 'essay structure'],
  de: ['Photosynthese', 'Kurvendiskussion', 'Weimarer Republik', 'Gedichtanalyse'],
};
const RELATED = {
  en: (text: string) => [`${text} examples`, `history of ${text}`, `${text} in everyday life`, `criticism of ${text}`],
  de: (text: string) => [`${text}: Beispiele`, `${text}: Geschichte`, `${text} im Alltag`, `${text}: Kritik`],
};

/**
 * Every language but `de` gets English, so the tables used with it need just these two keys.
 */
const languageOf = ({ account }: ApiRequest) => (account.user['language'] === 'de' ? 'de' : 'en');

function explain(request: ApiRequest): Json {
  const { query } = request;
  const search = query.get('search');
  // Only a missing parameter is refused here; an empty one is not `null` and passes.
  if (search === null) throw new ClientMistake(400, 'An explanation needs "search"');
  const language = languageOf(request);
  const style = query.get('template');
  // Without a template, or with an empty one, the heading stays falsy and the plain explanation is
  // sent. `simplify` puts `In short: ` before the English text.
  const heading = style && STYLES[language][style as keyof typeof STYLES.en];
  if (style && !heading) throw new ClientMistake(400, `There is no style "${style}"`);
  const text = EXPLANATION[language](search);
  return { ai_response: heading ? `${heading}: ${text}` : text, error: null };
}

function findTopics(request: ApiRequest): Json {
  const { query } = request;
  const search = query.get('search');
  // The client has to name the template that fits its search, so a filled search with the name for
  // an empty one is refused, and so is a request that names none.
  const template = search ? 'related_topics' : 'related_topics_with_empty_search';
  if (query.get('template') !== template) throw new ClientMistake(400, `These topics need the template "${template}"`);
  const language = languageOf(request);
  return { results: search ? RELATED[language](search) : RECOMMENDED[language], error: null };
}

export const routes: Route[] = [
  { method: 'GET', path: 'ai/chat/search-term-explanation/', answer: explain },
  { method: 'GET', path: 'ai/chat/related-topics/', answer: findTopics },
  {
    method: 'POST',
    path: 'ai/chat/generic/',
    answer: ({ account, body }): Json => {
      const messages = readBody(body, ['messages', 'feature'])['messages'] as Message[];
      // When this message comes back in a later request, its role makes `examine` count it as a
      // question already asked.
      return { choices: [{ message: { role: 'assistant', content: answer(messages, account.user['language']) } }] };
    },
  },
];
