import { diffAddedRemoved, uniqueElements } from '@/core/util/lists';
import { Tag } from '@/data/models/tag';

export type TagsById = Readonly<Record<number, Tag>>;

/** The tags of a studyset's flashcards, or of its exercises. */
export interface TagsEntry {
  readonly allParentTags: TagsById;
  readonly studysetTags: TagsById;
  readonly untaggedItemsCount: number;
  /** Whether they have been fetched. */
  readonly loaded: boolean;
}

/** The tags of one card before and after a change. No list at all: there was, or is, no card. */
export interface TagFlashcardUpdate {
  readonly previousTagIds?: readonly number[];
  readonly newTagIds?: readonly number[];
}

export function tagsById(tags: readonly Tag[]): TagsById {
  return Object.fromEntries(tags.map((tag) => [tag.id, tag]));
}

/** Counts one change after the other; no count falls below 0. */
export function countTags(entry: TagsEntry, updates: readonly TagFlashcardUpdate[]): TagsEntry {
  return updates.reduce(countUpdate, entry);
}

function countUpdate(entry: TagsEntry, { previousTagIds, newTagIds }: TagFlashcardUpdate): TagsEntry {
  const wasUntagged = previousTagIds?.length === 0;
  const isUntagged = newTagIds?.length === 0;
  const untaggedItemsCount = Math.max(entry.untaggedItemsCount + Number(isUntagged) - Number(wasUntagged), 0);

  const { added, removed } = diffAddedRemoved({
    previous: uniqueElements(previousTagIds ?? []),
    current: uniqueElements(newTagIds ?? []),
  });
  if (!added.length && !removed.length && untaggedItemsCount === entry.untaggedItemsCount) return entry;

  const counted = [...added.map((id) => countTag(entry, id, 1)), ...removed.map((id) => countTag(entry, id, -1))];
  const studysetTags = { ...entry.studysetTags, ...tagsById(counted.filter((tag) => tag !== undefined)) };
  return { ...entry, untaggedItemsCount, studysetTags };
}

/** A tag of the parent enters with the first card of this studyset that gets it. */
function countTag({ studysetTags, allParentTags }: TagsEntry, id: number, change: number): Tag | undefined {
  const parentTag = allParentTags[id];
  const tag = studysetTags[id] ?? (parentTag && { ...parentTag, flashcardCount: 0 });
  return tag && { ...tag, flashcardCount: Math.max(tag.flashcardCount + change, 0) };
}
