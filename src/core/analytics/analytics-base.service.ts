import { EventProperties, TrackedEvent } from './analytics-event';

/** What layers below the analytics service report through it. */
export abstract class AnalyticsBaseService {
  abstract trackEvent(event: TrackedEvent): void;
  /** For the service that tells which advertisement brought a user. */
  abstract trackSingularEvent(name: string, parameters?: EventProperties): void;
  abstract trackFacebookEvent(name: string): void;
  abstract trackPageView(name: string): void;
  abstract setAmplitudeUserProperty(name: string, value: unknown): void;
}
