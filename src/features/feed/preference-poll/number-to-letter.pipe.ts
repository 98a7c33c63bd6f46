/*
 * Turns a position into a capital letter and clamps it to the alphabet, so -1 gives "A" and 30
 * gives "Z".
 */
import { Pipe, PipeTransform } from '@angular/core';

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** "A" for 0. */
@Pipe({ name: 'numberToLetter' })
export class NumberToLetterPipe implements PipeTransform {
  transform(position: number): string {
    return LETTERS.charAt(Math.min(Math.max(position, 0), LETTERS.length - 1));
  }
}
