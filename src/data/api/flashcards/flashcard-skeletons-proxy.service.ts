import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { ProxyService } from '@/data/api/proxy.service';
import { FlashcardSkeletonsRepository } from '@/data/device/flashcard-skeletons.repository';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { FlashcardSkeleton } from '@/models/flashcard-skeleton';
import { Studyset } from '@/models/studyset';

@Injectable({ providedIn: 'root' })
export class FlashcardSkeletonsProxy extends ProxyService {
  private readonly baseService = inject(BaseService);
  private readonly flashcardSkeletonsRepository = inject(FlashcardSkeletonsRepository);
  private readonly syncInfoService = inject(SyncInfoService);

  /** Without a connection only for a studyset that the device keeps. */
  getFlashcardSkeletons({ id }: Pick<Studyset, 'id'>): Observable<readonly FlashcardSkeleton[]> {
    return this.onlineOrOffline(
      () => this.baseService.get(`studysets/${id}/flashcard-skeletons/`).pipe(map(FlashcardSkeleton.listFromJson)),
      () =>
        this.syncInfoService.runIfStudysetIsSynchronized(id, () =>
          this.flashcardSkeletonsRepository.getFlashcardSkeletons(id),
        ),
    );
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
    return this.syncInfoService.runIfStudysetIsSynchronized<unknown>(
      studysetId,
      () => this.flashcardSkeletonsRepository.updateItems(skeletons),
      { fallback: true },
    );
  }
}
