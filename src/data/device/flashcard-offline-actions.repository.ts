/*
 * The abstract class serves as both type and injection token: the first injection runs
 * `fromDeviceDatabase`, which supplies the implementation behind these methods. The arrow function
 * puts off naming the class until then. Every method is asynchronous, so a caller has to await it
 * before relying on its effect.
 */
import { Injectable } from '@angular/core';
import { Json } from '@/core/util/key-mapping';
import { fromDeviceDatabase } from './device-database';
import { OfflineAction, OfflineActionType } from './offline-action';

/** Changes of single flashcards that wait for a synchronisation. */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(FlashcardOfflineActionsRepository) })
export abstract class FlashcardOfflineActionsRepository {
  abstract insertFlashcardOfflineAction(studysetId: number, flashcardId: number, action: OfflineAction): Promise<void>;
  abstract getAllFlashcardOfflineActionJsonsOfType(studysetId: number, type: OfflineActionType): Promise<Json[]>;
  /** In every studyset. */
  abstract deleteAllOfflineActionsForFlashcardId(flashcardId: number): Promise<void>;
  abstract deleteAllOfflineActionsWithStudysetIds(studysetIds: readonly number[]): Promise<void>;
  abstract deleteAllOfflineActions(): Promise<void>;
}
