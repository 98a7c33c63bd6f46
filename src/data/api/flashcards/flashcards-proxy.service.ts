import { Injectable, InjectionToken, inject } from '@angular/core';
import { Observable, ObservableInput, concatMap, firstValueFrom, map, of, throwError } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { OfflineErrorType } from '@/core/errors/offline-mode.error';
import { PlatformService } from '@/core/platform/platform.service';
import { ProxyService } from '@/data/api/proxy.service';
import { FeedbackState } from '@/models/feedback-state';
import { Flashcard } from '@/models/flashcard';
import { FlashcardChunk } from '@/models/flashcard-chunk';
import { FlashcardFilterSettings } from '@/models/flashcard-filter-settings';
import { AdFlashcardProvider } from '@/models/flashcard.factory';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { SharedState } from '@/models/shared-state';
import { StudysetNumbersService } from '@/data/store/studysets/studyset-numbers.service';
import { TagNumbersService } from '@/data/store/tags/tag-numbers.service';
import { FlashcardImageRepository } from '@/data/device/flashcard-image.repository';
import { FlashcardSkeletonsRepository } from '@/data/device/flashcard-skeletons.repository';
import { FlashcardsRepository } from '@/data/device/flashcards.repository';
import { StudysetPlace } from '@/data/device/offline-actions.service';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { FlashcardCopiesService } from './flashcard-copies.service';
import {
  FlashcardCreation,
  FlashcardEditData,
  FlashcardImageUploadProgress,
  FlashcardPaging,
  FlashcardsOnlineService,
} from './flashcards-online.service';

export interface FlashcardDestination {
  readonly studysetId: number;
  readonly name: string;
  readonly parentStudysetId?: number;
}

interface FlashcardWrite {
  readonly online: () => Observable<Flashcard>;
  readonly copy: (flashcard: Flashcard) => Promise<Flashcard>;
  readonly offline: () => Promise<Flashcard>;
}

/**
 * Reads and changes flashcards, with a connection on the server, else on the device if that keeps the studyset. The
 * store is left to the screens, except for the counts of cards that are deleted or moved together.
 */
@Injectable({ providedIn: 'root' })
export class FlashcardsProxyService extends ProxyService {
  private readonly flashcardsOnlineService = inject(FlashcardsOnlineService);
  private readonly flashcardCopiesService = inject(FlashcardCopiesService);
  private readonly flashcardsRepository = inject(FlashcardsRepository);
  private readonly flashcardSkeletonsRepository = inject(FlashcardSkeletonsRepository);
  private readonly flashcardImageRepository = inject(FlashcardImageRepository);
  private readonly syncInfoService = inject(SyncInfoService);
  private readonly studysetNumbersService = inject(StudysetNumbersService);
  private readonly tagNumbersService = inject(TagNumbersService);
  private readonly platformService = inject(PlatformService);
  private readonly authStore = inject(AuthStore);

  readonly getFlashcardForAd = AdFlashcardProvider.getFlashcardForAd;

  /** In the order of the server, so only with a connection. */
  getInitialFlashcards(
    studysetId: number,
    settings: FlashcardFilterSettings,
    paging: FlashcardPaging,
  ): Observable<FlashcardChunk> {
    return this.onlineOrOffline(
      () => this.flashcardsOnlineService.getFlashcardsChunk(studysetId, settings, paging),
      () => throwError(() => new Error('initial batch not available offline')),
    );
  }

  /** Those that are gone are left out. */
  getFlashcardsByIds({ id }: StudysetPlace, flashcardIds: readonly number[]): Observable<readonly Flashcard[]> {
    return this.onlineOrOffline(
      () =>
        this.flashcardsOnlineService
          .getFlashcardsByIds(id, flashcardIds)
          .pipe(concatMap((flashcards) => this.flashcardCopiesService.attachImages(id, flashcards))),
      () =>
        this.onDevice(id, async () =>
          this.flashcardImageRepository.setFlashcardImageFileInfosForFlashcards(
            await this.flashcardsRepository.getFlashcardsByIds(flashcardIds),
          ),
        ),
    );
  }

  /** Starts at once. */
  createFlashcard(studyset: StudysetPlace, creation: FlashcardCreation): Promise<Flashcard> {
    return firstValueFrom(
      this.write(studyset.id, {
        online: () => this.flashcardsOnlineService.createFlashcard(studyset.id, creation),
        copy: (created) => this.flashcardCopiesService.add(studyset.id, created),
        offline: () => this.flashcardsRepository.createFlashcardOffline(studyset, creation),
      }),
    );
  }

  updateFlashcard(studyset: StudysetPlace, flashcard: Flashcard, edit: FlashcardEditData): Observable<Flashcard> {
    return this.write(studyset.id, {
      online: () => this.flashcardsOnlineService.updateFlashcard(studyset.id, flashcard.id, edit),
      copy: (updated) => this.flashcardCopiesService.updateTexts(studyset.id, updated),
      offline: () => this.flashcardsRepository.updateFlashcardOffline(studyset, flashcard, edit),
    });
  }
  updateFlashcardState(studyset: StudysetPlace, flashcard: Flashcard, state: FeedbackState): Observable<Flashcard> {
    return this.write(studyset.id, {
      online: () => this.flashcardsOnlineService.updateFlashcardState(studyset.id, flashcard, state),
      copy: (rated) => this.flashcardCopiesService.update(studyset.id, rated),
      offline: () => this.flashcardsRepository.updateFlashcardStateOffline(studyset, flashcard, state),
    });
  }
  updateFlashcardTags(studyset: StudysetPlace, flashcard: Flashcard, tagIds: readonly number[]): Observable<Flashcard> {
    return this.write(studyset.id, {
      online: () => this.flashcardsOnlineService.updateFlashcardTags(studyset.id, flashcard, tagIds),
      copy: (tagged) => this.flashcardCopiesService.update(studyset.id, tagged),
      offline: () => this.flashcardsRepository.updateFlashcardTagsOffline(studyset, flashcard, tagIds),
    });
  }

  /** Starts at once. */
  async deleteFlashcard(studyset: StudysetPlace, flashcardId: number): Promise<void> {
    const doesServerKnow = await this.tellServer(() =>
      // The server has never seen a card that was made offline
      flashcardId > 0 ? this.flashcardsOnlineService.deleteFlashcard(studyset.id, flashcardId) : of(null),
    );
    await this.flashcardCopiesService.delete(studyset, flashcardId, doesServerKnow);
  }

  /** Links cards of other studysets into this one. */
  addFlashcardsByReference(studysetId: number, flashcardIds: readonly number[]): Observable<readonly Flashcard[]> {
    return this.onlyOnline(
      () => this.flashcardsOnlineService.addFlashcardToStudysetByReference(flashcardIds, studysetId),
      OfflineErrorType.FLASHCARD_ADDING_UNSUPPORTED,
    );
  }
  /** Makes a card that is only linked the user's own. Emits the copy. */
  unlinkFlashcard({ id }: StudysetPlace, flashcard: Flashcard): Observable<Flashcard> {
    return this.onlyOnline(
      () => this.flashcardsOnlineService.unlinkFlashcard(id, flashcard),
      OfflineErrorType.FLASHCARD_UNLINK_UNSUPPORTED,
    );
  }
  uploadFlashcardImage(
    { id }: StudysetPlace,
    file: Blob,
    localId: number,
    xfdfString?: string,
  ): Observable<FlashcardImageUploadProgress> {
    return this.onlyOnline(
      () => this.flashcardsOnlineService.uploadFlashcardImage(id, file, localId, xfdfString),
      OfflineErrorType.FLASHCARD_IMAGE_UPLOAD_UNSUPPORTED,
    );
  }

  // Of many cards at once. These start at once, too.

  getSelectionInfosForOwnFlashcards(
    { id }: StudysetPlace,
    settings: FlashcardFilterSettings,
  ): Promise<readonly FlashcardSelectionInfo[]> {
    return firstValueFrom(
      this.onlineOrOffline(
        () => this.flashcardsOnlineService.getSelectionInfosForOwnFlashcards(id, settings),
        () =>
          this.onDevice(id, () => this.flashcardSkeletonsRepository.getSelectionInfosForOwnFlashcards(id, settings)),
      ),
    );
  }
  async bulkDelete(studyset: StudysetPlace, flashcards: readonly FlashcardSelectionInfo[]): Promise<void> {
    const ids = flashcards.map(({ flashcardId }) => flashcardId);
    const idsOnServer = ids.filter((id) => id > 0);
    const doesServerKnow = await this.tellServer(() =>
      this.flashcardsOnlineService.bulkDelete(studyset.id, idsOnServer),
    );
    await this.flashcardCopiesService.deleteAll(studyset, ids, doesServerKnow);
    this.studysetNumbersService.decrementFlashcardsCountBy(studyset, flashcards);
    this.tagNumbersService.onFlashcardsRemoved(studyset.id, flashcards);
  }
  async bulkShare({ id }: StudysetPlace, flashcardIds: readonly number[], sharedState: SharedState): Promise<void> {
    await firstValueFrom(
      this.onlyOnline(
        () => this.flashcardsOnlineService.bulkShare(id, flashcardIds, sharedState),
        OfflineErrorType.FLASHCARD_BULK_SHARE_UNSUPPORTED,
      ),
    );
  }
  async moveFlashcards(
    source: StudysetPlace,
    destination: FlashcardDestination,
    flashcards: readonly FlashcardSelectionInfo[],
  ): Promise<void> {
    const ids = flashcards.map(({ flashcardId }) => flashcardId);
    await firstValueFrom(
      this.onlyOnline(
        () => this.flashcardsOnlineService.bulkMove(source.id, destination.studysetId, ids),
        OfflineErrorType.FLASHCARD_MOVING_UNSUPPORTED,
      ),
    );
    if (this.platformService.isDevice) await this.flashcardCopiesService.move(source, destination, ids);
    this.tagNumbersService.onFlashcardsRemoved(source.id, flashcards);
  }

  /** What arrives after the user has logged out is dropped, without a value: it would land in what the next one sees. */
  protected override onlineOrOffline<Result>(
    online: () => ObservableInput<Result>,
    offline: () => ObservableInput<Result>,
  ): Observable<Result> {
    return super.onlineOrOffline(online, offline).pipe(this.authStore.onlyForSameUser());
  }

  /** On the server and then in the device's copy, or on the device alone. */
  private write(studysetId: number, { online, copy, offline }: FlashcardWrite): Observable<Flashcard> {
    return this.onlineOrOffline(
      () => online().pipe(concatMap(copy)),
      () => this.onDevice(studysetId, offline),
    );
  }

  /** Fails with an offline error unless the device keeps the studyset. */
  private onDevice<Result>(studysetId: number, work: () => Promise<Result>): Promise<Result> {
    return this.syncInfoService.runIfStudysetIsSynchronized(studysetId, work);
  }

  /** False without a connection. */
  private tellServer(request: () => Observable<unknown>): Promise<boolean> {
    return firstValueFrom(
      this.onlineOrOffline(
        () => request().pipe(map(() => true)),
        () => of(false),
      ),
    );
  }
}

/** What a quiz takes its cards from. Bound here, or the whole service would load with the first screen. */
export const FlashcardsBaseService = new InjectionToken<
  Pick<FlashcardsProxyService, 'getInitialFlashcards' | 'getFlashcardForAd'>
>('FlashcardsBaseService', { providedIn: 'root', factory: () => inject(FlashcardsProxyService) });
