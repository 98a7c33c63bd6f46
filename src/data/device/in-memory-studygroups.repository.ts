/*
 * Keeps one studygroup per studyset, keyed by the studyset's id, so inserting again for the same
 * studyset replaces it. Reading and updating go by the group's own id and therefore search the
 * values.
 */
import { Injectable } from '@angular/core';
import { Studygroup } from '@/models/studygroup';
import { StudygroupsRepository } from './studygroups.repository';

/** Stands in for the device's database: in tests, and in a browser, which has none. */
@Injectable({ providedIn: 'root' })
export class InMemoryStudygroupsRepository extends StudygroupsRepository {
  private readonly byStudysetId = new Map<number, Studygroup>();

  async getStudygroup(id: number): Promise<Studygroup> {
    const studygroup = [...this.byStudysetId.values()].find((group) => group.id === id);
    if (!studygroup) throw new Error(`No studygroup with id ${id} found in database`);
    return studygroup;
  }

  async insertItem(studysetId: number, studygroup: Studygroup): Promise<Studygroup> {
    this.byStudysetId.set(studysetId, studygroup);
    return studygroup;
  }

  async updateItem(studygroup: Studygroup): Promise<void> {
    // Setting a key that exists adds no entry, so changing the map inside the loop is fine. An
    // unknown group changes nothing.
    for (const [studysetId, { id }] of this.byStudysetId)
      if (id === studygroup.id) this.byStudysetId.set(studysetId, studygroup);
  }
}
