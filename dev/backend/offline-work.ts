// What a phone did without a connection, and sends when it is back. Its new rows come with negative ids.
import type { Account } from './accounts.ts';
import { readBody, without, type Json } from './api.ts';
import { noteChange } from './changes.ts';
import { addStudyTime } from './study-time.ts';
import {
  cardsIn,
  deleteStudyset,
  flashcards,
  moveCards,
  placesOf,
  rateCard,
  rootIdOf,
  studysets,
  tags,
} from './library.ts';
import { newFlashcard, newStudyset, type Flashcard, type Studyset } from './records.ts';

/** Whatever was done at one time. */
interface Action extends Json {
  /**
   * Part of the key by which once recognises a repeated action, and the order in which the later
   * actions are carried out.
   */
  readonly timestamp: number;
}
/**
 * One shape for all kinds of card actions, of which each kind uses a part: a tagging reads only
 * the tags, a rating only the new state.
 */
interface CardAction extends Action {
  readonly flashcard_id: number;
  readonly question_html: string;
  readonly answer_entries: Flashcard['answer_html'];
  readonly shared: number;
  readonly tag_ids: readonly number[];
  readonly new_state: number;
}

/**
 * The same shape serves a studyset and, nested within it, each of its subtopics.
 */
export interface OfflineActions {
  readonly studyset: { readonly edited?: Partial<Action>; readonly deleted?: true };
  readonly flashcards: Readonly<
    Record<'created' | 'updated_state' | 'tagged' | 'edited' | 'deleted', readonly CardAction[]>
  >;
  readonly tags: { readonly created: readonly (Action & { tag_id: number; name: string; colour: number })[] };
  readonly timeslots: { readonly created: readonly (Action & { start_time: string; end_time: string })[] };
  /** Only a studyset that lies in no other one has them. */
  readonly subtopics?: { readonly created: readonly NewSubtopic[]; readonly edited: readonly EditedSubtopic[] };
}
interface NewSubtopic extends Action {
  readonly subtopic_id: number;
  readonly name: string;
  readonly offline_actions: OfflineActions;
}
export interface EditedSubtopic {
  readonly subtopic_id: number;
  readonly existing_flashcard_ids: readonly number[];
  readonly offline_actions: OfflineActions;
}

/**
 * Results hang on the account object in memory and go when that object does.
 */
const finished = new WeakMap<Account, Map<string, number>>();

/**
 * A phone that got no answer sends everything again. What it did at one time is done only once, and gives the same id
 * as before.
 */
function once(account: Account, { timestamp }: Partial<Action>, what: string, run: () => number | void): number {
  const results = finished.get(account) ?? new Map<string, number>();
  finished.set(account, results);
  // The kind and id in the text keep apart actions of the same moment; card -2 and tag -2 at 5000
  // give two keys. Two actions with the same key would count as one.
  const key = `${what} ${timestamp}`;
  // An action that returns nothing is stored as 0, which ?? accepts as a result, so it does not
  // run again. When run throws, nothing is stored and the next attempt starts afresh.
  const id = results.get(key) ?? (run() || 0);
  results.set(key, id);
  return id;
}

/**
 * The negative id serves only to recognise the creation when it is sent again; the studyset gets
 * its real id from the table.
 */
export function createStudysetOffline(account: Account, offlineId: number, values: Action): number {
  return once(account, values, `studyset ${offlineId}`, () => {
    const { maintopic_id: subject = null, exam_date = null, name, shared, colorId } = values;
    const studyset = newStudyset(account, { subject, exam_date, name, shared, colorId });
    return noteChange(studysets.add(account, studyset)).id;
  });
}

/** Gives back which id each subtopic had on the phone. */
export function applyOfflineActions(account: Account, root: Studyset, actions: OfflineActions): Map<number, number> {
  const { created = [], edited = [] } = actions.subtopics ?? {};
  const offlineIds = new Map<number, number>();
  // The root comes first, then its new and its edited subtopics. The loops below all walk this
  // list.
  const places: [Studyset, OfflineActions][] = [[root, actions]];
  const enter = (id: number, own: OfflineActions) => {
    // A subtopic that no longer exists is passed over together with its actions. This can also
    // meet a new one: when its creation is repeated, once gives the old id even if the row has
    // been deleted since.
    const studyset = studysets.of(account).find((candidate) => candidate.id === id);
    if (studyset) places.push([studyset, own]);
  };
  for (const subtopic of created) {
    const { colorId, language, subject } = root;
    const values = { name: subtopic.name, parent_studyset_id: root.id, colorId, language, subject };
    const id = once(account, subtopic, `subtopic ${subtopic.subtopic_id}`, () => {
      return noteChange(studysets.add(account, newStudyset(account, values))).id;
    });
    // From the server's id to the phone's, the opposite direction to tagIds and cardIds.
    offlineIds.set(id, subtopic.subtopic_id);
    enter(id, subtopic.offline_actions);
  }
  for (const subtopic of edited) enter(subtopic.subtopic_id, subtopic.offline_actions);

  // New tags come before the cards that carry them, and new cards before what else was done to them
  const tagIds = new Map<number, number>();
  // Tags of all places are created before any card, as they belong to the root and a card in one
  // subtopic may carry a tag that was sent with another.
  for (const [, own] of places)
    for (const tag of own.tags.created) {
      const { name, colour } = tag;
      const values = { id: 0, name, colour, studysetId: rootIdOf(root), creator: account.id };
      const id = once(account, tag, `tag ${tag.tag_id}`, () => noteChange(tags.add(account, values)).id);
      tagIds.set(tag.tag_id, id);
    }
  // An id that is not in the map already comes from the server and stays as it is.
  const toTagIds = (ids: readonly number[]) => ids.map((id) => tagIds.get(id) ?? id);
  const toValues = ({ question_html: text, answer_entries, shared, tag_ids }: CardAction) => ({
    question_html: [{ text, is_correct: true }],
    answer_html: answer_entries,
    shared,
    tags: toTagIds(tag_ids),
  });
  const cardIds = new Map<number, number>();
  for (const [studyset, own] of places)
    for (const card of own.flashcards.created) {
      // A card in a subtopic is entered under the subtopic and the root, but its origin is the
      // root alone.
      const home = { studysets: placesOf(studyset), original_studyset_id: rootIdOf(studyset) };
      const values = { ...toValues(card), ...home, creation_date: card.timestamp };
      const id = once(account, card, `card ${card.flashcard_id}`, () => {
        return noteChange(flashcards.add(account, newFlashcard(account, values))).id;
      });
      cardIds.set(card.flashcard_id, id);
    }

  // The rest in the order in which it was done
  const later: { timestamp: number; what: string; run: () => void }[] = [];
  const plan = (action: Partial<Action>, what: string, run: () => void) =>
    later.push({ timestamp: action.timestamp ?? 0, what, run });
  // Built only after the new cards were added, or actions on them would find nothing.
  const cards = new Map(flashcards.of(account).map((card) => [card.id, card]));
  // A new card's negative id is first turned into the real one. The result is undefined when the
  // card is gone.
  const findCard = ({ flashcard_id: id }: CardAction) => cards.get(cardIds.get(id) ?? id);
  for (const [studyset, { studyset: own, flashcards: done, timeslots }] of places) {
    const { edited: values } = own;
    // Edits without a timestamp are ignored, since they could be neither ordered nor recognised
    // when repeated.
    if (values?.timestamp)
      plan(values, `edit studyset ${studyset.id}`, () => {
        // Without an exam the key is missing
        const exam = studyset.parent_studyset_id ? {} : { exam_date: null };
        noteChange(studyset, { ...exam, ...without(values, 'timestamp') });
      });
    const forEachCard = (kind: keyof typeof done, change: (card: Flashcard, action: CardAction) => void) => {
      for (const action of done[kind]) {
        const card = findCard(action);
        // The change is only planned at this point. Its key holds the server's card id, so it
        // stays the same when the phone sends the action again.
        if (card) plan(action, `${kind} ${card.id}`, () => change(card, action));
      }
    };
    forEachCard('edited', (card, action) => noteChange(card, toValues(action)));
    forEachCard('tagged', (card, action) => noteChange(card, { tags: toTagIds(action.tag_ids) }));
    forEachCard('updated_state', (card, action) => rateCard(account, card, action.new_state));
    for (const slot of timeslots.created)
      plan(slot, `time ${studyset.id}`, () => addStudyTime(account, slot.start_time, slot.end_time));
  }
  // The last action wins, so a card rated good at 10 and bad at 20 ends up bad, whichever place
  // each came from. The sort is stable: at equal times the order of planning holds.
  later.sort((a, b) => a.timestamp - b.timestamp);
  for (const { timestamp, what, run } of later) once(account, { timestamp }, what, run);

  // Deletions carry no weight in that order and come last, so that the planned changes still find
  // their rows. They need no once: on a repeat, the deleted cards are no longer in the studyset
  // and nothing matches.
  for (const [studyset, { studyset: own, flashcards: done }] of places) {
    const gone = new Set(done.deleted.map(findCard));
    moveCards(
      account,
      cardsIn(account, studyset.id).filter((card) => gone.has(card)),
      studyset,
    );
    // The cards deleted one by one go first, then the studyset with what is left in it.
    if (own.deleted) deleteStudyset(account, studyset);
  }
  return offlineIds;
}

/** What belongs to no studyset. */
export function applyGlobalActions(account: Account, user: Json): void {
  const { edited, offline_actions: actions } = readBody(user, ['edited', 'offline_actions']);
  const { name, language, timestamp } = edited as { name?: string; language?: string; timestamp?: number };
  if (timestamp) {
    // The nested user is copied too, so its other fields survive the new name. Repeating this
    // writes the same values, which is why it goes without once.
    account.user = { ...account.user, language, user: { ...(account.user['user'] as Json), first_name: name } };
  }
  const { created } = (actions as OfflineActions).timeslots;
  // The key names no studyset, so these times never clash with those that applyOfflineActions adds
  // for one.
  for (const slot of created) once(account, slot, 'time', () => addStudyTime(account, slot.start_time, slot.end_time));
}
