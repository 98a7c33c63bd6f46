/*
 * Runs the real TranslationService and its pipes against small trees in memory. The language and
 * the pupil flag go in through localStorage, the loader records each file asked for, and nothing
 * arrives until a test calls answer() or fail(). That lets a test look at the service between
 * request and answer. The last test alone loads the real files.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { TargetMarket } from '@/core/config/markets';
import { LoggerService } from '@/core/errors/logger.service';
import { SupportedLanguages } from './languages';
import { LocalizedPropertyPipe } from './localized-property.pipe';
import { TranslatePipe } from './translate.pipe';
import { TranslationLoaderToken, loadTexts } from './translation-files';
import { LanguageRequest, TranslationParams, TranslationService } from './translation.service';
import { TranslationToolbar } from './translation-toolbar';
import { TranslationTree } from './translation-tree';

/**
 * Each file has only what some test needs: en-gb and de-school hold just the words that differ
 * from their base. GREETING writes its placeholder twice, the second time with two spaces, which
 * the service is expected to leave as it is.
 */
const FILES: Record<string, TranslationTree> = {
  en: {
    GREETING: 'Hi {{ name }}, {{  name }}',
    CARD: 'a card',
    CARD_plural: '{{count}} cards',
    NO_PLURAL: 'one',
    NO_PLURAL_plural: '',
    MAKERS: '{{COMPANY_NAME}} {{TERMS_URL}}',
    COLOUR: 'color',
    GROUP: { TEXT: 'inside' },
  },
  'en-gb': { COLOUR: 'colour' },
  de: {
    CARD: 'eine Karte',
    CARD_plural: '{{count}} Karten',
    COURSE: { NAME: 'Modul', ALL: 'Alle' },
    MAKERS: '{{COMPANY_NAME}} {{TERMS_URL}}',
  },
  'de-school': { COURSE: { NAME: 'Fach' } },
  fr: { CARD: 'une carte', GROUP: { TEXT: 'dedans' } },
};

/**
 * A signal, so that a test can change the market while a template is on show.
 */
const market = signal<TargetMarket>('core');
const logger = { debug: vi.fn(), info: vi.fn(), warn: vi.fn(), error: vi.fn() };
const toolbarChange$ = new Subject<void>();

/**
 * TestBed keeps one instance for each test, so a second call within a test returns the same
 * service with its state.
 */
function create(): TranslationService {
  const service = TestBed.inject(TranslationService);
  service.setTargetMarketProvider({ targetMarket: market });
  return service;
}
let requests: { readonly name: string; readonly answer$: Subject<TranslationTree> }[] = [];
/** Answers what was asked for; names of the files, in their order. */
function answer(): string[] {
  // The list is emptied before the answers go out, so a request made in response waits for the
  // next call. Requests the service has dropped meanwhile are answered and named too.
  const answered = requests;
  requests = [];
  for (const { name, answer$ } of answered) {
    answer$.next(FILES[name] ?? {});
    answer$.complete();
  }
  return answered.map(({ name }) => name);
}
/**
 * splice empties the list before the first error goes out, so that a new attempt made at once is
 * not failed as well.
 */
function fail(): void {
  requests.splice(0).forEach(({ answer$ }) => answer$.error(new Error('No network')));
}
/**
 * Storage is filled before the service is created, as a new service takes its first language from
 * there.
 */
function use(language: string, isPupil = false): TranslationService {
  localStorage.setItem('currentLanguage', language);
  localStorage.setItem('is_pupil', JSON.stringify(isPupil));
  const service = create();
  answer();
  return service;
}

// The requests, the market, the logger and the storage outlive a single test, so they are reset
// here; otherwise the checks for exactly one logged error would count those of earlier tests.
beforeEach(() => {
  requests = [];
  localStorage.clear();
  market.set('core');
  vi.clearAllMocks();
  vi.spyOn(console, 'log').mockReturnValue(undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: LoggerService, useValue: logger },
      {
        provide: TranslationLoaderToken,
        // Only records the request. The Subject does not replay, so the service must be subscribed
        // by the time answer() runs.
        useValue: (name: string) => {
          const answer$ = new Subject<TranslationTree>();
          requests.push({ name, answer$ });
          return answer$;
        },
      },
    ],
  });
});
afterEach(() => vi.useRealTimers());

describe('languages', () => {
  // Case and underscores in a tag do not matter, a region without texts falls back to its base
  // (pt_BR to pt), and an unknown language to en. The pupil flag adds a file for German only, so
  // EN-gb loads none for pupils but still reports the flag.
  it.each([
    ['de', true, ['de', 'de-school'], 'de'],
    ['de', false, ['de'], 'de'],
    ['EN-gb', true, ['en', 'en-gb'], 'en-gb'],
    ['pt_BR', false, ['pt'], 'pt'],
    ['zh-Hans', false, ['en'], 'en'],
  ])('"%s" (pupil: %s) loads %j', (tag, isPupil, names, language) => {
    localStorage.setItem('currentLanguage', tag);
    localStorage.setItem('is_pupil', String(isPupil));
    const service = create();
    const loaded: LanguageRequest[] = [];
    service.language$.subscribe((request) => loaded.push(request));
    // One call answers both files, so the second must be requested without waiting for the first.
    expect(answer()).toEqual(names);
    expect(loaded).toEqual([{ value: language, isPupil }]);
    expect(localStorage.getItem('currentLanguage')).toBe(language);
    expect(document.documentElement.lang).toBe(language);
  });

  it('lets the words of the region and of pupils win', () => {
    expect(use('en-gb').get('COLOUR')).toBe('colour');
    const service = use('de', true);
    // The service already exists from the line with en-gb, so the new values in storage need this
    // call to take effect.
    service.useLanguage('de');
    answer();
    expect(['COURSE.NAME', 'COURSE.ALL'].map((key) => service.get(key))).toEqual(['Fach', 'Alle']);
  });

  it('loads the current language again only when the pupil flag has changed', () => {
    const service = use('de');
    // de-AT comes down to de, which is already in use with the same flag, so nothing is requested.
    service.useLanguage('de-AT');
    expect(answer()).toEqual([]);
    localStorage.setItem('is_pupil', 'true');
    service.useLanguage('de');
    expect(answer()).toContain('de-school');
  });

  it('keeps the texts in use until the newest language has loaded, and drops an older request', () => {
    const service = use('de');
    service.useLanguage('fr');
    service.useLanguage('en');
    expect(service.get('CARD')).toBe('eine Karte');
    // Answers the request for fr as well, whose texts must no longer get through.
    answer();
    expect([service.currentLanguage, service.get('CARD')]).toEqual(['en', 'a card']);
  });

  it('goes on trying when texts do not load, and keeps those in use meanwhile', () => {
    // Must come before the service is created, so that its waiting time runs on the fake clock.
    vi.useFakeTimers();
    const service = create();
    const ready = vi.fn();
    service.translationsReady$.subscribe(ready);
    fail();
    vi.advanceTimersByTime(1000);
    // A second has passed and a new attempt is waiting for its answer, but a failure must not
    // count as ready.
    expect(ready).not.toHaveBeenCalled();
    answer();
    expect(ready).toHaveBeenCalledExactlyOnceWith(true);

    service.useLanguage('de');
    fail();
    expect([service.currentLanguage, service.get('CARD')]).toEqual(['en', 'a card']);
    // The fake clock stands still here, so it is the event that has to bring the new attempt.
    window.dispatchEvent(new Event('online'));
    answer();
    expect([service.currentLanguage, service.get('CARD')]).toEqual(['de', 'eine Karte']);
  });

  it('takes a broken pupil flag as false and reports it', () => {
    localStorage.setItem('is_pupil', '{');
    create();
    expect(logger.error).toHaveBeenCalledWith('Error when parsing is_pupil from localStorage: "{"');
  });
});

describe('texts', () => {
  // Only a number other than 1 takes the plural: 0 gives '0 cards', while the string '2' stays
  // with 'a card'. A key that leads nowhere, to a group or through a text comes back itself.
  // COMPANY_NAME comes from the market even when a caller passes its own.
  it.each<[string, TranslationParams, string]>([
    ['', {}, ''],
    ['MISSING.KEY', {}, 'MISSING.KEY'],
    ['GROUP', {}, 'GROUP'],
    ['CARD.TEXT', {}, 'CARD.TEXT'],
    ['GROUP.TEXT', {}, 'inside'],
    ['CARD', { count: 1 }, 'a card'],
    ['CARD', { count: 0 }, '0 cards'],
    ['CARD', { count: 1234 }, '1,234 cards'],
    ['CARD', { count: '2' }, 'a card'],
    ['NO_PLURAL', { count: 2 }, 'one'],
    ['GREETING', { name: 'Mia' }, 'Hi Mia, {{  name }}'],
    ['MAKERS', { COMPANY_NAME: 'Mine' }, 'Quillora https://quillora.example/en/terms'],
  ])('%s with %j is "%s"', (key, params, text) => {
    expect(use('en').get(key, params)).toBe(text);
  });

  it('formats numbers as the language does, unless told not to', () => {
    const service = use('de');
    expect(service.get('CARD', { count: 1234 })).toBe('1.234 Karten');
    expect(service.get('CARD', { count: 1234 }, { formatNumbers: false })).toBe('1234 Karten');
  });

  it('shows and reports a placeholder without a value', () => {
    // Null counts as no value, so the placeholder stays visible. The one with two spaces is not
    // recognised at all, which is why a single error is expected.
    expect(use('en').get('GREETING', { name: null })).toBe('Hi {{ name }}, {{  name }}');
    expect(logger.error).toHaveBeenCalledExactlyOnceWith(
      expect.stringContaining('Could not find param name in params'),
    );
  });

  it('names the weekdays from Monday on', () => {
    expect(use('de').getWeekDays()).toEqual(['Mo', 'Di', 'Mi', 'Do', 'Fr', 'Sa', 'So']);
  });

  // The order of preference: the app's own text by key, then the record's text in the current
  // language, then its English one, then an empty string. A title in German alone therefore gives
  // nothing for French.
  it.each([
    [{ nameTranslationKey: 'GROUP.TEXT', nameLocalized: { en: 'Maths' } }, 'name', 'dedans'],
    [{ nameLocalized: { en: 'Maths', fr: 'Maths (fr)' } }, 'name', 'Maths (fr)'],
    [{ titleLocalized: { en: 'Title', de: 'Titel' } }, 'title', 'Title'],
    [{ titleLocalized: { de: 'Titel' } }, 'title', ''],
    [{ textLocalized: null }, 'text', ''],
    [undefined, 'name', ''],
  ] as const)('takes from %j the %s "%s" for French', (record, name, text) => {
    expect(use('fr').getLocalizedProperty(record, name)).toBe(text);
  });
});

describe('templates', () => {
  @Component({
    selector: 'app-texts',
    imports: [TranslatePipe, LocalizedPropertyPipe],
    changeDetection: ChangeDetectionStrategy.OnPush,
    template: `@if (true) {
      {{ 'CARD' | translate }}, {{ 'MAKERS' | translate }}, {{ subject | localizedProperty: 'name' }}
    }`,
  })
  class TextsComponent {
    protected readonly subject = { nameLocalized: { en: 'History', de: 'Geschichte' } };
  }

  it('follow a new language, a new market and the toolbar although nothing else changes', async () => {
    const service = use('en');
    const fixture = TestBed.createComponent(TextsComponent);
    fixture.autoDetectChanges();
    const text = async () => {
      // Change detection is scheduled, not immediate, so the text is read only once the fixture
      // has settled.
      await fixture.whenStable();
      return (fixture.nativeElement as HTMLElement).textContent.trim();
    };
    expect(await text()).toBe('a card, Quillora https://quillora.example/en/terms, History');
    service.useLanguage('de');
    answer();
    expect(await text()).toBe('eine Karte, Quillora https://quillora.example/de/terms, Geschichte');
    market.set('us');
    // The address for this market has no language part, unlike /de/terms before.
    expect(await text()).toBe('eine Karte, Kelo https://kelo.example/terms, Geschichte');

    // Checked with satisfies rather than typed as TranslationToolbar, whose readonly flag could
    // not be switched below.
    const toolbar = {
      showTranslationKeys: true as boolean,
      isPupil: false,
      getCurrentLokaliseTranslationMap: () => ({ CARD: 'Kärtchen' }),
      getMultipliedValue: (value: string) => `${value} ${value}`,
      lokaliseMapChange$: toolbarChange$,
      showKeysChange$: toolbarChange$,
      multiplyFactorChange$: toolbarChange$,
    } satisfies TranslationToolbar;
    service.registerDevToolbar(toolbar);
    toolbarChange$.next();
    // Keys replace only the app's own texts; the name from the record stays.
    expect(await text()).toBe('CARD, MAKERS, Geschichte');
    toolbar.showTranslationKeys = false;
    toolbarChange$.next();
    // CARD comes from the toolbar's map and is doubled by getMultipliedValue, while MAKERS, which
    // that map lacks, still comes from the loaded file.
    expect(await text()).toContain('Kärtchen Kärtchen, Kelo');
  });
});

it('finds the texts of all areas in the one file of a language', async () => {
  // Calls loadTexts directly, past the fake loader. The second argument of expect names the file
  // that fails.
  for (const name of [...SupportedLanguages, 'de-school'] as const) {
    expect(await loadTexts(name), name).toMatchObject({ ONBOARDING: expect.anything(), TEXTBOOKS: expect.anything() });
  }
});
