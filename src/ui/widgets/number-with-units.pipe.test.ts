/*
 * Checks the shortened numbers around each change of form: 9999 gives 99 tenths and reads 9.9K,
 * 10_500 gives 105 and loses its tenth.
 */
import { NumberWithUnitsPipe } from './number-with-units.pipe';

it.each([
  [undefined, '0'],
  [0, '0'],
  [12.5, '12.5'],
  [-5000, '-5000'],
  [999, '999'],
  [1000, '1K'],
  [1099, '1K'],
  [1100, '1.1K'],
  [1250, '1.2K'],
  [9999, '9.9K'],
  [10_500, '10K'],
  [999_999, '999K'],
  [1_000_000, '1M'],
  [1_234_567, '1.2M'],
  [1_000_000_000, '1000M'],
])('%d reads "%s"', (value, text) => {
  expect(new NumberWithUnitsPipe().transform(value)).toBe(text);
});
