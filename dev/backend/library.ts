import type { Account } from './accounts.ts';
import type { Json } from './api.ts';
import { FeedbackState, LearningState, type Flashcard, type Studyset, type Tag } from './records.ts';
import { sampleFlashcards, sampleStudysets, sampleTags } from './samples.ts';
import { Table } from './table.ts';

export const studysets = new Table<Studyset>(sampleStudysets);
export const flashcards = new Table<Flashcard>(sampleFlashcards);
export const tags = new Table<Tag>(sampleTags);

export function cardsIn(account: Account, studysetId: number): Flashcard[] {
  return flashcards.of(account).filter((card) => card.studysets.includes(studysetId));
}

/** Where a card lies when it is put into a studyset. */
export function placesOf({ id, parent_studyset_id: parent }: Studyset): number[] {
  return parent ? [id, parent] : [id];
}

/** The record that the client reads: its counts always fit the cards. */
export function toStudysetJson(account: Account, studyset: Studyset): Json {
  const cards = cardsIn(account, studyset.id);
  const rated = (state: number) => cards.filter((card) => card.state === state).length;
  const learned = (state: number) =>
    cards.filter((card) => (card.spaced_repetition?.sr_state ?? LearningState.UNLEARNED) === state).length;
  const parent = studysets.of(account).find(({ id }) => id === studyset.parent_studyset_id);
  return {
    ...studyset,
    breadcrumbs: [...(parent ? [parent] : []), studyset].map(({ id, name }) => ({ id, name })),
    subtopic_count: studysets.of(account).filter((other) => other.parent_studyset_id === studyset.id).length,
    flashcard_count: cards.length,
    flashcard_good_count: rated(FeedbackState.GOOD),
    flashcard_medium_count: rated(FeedbackState.MEDIUM),
    flashcard_bad_count: rated(FeedbackState.BAD),
    flashcard_unseen_count: rated(FeedbackState.UNRATED),
    flashcard_trash_count: rated(FeedbackState.HIDDEN),
    unlearned_count: learned(LearningState.UNLEARNED),
    learned_count: learned(LearningState.LEARNED),
    relearning_count: learned(LearningState.RELEARNING),
    mastered_count: learned(LearningState.MASTERED),
  };
}
