import { isHttpUrl } from '@/core/util/web-address';
import { AdLocation } from '@/models/ad-location';
import { AdOrientation, Advertisement, getAdMedia } from '@/models/advertisement';
import { hasOwnShape } from '../ad-media-orientation.service';

/** Width by height. */
export const AdRatio: Readonly<Record<AdOrientation, number>> = {
  landscape: 16 / 9,
  square: 1,
  portrait: 9 / 16,
  skyscraper: 4 / 15,
};

export interface AdMedia {
  /** Wins over the image. */
  readonly videoSource?: string;
  readonly imageSource?: string;
  /** That of what is shown, which need not be the one that was asked for. */
  readonly orientation: AdOrientation;
}

/** What of an offer fits best. Most have some shapes only. */
export function chooseAdMedia(ad: Advertisement, wanted: AdOrientation, location?: AdLocation): AdMedia {
  const find = (orientation: AdOrientation) => {
    const { image, video } = getAdMedia(ad, orientation);
    return { image: onlyIfUrl(image), video: onlyIfUrl(video) };
  };
  const { image, video } = find(wanted);
  const orientation = image || video ? wanted : wanted === 'landscape' ? 'square' : 'landscape';
  if (hasOwnShape(location)) return { videoSource: video, imageSource: image, orientation };
  const [landscape, square] = [find('landscape'), find('square')];
  return {
    videoSource: video ?? landscape.video ?? square.video,
    imageSource: image ?? landscape.image ?? square.image,
    orientation,
  };
}

function onlyIfUrl(address: string | undefined): string | undefined {
  return address && isHttpUrl(address) ? address : undefined;
}
