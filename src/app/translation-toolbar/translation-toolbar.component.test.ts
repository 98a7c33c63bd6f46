/*
 * Works the toolbar through its rendered elements and a fake HTTP backend that answers with real
 * zip archives, so the unpacking is tested along with it. Each test begins with the branches
 * `next` and `master` already delivered. Local storage and the language outlive a component, so
 * both are set back before the next one is created.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { strToU8, zipSync } from 'fflate';
import { BehaviorSubject } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { TranslationToolbarComponent } from './translation-toolbar.component';

/**
 * Gives the buffer and not the byte array around it, because that is what a request for an
 * `arraybuffer` is answered with.
 */
const archive = (files: Record<string, string>) =>
  zipSync(Object.fromEntries(Object.entries(files).map(([name, text]) => [name, strToU8(text)]))).buffer as ArrayBuffer;

describe('TranslationToolbarComponent', () => {
  const language$ = new BehaviorSubject({ value: 'de', isPupil: true });
  let http: HttpTestingController;
  let fixture: ComponentFixture<TranslationToolbarComponent>;
  let toolbar: TranslationToolbarComponent;

  beforeEach(() => {
    vi.useFakeTimers();
    localStorage.clear();
    language$.next({ value: 'de', isPupil: true });
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: PlatformService, useValue: { getCurrentPlatform: () => 'mobile' } },
        { provide: TranslationService, useValue: { language$, registerDevToolbar: vi.fn() } },
      ],
    });
    fixture = TestBed.createComponent(TranslationToolbarComponent);
    toolbar = fixture.componentInstance;
    http = TestBed.inject(HttpTestingController);
    // This request goes out while the component is created, before the first change detection.
    http.expectOne(({ params }) => params.get('action') === 'branches').flush(['next', 'master']);
    fixture.detectChanges();
  });
  afterEach(() => vi.useRealTimers());

  const find = <Found extends Element>(selector: string) => fixture.nativeElement.querySelector(selector) as Found;

  /** Answers the download that a tap starts, and gives what was asked for. */
  function download(answer: ArrayBuffer): (string | null)[] {
    // Taps the first `[uiButton]` in the template. The request has to go out within the tap, as
    // nothing is awaited before it is looked for.
    find<HTMLButtonElement>('[uiButton]').click();
    const call = http.expectOne(({ params }) => params.get('action') === 'download');
    call.flush(answer);
    fixture.detectChanges();
    // A parameter that was not sent comes out as `null`.
    return ['platform', 'languages', 'branch'].map((name) => call.request.params.get(name));
  }

  it('puts the texts for pupils on top, and keeps what a later download does not bring', () => {
    const first = archive({ 'de.json': '{"A":{"B":"Sie","C":"c"}}', 'de-school.json': '{"A":{"B":"du"}}' });
    // `master` is chosen although `next` comes first in the list.
    expect(download(first)).toEqual(['Mobile', 'de,de-school', 'master']);
    // Without the second argument the texts for pupils stay out, so `B` is still "Sie".
    expect(toolbar.getCurrentLokaliseTranslationMap('de')).toEqual({ A: { B: 'Sie', C: 'c' } });
    // This archive lacks `de-school`: "du" has to survive from the first download, while `C`
    // changes from "c" to "neu".
    download(archive({ 'de.json': '{"A":{"B":"Sie","C":"neu"}}' }));
    expect(toolbar.getCurrentLokaliseTranslationMap('de', true)).toEqual({ A: { B: 'du', C: 'neu' } });
  });

  it('keeps its texts and says so when a download is broken', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    language$.next({ value: 'en', isPupil: true });
    // For `en` a single file is requested, even though the user is a pupil.
    expect(download(archive({ 'en.json': '{"A":"a"}' }))).toEqual(['Mobile', 'en', 'master']);
    // The first file is whole and the second breaks off, so parsing throws midway. Nothing of this
    // archive may replace the text "a" from before.
    download(archive({ 'de.json': '{}', 'en.json': '{"A":' }));
    expect(find('[aria-label="The download failed"]')).not.toBeNull();
    // The failure must leave the button usable for another try.
    expect(find<HTMLButtonElement>('[uiButton]').disabled).toBe(false);
    expect(toolbar.getCurrentLokaliseTranslationMap('en')).toEqual({ A: 'a' });
  });

  it.each([
    ['2.5', '2.5', 'Save Save Sa'],
    ['150', '99', Array(99).fill('Save').join(' ')],
    ['0', '1', 'Save'],
    ['', '1', 'Save'],
  ])('makes texts "%s" times as long', (typed, shown, text) => {
    const field = find<HTMLInputElement>('[type="number"]');
    // Typing 3 first makes each row change a value that was already taken over, so an expected 1
    // cannot simply be an untouched start. Too much is cut to 99; zero and an empty field become
    // 1.
    for (const value of ['3', typed]) {
      field.value = value;
      field.dispatchEvent(new Event('input'));
      fixture.detectChanges();
      // Lets timers of up to half a second run out before the result is rendered and read.
      vi.advanceTimersByTime(500);
      fixture.detectChanges();
    }
    expect([field.value, toolbar.getMultipliedValue('Save')]).toEqual([shown, text]);
  });
});
