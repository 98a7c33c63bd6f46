// Many cards at once: link, copy, share, move and delete them.
import { ClientMistake, readBody, type ApiRequest, type Json, type Route } from '../api.ts';
import { filterCards } from '../card-selection.ts';
import { noteChange } from '../changes.ts';
import {
  cardsIn,
  findOwnStudyset,
  flashcards,
  linkCard,
  moveCards,
  placesOf,
  rootIdOf,
  toFlashcardsJson,
} from '../library.ts';
import type { Flashcard } from '../records.ts';
import { deleteCards } from './flashcards.ts';

const PATH = 'studysets/:studysetId/flashcards/';

/**
 * Looks up each id by itself, so the cards keep the order of the request, and an id named twice
 * gives its card twice.
 */
function findCards({ account, body, query }: ApiRequest): Flashcard[] {
  if (!query.has('recaptcha_action')) throw new ClientMistake(400, 'The query lacks recaptcha_action');
  return (readBody(body, ['flashcard_ids']).flashcard_ids as number[]).map((id) => flashcards.find(account, id));
}

function link(request: ApiRequest): Json[] {
  const studyset = findOwnStudyset(request.account, request.params['studysetId']);
  const cards = findCards(request);
  // By now the studyset and all cards have been looked up, so an error in a lookup leaves no card
  // linked.
  for (const card of cards) linkCard(card, studyset);
  return toFlashcardsJson(request, cards, studyset);
}

/** The copies take the place of the cards that were linked here. */
function copy(request: ApiRequest): Json[] {
  const { account, params } = request;
  const studyset = findOwnStudyset(account, params['studysetId']);
  const cards = findCards(request);
  const copies = cards.map((card) => {
    // These values are spread over those of the card. The copy thus belongs to the account and has
    // its origin in this studyset, whoever wrote the card.
    const own = { creator: account.id, original_studyset_id: rootIdOf(studyset), studysets: placesOf(studyset) };
    return noteChange(flashcards.add(account, { ...card, ...own }));
  });
  // Has to wait until the copies are made from the cards. No destination is given, as in
  // `deleteCards`, so the cards only leave this studyset.
  moveCards(account, cards, studyset);
  return toFlashcardsJson(request, copies, studyset);
}

function update({ account, params, body }: ApiRequest): void {
  const source = findOwnStudyset(account, params['studysetId']);
  // One route does two things: a body with a destination moves the cards, and any other sets
  // `shared`.
  const isMove = 'destination_studyset_id' in body;
  const values = readBody(body, ['flashcard_ids', isMove ? 'destination_studyset_id' : 'shared']);
  const ids = values.flashcard_ids as number[];
  // Ids of cards outside the source studyset are passed over without an error.
  const cards = cardsIn(account, source.id).filter(({ id }) => ids.includes(id));
  const foreign = cards.find(({ creator }) => creator !== account.id);
  // All cards are checked before the first is changed, so a single card by somebody else refuses
  // the whole request.
  if (foreign) throw new ClientMistake(403, `Somebody else wrote card ${foreign.id}`);
  if (!isMove) return cards.forEach((card) => noteChange(card, { shared: values.shared }));
  // The destination has to be an own studyset as well, and it is looked up before any card moves.
  moveCards(account, cards, source, findOwnStudyset(account, Number(values.destination_studyset_id)));
}

export const routes: Route[] = [
  { method: 'POST', path: `${PATH}add-by-reference/`, answer: link },
  { method: 'POST', path: `${PATH}add-by-copy/`, answer: copy },
  {
    method: 'GET',
    path: `${PATH}bulk/`,
    // Gives every card that passes the filters, without pages, and renames `creator` and `tags`
    // for the client.
    answer: (request) =>
      filterCards(request).map(({ id, studysets, state, creator, tags, community_applied_tag_ids }) => ({
        id,
        studysets,
        state,
        creator_id: creator,
        tag_ids: tags,
        community_applied_tag_ids,
      })),
  },
  { method: 'PATCH', path: `${PATH}bulk/`, answer: update },
  {
    method: 'DELETE',
    path: `${PATH}bulk/`,
    answer: (request) => deleteCards(request, readBody(request.body, ['flashcard_ids']).flashcard_ids as number[]),
  },
];
