/*
 * Clicks a row of the popover's rendered template and checks two outcomes: what the surrounding
 * popover is dismissed with, and which shared states analytics hears of. A new choice must give
 * its state and one event. Repeating the earlier choice must give undefined and no event. All
 * cases use a partner studyset, so each run also checks that the public option is not offered.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslationService } from '@/core/i18n/translation.service';
import { SharedState } from '@/models/shared-state';
import { StudysetFactory } from '@/models/studyset.factory';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { TargetMarketService } from '@/session/target-market.service';
import { ShareSelection } from '../public/share-selection-popover.service';
import { ShareSelectionPopoverComponent } from './share-selection-popover.component';

/**
 * The flag on this studyset is what removes the public row. The second case still starts from
 * PUBLIC, so a state that is no longer offered may be the earlier choice.
 */
const partnerStudyset = StudysetFactory.create({ id: 4, isPartnerStudyset: true });

// Each row holds the case's name, the inputs that differ, the text of the row to click, the
// expected argument of dismiss and the expected shared values in analytics.
it.each<[string, Partial<ShareSelection>, string, SharedState | undefined, string[]]>([
  ['nobody for several cards', {}, 'SHARE.DO_NOT_SHARE', SharedState.PRIVATE, ['private']],
  [
    'the group',
    { sharedState: SharedState.PUBLIC },
    'SHARE.SHARE_WITH_STUDYGROUP',
    SharedState.STUDYGROUP,
    ['studygroup'],
  ],
  ['what was chosen before', { sharedState: SharedState.PRIVATE }, 'SHARE.DO_NOT_SHARE', undefined, []],
])('answers and tells analytics of a new choice only: %s', (_, selection, option, answer, events) => {
  const trackEvent = vi.fn<AnalyticsService['trackEvent']>();
  // The translation stub returns the key itself, which is why rows can be found by keys such as
  // SHARE.DO_NOT_SHARE.
  TestBed.configureTestingModule({
    providers: [
      { provide: AnalyticsService, useValue: { trackEvent } },
      { provide: InAppBrowserService, useValue: {} },
      { provide: TargetMarketService, useValue: { targetMarket: signal('core') } },
      { provide: TranslationService, useValue: { get: (key: string) => key } },
    ],
  });
  const fixture = TestBed.createComponent(ShareSelectionPopoverComponent);
  const dismiss = vi.fn();
  // The component looks for its closest ion-popover, so a bare element of that name with a dismiss
  // mock is enough, as long as the component stands inside it.
  const popover = Object.assign(document.createElement('ion-popover'), { dismiss });
  popover.append(fixture.nativeElement);
  // The inputs are set before the first detectChanges because sharedElementType is required and
  // reading it unset throws.
  for (const [name, value] of Object.entries({
    sharedElementType: 'flashcard',
    studyset: partnerStudyset,
    ...selection,
  }))
    fixture.componentRef.setInput(name, value);
  fixture.detectChanges();

  const rows = [...popover.querySelectorAll<HTMLElement>('.list-row')];
  expect(rows.map((row) => row.textContent?.trim())).not.toContain('SHARE.SHARE_PUBLIC');
  rows.find((row) => row.textContent?.includes(option))?.click();
  // The argument matters even when it is undefined: that is how the popover says that nothing
  // changed.
  expect(dismiss).toHaveBeenCalledExactlyOnceWith(answer);
  expect(trackEvent.mock.calls.map(([{ properties }]) => properties?.['shared'])).toEqual(events);
});
