import { Observable } from 'rxjs';
import { TranslationTree } from './translation-tree';

/** What translators change in the running app; asked for every text while their toolbar is open. */
export interface TranslationToolbar {
  readonly showTranslationKeys: boolean;
  /** Whether German speaks to pupils. */
  readonly isPupil: boolean;
  /** The texts downloaded under a language's name, with those for pupils on top if wanted. */
  getCurrentLokaliseTranslationMap(name: string, isPupil?: boolean): TranslationTree | undefined;
  /** Lengthens a text, to see whether the layout bears it. */
  getMultipliedValue(text: string): string;
  readonly lokaliseMapChange$: Observable<void>;
  readonly showKeysChange$: Observable<void>;
  readonly multiplyFactorChange$: Observable<void>;
}
