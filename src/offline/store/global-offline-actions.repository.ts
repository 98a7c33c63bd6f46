import { Json } from '@/core/util/key-mapping';
import { OfflineAction, OfflineActionType } from './offline-action';

/** Changes that belong to no studyset and wait for a synchronisation. */
export abstract class GlobalOfflineActionsRepository {
  abstract insertGlobalOfflineAction(action: OfflineAction): Promise<void>;
  abstract getGlobalOfflineActionJsonsOfType(type: OfflineActionType): Promise<Json[]>;
  abstract deleteAllGlobalOfflineActions(): Promise<void>;
}
