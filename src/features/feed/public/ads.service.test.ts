/*
 * Checks what `AdsService` passes on for views and taps: pixels, the post to the server, links
 * opened outside the app and the event on return. The services around it are fakes, so addresses
 * and bodies can be read from three mocks. `resumed$` plays the return to the app, and the mocked
 * plugin gives the id of the phone. The mocks are shared by the tests and cleared before each.
 */
import { TestBed } from '@angular/core/testing';
import { Subject, of } from 'rxjs';
import { FakeAnalytics } from '@/core/analytics/analytics.testing';
import { EnvironmentBase } from '@/core/config/environment.base';
import { environment } from '@/core/config/environment';
import { BaseService } from '@/core/http/base.service';
import { PlatformService } from '@/core/platform/platform.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { AdLocation } from '@/models/ad-location';
import { AnalyticsService } from '@/session/analytics.service';
import { FeatureTimeTrackingService } from '@/session/feature-time-tracking.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { AdsService } from './ads.service';
import { PixelService } from './pixel.service';

const AD_NETWORK = {
  HOST: 'tags.ads.example',
  DOMAIN_WORD: 'ads.example',
  ADVERTISER_ID: '12345678',
  ACTIVITY_GROUP: 'app',
};
/**
 * The single quotes matter: `${GDPR}` is a placeholder in plain text that the service fills in,
 * not a template literal.
 */
const ad = { id: 1, campaignName: 'Stars 2026', link: 'https://stars.example/?gdpr=${GDPR}', isExternalLink: true };

// Vitest moves this above the imports, so the service meets the mock. The id comes back as
// `dc_rdid=phone` in the expected addresses.
vi.mock('@capacitor-community/advertising-id', () => ({
  AdvertisingId: { getAdvertisingId: async () => ({ id: 'phone', status: 'Authorized' }) },
}));

describe('AdsService', () => {
  const analytics = new FakeAnalytics();
  const resumed$ = new Subject<void>();
  const [showPixel, post, openLinkExternal] = [vi.fn(), vi.fn(), vi.fn()];
  let service: AdsService;

  beforeEach(() => {
    vi.clearAllMocks();
    post.mockReturnValue(of(undefined));
    TestBed.configureTestingModule({
      providers: [
        { provide: AnalyticsService, useValue: analytics },
        { provide: BaseService, useValue: { post } },
        { provide: CustomDialogService, useValue: {} },
        { provide: EnvironmentBase, useValue: { ...environment, AD_NETWORK } },
        { provide: FeatureTimeTrackingService, useValue: { feature$: of('feed') } },
        { provide: InAppBrowserService, useValue: { openLinkExternal } },
        { provide: OnboardingStoreToken, useValue: {} },
        { provide: PixelService, useValue: { showPixel } },
        { provide: PlatformService, useValue: { isDevice: true, resumed$: () => resumed$ } },
        { provide: UserStoreFacade, useValue: {} },
      ],
    });
    service = TestBed.inject(AdsService);
  });

  // In the first address one `[timestamp]` becomes seven digits and the second stays, while both
  // GDPR placeholders become true, whether in capitals or not. The second host contains
  // `DOMAIN_WORD`: its time is filled in, but its placeholder stays as it is.
  it.each([
    [
      'https://a.example/[timestamp]/[timestamp]?c=${GDPR_CONSENT_7}&g=${gdpr}',
      /example\/\d{7}\/\[timestamp\]\?c=true&g=true$/,
    ],
    ['https://x.ads.example/[timestamp]?c=${GDPR_CONSENT_7}', /example\/\d{7}\?c=\$\{GDPR_CONSENT_7\}$/],
  ])('counts who sees an offer at %s', (pixelSource, expected) => {
    service.sendImpressionEvent({ ...ad, pixelSource }, { location: AdLocation.REWARDED_AD1 });
    // A view reports `external_link` as false although the ad has `isExternalLink`; the tap in the
    // next test reports true.
    expect(showPixel.mock.lastCall).toEqual([expect.stringMatching(expected)]);
    expect(post.mock.lastCall?.[1]).toMatchObject({ is_click: false, external_link: false, format: 'rewarded' });
  });

  it('tells the ad network of every tap and of views while learning, with the campaign and the phone alone', async () => {
    service.sendImpressionEvent(ad, { location: AdLocation.FEED });
    service.sendImpressionEvent(ad, { location: AdLocation.FLASHCARD });
    service.sendClickEvent(ad, AdLocation.FEED, true);
    // The id of the phone is fetched asynchronously, so the pixels come after the calls have
    // returned. Three calls lead to two pixels, as the view in the feed gives none.
    await vi.waitFor(() => expect(showPixel).toHaveBeenCalledTimes(2));
    const rest =
      'u9=Stars 2026;dc_lat=;dc_rdid=phone;tag_for_child_directed_treatment=;tfua=;npa=;gdpr=${GDPR};gdpr_consent=${GDPR_CONSENT_755};ord=';
    const start = 'https://tags.ads.example/ddm/activity/src=12345678;type=app;cat=';
    // The seven digits at the end are not fixed, so they are cut off before comparing.
    expect(showPixel.mock.calls.map(([address]: string[]) => address!.replace(/\d{7}$/, ''))).toEqual([
      `${start}cm360003;${rest}`,
      `${start}cm360001;${rest}`,
    ]);
    expect(post.mock.lastCall?.[1]).toMatchObject({ is_click: true, by_swiping: true, external_link: true });
  });

  it('tells once how long the last of several offers was open outside the app', () => {
    service.handleAdClick({ ad, location: AdLocation.FEED });
    service.handleAdClick({ ad: { ...ad, link: 'https://b.example' }, location: AdLocation.QUIZ });
    expect(openLinkExternal.mock.calls).toEqual([['https://stars.example/?gdpr=true'], ['https://b.example']]);
    // The second offer has replaced the first, and the first return uses it up, so the second
    // return adds no event.
    resumed$.next();
    resumed$.next();
    expect(analytics.actions).toEqual(['browser_exit_joboffer']);
    expect(analytics.trackEvent.mock.lastCall?.[0].properties).toMatchObject({ link: 'https://b.example' });
  });
});
