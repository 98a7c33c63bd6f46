import { Injectable, inject, signal } from '@angular/core';
import { EnvironmentBase } from '@/core/config/environment.base';
import { TargetMarket, TargetMarketProvider, WebAppHosts } from '@/core/config/markets';
import { TranslationService } from '@/core/i18n/translation.service';

/** Knows under which of its two brands the app runs. */
@Injectable({ providedIn: 'root' })
export class TargetMarketService implements TargetMarketProvider {
  private readonly environment = inject(EnvironmentBase);

  readonly targetMarket = signal<TargetMarket>('core').asReadonly();

  constructor() {
    inject(TranslationService).setTargetMarketProvider(this);
  }

  /** The host of the web app, without a scheme. */
  resolveWebAppUrl(): string {
    return WebAppHosts[this.targetMarket()][this.environment.BASE_URL.includes('test') ? 'DEV' : 'PROD'];
  }
}
