/*
 * Lets a template ask getSummaryTranslationKey for the key that goes with a studyset; the result
 * still has to pass through translate.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { Studyset } from '@/models/studyset';
import { SummaryTranslationKey, getSummaryTranslationKey } from '@/models/summary-translation-key';

/** `{{ SummaryTranslationKey.CREATE | summaryTranslationKey: studyset() | translate }}` */
@Pipe({ name: 'summaryTranslationKey' })
export class SummaryTranslationKeyPipe implements PipeTransform {
  /**
   * Being pure, it runs again only for another key or another studyset object, not for one changed
   * in place.
   */
  transform(key: SummaryTranslationKey, studyset: Studyset | null | undefined): string {
    return getSummaryTranslationKey(key, studyset);
  }
}
