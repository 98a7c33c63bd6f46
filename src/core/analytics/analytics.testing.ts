import { AnalyticsBaseService } from './analytics-base.service';

/** Sends nothing, and remembers what it was given. */
export class FakeAnalytics implements AnalyticsBaseService {
  readonly trackEvent = vi.fn<AnalyticsBaseService['trackEvent']>();
  readonly trackSingularEvent = vi.fn<AnalyticsBaseService['trackSingularEvent']>();
  readonly trackFacebookEvent = vi.fn<AnalyticsBaseService['trackFacebookEvent']>();
  readonly trackPageView = vi.fn<AnalyticsBaseService['trackPageView']>();
  readonly setAmplitudeUserProperty = vi.fn<AnalyticsBaseService['setAmplitudeUserProperty']>();

  /** Names of the events so far. */
  get actions(): string[] {
    return this.trackEvent.mock.calls.map(([{ action }]) => action);
  }
}
