import { Injectable } from '@angular/core';
import { Studygroup } from '@/models/studygroup';
import { fromDeviceDatabase } from './device-database';

/** The study groups of the studysets that are kept on the device. */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(StudygroupsRepository) })
export abstract class StudygroupsRepository {
  /** Rejects when the device has no group with this id. */
  abstract getStudygroup(id: number): Promise<Studygroup>;
  /** Replaces the group that the studyset had. */
  abstract insertItem(studysetId: number, studygroup: Studygroup): Promise<Studygroup>;
  /** Changes nothing when the device has no group with this id. */
  abstract updateItem(studygroup: Studygroup): Promise<void>;
}
