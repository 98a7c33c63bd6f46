// What an account's studysets hold, and the records that the client reads of them.
import type { Account } from './accounts.ts';
import { ClientMistake, without, type ApiRequest, type Json } from './api.ts';
import { noteChange, noteDeparture } from './changes.ts';
import {
  Contribution,
  FeedbackState,
  LearningState,
  daysFromNow,
  type Flashcard,
  type FlashcardImage,
  type Slideset,
  type Studyset,
  type Summary,
  type Tag,
} from './records.ts';
import type { StudysetSource } from './content/studysets.ts';
import { isDue, isUnlearned } from './repetition.ts';
import {
  readSource,
  sampleFlashcards,
  sampleSlidesets,
  sampleStudysets,
  sampleSummaries,
  sampleTags,
  toFlashcards,
  toSlidesets,
  toStudysets,
  toSummaries,
  toTags,
} from './samples.ts';
import { addressOf } from './storage.ts';
import { Table } from './table.ts';

/**
 * Rows are kept by account. The array that of() gives has to be the stored one, because
 * addStudyset pushes new rows straight into it.
 */
export const studysets = new Table<Studyset>(sampleStudysets);
export const flashcards = new Table<Flashcard>(sampleFlashcards);
export const tags = new Table<Tag>(sampleTags);
export const summaries = new Table<Summary>(sampleSummaries);
export const slidesets = new Table<Slideset>(sampleSlidesets);

export const isOwn = ({ contribution_group }: Studyset) => contribution_group !== Contribution.CONSUMER;
/**
 * Subtopics are one level deep, so a single step up reaches the root. A studyset 12 with parent 10
 * gives 10; studyset 10 without a parent gives 10 as well.
 */
export const rootIdOf = ({ id, parent_studyset_id: parent }: Studyset): number => parent || id;

export const subtopicsOf = (account: Account, studysetId: number): Studyset[] =>
  studysets.of(account).filter((studyset) => studyset.parent_studyset_id === studysetId);

/**
 * A root studyset also gives the cards of its subtopics, because placesOf enters such a card under
 * both ids.
 */
export const cardsIn = (account: Account, studysetId: number): Flashcard[] =>
  flashcards.of(account).filter((card) => card.studysets.includes(studysetId));

/** Refuses what the app offers only in one's own studysets. */
export function findOwnStudyset(account: Account, id: string | number | undefined): Studyset {
  const studyset = studysets.find(account, id);
  if (!isOwn(studyset)) throw new ClientMistake(403, `Account ${account.id} is no member of studyset ${id}`);
  return studyset;
}

/** Where a card lies when it is put into a studyset. */
export const placesOf = (studyset: Studyset): number[] => [...new Set([studyset.id, rootIdOf(studyset)])];

/**
 * Takes cards out of a studyset with all its subtopics, and puts them into another one when that is given. They stay
 * where else they are linked to.
 */
export function moveCards(account: Account, cards: readonly Flashcard[], from: Studyset, to?: Studyset): void {
  // Even when the cards come from a subtopic, they leave the whole tree of its root. With root 10
  // and subtopics 11 and 12, a card in [10, 11, 30] that moves to 12 ends in [30, 12, 10], and a
  // departure is noted for 11 alone.
  const rootId = rootIdOf(from);
  const left = new Set([rootId, ...subtopicsOf(account, rootId).map(({ id }) => id)]);
  const entered = to ? placesOf(to) : [];
  for (const card of cards) {
    const places = [...new Set([...card.studysets.filter((id) => !left.has(id)), ...entered])];
    // This compares the old places with the new ones, so it has to run before noteChange puts the
    // new ones on the card.
    for (const id of card.studysets) if (!places.includes(id)) noteDeparture(account, card.id, id);
    // A card that was made in another tree keeps its origin, and so remains a reference wherever
    // it is linked.
    if (card.original_studyset_id === rootId) card.original_studyset_id = to ? rootIdOf(to) : null;
    noteChange(card, { studysets: places });
  }
  // Cards that were moved have at least their new place. Only cards taken out without a target can
  // end up in no studyset, and those are removed altogether.
  const lost = cards.filter((card) => !card.studysets.length);
  flashcards.remove(
    account,
    lost.map(({ id }) => id),
  );
}

/** Its subtopics go with it, and the cards that are linked nowhere else. */
export function deleteStudyset(account: Account, studyset: Studyset): void {
  // The cards go first, because moveCards looks up the subtopics in the table, and they must still
  // be there. For a subtopic this takes its cards out of the root as well.
  moveCards(account, cardsIn(account, studyset.id), studyset);
  studysets.remove(account, [studyset.id, ...subtopicsOf(account, studyset.id).map(({ id }) => id)]);
}

/** Links a card into a studyset. */
export function linkCard(card: Flashcard, studyset: Studyset): void {
  // The set makes linking twice harmless. The origin is left alone, which is how toFlashcardsJson
  // can tell a link from a card made there.
  noteChange(card, { studysets: [...new Set([...card.studysets, ...placesOf(studyset)])] });
}

/** How a rating in practice changes the average of a card's ratings. */
const WEIGHTS = { [FeedbackState.MEDIUM]: 0.7, [FeedbackState.GOOD]: 0.5, [FeedbackState.HIDDEN]: 0.3 } as Readonly<
  Record<number, number>
>;

/** Counts for every studyset that holds the card. */
export function rateCard(account: Account, card: Flashcard, state: number): void {
  const places = studysets.of(account).filter(({ id }) => card.studysets.includes(id));
  // Taken before the counters go up, so the card keeps the highest count from before this rating.
  // The 0 covers a card without places, for which Math.max would give -Infinity.
  const counter = Math.max(0, ...places.map((place) => place.flashcard_ratings_counter));
  for (const place of places) {
    place.last_used = daysFromNow(0);
    // Hiding a card marks its studysets as used but does not count as a rating.
    if (state !== FeedbackState.HIDDEN) place.flashcard_ratings_counter++;
  }
  // A bad rating sets the average back to 1, the others shrink it. From 1, a good rating gives 0.5
  // and a medium one after it 0.35. A state without a weight leaves it unchanged.
  const average = state === FeedbackState.BAD ? 1 : card.weighted_avg_state * (WEIGHTS[state] ?? 1);
  noteChange(card, { state, weighted_avg_state: average, last_flashcard_ratings_counter: counter });
}

/** Tells of a value how many rows have it. */
const count = <Row>(rows: readonly Row[], keysOf: (row: Row) => readonly number[]) => {
  // The rows are gone through once, and each later question is a lookup. A row with several keys
  // counts for each of them, and a value that no row has gives 0.
  const counts = new Map<number, number>();
  for (const key of rows.flatMap(keysOf)) counts.set(key, (counts.get(key) ?? 0) + 1);
  return (value: number) => counts.get(value) ?? 0;
};

/** The records that the client reads: their counts always fit the cards. */
export function toStudysetsJson(account: Account, rows: readonly Studyset[]): Json[] {
  // Only the requested studysets get a list, so cards in other places fall through the optional
  // call below. One pass over the cards serves all rows.
  const cards = new Map<number, Flashcard[]>(rows.map(({ id }) => [id, []]));
  for (const card of flashcards.of(account)) for (const id of card.studysets) cards.get(id)?.push(card);
  const subtopics = count(studysets.of(account), ({ parent_studyset_id: parent }) => (parent ? [parent] : []));
  const notes = count(summaries.of(account), ({ studysets: places }) => places);
  const documents = count(slidesets.of(account), ({ studysets: places }) => places);
  return rows.map((studyset) => {
    const { id, parent_studyset_id: parentId } = studyset;
    const own = cards.get(id) ?? [];
    const rated = count(own, ({ state }) => [state]);
    // Hidden cards still count in flashcard_count and flashcard_trash_count, but not among the
    // learned ones or in the next repetition.
    const shown = own.filter(({ state }) => state !== FeedbackState.HIDDEN);
    const learned = count(shown, (card) => (card.spaced_repetition ? [card.spaced_repetition.sr_state] : []));
    const path = parentId ? [studysets.find(account, parentId), studyset] : [studyset];
    // A card without a plan or without a date adds nothing, since an empty array vanishes in
    // flatMap.
    const repetitions = shown.flatMap((card) => card.spaced_repetition?.next_repetition ?? []);
    // The stored row is spread first so that the computed values win over fields of the same name.
    // The earliest repetition is found by sorting text, which works because ISO dates in UTC sort
    // by time.
    return {
      ...studyset,
      repetition_count: own.filter(isDue).length,
      next_repetition: repetitions.toSorted()[0] ?? null,
      breadcrumbs: path.map((place) => ({ id: place.id, name: place.name })),
      // A study group has the id of its studyset
      studygroup_id: isOwn(studyset) && !parentId ? id : 0,
      subtopic_count: subtopics(id),
      summary_count: notes(id),
      slideset_count: documents(id),
      flashcard_count: own.length,
      flashcard_good_count: rated(FeedbackState.GOOD),
      flashcard_medium_count: rated(FeedbackState.MEDIUM),
      flashcard_bad_count: rated(FeedbackState.BAD),
      flashcard_unseen_count: rated(FeedbackState.UNRATED),
      flashcard_trash_count: rated(FeedbackState.HIDDEN),
      unlearned_count: own.filter(isUnlearned).length,
      learned_count: learned(LearningState.LEARNED),
      relearning_count: learned(LearningState.RELEARNING),
      mastered_count: learned(LearningState.MASTERED),
    };
  });
}

export const toStudysetJson = (account: Account, studyset: Studyset): Json =>
  toStudysetsJson(account, [studyset])[0] ?? {};

/**
 * The file name is held back, and the client gets the address made from it for this request
 * instead.
 */
const toImageJson = (request: Pick<ApiRequest, 'account' | 'baseUrl'>, { file, ...image }: FlashcardImage): Json => ({
  ...image,
  presigned_url: addressOf(request, file),
});

/** Cards as the client reads them in one studyset, with the pictures' addresses in their texts. */
export function toFlashcardsJson(
  request: Pick<ApiRequest, 'account' | 'baseUrl'>,
  cards: readonly Flashcard[],
  place: Studyset,
): Json[] {
  // Origins are recorded as root ids, so a card made anywhere in the tree is no reference in any
  // of its subtopics. A card that has lost its origin is one everywhere.
  const rootId = rootIdOf(place);
  return cards.map((card) => {
    const images = card.flashcard_images.map((image) => toImageJson(request, image));
    // Pictures are matched by localid, quoted or not. With a picture 3, <img src="old"
    // localid="3"> first becomes <img localid="3"> and then gets the current address as src after
    // the localid. Tags without a localid stay untouched, as does the whole text of a card without
    // pictures.
    const withAddresses = (html: string) =>
      images.length
        ? html.replace(/<img[^>]*? localid="?(\d+)"?[^>]*>/gi, (element, localId: string) => {
            const address = images.find(({ localID }) => localID === Number(localId))?.['presigned_url'];
            const bare = element.replace(/ src="[^"]*"/i, '');
            // A localid that no picture of the card has leaves the tag without any src, so an
            // outdated address never gets through.
            return address ? bare.replace(/ localid="?\d+"?/i, `$& src="${address}"`) : bare;
          })
        : html;
    // Entries are copied, so the addresses reach the answer but not the stored texts.
    const toEntries = (entries: Flashcard['answer_html']) =>
      entries.map((entry) => ({ ...entry, text: withAddresses(entry.text) }));
    return {
      ...without(card, 'weighted_avg_state', 'last_flashcard_ratings_counter'),
      question_html: toEntries(card.question_html),
      answer_html: toEntries(card.answer_html),
      hint_html: card.hint_html.map(withAddresses),
      solution_html: withAddresses(card.solution_html),
      flashcard_images: images,
      is_reference: card.original_studyset_id !== rootId,
    };
  });
}

/** A further studyset for a journey that needs a certain one. Without an owner it is the account's own. */
export function addStudyset(account: Account, values: Partial<StudysetSource>): number {
  // The new id is the next multiple of ten above the highest one: 190 and 194 both lead to 200. An
  // id in the given values takes precedence.
  const lastId = Math.max(...studysets.of(account).map(({ id }) => id));
  const read = readSource({
    id: Math.ceil((lastId + 1) / 10) * 10,
    name: 'New study set',
    owner: account.sample,
    subject: null,
    colorId: 0,
    language: 'en',
    daysSinceUse: 0,
    ...values,
  });
  // All rows come from the same source that was read, so cards, tags, slidesets and summaries
  // belong to the new studyset. They go in with the ids they have, and no change is noted for
  // them.
  studysets.of(account).push(...toStudysets(account, read));
  flashcards.of(account).push(...toFlashcards(account, read));
  tags.of(account).push(...toTags(account, read));
  slidesets.of(account).push(...toSlidesets(account, read));
  summaries.of(account).push(...toSummaries(account, read));
  return read.source.id;
}
