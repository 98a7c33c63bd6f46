import { DOCUMENT, Injectable, InjectionToken, inject } from '@angular/core';
import { Observable, defer, timeout } from 'rxjs';
import { chosenBackend } from '@/core/config/chosen-backend';
import { EnvironmentBase } from '@/core/config/environment.base';

export const RecaptchaAction = {
  SUBJECT_SEARCH: 'm_subject_search',
  FLASHCARD_SEARCH: 'm_flashcard_search',
  FLASHCARDS_ADD_SELECTED: 'm_flashcards_add_selected',
  UNLINK_FLASHCARD: 'm_unlink_flashcard',
} as const;
export type RecaptchaAction = (typeof RecaptchaAction)[keyof typeof RecaptchaAction];

/** In milliseconds. Somebody waits for what the token is for. */
const TIME_LIMIT = 30_000;

interface RecaptchaClient {
  ready(callback: () => void): void;
  execute(siteKey: string, options: { action: string }): Promise<string>;
}

/** Outside production builds it follows the backend that the developer tools have chosen. */
export const RecaptchaSiteKeyProvider = new InjectionToken<string>('Recaptcha Site Key', {
  providedIn: 'root',
  factory: () => {
    const environment = inject(EnvironmentBase);
    const { RECAPTCHA_SITE_KEY, PRODUCTION_RECAPTCHA_SITE_KEY, DEVELOPMENT_RECAPTCHA_SITE_KEY } = environment;
    const chosen = chosenBackend(environment);
    return chosen
      ? { PROD: PRODUCTION_RECAPTCHA_SITE_KEY, DEV: DEVELOPMENT_RECAPTCHA_SITE_KEY }[chosen]
      : RECAPTCHA_SITE_KEY;
  },
});

/** Proves to the backend that a person acts. Loads the outside client at the first use; without a key, never. */
@Injectable({ providedIn: 'root' })
export class RecaptchaService {
  private readonly siteKey = inject(RecaptchaSiteKeyProvider);
  private readonly page = inject(DOCUMENT);
  private client?: Promise<RecaptchaClient>;

  /** One fresh token for one request; empty in a build without a key. */
  getToken(action: RecaptchaAction): Observable<string> {
    return defer(async () => {
      if (!this.siteKey) return '';
      this.client ??= this.load();
      return (await this.client).execute(this.siteKey, { action });
    }).pipe(timeout(TIME_LIMIT));
  }

  private load(): Promise<RecaptchaClient> {
    const loaded = new Promise<RecaptchaClient>((resolve, reject) => {
      const script = this.page.createElement('script');
      script.src = `https://www.google.com/recaptcha/api.js?render=${encodeURIComponent(this.siteKey)}`;
      script.onload = () => {
        const { grecaptcha } = this.page.defaultView as unknown as { grecaptcha: RecaptchaClient };
        grecaptcha.ready(() => resolve(grecaptcha));
      };
      script.onerror = () => reject(new Error('The captcha client did not load'));
      this.page.head.append(script);
    });
    // The next request tries again: the connection may be back by then
    loaded.catch(() => (this.client = undefined));
    return loaded;
  }
}
