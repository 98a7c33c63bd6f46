import { Injectable, inject } from '@angular/core';
import { HelpCenterLanguages, HelpCenterLinks, HelpCenterTopic } from '@/core/config/help-center';
import { TranslationService } from '@/core/i18n/translation.service';
import { TargetMarketService } from './target-market.service';

/** Finds articles of the help centre, which is hosted at Zendesk. */
@Injectable({ providedIn: 'root' })
export class ZendeskLinksService {
  private readonly translationService = inject(TranslationService);
  private readonly targetMarketService = inject(TargetMarketService);

  /** Empty when the help centre of the market has nothing about the topic. */
  getLocalizedLink(topic: HelpCenterTopic): string {
    const { currentLanguage } = this.translationService;
    const link = HelpCenterLinks[this.targetMarketService.targetMarket()][topic] ?? '';
    const language = HelpCenterLanguages[topic]?.includes(currentLanguage) === false ? 'en' : currentLanguage;
    return link.replace('%LANG', language === 'en' ? 'en-us' : language);
  }
}
