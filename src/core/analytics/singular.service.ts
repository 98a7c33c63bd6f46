/*
 * Hands the user's id, events and global properties to the phone's Singular plug-in; in a browser
 * each call leaves only a debug line. Ids and events are sent without waiting, and their failures
 * end as warnings in the log. Global properties can be awaited instead.
 */
import { Injectable, inject } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { AppVersionToken } from '@/core/config/app-version.token';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from '@/core/platform/platform.service';
import { EventProperties } from './analytics-event';
import { deviceEventProperties } from './device-event-properties';

interface SingularPlugin {
  setCustomUserId(options: { userId: string }): Promise<void>;
  event(options: { name: string; params: EventProperties }): Promise<void>;
  setGlobalProperty(options: { key: string; value: string }): Promise<void>;
}

const SingularPlugin = registerPlugin<SingularPlugin>('SingularPlugin');

/** Tells which advertisement brought a user to the app. On phones only. */
@Injectable({ providedIn: 'root' })
export class SingularService {
  private readonly platformService = inject(PlatformService);
  private readonly loggerService = inject(LoggerService);
  private readonly version = inject(AppVersionToken);

  setCustomUserId(id: number): void {
    if (!this.platformService.isDevice) return this.loggerService.debug('Not setting Singular userId in Browser');
    SingularPlugin.setCustomUserId({ userId: String(id) }).catch(this.logFailure);
  }

  event(name: string, parameters: EventProperties = {}): void {
    if (!this.platformService.isDevice) return this.loggerService.debug('Not sending Singular event in Browser', name);
    // Version, device and platform come after the caller's parameters and win over any of the same
    // name. In the Firebase service the event's own properties win.
    const params = { ...parameters, version: this.version, ...deviceEventProperties(this.platformService) };
    SingularPlugin.event({ name, params }).catch(this.logFailure);
  }

  /** Goes along with all later events. */
  async setGlobalProperty(key: string, value: string): Promise<void> {
    // No catch here: a failure of the plug-in rejects the returned promise, so the caller has to
    // handle it.
    if (this.platformService.isDevice) await SingularPlugin.setGlobalProperty({ key, value });
    else this.loggerService.debug('Not setting Singular property in Browser', key);
  }

  /**
   * An arrow function keeps this when the method is passed to catch by itself.
   */
  private readonly logFailure = (error: unknown) => this.loggerService.warn('Singular:', error);
}
