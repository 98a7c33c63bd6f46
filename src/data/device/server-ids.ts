import { Json } from '@/core/util/key-mapping';
import { Flashcard, FlashcardEntry } from '@/models/flashcard';
import { FlashcardSkeletonFactory } from '@/models/flashcard-skeleton';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { Studyset } from '@/models/studyset';
import { Tag } from '@/models/tag';
import { OfflineActionType } from './offline-action';
import type { WaitingAction } from './offline-actions.repository';

type Ids = ReadonlyMap<number, number>;

/** Under which ids the server knows what was made on the device. The ids of the device are negative. */
export interface ServerIds {
  readonly studysets: Ids;
  readonly flashcards: Ids;
  readonly tags: Ids;
}

/** What was made on the device, and has been sent since. */
export interface SentItems {
  readonly subtopics: readonly Studyset[];
  readonly flashcards: readonly { readonly studysetId: number; readonly flashcard: Flashcard }[];
  readonly tags: readonly Tag[];
  /** As the server has heard of them: a text can have changed here since. */
  readonly actions: readonly WaitingAction[];
}

interface Answer {
  readonly studyset: Studyset;
  readonly previousId: number;
  readonly flashcards: readonly Flashcard[];
  readonly tags?: readonly Tag[];
}

interface Named {
  readonly id: number;
  readonly text: string;
}

/**
 * The server names the former ids of studysets and, in the answer to their creation, of subtopics. All else is known again
 * by its text.
 */
export function findServerIds(root: Answer, subtopics: readonly Answer[], sent: SentItems): ServerIds {
  const contents = [root, ...subtopics];
  const named = new Map(contents.map(({ previousId, studyset }) => [previousId, studyset.id]));
  const studysets = new Map([...named].filter(([id]) => id < 0));
  const unnamed = sent.subtopics.filter(({ id }) => !studysets.has(id));
  const unclaimed = subtopics.filter(({ previousId }) => previousId > 0).map(({ studyset }) => studyset);
  for (const [id, serverId] of pair(unnamed.map(toNamed), unclaimed.map(toNamed))) studysets.set(id, serverId);

  const sentTexts = readSentTexts(sent);
  const flashcards = contents.flatMap(({ studyset, flashcards: known }) => {
    const made = [...sentTexts.values()].filter(
      ({ studysetId }) => (studysets.get(studysetId) ?? studysetId) === studyset.id,
    );
    return made.length ? [...pair(made, known.map(toNamedFlashcard))] : [];
  });
  return {
    studysets,
    flashcards: new Map(flashcards),
    tags: pair(sent.tags.map(toNamed), (root.tags ?? []).map(toNamed)),
  };
}

/** The newest of those with the same text belong together. */
function pair(made: readonly Named[], known: readonly Named[]): Map<number, number> {
  const free = known.toSorted((a, b) => b.id - a.id);
  const ids = new Map<number, number>();
  for (const { id, text } of made.toSorted((a, b) => a.id - b.id)) {
    const index = free.findIndex((candidate) => candidate.text === text);
    if (index >= 0) ids.set(id, (free.splice(index, 1)[0] as Named).id);
  }
  return ids;
}

function readSentTexts({ flashcards, actions }: SentItems): ReadonlyMap<number, Named & { studysetId: number }> {
  const texts = new Map(
    flashcards.map(({ studysetId, flashcard }) => [flashcard.id, { ...toNamedFlashcard(flashcard), studysetId }]),
  );
  for (const { type, json, flashcardId, studysetId } of actions) {
    const hasText = type === OfflineActionType.FLASHCARD_CREATED || type === OfflineActionType.FLASHCARD_EDITED;
    if (!hasText || !flashcardId || flashcardId > 0 || !studysetId) continue;
    const questionFlashcardEntry = { text: json['question_html'] as string, isCorrect: true };
    const answerFlashcardEntries = FlashcardEntry.listFromJson(json['answer_entries'] as readonly Json[]);
    const flashcard = FlashcardFactory.create({ id: flashcardId, questionFlashcardEntry, answerFlashcardEntries });
    texts.set(flashcardId, { ...toNamedFlashcard(flashcard), studysetId });
  }
  // The answer no longer has them, and another card with the same text would be taken for one of them
  for (const { type, flashcardId } of actions)
    if (type === OfflineActionType.FLASHCARD_DELETED) texts.delete(flashcardId as number);
  return texts;
}

function toNamed({ id, name }: { readonly id: number; readonly name: string }): Named {
  return { id, text: name };
}
function toNamedFlashcard(flashcard: Flashcard): Named {
  return { id: flashcard.id, text: FlashcardSkeletonFactory.fromFlashcard(flashcard).fullText };
}
