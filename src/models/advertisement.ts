import { mapperOf } from '@/core/util/key-mapping';

/** A partner's offer. Its pictures and videos come in several shapes, and none has them all. */
export interface Advertisement {
  readonly id: number;
  readonly campaignName?: string;
  readonly companyLogoUrl?: string;
  readonly companyName?: string;
  /** As it is printed; nobody opens it. */
  readonly companyUrl?: string;
  /** Opens in the system's browser. */
  readonly isExternalLink?: boolean;
  /** Asks for an address in place of opening a link. */
  readonly isLeadGenAd?: boolean;
  readonly leadGenAdTagline?: string;
  readonly description?: string;
  /** Can hold placeholders. */
  readonly link?: string;
  /** Can hold placeholders. */
  readonly pixelSource?: string;
  readonly imageLandscape?: string;
  readonly imageSquare?: string;
  readonly imageFlashcards?: string;
  readonly imageMobileFullscreen?: string;
  readonly imageWebWideSkyscraper?: string;
  readonly videoLandscape?: string;
  readonly videoSquare?: string;
  readonly videoMobileFullscreen?: string;
  readonly videoWebWideSkyscraper?: string;
}

export const Advertisement = mapperOf<Advertisement>({
  id: 'id',
  campaignName: 'campaign_name',
  companyLogoUrl: 'logo',
  companyName: 'company_name',
  companyUrl: 'company_url',
  isExternalLink: 'external_link',
  isLeadGenAd: 'is_lead_gen_ad',
  leadGenAdTagline: 'tagline',
  description: 'description',
  link: 'link',
  pixelSource: 'pixel_source',
  imageLandscape: 'image_feed',
  imageSquare: 'image_mobile',
  imageFlashcards: 'image_flashcards',
  imageMobileFullscreen: 'image_mobile_fullscreen',
  imageWebWideSkyscraper: 'image_web_wide_skyscraper',
  videoLandscape: 'video',
  videoSquare: 'video_mobile',
  videoMobileFullscreen: 'video_mobile_fullscreen',
  videoWebWideSkyscraper: 'video_web_wide_skyscraper',
});

/** Which of the server's offers are asked for. */
export const AdCategory = { FLASHCARDS: 'flashcards' } as const;
export type AdCategory = (typeof AdCategory)[keyof typeof AdCategory];

export type AdOrientation = 'landscape' | 'square' | 'portrait' | 'skyscraper';

/** What the offer has to show in one shape. */
export function getAdMedia(ad: Advertisement, orientation: AdOrientation): { image?: string; video?: string } {
  switch (orientation) {
    case 'landscape':
      return { image: ad.imageLandscape, video: ad.videoLandscape };
    case 'square':
      return { image: ad.imageSquare, video: ad.videoSquare };
    case 'portrait':
      return { image: ad.imageMobileFullscreen, video: ad.videoMobileFullscreen };
    case 'skyscraper':
      return { image: ad.imageWebWideSkyscraper, video: ad.videoWebWideSkyscraper };
  }
}

/** Says yes wherever the link asks for the user's consent. */
export function resolveAdLinkPlaceholders(link: string): string {
  return link.replace(/\$\{[^}]*\}/g, 'true');
}
