import { mapperOf } from '@/core/util/key-mapping';

/** A partner's offer. */
export interface Advertisement {
  readonly id: number;
  readonly campaignName?: string;
  readonly imageSquare?: string;
  /** Opens in the system's browser. */
  readonly isExternalLink?: boolean;
  /** Asks for an address in place of opening a link. */
  readonly isLeadGenAd?: boolean;
  /** Can hold placeholders. */
  readonly link?: string;
}

export const Advertisement = mapperOf<Advertisement>({
  id: 'id',
  campaignName: 'campaign_name',
  imageSquare: 'image_mobile',
  isExternalLink: 'external_link',
  isLeadGenAd: 'is_lead_gen_ad',
  link: 'link',
});

/** Says yes wherever the link asks for the user's consent. */
export function resolveAdLinkPlaceholders(link: string): string {
  return link.replace(/\$\{[^}]*\}/g, 'true');
}
