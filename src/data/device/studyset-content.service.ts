/*
 * Writes an answer of the server into the database within the caller's transaction, and reconciles
 * it with what was done on the device in the meantime. `takeOver` first drops the records of what
 * was sent, so that those left are the newer ones, and leaves early when the studyset is gone.
 * `findServerIds` then matches device ids with server ids; the content is written, waiting changes
 * move to the server ids, and cards deleted here are taken out again. Only then do the replaced
 * rows go, since cards, tags and subtopics made since must have left them before.
 */
import { Injectable, inject } from '@angular/core';
import { SentryService } from '@/core/errors/sentry.service';
import { Json } from '@/core/util/key-mapping';
import { uniqueElements } from '@/core/util/lists';
import { Flashcard } from '@/models/flashcard';
import { FlashcardImageFileInfo } from '@/models/flashcard-image';
import { FlashcardSkeleton } from '@/models/flashcard-skeleton';
import { Studygroup } from '@/models/studygroup';
import { Studyset } from '@/models/studyset';
import { Tag } from '@/models/tag';
import { CrossTableQueryService } from './cross-table-query.service';
import { JsonRow, parseRow, reserveIds } from './database/rows';
import { Statement, sql } from './database/sql';
import { Transaction } from './database/sql-database';
import { FlashcardSkeletonsRepository } from './flashcard-skeletons.repository';
import { FlashcardsRepository } from './flashcards.repository';
import { OfflineActionType, StudysetDeletedOfflineAction } from './offline-action';
import { OfflineActionsRepository, WaitingAction } from './offline-actions.repository';
import { OfflineStudysetsRepository } from './offline-studysets.repository';
import { SentItems, ServerIds, findServerIds } from './server-ids';
import { StudygroupsRepository } from './studygroups.repository';
import { StudysetsRepository } from './studysets.repository';
import { TagsRepository } from './tags.repository';

/** What the server says of one studyset or subtopic: all of it, or what is new and gone since the last time. */
export interface StudysetContent {
  readonly studyset: Studyset;
  /** Negative in the first answer to one that was made here. */
  readonly previousId: number;
  /** Only root studysets have them, and a group. */
  readonly tags?: readonly Tag[];
  readonly studygroup?: Studygroup;
  readonly flashcards: readonly Flashcard[];
  readonly flashcardSkeletons: readonly FlashcardSkeleton[];
  /** They have left this studyset, and may be in another one. */
  readonly deletedFlashcardIds: readonly number[];
}

/**
 * One answer together with what was sent for it. `requestedId` and the id of `studyset` differ
 * when the device made the studyset: -1 was asked for, and 50 comes back.
 */
export interface StudysetExchange {
  /** Negative for one that was made here. */
  readonly requestedId: number;
  readonly studyset: Studyset;
  /** The studyset's own first; none when the server was only told of changes. */
  readonly contents: readonly StudysetContent[];
  readonly deletedSubtopicIds: readonly number[];
  /** The server knows them now. */
  readonly sentActions: readonly WaitingAction[];
  /** The device shall keep the studyset from now on. Else its content is taken over only if it is still kept. */
  readonly isSwitchedOn: boolean;
  /** Whether everything that was sent has come back: what was made here goes then. */
  readonly isWhole: boolean;
}

export interface TakenOver {
  /** As the user left them: the studyset, and the subtopics that were made here. */
  readonly studysets: readonly Studyset[];
  readonly ids: ServerIds;
  /**
   * Holds what the server deleted, what was deleted here while the server made it, and the
   * device's own subtopics that were replaced. A replaced root is not among them.
   */
  readonly removedSubtopicIds: readonly number[];
  /** Their files are to be deleted after the end of the transaction. */
  readonly images: readonly FlashcardImageFileInfo[];
}

/**
 * Takes over what a synchronisation brings. What was done on the device since the request stays, and goes on under the ids
 * of the server; what is written twice is there once.
 */
@Injectable({ providedIn: 'root' })
export class StudysetContentService {
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly offlineStudysetsRepository = inject(OfflineStudysetsRepository);
  private readonly offlineActionsRepository = inject(OfflineActionsRepository);
  private readonly crossTableQueryService = inject(CrossTableQueryService);
  private readonly tagsRepository = inject(TagsRepository);
  private readonly studygroupsRepository = inject(StudygroupsRepository);
  private readonly flashcardsRepository = inject(FlashcardsRepository);
  private readonly flashcardSkeletonsRepository = inject(FlashcardSkeletonsRepository);
  private readonly sentryService = inject(SentryService);

  /** Gives nothing when the user has deleted the studyset since the request. */
  async takeOver(transaction: Transaction, exchange: StudysetExchange): Promise<TakenOver | undefined> {
    const { requestedId, studyset, sentActions, isWhole } = exchange;
    // Has to come before the waiting changes are read: what is left after it was recorded since
    // the request.
    transaction.write(...this.offlineActionsRepository.deleteItems(sentActions));
    const deletedIds = await this.crossTableQueryService.getIdsOfOfflineDeletedStudysets(transaction);
    if (deletedIds.includes(requestedId)) return undefined;
    if (!(await this.studysetsRepository.getStudyset(requestedId, transaction))) {
      // The server has just made it under an id of its own, so the deletion is recorded under that
      // id. For a positive `requestedId` nothing is written.
      if (requestedId < 0) transaction.write(this.recordDeletion(studyset));
      return undefined;
    }

    const subtopicIds = await this.studysetsRepository.getSubtopicIds(requestedId, transaction);
    // A subtopic counts as deleted here by its server id or, if it was made here, by being gone
    // from the root's subtopics: with 8 and -2 left, an answer for -3 is unwanted. The root itself
    // is exempt, as it is not among its own subtopics.
    const isDeletedHere = ({ previousId, studyset: { id } }: StudysetContent) =>
      deletedIds.includes(id) || (previousId < 0 && previousId !== requestedId && !subtopicIds.includes(previousId));
    const contents = exchange.contents.filter((content) => !isDeletedHere(content));
    // Those with a positive `previousId` are in `deletedIds` already and need no second record.
    const unwanted = exchange.contents.filter((content) => isDeletedHere(content) && content.previousId < 0);
    transaction.write(...unwanted.map((content) => this.recordDeletion(content.studyset)));

    const places = [requestedId, ...subtopicIds];
    const waiting = await this.offlineActionsRepository.getForStudysets(places, transaction);
    // Read before `goOnUnderServerIds`, which takes tags and subtopics away from a negative
    // `requestedId`.
    const sent = await this.readSentItems(transaction, { places, waiting, sentActions });
    // Without contents the studyset still counts as an answer, so that its new id is found.
    // `previousId` is the requested id, under which the waiting edits are recorded.
    const root = { ...(contents[0] ?? NO_CONTENT), studyset, previousId: requestedId };
    const subtopics = contents.slice(1);
    const ids = findServerIds(root, subtopics, sent);

    // Asked before `writeContent`, which itself enters each studyset as kept.
    const isKept =
      exchange.isSwitchedOn || (await this.offlineStudysetsRepository.isOfflineStudyset(requestedId, transaction));
    transaction.write(...this.studysetsRepository.insertItems([withEdits(root, waiting)]));
    if (isKept && contents.length)
      for (const content of [root, ...subtopics]) this.writeContent(transaction, content, waiting);
    // Needs the cards of the answer in place, as it lays the waiting changes over them.
    await this.goOnUnderServerIds(transaction, { waiting, ids, contents });
    this.deleteAgain(transaction, { waiting, ids, contents });

    // What was made here is there a second time now
    const isOver = (replaced: ReadonlyMap<number, number>) => (id: number) => isWhole || replaced.has(id);
    const removedSubtopicIds = [
      ...exchange.deletedSubtopicIds,
      ...unwanted.map((content) => content.studyset.id),
      ...sent.subtopics.map(({ id }) => id).filter(isOver(ids.studysets)),
    ];
    // A root made here goes as well: after -1 has become 50, the mappings and the row of -1 are
    // deleted.
    const removedIds = requestedId < 0 ? [...removedSubtopicIds, requestedId] : removedSubtopicIds;
    // With -1 found as 70 and -2 not found, a partial answer removes only -1; a whole one removes
    // both.
    const flashcardIds = sent.flashcards.map(({ flashcard }) => flashcard.id).filter(isOver(ids.flashcards));
    const tagIds = sent.tags.map(({ id }) => id).filter(isOver(ids.tags));
    transaction.write(
      ...(isWhole ? this.offlineActionsRepository.deleteItems(this.findLost(waiting, ids)) : []),
      ...this.offlineActionsRepository.deleteForStudysets(exchange.deletedSubtopicIds),
      this.flashcardsRepository.deleteMappings({ ids: flashcardIds }),
      this.flashcardsRepository.deleteMappings({ studysetIds: removedIds }),
      sql`DELETE FROM tag WHERE id IN (SELECT value FROM json_each(${tagIds}))`,
    );
    // Goes by the mappings, so it follows their deletion. A card that is still in another studyset
    // stays.
    const images = await this.flashcardsRepository.deleteUnmappedItems(transaction);
    transaction.write(
      this.studysetsRepository.deleteItems(removedIds),
      ...reserveIds({ subject: removedIds, flashcard: flashcardIds, tag: tagIds }),
    );
    const shownIds = [studyset.id, ...ids.studysets.values()];
    // Read back from the database, where the waiting edits are already laid over the answer.
    const studysets = await this.studysetsRepository.getItemsWithPrimaryKeys(shownIds, transaction);
    return { studysets, ids, removedSubtopicIds, images };
  }

  /** For what was made here, and deleted while the server was making it. */
  private recordDeletion(studyset: Studyset): Statement {
    return this.offlineActionsRepository.insertForStudyset(studyset, new StudysetDeletedOfflineAction());
  }

  /** The answer can hold cards that were deleted here while it was on its way. */
  private deleteAgain(
    transaction: Transaction,
    {
      waiting,
      ids,
      contents,
    }: Pick<StudysetExchange, 'contents'> & { waiting: readonly WaitingAction[]; ids: ServerIds },
  ): void {
    // `waiting` was read before the records were rewritten and still has device ids: a deletion of
    // -2 becomes one of 71 if that is its match, and a positive id stays as it is.
    const deletedIds = waiting
      .filter(({ type }) => type === OfflineActionType.FLASHCARD_DELETED)
      .map(({ flashcardId }) => ids.flashcards.get(flashcardId as number) ?? (flashcardId as number));
    const studysetIds = contents.map(({ studyset }) => studyset.id);
    if (deletedIds.length)
      transaction.write(this.flashcardsRepository.deleteMappings({ studysetIds, ids: deletedIds }));
  }

  private async readSentItems(
    transaction: Transaction,
    {
      places,
      waiting,
      sentActions,
    }: Record<'waiting' | 'sentActions', readonly WaitingAction[]> & {
      readonly places: readonly number[];
    },
  ): Promise<SentItems> {
    // Tells the unsent from the sent. The creation records of what was sent are gone, so a
    // negative id without one counts as sent: with cards -1 and -2 and a waiting creation of -2,
    // only -1 is left in the result.
    const waitingIds = (wanted: OfflineActionType, toId: (action: WaitingAction) => unknown) =>
      new Set(waiting.filter(({ type }) => type === wanted).map(toId));
    const newSubtopics = waitingIds(OfflineActionType.SUBTOPIC_CREATED, ({ studysetId }) => studysetId);
    const newFlashcards = waitingIds(OfflineActionType.FLASHCARD_CREATED, ({ flashcardId }) => flashcardId);
    const newTags = waitingIds(OfflineActionType.TAG_CREATED, ({ json }) => json['tag_id']);

    const requestedId = places[0] as number;
    const subtopics = await this.studysetsRepository.getSubtopicsForStudyset(requestedId, transaction);
    const flashcards = await transaction.executeSql<JsonRow & { studysetId: number }>(
      sql`SELECT subject_id AS studysetId, flashcard.json FROM flashcard_mapping JOIN flashcard ON id = flashcard_id
        WHERE flashcard_id < 0 AND subject_id IN (SELECT value FROM json_each(${places}))`,
    );
    const tags = await transaction.executeSql<JsonRow>(
      sql`SELECT json FROM tag WHERE id < 0 AND subject_id = ${requestedId}`,
    );
    return {
      subtopics: subtopics.filter(({ id }) => id < 0 && !newSubtopics.has(id)),
      flashcards: flashcards
        .map((row) => ({ studysetId: row.studysetId, flashcard: Flashcard.fromJson(parseRow(row)) }))
        .filter(({ flashcard }) => !newFlashcards.has(flashcard.id)),
      tags: tags.map((row) => Tag.fromJson(parseRow(row))).filter(({ id }) => !newTags.has(id)),
      actions: sentActions,
    };
  }

  private writeContent(transaction: Transaction, content: StudysetContent, waiting: readonly WaitingAction[]): void {
    const { studyset, tags, studygroup, flashcards, flashcardSkeletons, deletedFlashcardIds } = content;
    // Missing tags or a missing group leave alone what the device has. Mappings are deleted in
    // this studyset only, so a card that moved to one written earlier keeps its place there.
    transaction.write(
      ...this.studysetsRepository.insertItems([withEdits(content, waiting)]),
      this.offlineStudysetsRepository.createIfNotExists(studyset.id),
      ...(tags ? [this.tagsRepository.insertItems(studyset.id, tags)] : []),
      ...(studygroup ? [this.studygroupsRepository.insertItem(studyset.id, studygroup)] : []),
      ...this.flashcardsRepository.insertItems(studyset.id, flashcards),
      ...this.flashcardSkeletonsRepository.insertItems(flashcardSkeletons),
      this.flashcardsRepository.deleteMappings({ studysetIds: [studyset.id], ids: deletedFlashcardIds }),
    );
  }

  private async goOnUnderServerIds(
    transaction: Transaction,
    {
      waiting,
      ids,
      contents,
    }: Pick<StudysetExchange, 'contents'> & { waiting: readonly WaitingAction[]; ids: ServerIds },
  ): Promise<void> {
    if (!ids.studysets.size && !ids.flashcards.size && !ids.tags.size) return;
    transaction.write(...this.offlineActionsRepository.updateItems(waiting.map((action) => toServerIds(action, ids))));

    const changedIds = uniqueElements(waiting.map(({ flashcardId }) => flashcardId).filter((id) => id !== null));
    const changed = await this.flashcardsRepository.getFlashcardsByIds(changedIds, transaction);
    const known = new Map(contents.flatMap(({ flashcards }) => flashcards.map((card) => [card.id, card] as const)));
    transaction.write(
      ...this.flashcardsRepository.updateItems(
        changed.map((card) => {
          const tagIds = card.tagIds.map((id) => ids.tags.get(id) ?? id);
          // 0 is for a card without a match; it then stays as it is but for its tag ids.
          const answer = known.get(ids.flashcards.get(card.id) ?? 0);
          // If -1 came back as 70, this writes what was typed since into 70. The tag ids come last
          // because those of the answer would otherwise replace what was chosen here.
          return { ...(answer ? takeChanges(answer, card) : card), tagIds };
        }),
      ),
    );

    for (const [from, to] of ids.studysets) {
      // Only cards whose creation still waits move along; those already sent come with the answer.
      // Left under `from`, the waiting ones would lose their mappings in `takeOver` and then be
      // deleted.
      const madeSince = waiting.filter(
        ({ type, studysetId }) => type === OfflineActionType.FLASHCARD_CREATED && studysetId === from,
      );
      const flashcardIds = madeSince.map(({ flashcardId }) => flashcardId as number);
      // A subtopic has its parent in a column and in its JSON; both have to change together.
      transaction.write(
        ...this.flashcardsRepository.moveItems(from, to, flashcardIds),
        sql`UPDATE tag SET subject_id = ${to} WHERE subject_id = ${from}`,
        sql`UPDATE subject SET parent_id = ${to}, json = json_set(json, '$.parent_studyset_id', ${to})
          WHERE parent_id = ${from}`,
      );
    }
  }

  /** Changes of cards that the server has not sent back. Nobody could tell it what they are about. */
  private findLost(waiting: readonly WaitingAction[], { flashcards }: ServerIds): readonly WaitingAction[] {
    const made = waiting.filter(({ type }) => type === OfflineActionType.FLASHCARD_CREATED);
    // A card is accounted for if its creation is still to be sent or its server id was found. With
    // a creation of -2 waiting and -1 found, a change of -3 is lost.
    const knownIds = new Set([...made.map(({ flashcardId }) => flashcardId), ...flashcards.keys()]);
    const lost = waiting.filter(({ flashcardId }) => flashcardId && flashcardId < 0 && !knownIds.has(flashcardId));
    if (lost.length)
      this.sentryService.reportToSentry('SHOULD NOT HAPPEN! Cards did not come back from the server:', lost.length);
    return lost;
  }
}

function toServerIds(action: WaitingAction, { studysets, flashcards, tags }: ServerIds): WaitingAction {
  const { studysetId, parentId, flashcardId, json } = action;
  // Null and ids without a match come back unchanged.
  const replace = (ids: ReadonlyMap<number, number>, id: number | null) => (id && ids.get(id)) || id;
  const tagIds = json['tag_ids'] as readonly number[] | undefined;
  // The `id` of the record stays, since `updateItems` finds the row by it.
  return {
    ...action,
    studysetId: replace(studysets, studysetId),
    parentId: replace(studysets, parentId),
    flashcardId: replace(flashcards, flashcardId),
    json: {
      ...json,
      ...(flashcardId && { flashcard_id: replace(flashcards, flashcardId) }),
      ...(tagIds && { tag_ids: tagIds.map((id) => replace(tags, id)) }),
    },
  };
}

/** The answer, with what was typed and rated here since. */
function takeChanges(answer: Flashcard, card: Flashcard): Flashcard {
  // Everything not named here, the id above all, is the answer's.
  const { questionFlashcardEntry, answerFlashcardEntries, sharedState, state, flashcardImages, solution, hints } = card;
  return {
    ...answer,
    questionFlashcardEntry,
    answerFlashcardEntries,
    sharedState,
    state,
    flashcardImages,
    solution,
    hints,
  };
}

/**
 * Waiting edits are recorded under the former id, so they are compared with `previousId` and not
 * with the id in the answer.
 */
function withEdits({ studyset, previousId }: StudysetContent, waiting: readonly WaitingAction[]): Studyset {
  // They come oldest first, so of two new names the later wins in the merge below; fields that
  // were not edited here keep the server's value. Some records have the fields under `body`,
  // others at the top.
  const edits = waiting
    .filter(({ studysetId, type }) => studysetId === previousId && EDITS.includes(type))
    .map(({ json }) => (json['body'] ?? json) as Json);
  return edits.length ? Studyset.fromJson(Object.assign({}, Studyset.toJson(studyset), ...edits)) : studyset;
}

const NO_CONTENT = { flashcards: [], flashcardSkeletons: [], deletedFlashcardIds: [] };

/**
 * Only the JSON of these records is laid over a studyset.
 */
const EDITS: readonly OfflineActionType[] = [
  OfflineActionType.STUDYSET_EDITED,
  OfflineActionType.SUBTOPIC_EDITED,
  OfflineActionType.STUDYSET_PATCHED,
];
