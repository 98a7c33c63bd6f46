/*
 * Checks which source and which shape chooseAdMedia returns when an ad has only some of its media.
 * The table covers the fallbacks, and the last test covers a place that allows none.
 */
import { Advertisement } from '@/models/advertisement';
import { AdLocation } from '@/models/ad-location';
import { chooseAdMedia } from './ad-media';

const url = (name: string) => `https://ads.example/${name}`;

// Each row holds the title, the ad's media, the wanted shape, the name of the expected source and
// the expected shape.
it.each<[string, Partial<Advertisement>, 'landscape' | 'portrait', string | undefined, string]>([
  ['its shape', { imageLandscape: url('wide'), imageSquare: url('square') }, 'landscape', 'wide', 'landscape'],
  ['the next best shape', { imageSquare: url('square') }, 'landscape', 'square', 'square'],
  [
    'a video before any picture',
    { imageMobileFullscreen: url('a'), videoLandscape: url('b') },
    'portrait',
    'b',
    'portrait',
  ],
  [
    'no address but one of the web',
    { videoLandscape: 'ads/a', imageLandscape: url('b') },
    'landscape',
    'b',
    'landscape',
  ],
  ['nothing when there is nothing', {}, 'landscape', undefined, 'square'],
])('shows %s', (_, media, wanted, expected, shape) => {
  const { videoSource, imageSource, orientation } = chooseAdMedia({ id: 1, ...media }, wanted);
  // An undefined name stays undefined instead of becoming an address.
  expect([videoSource ?? imageSource, orientation]).toEqual([expected && url(expected), shape]);
});

it('leaves a place with room for one shape without another', () => {
  // The landscape image would serve as a substitute elsewhere, so only the location can be the
  // reason why nothing is found.
  const ad = { id: 1, imageLandscape: url('wide') };
  expect(chooseAdMedia(ad, 'skyscraper', AdLocation.FLASHCARD_LEARNING_SIDEBAR_AD_ONLY).imageSource).toBeUndefined();
});
