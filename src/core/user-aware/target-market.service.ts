import { Injectable, inject, signal } from '@angular/core';
import { TargetMarket, TargetMarketProvider } from '@/core/config/markets';
import { TranslationService } from '@/core/i18n/translation.service';

/** Knows under which of its two brands the app runs. */
@Injectable({ providedIn: 'root' })
export class TargetMarketService implements TargetMarketProvider {
  readonly targetMarket = signal<TargetMarket>('core').asReadonly();

  constructor() {
    inject(TranslationService).setTargetMarketProvider(this);
  }
}
