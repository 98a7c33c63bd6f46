/*
 * Lets the learner choose an explanation style in a sheet and has the store load it. The modal's
 * answer decides the path: a style goes on to customize, which tracks it and then starts loading,
 * while closing without one is tracked as an event of its own. Callers that already know the style
 * can skip the sheet and call customize directly.
 */
import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions, presentForAnswer } from '@/ui/overlays/overlay-presentation';
import { SmartExplainCustomizationType } from '../public/smart-explain-customization';
import { SmartExplainStore } from '../public/smart-explain.store';
import { SmartExplainCustomizeComponent } from './smart-explain-customize.component';

/** Has the AI explain the same in another style. */
@Injectable({ providedIn: 'root' })
export class SmartExplainCustomizeService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly modalController = inject(ModalController);
  private readonly smartExplainStore = inject(SmartExplainStore);
  private readonly translationService = inject(TranslationService);

  /**
   * The search text goes into the tracked event alone; the store gets just the option.
   */
  customize(option: SmartExplainCustomizationType, searchText: string): void {
    this.analyticsService.trackEvent({
      action: 'smart_explain_customize_option_selected',
      properties: { option, searchText },
    });
    this.smartExplainStore.loadCustomizedType(option);
  }

  async openCustomizeModal(title: string): Promise<void> {
    // Creation is passed as a callback, so the helper controls when it runs. The shared options
    // are spread first, which lets the component and the label below take precedence over them.
    const modal = await createForOneTap(() =>
      this.modalController.create({
        ...AutoHeightSheetOptions,
        component: SmartExplainCustomizeComponent,
        htmlAttributes: { 'aria-label': this.translationService.get('SMART_EXPLAIN.CUSTOMIZATIONS.HEADING') },
      }),
    );
    // This waits until the sheet has been answered, so the method stays pending for as long as it
    // is open.
    const option = await presentForAnswer<SmartExplainCustomizationType>(modal);
    if (option) this.customize(option, title);
    else this.analyticsService.trackEvent({ action: 'smart_explain_customize_closed_without_action' });
  }
}
