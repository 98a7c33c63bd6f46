/*
 * Checks which site key the injection token yields: the environment gets three keys that can be
 * told apart, and the local storage names the chosen backend.
 */
import { TestBed } from '@angular/core/testing';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { RecaptchaSiteKeyProvider } from './recaptcha.service';

const keys = {
  RECAPTCHA_SITE_KEY: 'own',
  PRODUCTION_RECAPTCHA_SITE_KEY: 'production',
  DEVELOPMENT_RECAPTCHA_SITE_KEY: 'development',
};

afterEach(() => localStorage.clear());

it.each([
  [false, 'PROD', 'production'],
  [false, 'DEV', 'development'],
  [false, '', 'own'],
  [true, 'DEV', 'own'],
])('production %s with the chosen backend "%s" takes the %s key', (production, chosen, key) => {
  localStorage.setItem('devtools_environment', chosen);
  // Spread order matters: the test's keys and flag come last and so win over those of the real
  // environment. With `production` true, even a stored DEV gives the app's own key.
  const useValue = { ...environment, ...keys, production };
  TestBed.configureTestingModule({ providers: [{ provide: EnvironmentBase, useValue }] });
  expect(TestBed.inject(RecaptchaSiteKeyProvider)).toBe(key);
});
