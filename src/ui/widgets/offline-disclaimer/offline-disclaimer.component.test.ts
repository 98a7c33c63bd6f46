/*
 * Renders the offline disclaimer with a faked sync database and checks when it offers the way to
 * the library and which picture a newcomer sees. Each case sets the studyset on screen, whether
 * any studyset is on the device, and the language. The navigation is a mock, so a click is only
 * counted.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { SupportedLanguage } from '@/core/i18n/languages';
import { provideTexts } from '@/core/i18n/texts.testing';
import { NavigationBaseService } from '@/core/navigation/navigation-base.service';
import { OfflineDisclaimerComponent } from './offline-disclaimer.component';
import { SyncInfoBaseService } from './sync-info-base.service';

describe('OfflineDisclaimerComponent', () => {
  // Shared by all cases, so its calls add up unless a test resets it.
  const navigateToLibrary = vi.fn<NavigationBaseService['navigateToLibrary']>();

  async function render({ studysetId, hasAny = true, language = 'en' }: Options) {
    TestBed.configureTestingModule({
      providers: [
        { provide: NavigationBaseService, useValue: { navigateToLibrary } },
        provideTexts({ currentLanguage: language }),
        {
          provide: SyncInfoBaseService,
          useValue: {
            hasSynchronizedStudysets$: new BehaviorSubject(hasAny),
            // Studyset 5 is on the device, 7 makes the promise reject, and any other number is not
            // there.
            isSynchronized: async (id: number) => {
              if (id === 7) throw new Error('database is locked');
              return id === 5;
            },
          },
        },
      ],
    });
    const fixture = TestBed.createComponent(OfflineDisclaimerComponent);
    // Left out of the options, the studyset is set as undefined, which stands for a screen without
    // one.
    fixture.componentRef.setInput('studysetId', studysetId);
    fixture.autoDetectChanges();
    // The answer about the studyset comes from a promise, so the panel is read only once that has
    // settled.
    await fixture.whenStable();
    return fixture.nativeElement as HTMLElement;
  }
  interface Options {
    studysetId?: number;
    hasAny?: boolean;
    language?: SupportedLanguage;
  }

  it.each<[string, boolean, Options]>([
    ['the studyset on screen is on the device', false, { studysetId: 5 }],
    ['another one is', true, { studysetId: 6 }],
    ['the device cannot tell', true, { studysetId: 7 }],
    ['the screen has no studyset', true, {}],
    ['none is', false, { hasAny: false }],
  ])('when %s, the way to the library is offered: %s', async (_, isOffered, options) => {
    navigateToLibrary.mockReset();
    const button = (await render(options)).querySelector('button');
    // Without a button nothing is clicked, and the mock must then have no calls.
    button?.click();
    expect(!!button).toBe(isOffered);
    expect(navigateToLibrary).toHaveBeenCalledTimes(isOffered ? 1 : 0);
  });

  // A regional variant gets the picture of its base language, and Italian gets the English one.
  it.each([
    ['tr', 'tr'],
    ['en-gb', 'en'],
    ['it', 'en'],
  ] as const)('shows a newcomer who reads %s the picture in %s', async (language, expected) => {
    const panel = await render({ hasAny: false, language });
    expect(panel.querySelector('img')?.src).toContain(`/offline_cta/${expected}.svg`);
  });
});
