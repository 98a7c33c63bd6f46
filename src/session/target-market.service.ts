import { Injectable, Signal, computed, inject, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { registerPlugin } from '@capacitor/core';
import { Device } from '@capacitor/device';
import { map } from 'rxjs';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LogoVariant, TargetMarketLogos } from '@/core/config/logos';
import { TargetMarket, TargetMarketProvider, WebAppHosts, marketOfLocale } from '@/core/config/markets';
import { DevtoolsActionLabel, DevtoolsInfoHeader, DevtoolsService } from '@/core/devtools/devtools.service';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';

/** The phone's own part knows under which brand the app was installed; a browser knows no name. */
const AppNamePlugin = registerPlugin<{ getAppName(): Promise<{ readonly appName?: string }> }>('AppNamePlugin', {
  web: { getAppName: async () => ({}) },
});

/** Knows under which of its two brands the app runs. */
@Injectable({ providedIn: 'root' })
export class TargetMarketService implements TargetMarketProvider {
  private readonly environment = inject(EnvironmentBase);
  private readonly loggerService = inject(LoggerService);
  private readonly sentryService = inject(SentryService);

  private readonly resolvedMarket = signal<TargetMarket | undefined>(undefined);
  /** Undefined until the phone has answered: what is shown until then must not be stored with the user. */
  readonly knownMarket = computed(() => marketOfBuild(this.environment) ?? this.resolvedMarket());

  readonly targetMarket = computed(() => this.knownMarket() ?? 'us');

  constructor() {
    // Texts name the brand, and this service needs texts: it cannot be injected there
    inject(TranslationService).setTargetMarketProvider(this);
    this.registerDevtools();
  }

  /** Asks the phone, now and whenever its language changes. */
  init(): void {
    void this.resolve();
    window.addEventListener('languagechange', () => void this.resolve());
  }

  resolveLogo(variant: LogoVariant): Signal<string> {
    return computed(() => TargetMarketLogos[variant][this.targetMarket()]);
  }

  /** The host of the web app, without a scheme. */
  resolveWebAppUrl(): string {
    return WebAppHosts[this.targetMarket()][this.environment.BASE_URL.includes('test') ? 'DEV' : 'PROD'];
  }

  /** Shows only where neither the build nor a journey fixes the market. */
  toggle(): void {
    this.resolvedMarket.set(this.targetMarket() === 'us' ? 'core' : 'us');
  }

  async getTargetMarketBasedOnLocale(): Promise<TargetMarket> {
    return marketOfLocale((await Device.getLanguageTag()).value);
  }

  private async resolve(): Promise<void> {
    try {
      const { appName } = await AppNamePlugin.getAppName();
      this.loggerService.debug('App name:', appName);
      const market = appName ? marketOfApp(appName) : await this.getTargetMarketBasedOnLocale();
      this.resolvedMarket.set(market);
      this.loggerService.info('[Target Market] using target market', market);
    } catch (error) {
      this.loggerService.warn('Error setting initial target market', error);
      this.sentryService.reportToSentry('Error setting initial target market:', error);
    }
  }

  private registerDevtools(): void {
    const devtoolsService = inject(DevtoolsService);
    devtoolsService.registerAdditionalInformation({
      header: DevtoolsInfoHeader.TARGET_MARKET,
      data$: toObservable(this.targetMarket).pipe(map((content) => [{ label: 'Target market', content }])),
    });
    devtoolsService.registerAdditionalAction({
      label: DevtoolsActionLabel.TOGGLE_TARGET_MARKET,
      action: () => this.toggle(),
    });
  }
}

function marketOfBuild({ TARGET_MARKET, name }: EnvironmentBase): TargetMarket | undefined {
  if (TARGET_MARKET !== 'dynamic') return TARGET_MARKET;
  if (name !== 'E2E') return undefined;
  return localStorage.getItem(SharedStorageKey.TARGET_MARKET_OVERRIDE) === 'us' ? 'us' : 'core';
}

function marketOfApp(name: string): TargetMarket {
  return name === 'Kelo' ? 'us' : 'core';
}
