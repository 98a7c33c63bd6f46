/*
 * Decides when time is counted and where a finished slot goes. Resuming, pausing and `init` switch
 * the shared `trackingActive$`, and the base class hands each slot to `postTimeslot`, which sends
 * it or keeps it on the device.
 */
import { Injectable, inject } from '@angular/core';
import { ServerContactService } from '@/core/http/server-contact.service';
import { NetworkService } from '@/core/platform/network.service';
import { PlatformService } from '@/core/platform/platform.service';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { TimeslotService } from '@/data/api/user/timeslot.service';
import { OfflineActionsService } from '@/data/device/offline-actions.service';
import { TimeTrackingServiceBase, TrackingData } from './time-tracking-base.service';

/** Tells the backend how long the user learns. Without a connection it hears of it at the next synchronisation. */
@Injectable({ providedIn: 'root' })
export class TimeTrackingService extends TimeTrackingServiceBase {
  private readonly networkService = inject(NetworkService);
  private readonly serverContactService = inject(ServerContactService);
  private readonly offlineActionsService = inject(OfflineActionsService);
  private readonly timeslotService = inject(TimeslotService);

  constructor() {
    super();
    const platformService = inject(PlatformService);
    platformService.resumed$().subscribe(() => this.trackingActive$.next(true));
    platformService.paused$().subscribe(() => this.trackingActive$.next(false));
  }

  init(): void {
    // The constructor only listens to later changes of the app's state, so the first start has to
    // be announced here.
    this.trackingActive$.next(true);
  }

  protected async postTimeslot({ studysetId, feature, startTime }: TrackingData): Promise<number | null> {
    // A slot ends at the moment of this call; the caller supplies only its start.
    const endTime = new Date();
    // A network alone is not enough: while contact with the server is lost, the slot takes the
    // offline way too.
    if (this.networkService.isConnected() && !this.serverContactService.isLost)
      return firstValueOrNull(
        this.timeslotService.postTimeslot({ startTime, endTime, feature, isMobile: true, studysetId }),
      );
    // The two kinds of slot are stored by separate methods; one without a studyset counts for the
    // user as a whole.
    if (studysetId) await this.offlineActionsService.onStudysetTimeslotCreated(feature, studysetId, startTime, endTime);
    else await this.offlineActionsService.onGlobalTimeslotCreated(feature, startTime, endTime);
    // Nothing was sent, so there is no number from the backend to pass on.
    return null;
  }
}
