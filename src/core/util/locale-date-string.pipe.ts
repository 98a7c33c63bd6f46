import { Pipe, PipeTransform } from '@angular/core';
import { DateValue } from './dates';

/** Date and time as the device writes them. */
@Pipe({ name: 'localeDateString' })
export class LocaleDateStringPipe implements PipeTransform {
  transform(date: DateValue): string {
    return new Date(date).toLocaleString();
  }
}
