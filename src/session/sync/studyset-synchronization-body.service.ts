/*
 * Builds the request body for one studyset out of the waiting actions and the ids stored on the
 * device. `buildBody` reads all of this in one transaction and ends in one of four forms: a
 * deletion, a bare request for everything, a creation or an update. `RecordedChanges` picks the
 * actions of one studyset or subtopic, and the functions at the end sort them under the keys of
 * the request. Negative ids belong to what was made on the device and has no id from the server
 * yet.
 */
import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { withoutKey } from '@/core/util/functions';
import { Json } from '@/core/util/key-mapping';
import { CrossTableQueryService } from '@/data/device/cross-table-query.service';
import { DatabaseService } from '@/data/device/database/database.service';
import { Transaction } from '@/data/device/database/sql-database';
import { FlashcardsRepository } from '@/data/device/flashcards.repository';
import { LastSyncRepository } from '@/data/device/last-sync.repository';
import { OfflineActionType, PATCH_TYPES } from '@/data/device/offline-action';
import { OfflineActionsRepository, WaitingAction } from '@/data/device/offline-actions.repository';
import { StudygroupsRepository } from '@/data/device/studygroups.repository';
import { StudysetsRepository } from '@/data/device/studysets.repository';

/** What the device has can never be sent. */
export class UnresolvableSyncError extends Error {
  /**
   * The `message` of an error is not enumerable, so `JSON.stringify` would leave it out without
   * this.
   */
  toJSON(): Json {
    return { message: this.message };
  }
}

export interface SynchronizationBody {
  readonly body: Json;
  /** Done with once the server has answered. What is recorded from now on is not among them. */
  readonly sentActions: readonly WaitingAction[];
  /** The device has nothing to compare with. */
  readonly asksForEverything?: boolean;
  /** Something more is to be sent of new cards, whose ids only the answer tells. */
  readonly needsAnswer?: boolean;
}

/** Puts together what the server hears of a studyset: what was done here, and what the device has of it already. */
@Injectable({ providedIn: 'root' })
export class StudysetSynchronizationBodyService {
  private readonly databaseService = inject(DatabaseService);
  private readonly offlineActionsRepository = inject(OfflineActionsRepository);
  private readonly crossTableQueryService = inject(CrossTableQueryService);
  private readonly lastSyncRepository = inject(LastSyncRepository);
  private readonly flashcardsRepository = inject(FlashcardsRepository);
  private readonly studygroupsRepository = inject(StudygroupsRepository);
  private readonly studysetsRepository = inject(StudysetsRepository);
  private readonly sentryService = inject(SentryService);
  private readonly loggerService = inject(LoggerService);

  /** `processOnly` when the server shall take over the changes and send nothing back. */
  buildBody(studysetId: number, processOnly = false): Promise<SynchronizationBody> {
    // One transaction for reading and marking, so that the body, the marks and `sentActions` speak
    // of the same actions.
    return this.databaseService.transaction(async (transaction) => {
      const lastSync = await this.lastSyncRepository.getLastStudysetSync(studysetId, transaction);
      const subtopicIds = await this.crossTableQueryService.getAllSubtopicIdsWithOfflineChanges(
        studysetId,
        transaction,
      );
      const actions = await this.offlineActionsRepository.getForStudysets([studysetId, ...subtopicIds], transaction);
      // Patches are neither sent nor marked here; `OfflinePatchesService` sends them after the
      // exchange.
      const sentActions = actions.filter(({ type }) => !PATCH_TYPES.includes(type));
      // A patch for card -7 gives true, one for card 41 false. Without a card the number is 0 or
      // NaN, which is not below 0 either.
      const needsAnswer = actions.some(
        ({ type, flashcardId }) => PATCH_TYPES.includes(type) && Number(flashcardId) < 0,
      );
      transaction.write(...this.offlineActionsRepository.markAsSent(sentActions));
      const start = { last_sync: lastSync, studyset_id: studysetId };

      const own = new RecordedChanges(studysetId, sentActions);
      // A deletion outweighs everything else: the body names nothing but that. `sentActions` still
      // holds all the other changes, so they are done with as well.
      if (own.newest(OfflineActionType.STUDYSET_DELETED)) {
        // The server does not know a negative id, so there is nothing it could delete.
        if (studysetId < 0)
          throw new UnresolvableSyncError(
            'SHOULD BE IMPOSSIBLE: Error in buildBody: A StudysetDeleted-OfflineAction was found with negative studyset id',
          );
        this.loggerService.debug(`studyset with id ${studysetId} was deleted offline`);
        const updated = { ...NOTHING_HELD, offline_actions: { studyset: { deleted: true } } };
        return { body: { ...start, updated_studyset: updated }, sentActions };
      }
      // The empty `sentActions` tells the caller that no change is in this body. With
      // `processOnly` the changes are put together below even without an earlier exchange, which
      // is how they get sent ahead.
      if (!lastSync && studysetId > 0 && !processOnly) return { body: start, sentActions: [], asksForEverything: true };

      const subtopics: { created: Json[]; edited: Json[] } = { created: [], edited: [] };
      for (const id of subtopicIds) {
        const changes = new RecordedChanges(id, sentActions);
        // A new subtopic is sent with the data of its creation. One that the server knows is sent
        // with the ids held of it, so that the two sides can be compared.
        if (id < 0) subtopics.created.push({ subtopic_id: id, ...toCreatedSubtopic(changes) });
        else
          subtopics.edited.push({
            subtopic_id: id,
            ...(await this.getHeldIds(id, transaction)),
            offline_actions: toSubtopicActions(changes),
          });
      }
      const offlineActions = {
        studyset: { edited: own.newest(OfflineActionType.STUDYSET_EDITED) ?? {} },
        ...toContentActions(own),
        subtopics,
      };

      // Nothing held is listed for a new studyset, as the server has nothing to compare it with.
      if (studysetId < 0) {
        const created = own.newest(OfflineActionType.STUDYSET_CREATED);
        if (!created) throw this.toMissingCreation(studysetId, offlineActions);
        const body = { ...start, created_studyset: { ...created, offline_actions: offlineActions } };
        return { body, sentActions, needsAnswer };
      }
      // Stored ids 12, -2 and 15 are sent as 12 and 15; the subtopic -2 is told of under `created`
      // instead.
      const storedSubtopicIds = await this.studysetsRepository.getSubtopicIds(studysetId, transaction);
      const updated = {
        ...(await this.getHeldIds(studysetId, transaction)),
        existing_subtopic_ids: storedSubtopicIds.filter((id) => id > 0),
        offline_actions: offlineActions,
      };
      return { body: { ...start, updated_studyset: updated }, sentActions, needsAnswer };
    });
  }

  /**
   * Only cards with an id from the server are named: -4, 31 and 32 become 31 and 32.
   */
  private async getHeldIds(studysetId: number, transaction: Transaction): Promise<Json> {
    const flashcardIds = await this.flashcardsRepository.getExistingSortedPrimaryKeys(studysetId, transaction);
    return {
      existing_flashcard_ids: flashcardIds.filter((id) => id > 0),
      existing_studygroup_id: await this.studygroupsRepository.getStudygroupId(studysetId, transaction),
    };
  }

  /**
   * Returns the error instead of throwing it, so that the `throw` stands in `buildBody` and the
   * compiler knows `created` to be there afterwards.
   */
  private toMissingCreation(studysetId: number, offlineActions: Json): UnresolvableSyncError {
    this.sentryService.reportToSentry(
      `SHOULD BE IMPOSSIBLE: studysetCreated object for studyset with id ${studysetId} is empty:`,
      `studysetCreated: {} ### offlineActionsObject: ${JSON.stringify(offlineActions)}`,
    );
    return new UnresolvableSyncError(
      'SHOULD BE IMPOSSIBLE: Error in buildBody: the studysetCreated object is empty although the studyset id is negative.',
    );
  }
}

/**
 * Stands below the class that uses it, which works because `buildBody` is called only after the
 * module has loaded.
 */
const NOTHING_HELD = { existing_flashcard_ids: [], existing_studygroup_id: null };

/** What was done in one studyset or subtopic, by kind. */
class RecordedChanges {
  private readonly actions: readonly WaitingAction[];

  constructor(studysetId: number, actions: readonly WaitingAction[]) {
    // The list passed in covers the studyset and its subtopics together. Filtering keeps its
    // order, on which `newest` relies.
    this.actions = actions.filter((action) => action.studysetId === studysetId);
  }

  all(wanted: OfflineActionType): readonly Json[] {
    // The mark is for the device alone and is taken out of what the server gets.
    return this.actions.filter(({ type }) => type === wanted).map(({ json }) => withoutKey(json, 'is_sent'));
  }
  newest(wanted: OfflineActionType): Json | undefined {
    return this.all(wanted).at(-1);
  }
  newestPerFlashcard(wanted: OfflineActionType): readonly Json[] {
    // A later entry replaces the value but keeps the place of the first. Edits A of card 5, B of
    // card 6 and C of card 5 give C, then B.
    return [...new Map(this.all(wanted).map((json) => [json['flashcard_id'], json])).values()];
  }
}

/**
 * Without the record of its creation a subtopic cannot be described to the server, so the whole
 * body fails.
 */
function toCreatedSubtopic(changes: RecordedChanges): Json {
  const created = changes.newest(OfflineActionType.SUBTOPIC_CREATED);
  if (!created)
    throw new UnresolvableSyncError(
      'SHOULD BE IMPOSSIBLE: Error in buildBody: the subtopicCreated object is empty although the studyset id is negative.',
    );
  return { ...created, offline_actions: toSubtopicActions(changes) };
}

function toSubtopicActions(changes: RecordedChanges): Json {
  const deleted = changes.newest(OfflineActionType.STUDYSET_DELETED);
  const edited = changes.newest(OfflineActionType.SUBTOPIC_EDITED) ?? {};
  // A deletion takes the place of the edit, while the changes to cards, tags and timeslots go
  // along in both cases.
  return { studyset: deleted ?? { edited }, ...toContentActions(changes) };
}

/**
 * Of a card's creation, tagging, edit and deletion only the newest of each kind is sent. Tags and
 * timeslots are sent in full, since each record is a thing of its own.
 */
function toContentActions(changes: RecordedChanges): Json {
  return {
    flashcards: {
      created: changes.newestPerFlashcard(OfflineActionType.FLASHCARD_CREATED),
      // Each rating counts
      updated_state: changes.all(OfflineActionType.FLASHCARD_UPDATED_STATE),
      tagged: changes.newestPerFlashcard(OfflineActionType.FLASHCARD_TAGGED),
      edited: changes.newestPerFlashcard(OfflineActionType.FLASHCARD_EDITED),
      deleted: changes.newestPerFlashcard(OfflineActionType.FLASHCARD_DELETED),
    },
    tags: { created: changes.all(OfflineActionType.TAG_CREATED) },
    timeslots: { created: changes.all(OfflineActionType.TIMESLOT_CREATED) },
  };
}
