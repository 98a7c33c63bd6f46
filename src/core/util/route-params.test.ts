/*
 * Sends a series of param maps through `selectNumericParam` and records which ids pass and how
 * often `onError` is called.
 */
import { convertToParamMap } from '@angular/router';
import { from } from 'rxjs';
import { selectNumericParam } from './route-params';

it('passes changed ids and reports missing and damaged ones', () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(console, 'debug').mockReturnValue();
  const ids: number[] = [];
  const onError = vi.fn();
  // The second '12' is dropped as a repeat; '12a', the absent id and the empty one each call
  // `onError` instead of passing.
  from([{ id: '12' }, { id: '12' }, { id: '12a' }, {}, { id: '' }, { id: '7' }].map(convertToParamMap))
    .pipe(selectNumericParam('id', { onError }))
    .subscribe((id) => ids.push(id));
  expect(ids).toEqual([12, 7]);
  expect(onError).toHaveBeenCalledTimes(3);
});
