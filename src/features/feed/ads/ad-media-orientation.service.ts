/*
 * Finds out which shape of an ad suits the device and the place where it is shown. Rules maps
 * place, device and screen orientation to an order of shapes, and getAdMediaOrientation takes the
 * first shape in that order for which the ad has media. hasOwnShape reads the same table, so a
 * rule with a location also makes that place one that accepts no substitute shape.
 */
import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { DeviceKind, PlatformService } from '@/core/platform/platform.service';
import { AdLocation } from '@/models/ad-location';
import { AdOrientation, Advertisement, getAdMedia } from '@/models/advertisement';

export interface AdMediaOrientation {
  readonly mediaType: 'image' | 'video';
  readonly mediaOrientation: AdOrientation;
  readonly deviceType?: DeviceKind;
}

interface AdMediaOrientationRule {
  /** Without one the rule holds for whoever names no place. */
  readonly location?: AdLocation;
  readonly deviceType: DeviceKind;
  readonly screenOrientation?: 'portrait' | 'landscape';
  /** The most wanted first. */
  readonly orientationOrder: readonly AdOrientation[];
}

const UprightFirst: readonly AdOrientation[] = ['portrait', 'square', 'landscape'];
const WideFirst: readonly AdOrientation[] = ['landscape', 'square', 'portrait'];
/**
 * Comes out as skyscraper, portrait, square, landscape.
 */
const NarrowFirst: readonly AdOrientation[] = ['skyscraper', ...UprightFirst];

/**
 * The first match wins, but no two of these rules can match at once, so their order does not
 * matter now. It would as soon as two of them overlap.
 */
const Rules: readonly AdMediaOrientationRule[] = [
  {
    location: AdLocation.FLASHCARD_LEARNING_SIDEBAR_AD_ONLY,
    deviceType: 'desktop',
    orientationOrder: NarrowFirst,
  },
  {
    location: AdLocation.SPACED_REPETITION_LEARNING_SIDEBAR,
    deviceType: 'desktop',
    orientationOrder: NarrowFirst,
  },
  { deviceType: 'desktop', orientationOrder: WideFirst },
  { deviceType: 'mobile', orientationOrder: UprightFirst },
  { deviceType: 'tablet', screenOrientation: 'portrait', orientationOrder: UprightFirst },
  { deviceType: 'tablet', screenOrientation: 'landscape', orientationOrder: WideFirst },
];

/** Such a place has room for one shape only. */
export function hasOwnShape(location: AdLocation | undefined): boolean {
  // The first check is needed because the rules without a location would otherwise match an
  // undefined one. The device plays no part here.
  return !!location && Rules.some((rule) => rule.location === location);
}

/** Chooses the shape in which an offer is shown, and whether as a picture or a video. */
@Injectable({ providedIn: 'root' })
export class AdMediaOrientationService {
  private readonly loggerService = inject(LoggerService);
  private readonly platformService = inject(PlatformService);

  getAdMediaOrientation(ad: Advertisement | undefined, location?: AdLocation): AdMediaOrientation {
    if (!ad) {
      this.loggerService.debug('[AD DEBUGGER - ad media orientation service] no ad found');
      return { mediaType: 'image', mediaOrientation: 'landscape' };
    }
    const deviceType = this.platformService.getCurrentPlatform();
    // The location must be equal, so a named place without a rule does not fall back to the
    // general ones and ends at the landscape image below. The screen is asked on each call, so a
    // turned tablet can get another answer.
    const rule = Rules.find(
      (candidate) =>
        candidate.location === location &&
        candidate.deviceType === deviceType &&
        (!candidate.screenOrientation || matchMedia(`(orientation: ${candidate.screenOrientation})`).matches),
    );
    // Shape goes before kind: on a desktop without a location, an ad with a square image and a
    // portrait video gives the square image. Within one shape the video wins.
    for (const mediaOrientation of rule?.orientationOrder ?? []) {
      const { image, video } = getAdMedia(ad, mediaOrientation);
      if (image || video) return { mediaType: video ? 'video' : 'image', mediaOrientation, deviceType };
    }
    return { mediaType: 'image', mediaOrientation: 'landscape', deviceType };
  }
}
