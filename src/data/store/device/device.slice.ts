/*
 * Keeps the push registration id of this device in the store, starting with null. The one action
 * replaces it, and createFeature derives the selectors from the state's fields.
 */
import { createActionGroup, createFeature, createReducer, on, props } from '@ngrx/store';

export interface DeviceState {
  /** Under which the server sends push notifications to this device. */
  readonly registrationId: string | null;
}

export const DeviceActions = createActionGroup({
  source: 'DEVICE',
  events: {
    'Set Notifications Registration Id': props<{ registrationId: string | null }>(),
  },
});

const initialState: DeviceState = { registrationId: null };

/**
 * The reducer does not spread the old state, which works only while registrationId is the sole
 * field.
 */
export const deviceFeature = createFeature({
  name: 'deviceState',
  reducer: createReducer(
    initialState,
    on(DeviceActions.setNotificationsRegistrationId, (_, { registrationId }): DeviceState => ({ registrationId })),
  ),
});
