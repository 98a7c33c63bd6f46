import { Pipe, PipeTransform } from '@angular/core';
import { DateValue } from './dates';

/** Day and minute as the device writes them; empty without a date. */
@Pipe({ name: 'localeDateString' })
export class LocaleDateStringPipe implements PipeTransform {
  transform(date: DateValue | undefined): string {
    return date === undefined
      ? ''
      : new Date(date).toLocaleString(undefined, { dateStyle: 'medium', timeStyle: 'short' });
  }
}
