import { Injectable, inject } from '@angular/core';
import { AuthStore } from '@/core/auth/auth.store';
import { Studyset } from '@/models/studyset';
import { StudysetTagData, Tag } from '@/models/tag';
import { fromDeviceDatabase } from './device-database';
import { OfflineActionsService } from './offline-actions.service';

/** The tags of the studysets that are kept on the device. They belong to root studysets. */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(TagsRepository) })
export abstract class TagsRepository {
  private readonly offlineActionsService = inject(OfflineActionsService);
  private readonly authStore = inject(AuthStore);

  /** Counts how many of the studyset's cards carry each tag. */
  abstract getTags(studyset: Pick<Studyset, 'id' | 'parentId'>): Promise<StudysetTagData>;
  /** Replaces a tag with the same id. Never fails: the next synchronisation brings a tag that could not be written. */
  abstract insertItem(studysetId: number, tag: Tag): Promise<Tag>;
  /** -1, or one below the lowest id that the device has. */
  protected abstract getNextOfflineId(): Promise<number>;

  /** For a card that is about to get it. Make one tag at a time, or two get the same id. */
  async createTagOffline(name: string, colorId: number, studysetId: number): Promise<Tag> {
    const id = await this.getNextOfflineId();
    const tag = await this.insertItem(studysetId, {
      id,
      name,
      colorId,
      flashcardCount: 1,
      creator: this.authStore.userId,
    });
    await this.offlineActionsService.onTagCreatedOffline(studysetId, id, name, colorId);
    return tag;
  }
}
