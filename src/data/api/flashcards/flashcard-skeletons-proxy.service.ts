/*
 * Reads and writes the flashcard skeletons of a studyset. For reading it hands the inherited
 * inOrder two sources, a request to the server and the device's repository, together with a
 * question about which of them is newer. Writing goes to the device alone, through
 * runIfStudysetIsSynchronized, so no request is made for it here.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { injectLazily } from '@/core/util/inject-lazily';
import { ProxyService } from '@/data/api/proxy.service';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { FlashcardSkeleton } from '@/models/flashcard-skeleton';
import { Studyset } from '@/models/studyset';

@Injectable({ providedIn: 'root' })
export class FlashcardSkeletonsProxy extends ProxyService {
  private readonly baseService = inject(BaseService);
  /**
   * The repository is loaded by a dynamic import, which keeps it out of the code that has to be
   * there at startup.
   */
  private readonly flashcardSkeletonsRepository = injectLazily(() =>
    import('@/data/device/flashcard-skeletons.repository').then((m) => m.FlashcardSkeletonsRepository),
  );
  private readonly syncInfoService = inject(SyncInfoService);

  /** Without a connection only for a studyset that the device keeps. */
  getFlashcardSkeletons({ id }: Pick<Studyset, 'id'>): Observable<readonly FlashcardSkeleton[]> {
    return this.inOrder<readonly FlashcardSkeleton[]>({
      online: () =>
        this.baseService.get(`studysets/${id}/flashcard-skeletons/`).pipe(map(FlashcardSkeleton.listFromJson)),
      // Unlike the writes below, this passes no fallback: there is no list at hand to give back
      // instead.
      offline: () =>
        this.syncInfoService.runIfStudysetIsSynchronized(id, () =>
          this.flashcardSkeletonsRepository.getFlashcardSkeletons(id),
        ),
      isAheadOfServer: () => this.syncInfoService.isAheadOfServer(id),
    });
  }

  /** On the device, if it keeps the studyset. */
  updateSkeleton(studysetId: number, skeleton: FlashcardSkeleton): Promise<FlashcardSkeleton> {
    return this.syncInfoService.runIfStudysetIsSynchronized(
      studysetId,
      () => this.flashcardSkeletonsRepository.updateItem(skeleton),
      { fallback: skeleton },
    );
  }
  updateSkeletons(studysetId: number, skeletons: readonly FlashcardSkeleton[]): Promise<unknown> {
    // The fallback is a mere marker, as callers get the result as unknown.
    return this.syncInfoService.runIfStudysetIsSynchronized<unknown>(
      studysetId,
      () => this.flashcardSkeletonsRepository.updateItems(skeletons),
      { fallback: true },
    );
  }
}
