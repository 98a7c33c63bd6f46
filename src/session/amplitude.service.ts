/*
 * Hands events, user properties and ids to the Amplitude plugin and answers which variant an
 * experiment has. Calls made before initAmplitude has finished are queued or merged in memory, and
 * sendQueued passes them on once the plugin runs. Whether an event really goes out is decided in
 * send, by the reporting switch and by the installation's tracking number from local storage.
 * Experiments have a state of their own, which getVariant waits for, so a slow fetch of variants
 * does not hold up events.
 */
import { Injectable, inject } from '@angular/core';
import {
  BehaviorSubject,
  EMPTY,
  catchError,
  defer,
  distinctUntilChanged,
  filter,
  firstValueFrom,
  map,
  retry,
} from 'rxjs';
import { AmplitudePluginToken, Variant } from '@/core/analytics/amplitude-plugin';
import { AmplitudeUserProperty, EventPriority, EventProperties } from '@/core/analytics/analytics-event';
import { AuthStore } from '@/core/auth/auth.store';
import { AppVersionToken } from '@/core/config/app-version.token';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { PlatformService } from '@/core/platform/platform.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { randomInt } from '@/core/util/functions';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';

/**
 * The priority travels with a queued event because sampling is decided only when it is sent.
 */
interface AmplitudeEvent {
  readonly name: string;
  readonly priority: EventPriority;
  readonly properties: EventProperties;
}

/**
 * Numbers run from 1 up to and including this one. 200 of them are multiples of 50, so about 2% of
 * the installations numbered here send LOW events.
 */
const HIGHEST_TRACKING_NUMBER = 10_000;
const RETRY_DELAY_MS = 2000;

/** Events of a priority come only from installations whose tracking number the divisor divides. */
const SAMPLING_DIVISORS: Readonly<Record<EventPriority, number>> = { LOW: 50, MEDIUM: 1, HIGH: 1 };

/**
 * Product analytics and experiments. Events and user properties wait until the client has started; without its key it
 * never does, and every experiment stays without a variant.
 */
@Injectable({ providedIn: 'root' })
export class AmplitudeService {
  /**
   * The token holds a factory, called once for the life of the service.
   */
  private readonly plugin = inject(AmplitudePluginToken)();
  private readonly appVersion = inject(AppVersionToken);
  private readonly authStore = inject(AuthStore);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly environment = inject(EnvironmentBase);
  private readonly loggerService = inject(LoggerService);
  private readonly platformService = inject(PlatformService);
  private readonly sentryService = inject(SentryService);

  /**
   * Turns true only after the plugin's initialize has resolved and never goes back; it decides
   * between sending and keeping.
   */
  private isAmplitudeReady = false;
  private shouldTrackEvents = false;
  /** The same for the whole run, even if the backend names another one. */
  private trackingNumber?: number;
  private deviceId?: string;
  private eventQueue: AmplitudeEvent[] = [];
  /**
   * An object and not a list: a later value for a name replaces the earlier one, and the rest
   * leaves in one call.
   */
  private pendingUserProperties: EventProperties = {};

  /**
   * Without both keys this begins as 'off', so getVariant answers at once. Otherwise 'loading'
   * ends in 'ready' after the first fetch, even a failed one, or in 'off' when the client does not
   * start.
   */
  private readonly experiments$ = new BehaviorSubject<'loading' | 'ready' | 'off'>(
    this.environment.AMPLITUDE_API_KEY && this.environment.AMPLITUDE_EXPERIMENT_DEPLOYMENT_KEY ? 'loading' : 'off',
  );
  /**
   * 'loading' and 'off' both read as false, so a change from one to the other is not emitted.
   */
  readonly isAmplitudeExperimentReady$ = this.experiments$.pipe(
    map((state) => state === 'ready'),
    distinctUntilChanged(),
  );

  constructor() {
    inject(UserStoreFacade).userAvailable$.subscribe(({ id, trackingNumber }) => {
      this.loggerService.debug('tracking number of the user:', trackingNumber);
      // Goes to storage only, for the next start; the field keeps its number, so sampling does not
      // change during a run. A missing number or 0 leaves the stored one alone.
      if (trackingNumber) this.setTrackingNumberToLocalstorage(trackingNumber);
      // Before the start there is nothing to link: initAmplitude passes the user id from the auth
      // store and sets the tracking level itself.
      if (!this.isAmplitudeReady) return;
      this.linkAmplitudeUserId(id);
      this.setAmplitudeTrackingPriorityLevelUserProperty();
      this.setAmplitudeUserProperty(AmplitudeUserProperty.DEVICE_MAKE, this.platformService.getCurrentPlatform());
    });
  }

  /** Rejects when the client does not start. */
  async initAmplitude({ shouldTrackEvents }: { shouldTrackEvents: boolean }): Promise<void> {
    // Must be set before sendQueued runs, which checks it for each waiting event.
    this.shouldTrackEvents = shouldTrackEvents;
    // Also without the client: a sign-up sends the number to the backend
    this.trackingNumber = this.getOrCreateTrackingNumber();
    const { AMPLITUDE_API_KEY, AMPLITUDE_EXPERIMENT_DEPLOYMENT_KEY } = this.environment;
    // Resolves without a client. The experiments have been 'off' since construction, so nobody
    // waits for them.
    if (!AMPLITUDE_API_KEY) return;
    try {
      await this.plugin.initialize({
        analyticsApiKey: AMPLITUDE_API_KEY,
        experimentDeploymentKey: AMPLITUDE_EXPERIMENT_DEPLOYMENT_KEY,
        userId: this.authStore.userId?.toString(),
        deviceId: this.deviceId,
        appVersion: this.appVersion,
      });
    } catch (error) {
      // Releases the getVariant calls that are waiting; they would hang if the state stayed
      // 'loading'.
      this.experiments$.next('off');
      this.sentryService.reportToSentry('[Amplitude] Initialize Error:', error);
      throw error;
    }
    // Has to come before the steps below, which would otherwise put their properties back in the
    // queue.
    this.isAmplitudeReady = true;
    // Not awaited, so queued events leave without waiting for the variants. With no deployment key
    // the state is 'off' and nothing is fetched.
    if (this.experiments$.value === 'loading') this.fetchFirstVariants();
    // Runs before sendQueued, so the plugin is given the level ahead of the waiting events.
    if (this.authStore.userId) this.setAmplitudeTrackingPriorityLevelUserProperty();
    this.sendQueued();
  }

  /** The name goes out as it is given. */
  trackAmplitudeEvent(name: string, priority: EventPriority, properties: EventProperties = {}): void {
    if (this.isAmplitudeReady) this.send({ name, priority, properties });
    else this.eventQueue.push({ name, priority, properties });
  }

  setAmplitudeUserProperty(name: string, value: unknown): void {
    if (this.isAmplitudeReady) this.call(this.plugin.setUserProperties({ properties: { [name]: value } }));
    else this.pendingUserProperties = { ...this.pendingUserProperties, [name]: value };
  }

  /**
   * An id that comes too early is not kept, because the plugin's initialize receives the one from
   * the auth store.
   */
  linkAmplitudeUserId(id: number): void {
    if (this.isAmplitudeReady) this.call(this.plugin.setUserId({ userId: String(id) }));
    else this.loggerService.debug('Amplitude was not ready when linking the userId was requested');
  }

  /** Undefined while the client has not started. */
  async getDeviceId(): Promise<string | undefined> {
    return this.isAmplitudeReady ? (await this.plugin.getDeviceId()).deviceId : undefined;
  }
  /** Takes the place of the id that the client would make up. */
  useAmplitudeDeviceId(deviceId: string): void {
    // Kept even before the start, when initialize is what passes it on.
    this.deviceId = deviceId;
    if (this.isAmplitudeReady) this.call(this.plugin.setDeviceId({ deviceId }));
  }

  /** Waits for the first variants of the run. Never fails: without a value everything stays as it is. */
  async getVariant(flag: string): Promise<Variant> {
    // Takes the current state at once if it is settled, otherwise the first one after 'loading'.
    const state = await firstValueFrom(this.experiments$.pipe(filter((current) => current !== 'loading')));
    if (state === 'off') return { value: undefined };
    try {
      const variant = await this.plugin.getVariant({ flag });
      if (variant.value) return variant;
      // The flag may be missing from the last fetch, so fetch once and ask once more. A second
      // answer without a value is returned as it is, and the next call for that flag fetches
      // again.
      await this.fetchAllVariants();
      return await this.plugin.getVariant({ flag });
    } catch (error) {
      this.loggerService.warn('Error in getVariant', error);
      this.sentryService.reportToSentry('Error in getVariant:', error);
      return { value: undefined };
    }
  }

  /**
   * Rejects when the fetch fails; callers have to catch that themselves.
   */
  async fetchAllVariants(): Promise<Readonly<Record<string, Variant>>> {
    return (await this.plugin.fetchExperiments()).allVariants;
  }

  private fetchFirstVariants(): void {
    // The defer makes the retry call fetchAllVariants anew; a promise handed over directly would
    // only repeat its first failure. There are at most two attempts, 2000 ms apart.
    defer(() => this.fetchAllVariants())
      .pipe(
        retry({ count: 1, delay: RETRY_DELAY_MS }),
        catchError((error: unknown) => {
          this.sentryService.reportToSentry('[Amplitude Experiment] Error fetching initial variants:', error);
          return EMPTY;
        }),
      )
      .subscribe({ complete: () => this.experiments$.next('ready') });
  }

  private sendQueued(): void {
    // Waiting events pass the same check as later ones, in the order they were reported.
    for (const event of this.eventQueue) this.send(event);
    this.eventQueue = [];
    const properties = this.pendingUserProperties;
    if (Object.keys(properties).length) this.call(this.plugin.setUserProperties({ properties }));
    this.pendingUserProperties = {};
  }

  private send({ name, priority, properties }: AmplitudeEvent): void {
    // A blocked event is dropped, not kept for later.
    if (!this.shouldSendAmplitudeEvent(priority)) return this.loggerService.warn('Amplitude Event blocked:', name);
    // Only an empty string becomes null; 0 and false go out unchanged. The platform is named on
    // desktop alone.
    this.call(
      this.plugin.logEvent({
        eventName: name,
        params: Object.fromEntries(
          Object.entries(properties).map(([key, value]) => [key, value === '' ? null : value]),
        ),
        ...(this.platformService.getCurrentPlatform() === 'desktop' && { platform: 'Web' }),
      }),
    );
  }

  private shouldSendAmplitudeEvent(priority: EventPriority): boolean {
    return this.shouldTrackEvents && this.isSampled(priority);
  }
  private isSampled(priority: EventPriority): boolean {
    // A missing number or 0 sends nothing; without the first check 0 would pass for every
    // priority, as 0 % 50 is 0. Number 150 passes for LOW, while 151 leaves a remainder of 1 and
    // does not.
    return !!this.trackingNumber && this.trackingNumber % SAMPLING_DIVISORS[priority] === 0;
  }

  /** Tells the rarest events that this installation sends. */
  private setAmplitudeTrackingPriorityLevelUserProperty(): void {
    // Relies on EventPriority listing the rarest priority last. Number 150 gives 'low', 151 gives
    // 'medium', and before a number is known the answer is 'none'.
    const rarest = Object.values(EventPriority).findLast((priority) => this.isSampled(priority));
    this.setAmplitudeUserProperty('trackingPrioLevel', rarest?.toLowerCase() ?? 'none');
  }

  private getOrCreateTrackingNumber(): number {
    const stored = this.browserStorageService.getItemLocalStorage<number>(SharedStorageKey.TRACKING_NUMBER);
    if (stored) return stored;
    // The 1 is added because 0 would count as no number, both here and in isSampled.
    const created = randomInt(HIGHEST_TRACKING_NUMBER) + 1;
    this.loggerService.debug('generated new tracking number:', created);
    this.setTrackingNumberToLocalstorage(created);
    return created;
  }
  private setTrackingNumberToLocalstorage(trackingNumber: number): void {
    this.browserStorageService.setItemLocalStorage(SharedStorageKey.TRACKING_NUMBER, trackingNumber);
  }

  /** Nobody waits for these calls, and nothing can be done when one fails. */
  private call(done: Promise<void>): void {
    // Without this a failed call would surface as an unhandled rejection.
    done.catch((error: unknown) => this.loggerService.debug('Amplitude:', error));
  }
}
