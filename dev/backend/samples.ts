// The library that an account begins with, made from the texts and tables in content/.
import type { Account } from './accounts.ts';
import type { Json } from './api.ts';
import { toTopics, type CardText, type Topic } from './content/cards.ts';
import { nameOf, pageCountOf } from './content/documents.ts';
import { readNote } from './content/notes.ts';
import { manyStudysets } from './content/many-studysets.ts';
import { personId } from './content/people.ts';
import { STUDYSETS, type StudysetSource } from './content/studysets.ts';
import {
  Contribution,
  FeedbackState,
  LearningState,
  SharedState,
  daysFromNow,
  newFlashcard,
  newSlideset,
  newStudyset,
  newSummary,
  type Flashcard,
  type Repetition,
  type Slideset,
  type Studyset,
  type Summary,
  type Tag,
} from './records.ts';

/**
 * What is parsed once from a source and then shared by the makers below. The place of a name in
 * tagNames becomes part of the tag's id, so its order must not change.
 */
interface ReadSource {
  readonly source: StudysetSource;
  readonly topics: readonly Topic[];
  readonly tagNames: readonly string[];
}

/**
 * The Set drops repeated names but keeps the order in which they first appear. A source without
 * cards gets empty lists.
 */
export function readSource(source: StudysetSource): ReadSource {
  const topics = source.cards === undefined ? [] : toTopics(source.cards);
  const tagNames = topics
    .flatMap(({ cards }) => cards)
    .flatMap(({ tags, communityTags }) => [...tags, ...communityTags]);
  return { source, topics, tagNames: [...new Set(tagNames)] };
}

const SOURCES = STUDYSETS.map(readSource);
/**
 * Filled at the first call for an account with the sample theo and kept from then on; other
 * accounts never cause these studysets to be built.
 */
let many: readonly ReadSource[] | undefined;
const sourcesOf = ({ sample }: Account) =>
  sample === 'theo' ? (many ??= [...SOURCES, ...manyStudysets().map(readSource)]) : SOURCES;
/**
 * Ids of further studysets that show this card. Their links name cards by number, so a card put
 * into the middle of a source's text shifts those after it, and the links then point at other
 * cards.
 */
const linksOf = (cardId: number) => STUDYSETS.flatMap(({ id, links }) => (links?.includes(cardId) ? [id] : []));

const isOwner = (account: Account, { owner }: StudysetSource) => owner === account.sample;
const creatorOf = (account: Account, source: StudysetSource): number =>
  source.owner && !isOwner(account, source) ? personId(source.owner) : account.id;

/**
 * The root keeps the source's id and the subtopics count on from it: source 20 with three named
 * topics gives 20, 21, 22 and 23, so the ids of sources need gaps between them. A topic without a
 * name makes no subtopic.
 */
export function toStudysets(account: Account, { source, topics }: ReadSource): Studyset[] {
  const { id, owner, contributor, favoriteOf, ratings, daysToExam, daysSinceUse, spacedRepetition } = source;
  const isOwn = isOwner(account, source);
  const isContributor = contributor !== undefined && contributor === account.sample;
  const isOriginal = owner === 'quillora';
  const create = (values: Json) =>
    newStudyset(account, {
      colorId: source.colorId,
      shared: !isOwn || source.consumers !== undefined,
      last_used: daysFromNow(-daysSinceUse),
      language: source.language,
      subject: source.subject,
      creator_id: creatorOf(account, source),
      partner_studyset: isOriginal,
      partner: isOriginal ? 'quillora' : '',
      permission: { modify: isOwn || isContributor, share_flashcards: true, share_studyset: true },
      contribution_group: Contribution[isOwn ? 'CREATOR' : isContributor ? 'CONTRIBUTOR' : 'CONSUMER'],
      created: daysFromNow(-daysSinceUse - 60),
      ...values,
    });
  // Only the owner gets an exam date, and 0 days count as no exam. The source's record is spread
  // last and so wins over every field here but the id, which is set on return.
  const root = create({
    name: source.name,
    exam_date: daysToExam && isOwn ? daysFromNow(daysToExam).slice(0, 10) : null,
    is_favorite: favoriteOf !== undefined && favoriteOf === account.sample,
    archived: Boolean(source.archived) && isOwn,
    archived_at: source.archived ? daysFromNow(-daysSinceUse) : null,
    consumer_count: source.consumers ?? 0,
    exercise_count: source.exercises ?? 0,
    flashcard_ratings_counter: ratings ? topics.flatMap(({ cards }) => cards).length : 0,
    ...(spacedRepetition && { spaced_repetition: true, last_repetition_session: daysFromNow(-2) }),
    ...source.record,
  });
  const subtopics = topics
    .filter(({ name }) => name)
    .map(({ name }, i) => ({ ...create({ name, parent_studyset_id: id }), id: id + 1 + i }));
  return [{ ...root, id }, ...subtopics];
}

/** Cards that went well rest for some days, the others are due now. */
function toRepetition(rating: number): Repetition {
  // Reckoned from a repetition two days ago: rating 2 with its interval of 6 is due in 4 days,
  // while 0 and 1 were due two days and one day ago. A rating outside these tables falls back to
  // interval 0 and UNLEARNED.
  const interval = [0, 1, 6][rating] ?? 0;
  const isRated = rating !== FeedbackState.UNRATED;
  const { RELEARNING, UNLEARNED, LEARNED, MASTERED } = LearningState;
  return {
    difficulty: 2.5,
    interval,
    next_repetition: isRated ? daysFromNow(interval - 2) : null,
    repetitions: isRated ? 3 : 0,
    sr_state: [RELEARNING, LEARNED, MASTERED][rating] ?? UNLEARNED,
    state_intervals: { easy: 2 * interval + 4, good: interval + 1, hard: 1 },
    updated: daysFromNow(-2),
  };
}

function toFlashcard(account: Account, read: ReadSource, card: CardText, index: number, places: number[]): Flashcard {
  const { source, tagNames } = read;
  // The ratings repeat along the cards: with three signs, the card at index 4 takes the second. An
  // empty string of ratings makes charAt give an empty string, which || turns into the dash and ??
  // would not.
  const rating = source.ratings?.charAt(index % source.ratings.length) || '-';
  const state = rating === '-' ? FeedbackState.UNRATED : Number(rating);
  // The card at index 3 of source 20 gets 20003, so a source has room for 1000 cards before it
  // runs into the ids of the next number.
  const id = source.id * 1000 + index;
  const localID = 1_700_000_000_000 + id;
  // Must agree with the ids that toTags gets from number: the second name of source 20 is 201. The
  // name is always found, as readSource collected the list from these same cards.
  const toTagId = (name: string) => source.id * 10 + tagNames.indexOf(name);
  const values = newFlashcard(account, {
    state,
    shared: source.consumers ? SharedState.PUBLIC : SharedState.PRIVATE,
    creator: card.author ? personId(card.author) : creatorOf(account, source),
    studysets: [...places, ...linksOf(id)],
    original_studyset_id: source.id,
    question_html: [{ text: card.question + (card.picture ? `<br><img localid="${localID}">` : ''), is_correct: true }],
    answer_html: card.answers,
    flashcard_images: card.picture ? [{ id, localID, file: `${card.picture}.svg`, flashcardinfo: id }] : [],
    tags: card.tags.map(toTagId),
    community_applied_tag_ids: card.communityTags.map(toTagId),
    hint_html: card.hints,
    solution_html: card.explanation,
    originally_from_qlo: source.owner === 'quillora',
    creation_date: Date.now() - (source.daysSinceUse + 60) * 86_400_000 + index * 60_000,
    spaced_repetition: source.spacedRepetition ? toRepetition(state) : null,
  });
  return { ...values, id };
}

export function toFlashcards(account: Account, read: ReadSource): Flashcard[] {
  const { id } = read.source;
  // A card of a named topic lies in the subtopic and in the root as well: 21 and 20 for the first
  // topic of source 20.
  const cards = read.topics.flatMap((topic, i) =>
    topic.cards.map((card) => ({ card, places: topic.name ? [id + 1 + i, id] : [id] })),
  );
  return cards.map(({ card, places }, i) => toFlashcard(account, read, card, i, places));
}

/** Rows get ids in tens, by their studyset. */
const number = <Row>({ source }: ReadSource, rows: readonly Row[]) =>
  rows.map((row, i) => ({ ...row, id: source.id * 10 + i }));

export const toTags = (account: Account, read: ReadSource): Tag[] => {
  const { source, tagNames } = read;
  const creator = creatorOf(account, source);
  return number(
    read,
    tagNames.map((name, i) => ({ name, studysetId: source.id, colour: i % 6, creator })),
  );
};

export function toSummaries(account: Account, read: ReadSource): Summary[] {
  const { id, notes = [], daysSinceUse } = read.source;
  const rows = notes.map((note, i) => {
    const { name, elements, author, template = '' } = typeof note === 'string' ? readNote(note) : note;
    // Each further note is a day older: with 3 days since use, the second one was updated 4 days
    // ago and created 5 days ago.
    const age = daysSinceUse + i;
    const dates = { created: daysFromNow(-age - 1), updated: daysFromNow(-age) };
    const is_creator = isOwner(account, read.source) && !author;
    return newSummary({ name, studysets: [id], is_creator, template, ...dates }, elements);
  });
  return number(read, rows);
}

export function toSlidesets(_account: Account, read: ReadSource): Slideset[] {
  const { id, documents = [], daysSinceUse } = read.source;
  const rows = documents.map((file, i) => {
    const last_used = daysFromNow(-daysSinceUse - i);
    return newSlideset({ name: nameOf(file), file, studysets: [id], slides_count: pageCountOf(file), last_used });
  });
  return number(read, rows);
}

/**
 * Turns a maker for one source into one for a whole account, which is the form that Table takes as
 * its sample. Each call builds the rows anew.
 */
const all =
  <Row>(make: (account: Account, read: ReadSource) => Row[]) =>
  (account: Account): Row[] =>
    sourcesOf(account).flatMap((read) => make(account, read));

export const sampleStudysets = all(toStudysets);
export const sampleFlashcards = all(toFlashcards);
export const sampleTags = all(toTags);
export const sampleSummaries = all(toSummaries);
export const sampleSlidesets = all(toSlidesets);
