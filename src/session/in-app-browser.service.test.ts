/*
 * Checks which addresses the service opens, by which way, and what happens to those it refuses.
 * The Capacitor plug-in runs in its browser form with window.open replaced, and links that leave
 * the app are caught at the anchor's click. Both write into one list, while dialogs are collected
 * instead of shown, so that a test can press their buttons itself.
 */
import { TestBed } from '@angular/core/testing';
import { Browser } from '@capacitor/browser';
import { HelpCenterTopic } from '@/core/config/help-center';
import { TargetMarket } from '@/core/config/markets';
import { SentryService } from '@/core/errors/sentry.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { CustomDialog } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { InAppBrowserService } from './in-app-browser.service';
import { TargetMarketService } from './target-market.service';

describe('InAppBrowserService', () => {
  const reportToSentry = vi.fn();
  const onError = vi.fn();
  // Entries from window.open are bare addresses, and those from a clicked link start with its
  // target, so the two ways can be told apart.
  const opened: string[] = [];
  const dialogs: CustomDialog[] = [];
  const translations = { currentLanguage: 'en', get: (key: string) => key };
  let market: TargetMarket;
  let service: InAppBrowserService;

  beforeEach(() => {
    vi.clearAllMocks();
    vi.spyOn(console, 'warn').mockReturnValue();
    // Emptied in place, because the mocks and the dialog fake keep pushing to these same arrays.
    opened.length = dialogs.length = 0;
    market = 'core';
    // The plug-in's part for browsers
    vi.spyOn(window, 'open').mockImplementation((url) => {
      opened.push(String(url));
      return null;
    });
    // A function rather than an arrow, as "this" has to be the clicked link.
    vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
      opened.push(`${this.target} ${this.href}`);
    });
    TestBed.configureTestingModule({
      providers: [
        { provide: SentryService, useValue: { reportToSentry } },
        { provide: TranslationService, useValue: translations },
        { provide: TargetMarketService, useValue: { targetMarket: () => market } },
        {
          provide: CustomDialogService,
          useValue: { showCustomDialog: (dialog: CustomDialog) => dialogs.push(dialog) },
        },
      ],
    });
    service = TestBed.inject(InAppBrowserService);
  });

  it.each([
    ['core', 'en', 'https://help.quillora.example/hc/en-us/categories/360002155119'],
    ['core', 'en-gb', 'https://help.quillora.example/hc/en-gb/categories/360002155119'],
    ['us', 'en', undefined],
  ] as const)('opens the help about flashcards for market %s in %s', async (ofMarket, language, address) => {
    // The fake looks this variable up at each call, so it is enough to set it before the link is
    // opened.
    market = ofMarket;
    translations.currentLanguage = language;
    await service.openZendeskHelpLink(HelpCenterTopic.FLASHCARDS, onError);
    expect(opened).toEqual(address ? [address] : []);
    expect(onError).toHaveBeenCalledTimes(address ? 0 : 1);
  });

  it('calls back once when its own page is closed, and never for a page that did not open', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    // Fails for the first page only. The second falls back to the mock set up before each test.
    vi.mocked(window.open).mockImplementationOnce(() => {
      throw new Error('no browser');
    });
    const onFirstFinished = vi.fn();
    const onSecondFinished = vi.fn();
    await service.openLink('quillora.example/1', onError, { onBrowserFinished: onFirstFinished });
    await service.openLink('quillora.example/2', onError, { onBrowserFinished: onSecondFinished });
    // The cast reaches a method that the plug-in's public type does not offer, to play the closing
    // of the browser.
    const plugin = Browser as unknown as { notifyListeners(event: string): Promise<void> };
    await plugin.notifyListeners('browserFinished');
    // The repeat shows that the first event has already ended the listeners. The failed page gets
    // its error call but no finish, even though a later page closes.
    await plugin.notifyListeners('browserFinished');
    expect([onError, onFirstFinished, onSecondFinished].map(({ mock }) => mock.calls.length)).toEqual([1, 0, 1]);
  });

  it.each([
    ['quillora.example/help', true, '_blank https://quillora.example/help'],
    ['https://elsewhere.example/', false, '_blank https://elsewhere.example/'],
    ['javascript:alert(1)', false, undefined],
    ['', true, undefined],
  ])('opens "%s" outside the app at once, or never', (url, shouldWarn, result) => {
    service.openLinkExternal(url, shouldWarn);
    // The empty list of dialogs proves that no question was asked, even where a warning was
    // requested.
    expect([opened, dialogs]).toEqual([result ? [result] : [], []]);
    if (!result) expect(reportToSentry).toHaveBeenCalledWith('Invalid external link! -', url);
  });

  it('names a foreign page before it leaves the app', () => {
    service.openLinkExternal('https://app.quillora.example.evil.example/', true);
    // The address merely begins like one of the app's own. The whole host is compared, so the
    // dialog comes up and nothing is open yet.
    expect([opened, dialogs[0]?.text]).toEqual([[], 'https://app.quillora.example.evil.example/']);
    // The first button is the one that continues, and only its handler opens the link.
    dialogs[0]?.buttons?.[0]?.handler?.();
    expect(opened).toHaveLength(1);
  });
});
