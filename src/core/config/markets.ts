import type { Signal } from '@angular/core';

/** The app is Quillora in the core market and Kelo in the United States. */
export type TargetMarket = 'core' | 'us';

export abstract class TargetMarketProvider {
  abstract readonly targetMarket: Signal<TargetMarket>;
}

interface Market {
  readonly companyName: string;
  readonly supportEmail: string;
  /** Legal pages by language; the English one serves all languages without their own. */
  readonly termsUrl: LegalPage;
  readonly privacyUrl: LegalPage;
}
type LegalPage = Readonly<Record<string, string>> & { readonly en: string };

export const Markets: Readonly<Record<TargetMarket, Market>> = {
  core: {
    companyName: 'Quillora',
    supportEmail: 'support@quillora.example',
    termsUrl: {
      en: 'https://quillora.example/en/terms',
      de: 'https://quillora.example/de/terms',
      es: 'https://quillora.example/es/terms',
    },
    privacyUrl: {
      en: 'https://quillora.example/en/privacy',
      de: 'https://quillora.example/de/privacy',
      es: 'https://quillora.example/es/privacy',
    },
  },
  us: {
    companyName: 'Kelo',
    supportEmail: 'support@kelo.example',
    termsUrl: { en: 'https://kelo.example/terms' },
    privacyUrl: { en: 'https://kelo.example/privacy' },
  },
};

/** Hosts of the web app, by market and by the backend that the build talks to. */
export const WebAppHosts: Readonly<Record<TargetMarket, Readonly<Record<'DEV' | 'PROD', string>>>> = {
  core: { DEV: 'app.dev.quillora.example', PROD: 'app.quillora.example' },
  us: { DEV: 'app.dev.kelo.example', PROD: 'app.kelo.example' },
};
/** Links to these leave the app without a question. */
export const TrustedLinkHosts: readonly string[] = [WebAppHosts.core.PROD, 'quillora.example'];

const CORE_LANGUAGES = ['de', 'en', 'fr'];
const CORE_COUNTRIES = ['DE', 'AT', 'CH', 'GB', 'FR'];

/** The market for a device's language tag, such as "de-AT". The country counts where the tag names one. */
export function marketOfLocale(tag: string): TargetMarket {
  const [language] = tag.split('-', 1);
  const country = /[^A-Za-z]([A-Z]{2})/.exec(tag)?.[1];
  if (!language) return 'core';
  return (country ? CORE_COUNTRIES.includes(country) : CORE_LANGUAGES.includes(language)) ? 'core' : 'us';
}
