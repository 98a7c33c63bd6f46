import { Pipe, PipeTransform, inject } from '@angular/core';
import equal from 'fast-deep-equal';
import { TranslationParams, TranslationService } from './translation.service';

interface TranslatableObject {
  readonly translationKey: string;
  readonly translationParams?: TranslationParams;
}
type Translated<Item, Name extends string> = Omit<Item, keyof TranslatableObject> & Readonly<Record<Name, string>>;

/** Puts the text into the object, for components that take objects with texts: `[tabData]="tab | translateObject: 'label'"` */
@Pipe({ name: 'translateObject', pure: false })
export class TranslateObjectPipe implements PipeTransform {
  private readonly translationService = inject(TranslationService);
  private last: unknown;

  transform<Item extends TranslatableObject, Name extends string>(item: Item, name: Name): Translated<Item, Name>;
  transform<Item extends TranslatableObject, Name extends string>(
    items: readonly Item[],
    name: Name,
  ): readonly Translated<Item, Name>[];
  transform<Item extends TranslatableObject, Name extends string>(
    items: Item | readonly Item[] | null | undefined,
    name: Name,
  ): Translated<Item, Name> | readonly Translated<Item, Name>[] | undefined;
  transform(value: TranslatableObject | readonly TranslatableObject[] | null | undefined, name: string): unknown {
    const translated = Array.isArray(value)
      ? value.map((item) => this.translate(item, name))
      : value && this.translate(value as TranslatableObject, name);
    // The same object as long as nothing has changed, or whoever takes it would start anew at every check
    if (!equal(translated, this.last)) this.last = translated;
    return this.last;
  }

  private translate({ translationKey, translationParams, ...others }: TranslatableObject, name: string): object {
    return { ...others, [name]: this.translationService.get(translationKey, translationParams) };
  }
}
