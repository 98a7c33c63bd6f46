/*
 * Brings a phone and the backend to the same state in one request. For a studyset, the phone's
 * offline work is applied first, then toTree compares the result with what the phone says it holds
 * and when it last synchronized. Each studyset in the tree becomes a node with created, updated
 * and deleted parts, the root through toTree and all through toNode. Without a full sync,
 * withoutImages holds the pictures back and marks them as pending. A body without studyset_id
 * synchronizes the user instead.
 */
import { ClientMistake, readBody, type ApiRequest, type Json, type Route } from '../api.ts';
import { departedSince, hasChangedSince } from '../changes.ts';
import {
  cardsIn,
  deleteStudyset,
  isOwn,
  studysets,
  subtopicsOf,
  toFlashcardsJson,
  toStudysetJson,
} from '../library.ts';
import {
  applyGlobalActions,
  applyOfflineActions,
  createStudysetOffline,
  type EditedSubtopic,
  type OfflineActions,
} from '../offline-work.ts';
import type { Flashcard, Studyset } from '../records.ts';
import { toSkeletonJson } from './flashcards.ts';
import { groupOf } from './studygroups.ts';
import { tagsOf } from './tags.ts';

/** What a phone has of a studyset, as it says. */
interface Holdings {
  readonly existing_flashcard_ids?: readonly number[];
  readonly existing_studygroup_id?: number | null;
  readonly existing_subtopic_ids?: readonly number[];
}

/** A studyset without its subtopics: what is new to the phone, what has changed there, and what is gone. */
function toNode(request: ApiRequest, studyset: Studyset, since: number, holdings?: Holdings) {
  const { account } = request;
  // A card can lie in several studysets at once, so those that also lie in a subtopic have to be
  // taken out of the root's cards.
  const subtopicIds = subtopicsOf(account, studyset.id).map(({ id }) => id);
  const all = cardsIn(account, studyset.id);
  // Cards of a subtopic come with that one
  const cards = all.filter((card) => !card.studysets.some((id) => subtopicIds.includes(id)));
  const here = new Set(cards.map(({ id }) => id));
  // Without holdings this set is empty and is not consulted: isKnown then compares times.
  const known = new Set(holdings?.existing_flashcard_ids);
  // An unchanged subtopic comes without a list of what the phone has: there the time decides
  const isKnown = (card: Flashcard) => (holdings ? known.has(card.id) : card.creation_date < since);
  const hasChanged = (card: Flashcard) => hasChangedSince(card, since);
  // With holdings, each card missing from them is sent, however old. Without them, a card must
  // have been made at or after since and have changed since then; a since of 0 drops the second
  // condition.
  const created = cards.filter((card) => !isKnown(card) && (holdings || !since || hasChanged(card)));
  const updated = cards.filter((card) => isKnown(card) && hasChanged(card));
  // These are only candidates, and the filter below keeps those no longer here. If the phone has
  // 1, 2 and 3 and the studyset now holds 2, 3 and 4, then 4 is created and 1 deleted, while 2 and
  // 3 are updated only if they changed. A card moved from the root into a subtopic counts as
  // deleted from the root.
  const gone = holdings ? [...known] : departedSince(account, studyset.id, since);
  const toLists = (rows: readonly Flashcard[]) => ({
    flashcards: toFlashcardsJson(request, rows, studyset),
    flashcard_skeletons: rows.map(toSkeletonJson),
  });
  const lists = { created: toLists(created), updated: toLists(updated) };
  // Pictures of new and of updated cards go into one list, which stands under created for both.
  const images = [...lists.created.flashcards, ...lists.updated.flashcards].flatMap(
    (card) => card['flashcard_images'] as Json[],
  );
  return {
    studyset_data: toStudysetJson(account, studyset),
    created: { ...lists.created, tags: [] as Json[], flashcard_images: images },
    updated: lists.updated,
    deleted: { flashcard_ids: gone.filter((id) => !here.has(id)), subtopic_ids: [] as number[] },
  };
}

type Node = ReturnType<typeof toNode>;
/**
 * Looks at cards only. Changes to the studyset's own data are covered by hasChanged in toTree.
 */
const isEmpty = ({ created, updated, deleted }: Node) =>
  ![created.flashcards, updated.flashcards, deleted.flashcard_ids].some((list) => list.length);

interface Difference {
  readonly since: number;
  readonly holdings: Holdings;
  readonly editedSubtopics: readonly EditedSubtopic[];
  /** Under which ids the phone knows new subtopics. */
  readonly offlineIds: ReadonlyMap<number, number>;
}

function toTree(request: ApiRequest, root: Studyset, { since, holdings, editedSubtopics, offlineIds }: Difference) {
  const { account } = request;
  const node = toNode(request, root, since, holdings);
  const existing = holdings.existing_subtopic_ids ?? [];
  const subtopics = subtopicsOf(account, root.id).map((subtopic) => {
    // A new subtopic is compared with time 0 and empty holdings, so all its cards come as created.
    // An edited one brings its own list of cards, and for any other the times decide.
    const isNew = !existing.includes(subtopic.id);
    const edited = editedSubtopics.find(({ subtopic_id: id }) => id === subtopic.id);
    return {
      isNew,
      hasChanged: isNew || !!edited || hasChangedSince(subtopic, since),
      node: {
        ...toNode(request, subtopic, isNew ? 0 : since, isNew ? {} : edited),
        previous_studyset_id: offlineIds.get(subtopic.id) ?? subtopic.id,
      },
    };
  });
  // A subtopic the phone already has is left out if neither it nor its cards changed. A new one is
  // always sent, even when empty.
  const nodes = (wanted: boolean) =>
    subtopics
      .filter((subtopic) => subtopic.isNew === wanted && (subtopic.hasChanged || !isEmpty(subtopic.node)))
      .map((subtopic) => subtopic.node);
  // If the studyset is not the account's own or has no group, studygroup is falsy and the spreads
  // below add nothing. Otherwise it goes under created when the phone names no group, and under
  // updated when it names one and the group has changed.
  const group = isOwn(root) && groupOf(account, root.id);
  const studygroup = group && { studygroup: group };
  return {
    ...node,
    created: {
      ...node.created,
      tags: tagsOf(account, root.id),
      subtopics: nodes(true),
      ...(!holdings.existing_studygroup_id && studygroup),
    },
    updated: {
      ...node.updated,
      subtopics: nodes(false),
      ...(holdings.existing_studygroup_id && group && hasChangedSince(group, since) && studygroup),
    },
    deleted: {
      ...node.deleted,
      subtopic_ids: existing.filter((id) => !subtopics.some((subtopic) => subtopic.node.studyset_data['id'] === id)),
    },
  };
}

/** Without Wi-Fi the pictures wait, and the phone asks again. */
function withoutImages(tree: ReturnType<typeof toTree>) {
  // Replaces the list in a copy, so the tree passed in keeps its pictures and can still be asked
  // about them below.
  const strip = <N extends Node>(node: N): N => ({ ...node, created: { ...node.created, flashcard_images: [] } });
  const { created, updated } = tree;
  const all = [tree, ...created.subtopics, ...updated.subtopics];
  // data_pending is read from the nodes before stripping; afterwards each list would be empty and
  // nothing would seem to wait.
  return {
    ...strip(tree),
    created: { ...created, flashcard_images: [], subtopics: created.subtopics.map(strip) },
    updated: { ...updated, subtopics: updated.subtopics.map(strip) },
    data_pending: all.some((node) => node.created.flashcard_images.length > 0),
  };
}

function readFlag({ query }: ApiRequest, name: string): boolean {
  const value = query.get(name);
  // A missing flag is an error rather than false, and so is any spelling but these two.
  if (value !== 'true' && value !== 'false') throw new ClientMistake(400, `The query lacks ${name}`);
  return value === 'true';
}

function synchronizeStudyset(request: ApiRequest): Json {
  const { account } = request;
  const [isOnlyProcessed, isFull] = [readFlag(request, 'process_only'), readFlag(request, 'full_sync')];
  const body = readBody(request.body, ['last_sync', 'studyset_id'], ['created_studyset', 'updated_studyset']);
  const created = body.created_studyset as Parameters<typeof createStudysetOffline>[2] | undefined;
  // A phone that names neither a created nor an updated studyset holds nothing, so the whole
  // studyset comes as new.
  const holdings = (created ?? body.updated_studyset ?? {}) as Holdings & { offline_actions?: OfflineActions };
  // A studyset made offline gets its id here, and from now on that id counts instead of the one in
  // the body.
  const id = created ? createStudysetOffline(account, Number(body.studyset_id), created) : Number(body.studyset_id);
  // Searched by hand because a missing studyset is no error here: the phone is told to delete its
  // copy.
  const studyset = studysets.of(account).find((candidate) => candidate.id === id);
  const actions = holdings.offline_actions;
  if (studyset && actions?.studyset.deleted) deleteStudyset(account, studyset);
  if (!studyset || actions?.studyset.deleted) return { studyset: { studyset_deleted: true } };

  // Must run before toTree, so that the tree already shows the phone's own changes and can give
  // new subtopics the ids the phone knows them by.
  const offlineIds = actions ? applyOfflineActions(account, studyset, actions) : new Map<number, number>();
  // The phone's work is stored by now. Such a request wants only the studyset's data, without
  // comparison or cards.
  if (isOnlyProcessed) return { studyset: { studyset_data: toStudysetJson(account, studyset) } };
  const editedSubtopics = actions?.subtopics?.edited ?? [];
  const tree = toTree(request, studyset, { since: Number(body.last_sync), holdings, editedSubtopics, offlineIds });
  return { studyset: isFull ? { ...tree, data_pending: false } : withoutImages(tree) };
}

function synchronizeUser({ account, body }: ApiRequest): Json {
  // The actions come first, so the answer holds the user as they leave it.
  applyGlobalActions(account, readBody(body, ['last_sync', 'user']).user as Json);
  return { user: account.user };
}

export const routes: Route[] = [
  {
    method: 'POST',
    path: 'users/:userId/synchronize/',
    version: '3.0',
    answer: (request) => ('studyset_id' in request.body ? synchronizeStudyset(request) : synchronizeUser(request)),
  },
];
