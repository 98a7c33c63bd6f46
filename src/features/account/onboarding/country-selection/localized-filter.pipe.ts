/*
 * Shortens a list by a search text; where the list or the name of the property is absent, it
 * leaves a debug message instead of failing.
 */
import { Pipe, PipeTransform, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { TranslationService } from '@/core/i18n/translation.service';

/** Keeps the records whose text in the current language contains what was typed. */
@Pipe({ name: 'localizedFilter' })
export class LocalizedFilterPipe implements PipeTransform {
  private readonly translationService = inject(TranslationService);
  private readonly loggerService = inject(LoggerService);

  /**
   * A pure pipe runs again when an argument is a new value, so a changed list has to arrive as a
   * new array.
   */
  transform<Item>(
    items: readonly Item[] | null | undefined,
    name: LocalizedPropertyName | undefined,
    filterText: string,
  ): readonly Item[] {
    if (!items) {
      this.loggerService.debug("Didn't specify values, will return empty array");
      return [];
    }
    if (!name) {
      this.loggerService.debug("Didn't specify localized property type, will return original array");
      return items;
    }
    if (!filterText) return items;
    // " Ger " becomes "ger" and finds Germany, but also Algeria, as the match may be anywhere.
    const wanted = filterText.trim().toLowerCase();
    return items.filter((item) =>
      this.translationService.getLocalizedProperty(item, name).toLowerCase().includes(wanted),
    );
  }
}
