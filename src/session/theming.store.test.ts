/*
 * Checks how the stored choice and the system's preference together give the look, the body class
 * and what analytics receives. A fake matchMedia starts light and hands its change listener to
 * switchSystem, which lets a test play the system. Storage is the real localStorage, so start
 * fills it before the store is built.
 */
import { TestBed } from '@angular/core/testing';
import { ColorTheme } from '@/core/theming/color-theme';
import { AnalyticsService } from './analytics.service';
import { ThemingStore } from './theming.store';

describe('ThemingStore', () => {
  const trackEvent = vi.fn();
  const userProperties: Record<string, unknown> = {};
  // Set when the store's constructor adds its listener, so it can be called only after start.
  let switchSystem: (toDark: boolean) => void;

  beforeEach(() => {
    vi.clearAllMocks();
    localStorage.clear();
    // Drops a theme class left by the test before; init touches only the dark and light classes.
    document.body.className = 'theming-enabled';
    vi.stubGlobal('matchMedia', () => ({
      matches: false,
      addEventListener: (_: string, listener: (event: { matches: boolean }) => void) =>
        (switchSystem = (matches) => listener({ matches })),
    }));
    const setAmplitudeUserProperty = (name: string, value: unknown) => (userProperties[name] = value);
    TestBed.configureTestingModule({
      providers: [{ provide: AnalyticsService, useValue: { trackEvent, setAmplitudeUserProperty } }],
    });
  });
  afterEach(() => vi.unstubAllGlobals());

  /** The store after a start with this stored, and whether the dark look is on. */
  function start(stored?: string) {
    if (stored) localStorage.setItem('colorTheme', JSON.stringify(stored));
    const store = TestBed.inject(ThemingStore);
    // An object, because the subscription keeps changing it after start has returned; a plain
    // boolean would stay at its first value.
    const shown = { isDark: false };
    store.darkThemeActive$.subscribe((isDark) => (shown.isDark = isDark));
    store.init();
    return { store, shown };
  }

  it('follows the system until the user chooses, and again when they take that back', () => {
    const { store, shown } = start();
    switchSystem(true);
    expect(shown.isDark).toBe(true);
    expect(userProperties).toEqual({ dark_theme_preference_mobile: true, color_theme: 'dark-system-theme' });
    store.updateCurrentTheme(ColorTheme.LIGHT);
    expect([shown.isDark, document.body.className]).toEqual([false, 'theming-enabled light-theme']);
    // The system's dark preference was kept while LIGHT overruled it, so the look turns dark again
    // without another switch.
    store.updateCurrentTheme(ColorTheme.SYSTEM);
    expect([shown.isDark, document.body.className]).toEqual([true, 'theming-enabled']);
  });

  it('reports what people saw before a change and what they see now', () => {
    const { store } = start();
    store.updateCurrentTheme(ColorTheme.DARK);
    switchSystem(true);
    store.updateCurrentTheme(ColorTheme.SYSTEM);
    // Object.values relies on previousTheme standing before newTheme. The switch to dark under a
    // chosen dark theme is still reported, with the same name twice, because nothing changes for
    // the eye.
    expect(trackEvent.mock.calls.map(([{ properties }]) => Object.values(properties))).toEqual([
      ['light-system-theme', 'dark-theme'],
      ['dark-theme', 'dark-theme'],
      ['dark-theme', 'dark-system-theme'],
    ]);
    expect(userProperties['color_theme']).toBe('dark-system-theme');
  });

  // An unknown stored value gets no class, so the styles follow the system.
  it.each([
    ['dark-theme', 'theming-enabled dark-theme'],
    ['no theme', 'theming-enabled'],
  ])('starts with "%s" stored', (stored, classes) => {
    start(stored);
    expect(document.body.className).toBe(classes);
  });
});
