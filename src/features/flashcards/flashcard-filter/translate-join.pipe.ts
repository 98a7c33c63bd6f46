import { Pipe, PipeTransform, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';

/** The texts of several keys in a row. Impure: they change with the language. */
@Pipe({ name: 'translateJoin', pure: false })
export class TranslateJoinPipe implements PipeTransform {
  private readonly translationService = inject(TranslationService);

  transform(keys: readonly string[], separator = ', '): string {
    return keys.map((key) => this.translationService.get(key)).join(separator);
  }
}
