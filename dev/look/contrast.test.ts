import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { test } from 'node:test';

const TEXT = 4.5;
/** For icons and frames that carry meaning. */
const SHAPE = 3;

const css = readFileSync('src/ui/kit/theme/tokens.css', 'utf8');
const light = tokensOf(':root');
const dark = tokensOf('\nbody.theming-enabled.dark-theme');

const COLOURS = ['pink', 'denim', 'mint', 'purple', 'teal', 'orange', 'green', 'violet', 'gray', 'danger', 'partner'];
const RATINGS = ['bad', 'ok', 'good', 'perfect'];
/** The names once for each value, which takes the place of the star. */
const each = (values: readonly string[], names: string) =>
  values.map((value) => names.replaceAll('*', value)).join(' ');

const PAGES = 'surface-default surface-raised surface-overlay surface-sunken';
const QUIET = `${PAGES} surface-hovered background-neutral-subtlest background-neutral-subtler`;
const BOLD = `surface-inverse-default surface-accent surface-header border-boldest background-attention
  background-active-bold background-active-bold-hovered background-active-bold-end background-success-bold
  background-danger-bold background-danger-bold-hovered
  ${each(COLOURS, 'background-accent-bold-* background-accent-bold-hovered-* background-header-bold-* background-header-end-*')}`;

/** What is written or drawn on which grounds. */
const USES: readonly (readonly [contrast: number, names: string, grounds: string])[] = [
  [TEXT, 'text-default text-subtle', `${QUIET} surface-pressed background-neutral-subtle background-active-subtlest`],
  [TEXT, 'text-default text-subtle', `background-disabled-default ${each(RATINGS, 'background-rate-*')}`],
  [TEXT, 'text-default', 'background-highlight background-active-subtle'],
  [TEXT, 'text-default', each(COLOURS, 'background-accent-subtlest-*')],
  [TEXT, 'text-subtlest', QUIET],
  [TEXT, 'text-active text-subtle-primary', `${QUIET} background-active-subtlest background-active-subtle`],
  [TEXT, 'text-attention', `${PAGES} background-attention-subtle`],
  [TEXT, 'text-danger', `${QUIET} background-danger-subtlest`],
  [TEXT, 'text-success text-warning', PAGES],
  [TEXT, 'text-contrast-button', 'background-contrast-button'],
  [TEXT, 'text-inverse-stable', BOLD],
  [SHAPE, 'icon-default icon-active icon-attention icon-danger icon-success icon-warning', PAGES],
  [SHAPE, 'background-active-bold background-accent-bold-teal background-attention', 'background-neutral-subtler'],
  [SHAPE, 'border-active border-danger border-bold', 'surface-default surface-raised surface-overlay'],
  ...['facebook', 'apple', 'google'].map((maker) => [TEXT, `text-${maker}`, `background-${maker}`] as const),
  ...RATINGS.flatMap((rating) => [
    [TEXT, `text-rate-${rating}`, `${PAGES} background-rate-${rating}`] as const,
    [SHAPE, `icon-rate-${rating}`, `surface-default surface-raised background-rate-${rating}`] as const,
  ]),
  ...COLOURS.flatMap((colour) => [
    [
      TEXT,
      `text-accent-${colour}`,
      `${PAGES} ${each([colour], 'background-accent-subtlest-* background-accent-subtle-*')}`,
    ] as const,
    [SHAPE, `icon-accent-${colour}`, `${PAGES} background-accent-subtlest-${colour}`] as const,
  ]),
];

for (const [theme, tokens] of Object.entries({ light, dark: { ...light, ...dark } })) {
  test(`everything can be read in the ${theme} theme`, () => {
    const tooLow = USES.flatMap(([least, names, grounds]) =>
      names.split(' ').flatMap((name) =>
        grounds
          .split(/\s+/)
          .map((ground) => ({ name, ground, value: contrast(tokens[`clr-${name}`], tokens[`clr-${ground}`]) }))
          // Written so that a colour without a value fails, too
          .filter(({ value }) => !(value >= least))
          .map(({ ground, value }) => `${name} on ${ground}: ${value.toFixed(2)} of ${least}`),
      ),
    );
    assert.deepEqual(tooLow, []);
  });
}

test('the dark theme is the same whether the system or the user chose it', () => {
  assert.deepEqual(tokensOf('body.theming-enabled:not(.light-theme)'), dark);
});

function tokensOf(selector: string): Record<string, string | undefined> {
  const start = css.indexOf('{', css.indexOf(`${selector} {`)) + 1;
  const rules = css.slice(start, css.indexOf('}', start));
  return Object.fromEntries([...rules.matchAll(/--([\w-]+):\s*([^;]+);/g)].map(([, name, value]) => [name, value]));
}

function contrast(a = '', b = ''): number {
  const [darker = NaN, lighter = NaN] = [luminance(a), luminance(b)].sort((x, y) => x - y);
  return (lighter + 0.05) / (darker + 0.05);
}

function luminance(hex: string): number {
  const [red = NaN, green = NaN, blue = NaN] = [1, 3, 5]
    .map((start) => parseInt(hex.slice(start, start + 2), 16) / 255)
    .map((value) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4));
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}
