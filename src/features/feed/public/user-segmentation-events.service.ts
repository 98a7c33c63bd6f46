import { Injectable, InjectionToken, inject } from '@angular/core';
import { AdvertisingId } from '@capacitor-community/advertising-id';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from '@/core/platform/platform.service';
import { Advertisement } from '@/models/advertisement';
import { PixelService } from './pixel.service';

/** What the ad network hears about a user. Keys and values are its own. */
export interface SegmentationProfile {
  readonly platform: string;
  readonly user_group: string | null;
  readonly language: string | null;
  readonly school_type: string | null;
  readonly degree: string | number | null;
  readonly studyfield: string | null;
  readonly country: string | null;
  readonly semester: number | null;
}

type Pairs = readonly (readonly [name: string, value: unknown])[];

const Activity = { APP_START: 'cm360000', AD_CLICKED: 'cm360001', AD_VIEWED: 'cm360003' } as const;

/** Tells the ad network what happened, from phones alone. */
@Injectable({ providedIn: 'root' })
export class UserSegmentationMobileEventsService {
  private readonly adNetwork = inject(EnvironmentBase).AD_NETWORK;
  private readonly loggerService = inject(LoggerService);
  private readonly pixelService = inject(PixelService);
  private readonly platformService = inject(PlatformService);

  onAppStart(profile: SegmentationProfile): void {
    void this.send('onAppStart', Activity.APP_START, [
      ['u1', profile.user_group],
      ['u2', profile.language],
      ['u3', profile.school_type],
      ['u4', profile.degree],
      ['u5', profile.studyfield],
      ['u6', profile.country],
      ['u7', profile.platform],
      ['u8', profile.semester],
    ]);
  }
  onAdViewed({ campaignName }: Advertisement): void {
    void this.send('onAdViewed', Activity.AD_VIEWED, [['u9', campaignName ?? null]]);
  }
  onAdClicked({ campaignName }: Advertisement): void {
    void this.send('onAdClicked', Activity.AD_CLICKED, [['u9', campaignName ?? null]]);
  }

  private async send(event: string, category: string, details: Pairs): Promise<void> {
    if (!this.platformService.isDevice || !this.adNetwork.HOST) return;
    try {
      const { id, status } = await AdvertisingId.getAdvertisingId();
      this.loggerService.debug(`UserSegmentationMobileEventsService.${event}`, id, status);
      const pairs: Pairs = [
        ['src', this.adNetwork.ADVERTISER_ID],
        ['type', this.adNetwork.ACTIVITY_GROUP],
        ['cat', category],
        ...details,
        ['dc_lat', ''],
        ['dc_rdid', id],
        ['tag_for_child_directed_treatment', ''],
        ['tfua', ''],
        ['npa', ''],
        // The network fills these in itself
        ['gdpr', '${GDPR}'],
        ['gdpr_consent', '${GDPR_CONSENT_755}'],
        ['ord', randomSevenDigits()],
      ];
      const activity = pairs.map(([name, value]) => `${name}=${String(value)}`).join(';');
      this.pixelService.showPixel(`https://${this.adNetwork.HOST}/ddm/activity/${activity}`);
    } catch (error) {
      this.loggerService.warn('The ad network was told nothing', error);
    }
  }
}

export const USER_SEGMENTATION_EVENTS_SERVICE = new InjectionToken<UserSegmentationMobileEventsService>(
  'User Segmentation Events Service',
  { providedIn: 'root', factory: () => inject(UserSegmentationMobileEventsService) },
);

/** Makes an address one of its own, so that no cache answers in place of whoever counts. */
export function randomSevenDigits(): number {
  return Math.floor(Math.random() * 9_000_000) + 1_000_000;
}
