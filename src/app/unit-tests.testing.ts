import { Provider } from '@angular/core';
import { NEVER } from 'rxjs';
import { TranslationLoaderToken } from '@/core/i18n/translation-files';

/** What every unit test begins with: no texts come, so each shows as its key. */
export default [{ provide: TranslationLoaderToken, useValue: () => NEVER }] satisfies Provider[];
