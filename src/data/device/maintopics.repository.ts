import { Injectable } from '@angular/core';
import { Maintopic } from '@/models/maintopic';
import { fromDeviceDatabase } from './device-database';

/** The subjects that the user can choose from. */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(MaintopicsRepository) })
export abstract class MaintopicsRepository {
  /** In no order. */
  abstract getMaintopics(): Promise<Maintopic[]>;
  /** Makes the list on the device equal to this one, which comes back sorted by id. */
  abstract synchronize(maintopics: readonly Maintopic[]): Promise<Maintopic[]>;
}
