// The library that an account begins with, made from the texts and tables in content/.
import type { Account } from './accounts.ts';
import type { Json } from './api.ts';
import { readTopics, type CardText } from './content/cards.ts';
import { STUDYSETS, type StudysetSource } from './content/studysets.ts';
import {
  Contribution,
  FeedbackState,
  LearningState,
  daysFromNow,
  newFlashcard,
  newStudyset,
  type Flashcard,
  type Studyset,
  type Tag,
} from './records.ts';

interface Source extends StudysetSource {
  readonly topics: ReturnType<typeof readTopics>;
  readonly tagNames: readonly string[];
}

const SOURCES: readonly Source[] = STUDYSETS.map((source) => {
  const topics = source.cards ? readTopics(source.cards) : [];
  return {
    ...source,
    topics,
    tagNames: [...new Set(topics.flatMap(({ cards }) => cards).flatMap(({ tags }) => tags))],
  };
});

/** Other people have ids that no account gets. */
const creatorOf = (account: Account, { owner }: Source): number =>
  owner === account.sample
    ? account.id
    : 900_000 + ['lea', 'jonas', 'quillora', 'mia', 'oliver', 'nora'].indexOf(owner);

function toStudysets(account: Account, source: Source): Studyset[] {
  const { id, owner, contributor, favoriteOf, topics, ratings, daysToExam, daysSinceUse, spacedRepetition } = source;
  const isOwner = owner === account.sample;
  const isContributor = contributor !== undefined && contributor === account.sample;
  const isOriginal = owner === 'quillora';
  const create = (values: Json) =>
    newStudyset(account, {
      colorId: source.colorId,
      shared: !isOwner || source.consumers !== undefined,
      last_used: daysFromNow(-daysSinceUse),
      language: source.language,
      subject: source.subject,
      creator_id: creatorOf(account, source),
      partner_studyset: isOriginal,
      partner: isOriginal ? 'quillora' : '',
      permission: { modify: isOwner || isContributor, share_flashcards: true, share_studyset: true },
      contribution_group: Contribution[isOwner ? 'CREATOR' : isContributor ? 'CONTRIBUTOR' : 'CONSUMER'],
      created: daysFromNow(-daysSinceUse - 60),
      ...values,
    });
  const root = create({
    name: source.name,
    exam_date: daysToExam && isOwner ? daysFromNow(daysToExam).slice(0, 10) : null,
    is_favorite: favoriteOf !== undefined && favoriteOf === account.sample,
    archived: Boolean(source.archived) && isOwner,
    archived_at: source.archived ? daysFromNow(-daysSinceUse) : null,
    studygroup_id: isOwner || isContributor ? (source.studygroup ?? 0) : 0,
    consumer_count: source.consumers ?? 0,
    flashcard_ratings_counter: ratings ? topics.flatMap(({ cards }) => cards).length : 0,
    ...(spacedRepetition && {
      spaced_repetition: true,
      last_repetition_session: daysFromNow(-2),
      next_repetition: daysFromNow(0),
      repetition_count: 3,
    }),
  });
  const subtopics = topics
    .filter(({ name }) => name)
    .map(({ name }, i) => ({ ...create({ name, parent_studyset_id: id }), id: id + 1 + i }));
  return [{ ...root, id }, ...subtopics];
}

/** Cards that went well rest for some days, the others are due now. */
function toRepetition(rating: number) {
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

function toFlashcard(account: Account, source: Source, card: CardText, index: number, places: number[]): Flashcard {
  const rating = source.ratings?.charAt(index % source.ratings.length) ?? '-';
  const state = rating === '-' ? FeedbackState.UNRATED : Number(rating);
  const id = source.id * 1000 + index;
  const localID = 1_700_000_000_000 + id;
  const image = card.picture && {
    id,
    localID,
    presigned_url: `/api/pictures/${card.picture}.svg`,
    flashcardinfo: id,
  };
  const values = newFlashcard(account, {
    state,
    shared: source.consumers ? 2 : 0,
    creator: creatorOf(account, source),
    studysets: places,
    question_html: [{ text: card.question + (image ? `<br><img localid="${localID}">` : ''), is_correct: true }],
    answer_html: card.answers,
    flashcard_images: image ? [image] : [],
    tags: card.tags.map((name) => source.id * 10 + source.tagNames.indexOf(name)),
    hint_html: card.hints,
    solution_html: card.explanation,
    originally_from_qlo: source.owner === 'quillora',
    creation_date: Date.now() - (source.daysSinceUse + 60) * 86_400_000 + index * 60_000,
    spaced_repetition: source.spacedRepetition ? toRepetition(state) : null,
  });
  return { ...values, id };
}

export function sampleStudysets(account: Account): Studyset[] {
  return SOURCES.flatMap((source) => toStudysets(account, source));
}

export function sampleFlashcards(account: Account): Flashcard[] {
  return SOURCES.flatMap((source) => {
    const cards = source.topics.flatMap((topic, i) =>
      topic.cards.map((card) => ({ card, places: topic.name ? [source.id + 1 + i, source.id] : [source.id] })),
    );
    return cards.map(({ card, places }, i) => toFlashcard(account, source, card, i, places));
  });
}

export function sampleTags(account: Account): Tag[] {
  return SOURCES.flatMap((source) =>
    source.tagNames.map((name, i) => ({
      id: source.id * 10 + i,
      studysetId: source.id,
      name,
      colour: i % 6,
      creator: creatorOf(account, source),
    })),
  );
}
