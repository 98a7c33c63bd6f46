import { Observable } from 'rxjs';

/** For layers below the theming store that draw something themselves, such as a chart or a picture. */
export abstract class ThemingStoreBase {
  abstract readonly darkThemeActive$: Observable<boolean>;
}
