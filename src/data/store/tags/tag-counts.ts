import { diffAddedRemoved, uniqueElements } from '@/core/util/lists';
import { Tag } from '@/models/tag';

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
  const studysetTags: Record<number, Tag> = { ...entry.studysetTags };
  let { untaggedItemsCount } = entry;

  const count = (id: number, change: number) => {
    // A tag of the parent enters with the first card of this studyset that gets it
    const parentTag = entry.allParentTags[id];
    const tag = studysetTags[id] ?? (parentTag && { ...parentTag, flashcardCount: 0 });
    if (tag) studysetTags[id] = { ...tag, flashcardCount: Math.max(tag.flashcardCount + change, 0) };
  };

  for (const { previousTagIds, newTagIds } of updates) {
    const untaggedChange = Number(newTagIds?.length === 0) - Number(previousTagIds?.length === 0);
    untaggedItemsCount = Math.max(untaggedItemsCount + untaggedChange, 0);
    const { added, removed } = diffAddedRemoved({
      previous: uniqueElements(previousTagIds ?? []),
      current: uniqueElements(newTagIds ?? []),
    });
    for (const id of added) count(id, 1);
    for (const id of removed) count(id, -1);
  }
  return { ...entry, untaggedItemsCount, studysetTags };
}
