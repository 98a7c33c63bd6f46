/*
 * Runs the options from RichtextEditorService through the kit itself, in the test's document, with
 * texts, analytics and logging replaced. The shared setup builds the service, then the options,
 * then an editor, and each test reads what comes out: the language name, the popup and sketch
 * requests, or the throttled refresh signal.
 */
import { TestBed } from '@angular/core/testing';
import { LoggerService } from '@/core/errors/logger.service';
import { SupportedLanguage } from '@/core/i18n/languages';
import { provideTexts } from '@/core/i18n/texts.testing';
import { AnalyticsService } from '@/session/analytics.service';
import { RichtextEditorType } from '../editor.types';
import { Jodit } from '../../richtext/jodit-kit';
import { EditSketchRequest, RichtextEditor, RichtextEditorService } from './richtext-editor.service';

const trackEvent = vi.fn();

function setUp(currentLanguage: SupportedLanguage = 'en') {
  trackEvent.mockClear();
  TestBed.configureTestingModule({
    providers: [
      provideTexts({ currentLanguage }),
      { provide: AnalyticsService, useValue: { trackEvent } },
      { provide: LoggerService, useValue: { warn: vi.fn() } },
    ],
  });
  const service = TestBed.inject(RichtextEditorService);
  let editor!: RichtextEditor;
  const options = service.getRichtextOptions({
    type: RichtextEditorType.SUMMARY,
    placeholderTranslationKey: 'PLACEHOLDER',
    onInitialized: (instance) => (editor = instance),
  });
  // The editor variable is filled by the kit's init event, so it has no value until this call has
  // run.
  Jodit.make(document.body.appendChild(document.createElement('div')), options);
  return { service, editor, options };
}

it.each([
  ['pt', 'pt_pt'],
  ['en-gb', 'en_gb'],
  ['tr', 'tr'],
] as const)('the kit knows the language %s as %s', (language, name) => {
  expect(setUp(language).options.language).toBe(name);
});

test('only a sketch that is stored can be opened again from the text', () => {
  const { service, editor } = setUp();
  const requests: EditSketchRequest[] = [];
  service.editSketch$.subscribe((request) => requests.push(request));
  editor.value = `<p>${['id="7"', 'id="8" class="sketch-image"', 'class="sketch-image"'].map((attributes) => `<img ${attributes}>`).join('')}</p>`;
  const offered = [...editor.editor.querySelectorAll('img')].map((image) => {
    editor.e.fire('showPopup', image, () => image.getBoundingClientRect());
    const buttons = [...document.querySelectorAll<HTMLElement>('.richtext-popup button')];
    const button = buttons.find(({ textContent }) => textContent === 'RICHTEXT.SKETCH_EDIT');
    button?.click();
    return !!button;
  });
  // The class decides whether the button is offered: the first picture has an id but no class. The
  // third gets the button, yet its empty id becomes 0, so the click sends no request and only 8
  // arrives below.
  expect(offered).toEqual([false, true, true]);
  expect(requests.map(({ summaryImageId }) => summaryImageId)).toEqual([8]);
});

test('a burst of changes gives one signal at once and one at its end', () => {
  vi.useFakeTimers();
  const { service } = setUp();
  const refresh = vi.fn();
  const subscription = service.buttonsRefresh$.subscribe(refresh);
  for (let i = 0; i < 10; i++) {
    document.dispatchEvent(new Event('selectionchange'));
    vi.advanceTimersByTime(10);
  }
  // Ten events, 10 ms apart, take 100 ms and stay within the 500 ms interval: the first passes at
  // once, the rest wait for its end.
  expect(refresh).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(1000);
  expect(refresh).toHaveBeenCalledTimes(2);
  subscription.unsubscribe();
  vi.useRealTimers();
});
