import { InjectionToken, inject } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { LoggerService } from '@/core/errors/logger.service';
import { EventProperties } from './analytics-event';

/** What an experiment gave the user. Without a value nothing changes for them. */
export interface Variant {
  readonly value?: string;
  readonly payload?: unknown;
}

export interface AmplitudeStart {
  readonly analyticsApiKey: string;
  readonly experimentDeploymentKey: string;
  readonly userId?: string;
  readonly deviceId?: string;
  readonly appVersion: string;
}

/** Product analytics and experiments, as the phone or the browser offers them. */
export interface AmplitudePlugin {
  initialize(options: AmplitudeStart): Promise<void>;
  logEvent(event: { eventName: string; params: EventProperties; platform?: string }): Promise<void>;
  setUserId(options: { userId: string }): Promise<void>;
  setUserProperties(options: { properties: EventProperties }): Promise<void>;
  getDeviceId(): Promise<{ deviceId?: string }>;
  setDeviceId(options: { deviceId: string }): Promise<void>;
  getVariant(options: { flag: string }): Promise<Variant>;
  fetchExperiments(): Promise<{ allVariants: Readonly<Record<string, Variant>> }>;
}

/**
 * A function, because Angular asks every injected object for its `ngOnDestroy`, and a plug-in of the phone bridge claims
 * to have a method of any name.
 */
export const AmplitudePluginToken = new InjectionToken<() => AmplitudePlugin>('Amplitude Plugin', {
  providedIn: 'root',
  factory: () => {
    const loggerService = inject(LoggerService);
    const loadWebPart = async () => {
      const { AmplitudeWebPlugin } = await import('./amplitude-web.plugin');
      return new AmplitudeWebPlugin(loggerService);
    };
    // A phone's own part comes first; where the app was built without one, the browser's does the same
    const plugin = registerPlugin<AmplitudePlugin>('AmplitudePlugin', {
      web: loadWebPart,
      android: loadWebPart,
      ios: loadWebPart,
    });
    return () => plugin;
  },
});
