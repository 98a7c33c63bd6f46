import { Pipe, PipeTransform } from '@angular/core';

/** "999", "1.2K", "10K", "1.2M": cut, never rounded up, since it counts things that are there. */
@Pipe({ name: 'numberWithUnits' })
export class NumberWithUnitsPipe implements PipeTransform {
  transform(value: number | null | undefined): string {
    if (value === null || value === undefined) return '0';
    if (value < 1000) return String(value);
    const [unitSize, unit] = value < 1_000_000 ? [1000, 'K'] : [1_000_000, 'M'];
    // In whole tenths: 1.1 * 10 would be more than 11
    const tenths = Math.floor((value * 10) / unitSize);
    return `${tenths < 100 ? tenths / 10 : Math.floor(tenths / 10)}${unit}`;
  }
}
