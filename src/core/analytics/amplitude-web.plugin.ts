import { Identify, createInstance } from '@amplitude/analytics-browser';
import { Experiment, ExperimentClient, LogLevel } from '@amplitude/experiment-js-client';
import { LoggerService } from '@/core/errors/logger.service';
import { AmplitudePlugin, AmplitudeStart, Variant } from './amplitude-plugin';
import { EventProperties } from './analytics-event';

/** The real clients behind `AmplitudePlugin`. Large, so only the plug-in's registration loads this file. */
export class AmplitudeWebPlugin implements AmplitudePlugin {
  private readonly analytics = createInstance();
  private experiment?: ExperimentClient;

  constructor(private readonly loggerService: LoggerService) {}

  async initialize({ analyticsApiKey, experimentDeploymentKey, userId, deviceId, appVersion }: AmplitudeStart) {
    this.log('initialize', userId, deviceId);
    await this.analytics.init(analyticsApiKey, userId, {
      deviceId,
      appVersion,
      autocapture: false,
      // The settings on the server could switch automatic tracking on again
      remoteConfig: { fetchRemoteConfig: false },
      // Phones keep no cookies of an app
      identityStorage: 'localStorage',
      // Whether an event comes from the web, it says itself
      trackingOptions: { platform: false },
    }).promise;
    // The client refuses to start without a key
    if (!experimentDeploymentKey) return;
    this.experiment = Experiment.initializeWithAmplitudeAnalytics(experimentDeploymentKey, {
      logLevel: LogLevel.Debug,
      automaticExposureTracking: true,
      automaticFetchOnAmplitudeIdentityChange: true,
      // The client would send the page's address, which in links from e-mails holds the key to the account
      userProvider: { getUser: () => ({ landing_url: undefined, referring_url: undefined, url_param: undefined }) },
    });
  }

  async logEvent({ eventName, params, platform }: Parameters<AmplitudePlugin['logEvent']>[0]) {
    this.log('logEvent', eventName, params);
    this.analytics.track(eventName, params, { platform });
  }

  async setUserId({ userId }: { userId: string }) {
    this.log('setUserId', userId);
    this.analytics.setUserId(userId);
  }

  async setUserProperties({ properties }: { properties: EventProperties }) {
    this.log('setUserProperties', properties);
    const changes = new Identify();
    for (const [name, value] of Object.entries(properties)) changes.set(name, value as string);
    this.analytics.identify(changes);
  }

  async getDeviceId() {
    this.log('getDeviceId');
    return { deviceId: this.analytics.getDeviceId() };
  }

  async setDeviceId({ deviceId }: { deviceId: string }) {
    this.log('setDeviceId', deviceId);
    this.analytics.setDeviceId(deviceId);
  }

  async getVariant({ flag }: { flag: string }): Promise<Variant> {
    this.log('getVariant', flag);
    const { value, payload } = this.startedExperiment.variant(flag);
    return { value, payload };
  }

  async fetchExperiments() {
    this.log('fetchExperiments');
    const experiment = await this.startedExperiment.fetch();
    return { allVariants: experiment.all() };
  }

  private get startedExperiment(): ExperimentClient {
    if (!this.experiment) throw new Error('Amplitude Experiment is not initialized');
    return this.experiment;
  }

  private log(method: string, ...values: unknown[]): void {
    this.loggerService.debug('[Amplitude | Web]', method, ...values);
  }
}
