/*
 * Sends events, screen names and the user's id to Firebase through the phone bridge. Events and
 * screen names that come too early are kept in two queues, which are emptied once when the
 * platform reports ready; from then on calls go straight through. In a browser every method
 * returns before it queues or sends anything.
 */
import type { FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics';
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { registerPlugin } from '@capacitor/core';
import { first } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { PlatformService } from '@/core/platform/platform.service';
import { EventProperties } from './analytics-event';
import { deviceEventProperties } from './device-event-properties';

// The package registers it together with a part for browsers, which needs yet another package
const FirebaseAnalytics = registerPlugin<FirebaseAnalyticsPlugin>('FirebaseAnalytics');

/** Firebase Analytics, on phones only. What is reported before the platform is ready waits for it. */
@Injectable({ providedIn: 'root' })
export class FirebaseAnalyticsService {
  private readonly platformService = inject(PlatformService);
  private readonly loggerService = inject(LoggerService);
  private readonly sentryService = inject(SentryService);

  private isReady = false;
  private eventQueue: { readonly name: string; readonly properties: EventProperties }[] = [];
  private pageQueue: string[] = [];

  constructor() {
    // Waits for the first true and then stops listening, so the queues are sent once.
    inject(AppStoreFacade)
      .platformReady$.pipe(
        first((isReady) => isReady),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.sendQueued());
  }

  logEvent(name: string, properties: EventProperties = {}): void {
    if (!this.platformService.isDevice) return;
    if (!this.isReady) {
      this.loggerService.debug('Add Firebase Event to queue:', name);
      // Keeps the properties as given; device details and the conversion to text are added when
      // the event is sent.
      this.eventQueue.push({ name, properties });
      return;
    }
    // The event's own properties come last, so one named device or platform replaces the general
    // value.
    const params = { ...deviceEventProperties(this.platformService), ...stringifyEventProperties(properties) };
    FirebaseAnalytics.logEvent({ name, params }).catch(this.logFailure);
  }

  setScreenName(screenName: string): void {
    if (!this.platformService.isDevice) return;
    if (this.isReady) FirebaseAnalytics.setCurrentScreen({ screenName }).catch(this.logFailure);
    else this.pageQueue.push(screenName);
  }

  setUserId(id: number): void {
    if (!this.platformService.isDevice) return;
    // Does not wait for the platform, unlike events and screen names.
    FirebaseAnalytics.setUserId({ userId: String(id) }).catch((error: unknown) => {
      this.loggerService.error('Error linking Firebase User Id', error);
      this.sentryService.reportToSentry('_linkFirebaseUserId: ERROR', error);
    });
  }

  private sendQueued(): void {
    // Must come before the loops. Otherwise logEvent would push each event back onto the queue
    // being walked through, and the loop would never end.
    this.isReady = true;
    // All events go before all screen names, whatever order they were reported in; within each
    // queue the order stays.
    for (const { name, properties } of this.eventQueue) this.logEvent(name, properties);
    for (const name of this.pageQueue) this.setScreenName(name);
    this.eventQueue = [];
    this.pageQueue = [];
  }

  /**
   * An arrow function, because it is handed to catch on its own and still needs this.
   */
  private readonly logFailure = (error: unknown) => this.loggerService.warn('Firebase:', error);
}

/** Firebase takes texts only. */
function stringifyEventProperties(properties: EventProperties): Record<string, string> {
  // A count of 3 becomes the text 3. Null and undefined are replaced first, so they do not arrive
  // as the words null and undefined.
  return Object.fromEntries(Object.entries(properties).map(([name, value]) => [name, String(value ?? '')]));
}
