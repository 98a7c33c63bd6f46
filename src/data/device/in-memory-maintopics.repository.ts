import { Injectable } from '@angular/core';
import { Maintopic } from '@/models/maintopic';
import { MaintopicsRepository } from './maintopics.repository';

/** Stands in for the device's database: in tests, and in a browser, which has none. */
@Injectable({ providedIn: 'root' })
export class InMemoryMaintopicsRepository extends MaintopicsRepository {
  private maintopics: Maintopic[] = [];

  async getMaintopics(): Promise<Maintopic[]> {
    return this.maintopics;
  }
  async synchronize(maintopics: readonly Maintopic[]): Promise<Maintopic[]> {
    this.maintopics = maintopics.toSorted((a, b) => a.id - b.id);
    return this.maintopics;
  }
}
