/*
 * Spreads what the user does over Amplitude, Firebase, Singular and Facebook. An event goes to
 * Firebase as the caller gave it and, if the environment reports to Amplitude, also there with
 * details of the device and the open studyset. Those details come from a snapshot that
 * initialize() keeps current from the route and the stores, so it has to run before events can
 * carry them. AmplitudeService is imported as a type only and loaded on demand, so calls to it go
 * through a promise, while the other services are called directly.
 */
import { Injectable, inject, injectAsync } from '@angular/core';
import { distinctUntilChanged, map, of, startWith, switchMap } from 'rxjs';
import { AnalyticsBaseService } from '@/core/analytics/analytics-base.service';
import { EventPriority, EventProperties, TrackedEvent } from '@/core/analytics/analytics-event';
import { deviceEventProperties } from '@/core/analytics/device-event-properties';
import { FacebookAnalyticsService } from '@/core/analytics/facebook-analytics.service';
import { FirebaseAnalyticsService } from '@/core/analytics/firebase-analytics.service';
import { SingularService } from '@/core/analytics/singular.service';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { NetworkService } from '@/core/platform/network.service';
import { PlatformService } from '@/core/platform/platform.service';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { sleep } from '@/core/util/functions';
import { Maintopic, getMaintopicEventName } from '@/models/maintopic';
import { Studyset } from '@/models/studyset';
import { getStudysetEventProperties } from '@/models/studyset-event-properties';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import type { AmplitudeService } from './amplitude.service';

/** Firebase cuts longer names. */
const MAX_NAME_LENGTH = 40;

/**
 * The one door through which screens and services report what the user does. No failure of an outside service reaches
 * the caller.
 */
@Injectable({ providedIn: 'root' })
export class AnalyticsService extends AnalyticsBaseService {
  /** The first screen does not wait for its code. What is reported before keeps its order. */
  private readonly getAmplitudeService = injectAsync(() =>
    import('./amplitude.service').then((m) => m.AmplitudeService),
  );
  private readonly facebookAnalyticsService = inject(FacebookAnalyticsService);
  private readonly firebaseAnalyticsService = inject(FirebaseAnalyticsService);
  private readonly singularService = inject(SingularService);
  private readonly environment = inject(EnvironmentBase);
  private readonly loggerService = inject(LoggerService);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly networkService = inject(NetworkService);
  private readonly platformService = inject(PlatformService);
  private readonly routerStoreFacade = inject(RouterStoreFacade);
  private readonly sentryService = inject(SentryService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /** Where the user is. */
  private current: { readonly studyset?: Studyset; readonly maintopic?: Maintopic } = {};

  /** Once, at the start: follows the user and the studyset whose pages are open. */
  initialize(): void {
    // Every user that becomes available is linked with all three services that know user ids.
    this.userStoreFacade.userAvailable$.subscribe(({ id }) => this.linkUserId(id));
    // Goes from the route's id to the studyset and on to its maintopic. Each switchMap drops the
    // previous source, so late news of a studyset that was left cannot come back. The startWith
    // makes the studyset count at once, before its maintopic is found, and keeps the former
    // maintopic from being paired with it. Without an id both are undefined.
    this.routerStoreFacade
      .routeParam('studysetId')
      .pipe(
        distinctUntilChanged(),
        switchMap((id) => (id ? this.studysetsStoreFacade.studysetByIdUnfiltered(Number(id)) : of(undefined))),
        switchMap((studyset) =>
          this.maintopicsStoreFacade.maintopicById(studyset?.maintopicId || undefined).pipe(
            startWith(undefined),
            map((maintopic) => ({ studyset, maintopic })),
          ),
        ),
      )
      .subscribe((current) => (this.current = current));
  }

  /** Starts product analytics. Never fails. */
  async initAmplitude(): Promise<void> {
    try {
      // Inside the try because loading the code can fail as well as starting the client.
      const amplitudeService = await this.getAmplitudeService();
      await amplitudeService.initAmplitude({ shouldTrackEvents: this.environment.reportEventsToAmplitude });
    } catch (error) {
      // Leaves early: without a started client there is no device id to link.
      return this.loggerService.warn('Error: initAmplitude', error);
    }
    // Whoever awaits initAmplitude waits for this second too.
    await sleep(1000);
    await this.linkDeviceIdToSingular();
  }

  trackEvent({ action, priority = EventPriority.MEDIUM, properties }: TrackedEvent): void {
    // The prefix counts towards the limit: an action of 38 characters makes 40 and fits, one of 39
    // makes 41 and is warned about. The event is sent either way.
    const name = withPrefix(action);
    this.loggerService.debug('Event:', name, priority, properties);
    if (name.length > MAX_NAME_LENGTH)
      this.loggerService.warn(
        `Event name "${name}" is too long and will be cut of. Limit: ${MAX_NAME_LENGTH}. Actual length: ${name.length}`,
      );
    if (this.environment.reportEventsToAmplitude) {
      // The defaults come last and win over the caller's properties of the same name: a device
      // 'mine' becomes 'tablet' on a tablet. They are gathered now and not in the callback, which
      // may run after the user has moved on to another studyset.
      const allProperties = { ...properties, ...this.defaultProperties(priority) };
      this.tellAmplitude((service) => service.trackAmplitudeEvent(name, priority, allProperties));
    }
    // Passes the action and not the name, because trackFirebaseEvent adds the prefix itself; the
    // name would come out as 'm_m_test'.
    this.trackFirebaseEvent(action, properties);
  }

  /**
   * Can also be called directly for events meant for Firebase alone; these get no length warning.
   */
  trackFirebaseEvent(action: string, properties?: EventProperties): void {
    this.firebaseAnalyticsService.logEvent(withPrefix(action), properties);
  }
  /**
   * Unlike the events above, the name goes out without the prefix.
   */
  trackSingularEvent(name: string, parameters?: EventProperties): void {
    this.singularService.event(name, parameters);
  }
  trackFacebookEvent(name: string): void {
    this.facebookAnalyticsService.logEvent(name);
  }
  trackPageView(name: string): void {
    this.firebaseAnalyticsService.setScreenName(name);
  }
  /**
   * Does not look at reportEventsToAmplitude, which holds back events only.
   */
  setAmplitudeUserProperty(name: string, value: unknown): void {
    this.tellAmplitude((service) => service.setAmplitudeUserProperty(name, value));
  }

  linkUserId(id: number): void {
    // Runs later than the two calls below, once the code is loaded, and a failure there does not
    // keep them from being made.
    this.tellAmplitude((service) => service.linkAmplitudeUserId(id));
    this.firebaseAnalyticsService.setUserId(id);
    this.singularService.setCustomUserId(id);
  }

  private tellAmplitude(tell: (service: AmplitudeService) => void): void {
    // The catch stands after the then, so it covers both a failed load and an error thrown by the
    // callback. The caller gets no promise and cannot tell when the call is done.
    this.getAmplitudeService()
      .then(tell)
      .catch((error: unknown) => this.loggerService.warn('Product analytics:', error));
  }

  private defaultProperties(priority: EventPriority): EventProperties {
    const { studyset, maintopic } = this.current;
    // Later entries win over earlier ones of the same name. An undefined maintopic spreads to
    // nothing, so its two properties are absent and not empty.
    return {
      ...deviceEventProperties(this.platformService),
      offline: !this.networkService.isConnected(),
      eventPrio: priority,
      ...getStudysetEventProperties(studyset),
      ...(maintopic && {
        subjectMaintopicName: getMaintopicEventName(maintopic),
        subjectMaintopicCategoryId: maintopic.category,
      }),
    };
  }

  /** Joins what is known of an advertisement with what its users do. */
  private async linkDeviceIdToSingular(): Promise<void> {
    try {
      const deviceId = await (await this.getAmplitudeService()).getDeviceId();
      // There is no id when the client never started, for instance without a key, and then
      // Singular is left alone.
      if (deviceId) await this.singularService.setGlobalProperty('amplitudeDeviceId', deviceId);
    } catch (error) {
      this.loggerService.warn('The device id did not reach Singular:', error);
      // Only release builds on a device report this failure; elsewhere the warning in the log is
      // all.
      if (this.environment.release && this.platformService.isDevice)
        this.sentryService.reportToSentry('Error when linking amplitude device id to Singular:', error);
    }
  }
}

/** Tells the phone's events from those of the web app. */
function withPrefix(action: string): string {
  // Shared by trackEvent and trackFirebaseEvent, so an event has the same name in both services:
  // 'test' becomes 'm_test'.
  return `m_${action}`;
}
