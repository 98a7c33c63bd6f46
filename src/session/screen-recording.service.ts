/*
 * Decides whether a flow is recorded and hands the recording to the session replay.
 * handleScreenRecording checks the search limits and then the user's list, while
 * startSearchFilterRecording skips both. The two meet in record, which checks the device and the
 * build.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SessionReplayService } from '@/core/analytics/session-replay.service';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from '@/core/platform/platform.service';
import { RecordingPlatform, RecordingTrigger } from '@/models/user-recording';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AnalyticsService } from './analytics.service';
import { SessionService } from './session.service';

/** Records the screen of users of whom the backend asks it, when they reach a flow. In release builds on Android only. */
@Injectable({ providedIn: 'root' })
export class ScreenRecordingService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly environment = inject(EnvironmentBase);
  private readonly loggerService = inject(LoggerService);
  private readonly platformService = inject(PlatformService);
  private readonly sessionReplayService = inject(SessionReplayService);
  private readonly sessionService = inject(SessionService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  /**
   * Kept in memory only, so a new start of the app allows a search again.
   */
  private hasRecordedSearch = false;

  /** Fire and forget. */
  async handleScreenRecording(flow: RecordingTrigger): Promise<void> {
    const isSearch = flow === RecordingTrigger.SEARCH;
    if (isSearch && (this.hasRecordedSearch || this.sessionService.isSession(1))) return;
    const { id, recordings } = await firstValueFrom(this.userStoreFacade.user$);
    // An entry for BOTH or MOBILE passes, one for WEB does not; with an empty list nothing is
    // recorded.
    if (!recordings.some(({ name, platform }) => name === flow && platform !== RecordingPlatform.WEB)) return;
    // Once true it stays true: a later TYPING_ANSWER does not clear it, and an earlier one leaves
    // it false.
    this.hasRecordedSearch ||= isSearch;
    await this.record(flow, id);
  }

  /** The filters of the search have opened. Nobody has to ask for this recording. */
  async startSearchFilterRecording(): Promise<void> {
    const { id } = await firstValueFrom(this.userStoreFacade.user$);
    await this.record(RecordingTrigger.STUDYSET_FILTERS, id);
  }

  private async record(flow: RecordingTrigger, userId: number): Promise<void> {
    const { isAndroid, isDevice } = this.platformService;
    if (!isDevice || !isAndroid || !this.environment.release || !this.sessionReplayService.isAvailable) return;
    // Sent before the recording begins, so it counts failed ones too. The catch below turns such a
    // failure into a warning, which callers need not handle.
    this.analyticsService.trackEvent({ action: 'logrocket_recording_start', properties: { type: flow } });
    await this.sessionReplayService
      .record(userId, flow)
      .catch((error: unknown) => this.loggerService.warn('The screen is not recorded:', error));
  }
}
