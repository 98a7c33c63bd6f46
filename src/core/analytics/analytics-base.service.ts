import { TrackedEvent } from './analytics-event';

/** What layers below the analytics service report through it. */
export abstract class AnalyticsBaseService {
  abstract trackEvent(event: TrackedEvent): void;
  abstract trackPageView(name: string): void;
  abstract setAmplitudeUserProperty(name: string, value: unknown): void;
}
