/*
 * Checks language tags with and without a country; a script such as "Hant" must not pass for one.
 */
import { marketOfLocale } from './markets';

describe('marketOfLocale', () => {
  it.each([
    ['de-AT', 'core'],
    ['en-GB', 'core'],
    ['en', 'core'],
    ['', 'core'],
    ['en-US', 'us'],
    ['fr-CA', 'us'],
    ['es', 'us'],
    ['zh-Hant-TW', 'us'],
    ['de-Latn-DE', 'core'],
  ])('puts "%s" into the market %s', (tag, market) => expect(marketOfLocale(tag)).toBe(market));
});
