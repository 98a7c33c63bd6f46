/*
 * Checks when a click on the practice card starts practice and which line of text the card shows.
 * Each row sets inputs on a fresh component, clicks its host element and compares the number of
 * startPractice events and the paragraph.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTexts } from '@/core/i18n/texts.testing';
import { StudysetFactory } from '@/models/studyset.factory';
import { SHOULD_RENAME_LEARN_MODES } from '@/session/learn-modes-renaming';
import { PracticeLearnModeWidgetComponent } from './practice-learn-mode-widget.component';

const offline = { isOffline: true };
const OFFLINE_TEXT = 'OFFLINE.BUTTON';

// The last row separates two reasons for being disabled: switched off from outside, the card
// cannot start but keeps its description, since the offline text belongs to a missing connection.
test.each([
  ['with a connection', {}, 'DESCRIPTION', true],
  [
    'without one, when the studyset is on the device',
    { ...offline, isStudysetSynchronized: true },
    'DESCRIPTION',
    true,
  ],
  ['without one, when it is not', offline, OFFLINE_TEXT, false],
  ['when the screen has switched it off', { disabled: true }, 'DESCRIPTION', false],
])('practice %s', (_, inputs, text, canStart) => {
  // Texts are replaced by their keys without the first three parts, so the offline key becomes
  // OFFLINE.BUTTON.
  TestBed.configureTestingModule({
    providers: [
      provideTexts({ get: (key) => key.split('.').slice(3).join('.') }),
      { provide: SHOULD_RENAME_LEARN_MODES, useValue: signal(false) },
    ],
  });
  const fixture = TestBed.createComponent(PracticeLearnModeWidgetComponent);
  const studyset = StudysetFactory.create({ id: 1, flashcardCount: 3 });
  for (const [name, value] of Object.entries({ studyset, ...inputs })) fixture.componentRef.setInput(name, value);
  const start = vi.fn();
  fixture.componentInstance.startPractice.subscribe(start);
  fixture.detectChanges();
  const card = fixture.nativeElement as HTMLElement;
  // The click goes to the host, where the component listens, and is handled synchronously.
  card.click();
  expect(start).toHaveBeenCalledTimes(canStart ? 1 : 0);
  expect(card.querySelector('p')!.textContent.trim()).toBe(text);
});
