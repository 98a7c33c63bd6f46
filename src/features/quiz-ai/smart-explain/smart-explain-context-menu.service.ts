/*
 * Opens a context menu for an explanation and carries out the chosen action: loading a new
 * explanation through the store, asking for feedback in a modal, or opening the help link. The
 * menu's answer is matched against the keys of the action list, so list and switch have to change
 * together. Loading and feedback are tracked before they start, which records the choice even if
 * the action then fails.
 */
import { Injectable, inject } from '@angular/core';
import { EventPriority } from '@/core/analytics/analytics-event';
import { FeedbackModalBaseService } from '@/features/guidance/public/feedback-modal.service';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { AnalyticsService } from '@/session/analytics.service';
import { ContextMenuService } from '@/ui/overlays/context-menu/context-menu.service';
import { SmartExplainStore } from '../public/smart-explain.store';
import { SmartExplainHelpLinkService } from './smart-explain-help-link.service';

/**
 * The const assertion keeps each key as a literal type instead of a plain string. A key without a
 * case below would still show in the menu, but do nothing.
 */
const smartExplainContextMenuActions = [
  {
    key: 'refresh-explanation',
    translationKey: 'SMART_EXPLAIN.REGENERATE_EXPLANATION',
    iconClass: 'app-icon-refresh',
  },
  { key: 'give-feedback', translationKey: 'SMART_EXPLAIN.GIVE_FEEDBACK', iconClass: 'app-icon-feedback' },
  { key: 'learn-more', translationKey: 'SMART_EXPLAIN.LEARN_MORE', iconClass: 'app-icon-help' },
] as const;

/** What else can be done with the explanation in view. */
@Injectable({ providedIn: 'root' })
export class SmartExplainContextMenuService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly contextMenuService = inject(ContextMenuService);
  private readonly feedbackModalService = inject(FeedbackModalBaseService);
  private readonly smartExplainHelpLinkService = inject(SmartExplainHelpLinkService);
  private readonly smartExplainStore = inject(SmartExplainStore);

  async openMenu(): Promise<void> {
    const priority = EventPriority.MEDIUM;
    // An answer that matches no key ends in the empty default: nothing happens and nothing is
    // tracked.
    switch (await this.contextMenuService.showContextMenu(smartExplainContextMenuActions)) {
      case 'refresh-explanation':
        this.analyticsService.trackEvent({ action: 'smart_explain_load_new_explanation', priority });
        // This is not awaited, so openMenu can finish before the new explanation is there.
        this.smartExplainStore.loadNewExplanationForCurrentSearchText({ shouldReplaceCurrentExplanation: true });
        break;
      case 'give-feedback':
        this.analyticsService.trackEvent({ action: 'smart_explain_open_feedback_modal', priority });
        // This one is awaited, so a failure to show the modal reaches the caller of openMenu.
        await this.feedbackModalService.showFeedbackModal({
          subject: '[SmartExplain Feedback]',
          eventSource: AiGeneratedSource.EXPLAIN_AI,
        });
        break;
      case 'learn-more':
        // Unlike the other two choices, this one sends no event from here.
        this.smartExplainHelpLinkService.openHelpLink();
        break;
      default:
    }
  }
}
