/*
 * Replaces the middle of a text that is too long by an ellipsis, so that the result, ellipsis
 * included, never exceeds the threshold.
 */
import { Pipe, PipeTransform } from '@angular/core';

/** Shortens a text in its middle, where names of files and links differ least. */
@Pipe({ name: 'uiTruncateCenterWithEllipsis' })
export class TruncateCenterWithEllipsisPipe implements PipeTransform {
  transform(text: string, truncateThreshold = 16, ellipsis = '…'): string {
    // Room for the ellipsis and one character on each side. It is checked before the length of the
    // text, so a wrong setting fails with short texts too.
    const minimum = ellipsis.length + 2;
    if (truncateThreshold < minimum)
      throw new Error(
        `Invalid configuration: Please define a minimum truncateThreshold of ${minimum} with your defined ellipsis '${ellipsis}'`,
      );
    if (text.length <= truncateThreshold) return text;
    const kept = truncateThreshold - ellipsis.length;
    // An odd rest favours the head: 16 - 1 = 15 gives 8 in front and 7 at the end.
    const head = Math.ceil(kept / 2);
    // Trimming keeps blanks away from the ellipsis, so the result can be shorter than the
    // threshold.
    return text.slice(0, head).trim() + ellipsis + text.slice(text.length - (kept - head)).trim();
  }
}
