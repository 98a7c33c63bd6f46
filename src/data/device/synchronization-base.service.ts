/** Starts the exchange of what was changed on the device and on the server. */
export abstract class SynchronizationBaseService {
  /** Does nothing in a browser, without a connection or while an exchange is running. Never fails. */
  abstract triggerSynchronizeAll(): Promise<void>;
}
