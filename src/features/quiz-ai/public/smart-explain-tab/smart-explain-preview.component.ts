/*
 * Connects the preview's buttons to their effects: a help dialog, a fresh explanation or the full
 * page. Each handler first tracks its click and then acts. The explanation itself is held by the
 * store, which the template reads, so the class keeps no state of its own beyond its input.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { SmartExplainHelpLinkService } from '../../smart-explain/smart-explain-help-link.service';
import { SmartExplainStore } from '../smart-explain.store';
import { ResponseLoadingAnimationComponent } from './response-loading-animation.component';

/** The first lines of what the AI explains; the rest is one tap away. */
@Component({
  selector: 'app-smart-explain-preview',
  imports: [IconButtonComponent, LinkButtonComponent, ResponseLoadingAnimationComponent, TranslatePipe],
  templateUrl: './smart-explain-preview.component.html',
  styleUrl: './smart-explain-preview.component.css',
})
export class SmartExplainPreviewComponent {
  readonly searchText = input('');

  /**
   * Protected and not private, because templates can reach protected members but not private ones.
   */
  protected readonly smartExplainStore = inject(SmartExplainStore);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly navigationService = inject(NavigationService);
  private readonly smartExplainHelpLinkService = inject(SmartExplainHelpLinkService);

  protected onHelpClick(): void {
    this.analyticsService.trackEvent({ action: 'smart_explain_help_click' });
    void this.smartExplainHelpLinkService.openLearnMoreDialog();
  }

  /**
   * With the replace flag, the new explanation takes the place of the current one instead of being
   * added after it.
   */
  protected onReloadExplanationClick(): void {
    this.analyticsService.trackEvent({ action: 'smart_explain_error_reload_explanation_click' });
    this.smartExplainStore.loadNewExplanationForCurrentSearchText({ shouldReplaceCurrentExplanation: true });
  }

  /**
   * Hands no search text to the navigation, so the page it opens cannot count on getting one from
   * here.
   */
  protected onShowMoreClick(): void {
    this.analyticsService.trackEvent({ action: 'smart_explain_show_more_click' });
    void this.navigationService.navigateToSmartExplain();
  }
}
