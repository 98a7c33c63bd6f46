/*
 * Answers a request for generated flashcards with a task at once and delivers the cards later
 * through a notification. The bulk-generate routes reduce their bodies to a Wanted and hand it to
 * generate, which sets two timers: one reports the start, the other creates the cards and sends
 * them as the payload. The cards come from a fixed list of templates, so the request only fills in
 * the subject of the questions. The test route sends the same kind of notification without cards
 * and draws its task id from the same counter.
 */
import { readBody, type ApiRequest, type Json, type Route } from '../api.ts';
import { noteChange } from '../changes.ts';
import { findOwnStudyset, flashcards, placesOf, rootIdOf, slidesets, tags, toFlashcardsJson } from '../library.ts';
import { SharedState, newFlashcard, type Studyset } from '../records.ts';

const DEFAULT_AMOUNT = 5;

/** They fit whatever the cards shall be about. */
const CARDS = [
  ['What does “X” mean?', 'What your notes say about it, in one sentence.'],
  ['Name an example of “X”.', 'Any example from the lesson counts.'],
  ['Why does “X” matter?', 'Because what follows builds on it.'],
  ['What is “X” often confused with?', 'With its opposite.'],
  ['How would you explain “X” to a friend?', 'In simple words, and with a picture.'],
] as const;

/**
 * For a document, amount and hasTag stay unset, which leads to five cards and no tag.
 */
interface Wanted {
  readonly kind: 'topic' | 'text' | 'document';
  readonly about: string;
  readonly amount?: number;
  readonly hasTag?: boolean;
}

function createCards({ account, body }: ApiRequest, studyset: Studyset, { about, amount, hasTag }: Wanted) {
  const rootId = rootIdOf(studyset);
  const tag = { id: 0, studysetId: rootId, name: about, colour: 1, creator: account.id };
  // The tag is added once and before the cards, because each of them refers to the id of the
  // returned row, not to the 0 passed in.
  const tagIds = hasTag ? [tags.add(account, tag).id] : [];
  const toEntries = (text: string) => [{ text: text.replace('X', about), is_correct: true }];
  return Array.from({ length: amount ?? DEFAULT_AMOUNT }, (_, i) => {
    // The templates repeat when more cards are wanted than there are: with an amount of 7, cards 5
    // and 6 use templates 0 and 1 again.
    const [question, answer] = CARDS[i % CARDS.length] as (typeof CARDS)[number];
    const values: Json = {
      question_html: toEntries(question),
      answer_html: toEntries(answer),
      shared: SharedState.PUBLIC,
      studysets: placesOf(studyset),
      original_studyset_id: rootId,
      tags: tagIds,
      ai_generated: body['feature'],
    };
    return noteChange(flashcards.add(account, newFlashcard(account, values)));
  });
}

let lastTask = 0;

/** The cards follow a moment later, and the socket tells when they are there. */
function generate(request: ApiRequest, wanted: Wanted): Json {
  // This lookup runs before a task is numbered or a timer set, so if it throws, the request itself
  // fails and no task is announced.
  const studyset = findOwnStudyset(request.account, request.params['studysetId']);
  const task = { id: ++lastTask, type: `generate_flashcards_${wanted.kind}`, studyset_id: studyset.id };
  const tell = (status: string, payload: Json[] | null) =>
    request.notify('task', { ...task, status, payload, error: null });
  // Both timers are unref'd so that a pending task does not keep the process running.
  setTimeout(() => tell('started', null), 200).unref();
  setTimeout(() => {
    const cards = createCards(request, studyset, wanted);
    tell('ready', toFlashcardsJson(request, cards, studyset));
  }, 1500).unref();
  return task;
}

/** Does nothing, for as many seconds as the query says. */
function runTest({ query, notify }: ApiRequest): Json {
  const task = { id: ++lastTask, type: 'test', studyset_id: null };
  const status = query.get('success') === 'false' ? 'failed' : 'ready';
  const tell = () => notify('task', { ...task, status, payload: null, error: status === 'failed' ? 'Test' : null });
  // A duration of 3 notifies after 3000 ms; without one, Number(null) is 0 and the notification
  // comes almost at once.
  setTimeout(tell, Number(query.get('duration')) * 1000).unref();
  return task;
}

export const routes: Route[] = [
  { method: 'GET', path: 'test-async-task/', answer: runTest },
  {
    method: 'POST',
    path: 'studysets/:studysetId/flashcards/bulk-generate/',
    version: '2.1',
    answer: (request) => {
      const optional = ['topic', 'text', 'flashcardAmount', 'flashcard_amount', 'createTag'] as const;
      const {
        topic,
        text,
        flashcard_amount: amount,
        create_tag,
      } = readBody(request.body, ['feature', 'create_tag'], optional);
      return generate(request, {
        kind: topic ? 'topic' : 'text',
        about: String(topic ?? text).slice(0, 40),
        amount: amount as number | undefined,
        hasTag: Boolean(create_tag),
      });
    },
  },
  {
    method: 'POST',
    path: 'studysets/:studysetId/slidesets/:slidesetId/flashcards/bulk-generate/',
    version: '2.1',
    answer: (request) => {
      readBody(request.body, ['feature', 'pages']);
      const { name } = slidesets.find(request.account, request.params['slidesetId']);
      return generate(request, { kind: 'document', about: String(name) });
    },
  },
];
