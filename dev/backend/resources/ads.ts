/*
 * Turns the stored advertisements into what a client gets, with picture names replaced by
 * addresses. `adsFor` decides by account whether there are any, and both the job offer route here
 * and the feed in feed.ts take their advertisements from it. The two POST routes pass their body
 * through `readBody` and keep nothing of it.
 */
import { readBody, type ApiRequest, type Route } from '../api.ts';
import { AD_PICTURES, ads } from '../content/ads.ts';
import { addressOf } from '../storage.ts';

/**
 * The pictures are spread last and so replace fields of the same name in `ad`; for advertisement 3
 * and a picture called `x` the file is `ad-3-x.svg`.
 */
const toJson = (request: ApiRequest, ad: (typeof ads)[number]) => ({
  ...ad,
  // One of them moves
  video_mobile_fullscreen: ad.id === 2 ? addressOf(request, 'ad.webm') : null,
  ...Object.fromEntries(AD_PICTURES.map((picture) => [picture, addressOf(request, `ad-${ad.id}-${picture}.svg`)])),
});

/** None for an account that sees no advertisements. */
export const adsFor = (request: ApiRequest) => (request.account.seesAds ? ads.map((ad) => toJson(request, ad)) : []);

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'users/:userId/joboffers/',
    answer: (request) => ({ results: adsFor(request) }),
  },
  {
    method: 'POST',
    path: 'users/:userId/joboffers/:adId/lead-gen-ad-data/',
    answer: ({ body }) => void readBody(body, ['email', 'name', 'phone_number']),
  },
  {
    method: 'POST',
    path: 'adevents/',
    answer: ({ body }) =>
      void readBody(
        body,
        ['is_click', 'is_mobile', 'external_link', 'by_swiping', 'feature', 'format'],
        ['campaign_name', 'location'],
      ),
  },
];
