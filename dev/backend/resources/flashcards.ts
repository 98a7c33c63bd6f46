import { readBody, readIds, type ApiRequest, type Json, type Route } from '../api.ts';
import { cardsIn, flashcards, placesOf, studysets } from '../library.ts';
import { FeedbackState, newFlashcard, type Flashcard } from '../records.ts';
import { findImages } from './images.ts';

const PATH = 'studysets/:studysetId/flashcards/';
const NO_TAGS = -1;
/** The flag that shows a rating. */
const SHOWN = { '0': 's_bad', '1': 's_medium', '2': 's_good', '3': 's_trash', '-1': 's_unseen' } as const;
const TEXTS = [
  'question_html',
  'answer_html',
  'shared',
  'flashcard_image_ids',
  'tags',
  'solution_html',
  'hint_html',
] as const;

const plainText = (card: Flashcard): string =>
  [...card.question_html, ...card.answer_html]
    .map(({ text }) => text.replace(/<[^>]*>/g, '').replaceAll('&lt;', '<'))
    .join(' ');

/** The light record on which the client orders and filters. */
export const toSkeletonJson = (card: Flashcard): Json => ({
  id: card.id,
  creator: card.creator,
  creator_university: '',
  creation_date: card.creation_date,
  priority: card['priority'],
  weighted_avg_state: 1,
  last_flashcard_ratings_counter: 0,
  rating: 0,
  state: card.state,
  tag_ids: card.tags,
  community_applied_tag_ids: card['community_applied_tag_ids'],
  studysets: card.studysets,
  answer_question_text: plainText(card),
});

/** Spaced repetition asks without the flags for ratings. */
function filterCards({ account, params, query }: ApiRequest): Flashcard[] {
  const { id } = studysets.find(account, params['studysetId']);
  const search = (query.get('search') ?? '').toLowerCase();
  const tagIds = readIds(query, 'tag_ids');
  return cardsIn(account, id).filter((card) => {
    const flag = SHOWN[String(card.state) as keyof typeof SHOWN];
    const ids = card.tags.length ? card.tags : [NO_TAGS];
    return (
      (!query.has('s_bad') || query.get(flag) === 'true') &&
      (query.get('all') !== 'false' || card.creator === account.id) &&
      (!tagIds.length || ids.some((tag) => tagIds.includes(tag))) &&
      (query.get('mcs_only') !== 'true' || card.answer_html.length > 1) &&
      plainText(card).toLowerCase().includes(search)
    );
  });
}

function getPage(request: ApiRequest) {
  const { query, baseUrl, params } = request;
  const cards = filterCards(request);
  if (query.get('order') === 'anti-chronological') cards.reverse();
  // What is known least comes first
  if (query.get('order') === 'smart') cards.sort((a, b) => a.state - b.state);
  const start = Number(query.get('cursor') ?? 0);
  const end = start + Number(query.get('quantity') ?? 10);
  const next = new URL(`studysets/${params['studysetId']}/flashcards/?cursor=${end}`, baseUrl);
  return {
    results: cards.slice(start, end),
    count: cards.length,
    next: end < cards.length ? next.href : null,
  };
}

function create({ account, params, body }: ApiRequest): Json {
  const { flashcard_image_ids: imageIds, ...texts } = readBody(body, TEXTS, ['ai_generated']);
  const studysetIds = placesOf(studysets.find(account, params['studysetId']));
  const card = flashcards.add(account, newFlashcard(account, { ...texts, studysets: studysetIds }));
  return Object.assign(card, { flashcard_images: findImages(imageIds as number[], card) });
}

function update({ account, params, body }: ApiRequest): Json {
  const card = flashcards.find(account, params['flashcardId']);
  if ('state' in body) {
    const { state } = readBody(body, ['state']);
    for (const id of card.studysets) studysets.find(account, id).flashcard_ratings_counter++;
    return Object.assign(card, { state });
  }
  if (Object.keys(body).length === 1) return Object.assign(card, readBody(body, ['tags']));
  const { flashcard_image_ids: imageIds, ...texts } = readBody(body, TEXTS);
  return Object.assign(card, texts, { flashcard_images: findImages(imageIds as number[], card) });
}

function copyInto({ account, params, body }: ApiRequest, changes: Json): Json[] {
  const places = placesOf(studysets.find(account, params['studysetId']));
  const ids = readBody(body, ['flashcard_ids']).flashcard_ids as number[];
  return ids.map((id) => {
    const card = flashcards.find(account, id);
    return flashcards.add(account, { ...card, original_studyset_id: card.studysets[0], ...changes, studysets: places });
  });
}

function bulkUpdate({ account, params, body }: ApiRequest): void {
  const isMove = 'destination_studyset_id' in body;
  const values = readBody(body, ['flashcard_ids', isMove ? 'destination_studyset_id' : 'shared']);
  const changes = isMove
    ? { studysets: placesOf(studysets.find(account, Number(values.destination_studyset_id))) }
    : { shared: values.shared };
  for (const card of cardsIn(account, Number(params['studysetId'])))
    if ((values.flashcard_ids as number[]).includes(card.id)) Object.assign(card, changes);
}

export const routes: Route[] = [
  { method: 'GET', path: PATH, answer: getPage },
  { method: 'GET', path: PATH, version: '2.1', answer: getPage },
  { method: 'POST', path: PATH, answer: create },
  {
    method: 'POST',
    path: `${PATH}by-ids/`,
    answer: ({ account, body }) => {
      const ids = readBody(body, ['ids']).ids as number[];
      const cards = flashcards.of(account);
      return ids.flatMap((id) => cards.filter((card) => card.id === id));
    },
  },
  { method: 'PATCH', path: `${PATH}:flashcardId/`, answer: update },
  {
    method: 'DELETE',
    path: `${PATH}:flashcardId/`,
    answer: ({ account, body }) =>
      flashcards.remove(account, [flashcards.find(account, Number(readBody(body, ['id']).id)).id]),
  },
  {
    method: 'POST',
    path: `${PATH}add-by-reference/`,
    answer: (request) => copyInto(request, { is_reference: true, state: FeedbackState.UNRATED, tags: [] }),
  },
  {
    method: 'POST',
    path: `${PATH}add-by-copy/`,
    answer: (request) => {
      const copies = copyInto(request, {
        is_reference: false,
        creator: request.account.id,
        original_studyset_id: null,
      });
      flashcards.remove(request.account, request.body['flashcard_ids'] as number[]);
      return copies;
    },
  },
  {
    method: 'GET',
    path: `${PATH}bulk/`,
    answer: (request) =>
      filterCards(request).map(({ id, studysets: studysetIds, state, creator, tags, community_applied_tag_ids }) => ({
        id,
        studysets: studysetIds,
        state,
        creator_id: creator,
        tag_ids: tags,
        community_applied_tag_ids,
      })),
  },
  { method: 'PATCH', path: `${PATH}bulk/`, answer: bulkUpdate },
  {
    method: 'DELETE',
    path: `${PATH}bulk/`,
    answer: ({ account, body }) =>
      flashcards.remove(account, readBody(body, ['flashcard_ids']).flashcard_ids as number[]),
  },
  {
    method: 'GET',
    path: 'studysets/:studysetId/flashcard-skeletons/',
    answer: ({ account, params }) =>
      cardsIn(account, studysets.find(account, params['studysetId']).id).map(toSkeletonJson),
  },
];
