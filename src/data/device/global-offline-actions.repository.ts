/*
 * Sets the contract for storing, reading by type and clearing offline actions that carry no
 * studyset id. The injector asks fromDeviceDatabase for the implementation, unless a provider
 * overrides it as inMemoryRepositories does.
 */
import { Injectable } from '@angular/core';
import { Json } from '@/core/util/key-mapping';
import { fromDeviceDatabase } from './device-database';
import { OfflineAction, OfflineActionType } from './offline-action';

/** Changes that belong to no studyset and wait for a synchronisation. */
@Injectable({ providedIn: 'root', useFactory: () => fromDeviceDatabase(GlobalOfflineActionsRepository) })
export abstract class GlobalOfflineActionsRepository {
  abstract insertGlobalOfflineAction(action: OfflineAction): Promise<void>;
  abstract getGlobalOfflineActionJsonsOfType(type: OfflineActionType): Promise<Json[]>;
  abstract deleteAllGlobalOfflineActions(): Promise<void>;
}
