/*
 * Remembers the ids of the studysets kept offline in a set and announces each new one over the
 * message service.
 */
import { Injectable, inject } from '@angular/core';
import { StudysetMessageService } from '@/core/bus/studyset-message.service';
import { OfflineStudysetsRepository } from './offline-studysets.repository';

/** Stands in for the device's database: in tests, and in a browser, which has none. */
@Injectable({ providedIn: 'root' })
export class InMemoryOfflineStudysetsRepository extends OfflineStudysetsRepository {
  private readonly studysetMessageService = inject(StudysetMessageService);
  private readonly ids = new Set<number>();

  async createIfNotExists(studysetId: number): Promise<void> {
    // A studyset that is already there causes no second message.
    if (this.ids.has(studysetId)) return;
    this.ids.add(studysetId);
    // Sent after the id is stored, so that a listener that reads the ids at once finds the new
    // one.
    this.studysetMessageService.sendOnStudysetListChanged();
  }
  async getOfflineStudysetIds(): Promise<number[]> {
    return [...this.ids];
  }
  async deleteOfflineStudyset(studysetId: number): Promise<void> {
    this.ids.delete(studysetId);
  }
}
