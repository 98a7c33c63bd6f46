/*
 * Pins down how ids and names become colour names, and how colours from the browser become hex
 * codes.
 */
import { ColorUtils } from './color-utils';

it.each([
  [12, 'teal', 'teal'],
  [4, 'teal', 'teal'],
  [666, 'mint', 'danger'],
  [1002, 'mint', 'gray'],
  [100, 'partner', 'partner'],
  [-3, 'teal', 'teal'],
  [undefined, 'pink', 'pink'],
  ['', 'pink', 'pink'],
  ['denim', 'denim', 'denim'],
])('the colour %s is called %s, and %s where special colours are allowed', (value, name, specialName) => {
  // Both undefined and the empty string count as id 0, which is pink.
  expect(ColorUtils.colorIdToMirelColor(value)).toBe(name);
  expect(ColorUtils.colorIdToMirelColor(value, true)).toBe(specialName);
});

// Single digits are padded, so 5 becomes "05"; the form with alpha does not fit the pattern and
// ends as black.
it.each([
  ['rgb(255, 128, 0)', '#FF8000'],
  ['rgb(5,10,15)', '#050A0F'],
  ['rgba(5, 10, 15, 1)', '#000000'],
])('%s is %s', (color, hex) => {
  expect(ColorUtils.rgbToHex(color)).toBe(hex);
});
