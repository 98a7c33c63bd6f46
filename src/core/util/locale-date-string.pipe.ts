import { Pipe, PipeTransform } from '@angular/core';
import { DateValue } from './dates';

/** Date and time as the device writes them; empty without a date. */
@Pipe({ name: 'localeDateString' })
export class LocaleDateStringPipe implements PipeTransform {
  transform(date: DateValue | undefined): string {
    return date === undefined ? '' : new Date(date).toLocaleString();
  }
}
