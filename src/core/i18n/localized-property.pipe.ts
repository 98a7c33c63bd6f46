import { Pipe, PipeTransform, inject } from '@angular/core';
import { LocalizedPropertyName } from './localized-property';
import { TranslationService } from './translation.service';

/** Impure: the text also changes with the language, whose signal marks the view. */
@Pipe({ name: 'localizedProperty', pure: false })
export class LocalizedPropertyPipe implements PipeTransform {
  private readonly translationService = inject(TranslationService);

  transform(record: unknown, name: LocalizedPropertyName): string {
    return this.translationService.getLocalizedProperty(record, name);
  }
}
