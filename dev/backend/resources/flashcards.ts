/*
 * Lists, creates, rates, edits and deletes the cards of a studyset. A list is filtered, sorted,
 * prepared by `askAs` and cut to a page before it becomes JSON. Changes to a card all arrive at
 * `update`, which tells by the body what is meant, and answers of spaced repetition go on from
 * there to `answerCard`. Deletion of one card or many ends in `deleteCards`. Routes that change
 * what a studyset contains ask for an own one, while reading and rating do not.
 */
import { ClientMistake, readBody, type ApiRequest, type Json, type Route } from '../api.ts';
import { askAs, filterCards, plainText, sortCards } from '../card-selection.ts';
import { noteChange } from '../changes.ts';
import {
  cardsIn,
  findOwnStudyset,
  flashcards,
  moveCards,
  placesOf,
  rateCard,
  rootIdOf,
  studysets,
  toFlashcardsJson,
} from '../library.ts';
import { daysFromNow, newFlashcard, type Flashcard, type Studyset } from '../records.ts';
import { answerCard, isAnswer } from '../repetition.ts';
import { findImages } from './images.ts';

const PATH = 'studysets/:studysetId/flashcards/';
/**
 * The editor's full set of fields, read alike when a card is created and when it is edited.
 */
const TEXTS = [
  'question_html',
  'answer_html',
  'shared',
  'flashcard_image_ids',
  'tags',
  'solution_html',
  'hint_html',
] as const;
/** The light record on which the client orders and filters. */
export const toSkeletonJson = (card: Flashcard): Json => ({
  id: card.id,
  creator: card.creator,
  creator_university: '',
  creation_date: card.creation_date,
  priority: card['priority'],
  weighted_avg_state: card.weighted_avg_state,
  last_flashcard_ratings_counter: card.last_flashcard_ratings_counter,
  rating: 0,
  state: card.state,
  tag_ids: card.tags,
  community_applied_tag_ids: card.community_applied_tag_ids,
  studysets: card.studysets,
  answer_question_text: plainText(card),
});

/**
 * `toFlashcardsJson` works on lists, so a single card is wrapped and unwrapped here.
 */
const toJson = (request: ApiRequest, card: Flashcard, place: Studyset) => toFlashcardsJson(request, [card], place)[0];

function getPage(request: ApiRequest) {
  const { account, query, baseUrl, params } = request;
  // Filtering and sorting come before the cut, because the cursor is a position in the finished
  // list and not the id of a card.
  const cards = askAs(sortCards(filterCards(request), query.get('order')), query);
  const start = Number(query.get('cursor') ?? 0);
  // With 25 cards and a quantity of 10, cursor 10 gives cards 10 to 19 and a next cursor of 20.
  // That last page ends at 30, which is past the count, so `next` is `null`.
  const end = start + Number(query.get('quantity') ?? 10);
  const next = new URL(`studysets/${params['studysetId']}/flashcards/?cursor=${end}`, baseUrl);
  const page = cards.slice(start, end);
  const results = toFlashcardsJson(
    request,
    page.map(([card]) => card),
    studysets.find(account, params['studysetId']),
  );
  // What `askAs` adds to a card is laid over its JSON by position, so the results have to stand in
  // the same order as `page`.
  return {
    results: results.map((card, i) => ({ ...card, ...page[i]?.[1] })),
    count: cards.length,
    next: end < cards.length ? next.href : null,
  };
}

/** What the editor sends, as a card keeps it. */
function toValues({ account }: ApiRequest, { flashcard_image_ids: ids, ...texts }: Json, images: readonly Json[] = []) {
  // The editor sends only the ids of images, while a card keeps the images themselves. An edit
  // also hands over those the card already has; for a new card that list is empty.
  return { ...texts, flashcard_images: findImages(account, ids as number[], images) };
}

function create(request: ApiRequest) {
  const { account, params, body } = request;
  const studyset = findOwnStudyset(account, params['studysetId']);
  const values = toValues(request, readBody(body, TEXTS, ['ai_generated']));
  const places = { studysets: placesOf(studyset), original_studyset_id: rootIdOf(studyset) };
  // The places come after the editor's values and win over them.
  const card = noteChange(flashcards.add(account, newFlashcard(account, { ...values, ...places })));
  // The card's id is read from the card that `add` returns, so its images can be tied to it only
  // in this second step.
  card.flashcard_images = card.flashcard_images.map((image) => ({ ...image, flashcardinfo: card.id }));
  // Only cards written here are counted; copying cards in flashcard-collections.ts leaves the
  // number alone.
  account.user['created_flashcard_count'] = Number(account.user['created_flashcard_count']) + 1;
  return toJson(request, card, studyset);
}

function update(request: ApiRequest) {
  const { account, params, body } = request;
  // The studyset need not be an own one, since cards can be rated anywhere. The branches that
  // change tags or texts make their own checks.
  const studyset = studysets.find(account, params['studysetId']);
  const card = flashcards.find(account, params['flashcardId']);
  // This has to be asked before `state`, because an answer of spaced repetition carries both
  // fields and would otherwise count as a rating in practice.
  if ('first_learned' in body) {
    const { state, time_to_answer: time, first_learned } = readBody(body, ['state', 'time_to_answer', 'first_learned']);
    // Accepts 4 to 7, also as text such as `"6"`.
    if (!isAnswer(state)) throw new ClientMistake(400, `${state} is no answer of spaced repetition`);
    // The time is split into hours, minutes and seconds, so `0:01:30` is stored as 90. Missing
    // parts at the end count as 0.
    const [hours = 0, minutes = 0, seconds = 0] = String(time).split(':').map(Number);
    noteChange(card, answerCard(card, state, Boolean(first_learned)));
    card['time_to_answer'] = hours * 3600 + minutes * 60 + seconds;
    // A card can stand in several studysets, and one answer marks each of them as just used. This
    // also moves them to the front in `lastUsed` of feed.ts.
    for (const place of studysets.of(account))
      if (card.studysets.includes(place.id)) place['last_repetition_session'] = place.last_used = daysFromNow(0);
  } else if ('state' in body) {
    rateCard(account, card, Number(readBody(body, ['state']).state));
  } else if (Object.keys(body).length === 1) {
    // A body with a single field changes tags. For this the studyset has to be the account's own,
    // but the card may be somebody else's.
    findOwnStudyset(account, studyset.id);
    noteChange(card, readBody(body, ['tags']));
  } else {
    if (card.creator !== account.id) throw new ClientMistake(403, `Somebody else wrote card ${card.id}`);
    // Read before the change, because `noteChange` is given a new list of images for the card.
    const images = card.flashcard_images;
    const values = toValues(request, readBody(body, TEXTS), images);
    noteChange(card, values);
    // Images that were added in this edit do not name the card yet, so the whole list is tied to
    // it again.
    card.flashcard_images = card.flashcard_images.map((image) => ({ ...image, flashcardinfo: card.id }));
  }
  return toJson(request, card, studyset);
}

/** One deletes own cards, and takes out what is only linked. */
export function deleteCards(request: ApiRequest, ids: readonly number[]): void {
  const studyset = findOwnStudyset(request.account, request.params['studysetId']);
  // Ids that do not stand in this studyset are passed over.
  const cards = cardsIn(request.account, studyset.id).filter(({ id }) => ids.includes(id));
  // What counts is where a card by somebody else comes from. If the root of this studyset is 5,
  // such a card with origin 5 refuses the whole request, while one with origin 9 is only linked
  // here and may be taken out.
  const foreign = cards.find(
    ({ creator, original_studyset_id: origin }) => creator !== request.account.id && origin === rootIdOf(studyset),
  );
  if (foreign) throw new ClientMistake(403, `Somebody else wrote card ${foreign.id}`);
  moveCards(request.account, cards, studyset);
}

export const routes: Route[] = [
  { method: 'GET', path: PATH, answer: getPage },
  { method: 'GET', path: PATH, version: '2.1', answer: getPage },
  { method: 'POST', path: PATH, answer: create },
  {
    method: 'POST',
    path: `${PATH}by-ids/`,
    answer: (request) => {
      const { account, params, body } = request;
      const cards = new Map(flashcards.of(account).map((card) => [card.id, card]));
      // Keeps the order of the ids asked for. An unknown id turns into an empty list, which
      // `flatMap` drops, so it is missing from the result and causes no error.
      const found = (readBody(body, ['ids']).ids as number[]).flatMap((id) => cards.get(id) ?? []);
      return toFlashcardsJson(request, found, studysets.find(account, params['studysetId']));
    },
  },
  { method: 'PATCH', path: `${PATH}:flashcardId/`, answer: update },
  {
    method: 'DELETE',
    path: `${PATH}:flashcardId/`,
    answer: (request) => {
      const { id } = flashcards.find(request.account, request.params['flashcardId']);
      // The path gives the id as text, so the body is compared with the id of the card that was
      // found. The comparison is strict: the body has to send a number.
      if (readBody(request.body, ['id']).id !== id) throw new ClientMistake(400, 'Path and body name different cards');
      deleteCards(request, [id]);
    },
  },
  {
    method: 'GET',
    path: 'studysets/:studysetId/flashcard-skeletons/',
    // Sends all cards of the studyset at once, without pages, since the client orders and filters
    // them itself.
    answer: ({ account, params }) =>
      cardsIn(account, studysets.find(account, params['studysetId']).id).map(toSkeletonJson),
  },
];
