/*
 * Lists and creates the tags of studysets. Tags are stored only for the root, and its subtopics
 * share them, so a request for a subtopic looks up the tags by the parent and counts cards in the
 * subtopic. The synchronization uses tagsOf as well, with the root for both.
 */
import type { Account } from '../accounts.ts';
import { ClientMistake, readBody, type Json, type Route } from '../api.ts';
import { cardsIn, findOwnStudyset, studysets, tags } from '../library.ts';
import type { Tag } from '../records.ts';
import { exerciseTagsOf } from './exercises.ts';

/**
 * A card counts once for a tag, even if it carries it both as its own and as one the community
 * applied.
 */
const toJson = (account: Account, { id, name, colour, creator }: Tag, studysetId: number): Json => ({
  id,
  name,
  colour,
  creator,
  flashcards_count: cardsIn(account, studysetId).filter((card) =>
    [...card.tags, ...card.community_applied_tag_ids].includes(id),
  ).length,
});

/** A studyset's tags lie at its root; the counts are of the studyset in question. */
export function tagsOf(account: Account, rootId: number, studysetId = rootId): Json[] {
  // With root 10 and subtopic 12, the tags of 10 come back with the number of cards each has in
  // 12.
  return tags
    .of(account)
    .filter((tag) => tag.studysetId === rootId)
    .map((tag) => toJson(account, tag, studysetId));
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'studysets/:studysetId/tags/',
    answer: ({ account, params, query }) => {
      const { id, parent_studyset_id: parent } = studysets.find(account, params['studysetId']);
      if (query.get('content_filter') === 'exercises')
        return { all_parent_tags: exerciseTagsOf(id), studyset_tags: exerciseTagsOf(id), untagged_items_count: 0 };
      const all = tagsOf(account, parent ?? id, id);
      return {
        all_parent_tags: all,
        studyset_tags: all.filter((tag) => !parent || tag['flashcards_count']),
        untagged_items_count: cardsIn(account, id).filter(
          (card) => !card.tags.length && !card.community_applied_tag_ids.length,
        ).length,
      };
    },
  },
  {
    method: 'POST',
    path: 'studysets/:studysetId/tags/',
    answer: ({ account, params, body }) => {
      const { id, parent_studyset_id: parent } = findOwnStudyset(account, params['studysetId']);
      // A tag stored under a subtopic would never be listed, because tagsOf is asked with the
      // root's id.
      if (parent) throw new ClientMistake(400, `Tags lie at the root, which is studyset ${parent}`);
      const { name, colour } = readBody(body, ['name', 'colour']);
      const values = { id: 0, name: String(name), colour: Number(colour), studysetId: id, creator: account.id };
      return toJson(account, tags.add(account, values), id);
    },
  },
];
