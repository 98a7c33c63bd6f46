/*
 * Keeps studysets and their subtopics together in one map by id; a subtopic is told apart by its
 * parentId. Every query filters the whole map through where, and deleting a studyset takes its
 * direct subtopics along.
 */
import { Injectable } from '@angular/core';
import { OfflineErrorType, OfflineModeError } from '@/core/errors/offline-mode.error';
import { Studyset } from '@/models/studyset';
import { isFavoriteOrOwnRootStudyset } from '@/models/studyset-predicates';
import { StudysetsRepository } from './studysets.repository';

/** Stands in for the device's database: in tests, and in a browser, which has none. */
@Injectable({ providedIn: 'root' })
export class InMemoryStudysetsRepository extends StudysetsRepository {
  private readonly byId = new Map<number, Studyset>();

  async getStudysets(): Promise<Studyset[]> {
    const studysets = this.where(isFavoriteOrOwnRootStudyset);
    // An empty result counts as never synchronised. This also happens when the map holds
    // studysets, but none that the predicate accepts.
    if (!studysets.length) throw new OfflineModeError(OfflineErrorType.STUDYSETS_NOT_SYNCHRONIZED);
    return studysets;
  }
  async getStudyset(id: number): Promise<Studyset | undefined> {
    return this.byId.get(id);
  }
  async getSubtopicsForStudyset(id: number): Promise<Studyset[]> {
    return this.where(({ parentId }) => parentId === id);
  }
  async getItemsWithPrimaryKeys(ids: readonly number[]): Promise<Studyset[]> {
    return this.where(({ id }) => ids.includes(id));
  }

  async synchronize(studysets: readonly Studyset[]): Promise<Studyset[]> {
    const ids = new Set(studysets.map(({ id }) => id));
    // Only studysets that the predicate accepts are candidates for deletion; others stay though
    // the list lacks them. Deletion comes before insertion because it takes subtopics along, and
    // one that is in the new list would otherwise be lost.
    for (const { id } of this.where(isFavoriteOrOwnRootStudyset)) if (!ids.has(id)) await this.deleteStudyset(id);
    for (const studyset of studysets) await this.insertOrUpdateItem(studyset);
    return studysets.toSorted((a, b) => a.id - b.id);
  }
  async insertOrUpdateItem(studyset: Studyset): Promise<Studyset> {
    this.byId.set(studyset.id, studyset);
    return studyset;
  }
  async updateItem(studyset: Studyset): Promise<Studyset> {
    // Unlike insertOrUpdateItem, this leaves an unknown studyset out of the map.
    if (this.byId.has(studyset.id)) this.byId.set(studyset.id, studyset);
    return studyset;
  }
  async deleteStudyset(id: number): Promise<void> {
    for (const subtopic of await this.getSubtopicsForStudyset(id)) this.byId.delete(subtopic.id);
    this.byId.delete(id);
  }
  async deleteAllStudysets(): Promise<void> {
    this.byId.clear();
  }
  protected async getNextOfflineId(): Promise<number> {
    // One below the smallest id, and always negative: keys 8 and -2 give -3, an empty map gives
    // -1.
    return Math.min(0, ...this.byId.keys()) - 1;
  }

  /**
   * Returns a new array, so callers can delete from the map while they go through the result.
   */
  private where(isWanted: (studyset: Studyset) => boolean): Studyset[] {
    return [...this.byId.values()].filter(isWanted);
  }
}
