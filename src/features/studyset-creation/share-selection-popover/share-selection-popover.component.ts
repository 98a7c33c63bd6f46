/*
 * Offers the states in which something can be shared and answers by dismissing the ion-popover
 * around it. The current state comes in as an input and seeds a local copy that a click may
 * change. A click is compared with that copy first: only a different state is stored, tracked and
 * handed to dismiss, while the same state closes the popover with undefined. The studyset narrows
 * the options, and the kind of element and the target market decide whether a help article is
 * offered.
 */
import { Component, ElementRef, computed, inject, input, linkedSignal } from '@angular/core';
import { EventPriority } from '@/core/analytics/analytics-event';
import { HelpCenterTopic } from '@/core/config/help-center';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { CreateEditMode } from '@/models/create-edit-mode';
import { SharedState, SharedStateTrackingNames } from '@/models/shared-state';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { TargetMarketService } from '@/session/target-market.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { SharedElementType } from '../public/share-selection-popover.service';

const OPTIONS = [
  { state: SharedState.PRIVATE, icon: 'app-icon-lock-fill', textKey: 'SHARE.DO_NOT_SHARE', color: 'gray' },
  {
    state: SharedState.STUDYGROUP,
    icon: 'app-icon-group-fill',
    textKey: 'SHARE.SHARE_WITH_STUDYGROUP',
    color: 'denim',
  },
  { state: SharedState.PUBLIC, icon: 'app-icon-public-fill', textKey: 'SHARE.SHARE_PUBLIC', color: 'teal' },
];

/**
 * The entry for STUDYGROUP stands after the spread, so it wins over any name that the shared map
 * has for that state.
 */
const TrackingNames = { ...SharedStateTrackingNames, [SharedState.STUDYGROUP]: 'studygroup' };

/** The content of a popover. Open it with ShareSelectionPopoverService. */
@Component({
  selector: 'app-share-selection-popover',
  imports: [ColoredIconLabelComponent, IconButtonComponent, TranslatePipe],
  templateUrl: './share-selection-popover.component.html',
  styleUrls: ['../../../ui/overlays/select-modal/option-row.css', './share-selection-popover.component.css'],
})
export class ShareSelectionPopoverComponent {
  readonly sharedElementType = input.required<SharedElementType>();
  readonly studyset = input<Studyset>();
  /**
   * May be left out when there is no single earlier state. Every option then differs from
   * undefined and counts as a new choice.
   */
  readonly sharedState = input<SharedState>();
  readonly createEditMode = input<CreateEditMode>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly targetMarketService = inject(TargetMarketService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  /** Ticked while the popover closes. */
  protected readonly chosenState = linkedSignal(this.sharedState);
  protected readonly options = computed(() =>
    // What belongs to a partner is not for everybody
    this.studyset()?.isPartnerStudyset ? OPTIONS.filter(({ state }) => state !== SharedState.PUBLIC) : OPTIONS,
  );
  /**
   * Only slidesets outside the 'us' market get an article; undefined stands for no help.
   */
  protected readonly zendeskArticle = computed(() =>
    this.targetMarketService.targetMarket() !== 'us' && this.sharedElementType() === SharedElementType.SLIDESET
      ? HelpCenterTopic.DOCUMENT_SHARING
      : undefined,
  );

  /**
   * The comparison has to come before chosenState is set, or no choice would ever look new. From
   * PRIVATE, a click on STUDYGROUP tracks 'studygroup' and dismisses with STUDYGROUP; a click on
   * PRIVATE tracks nothing and dismisses with undefined.
   */
  protected selectSharedState(state: SharedState): void {
    const isNew = state !== this.chosenState();
    if (isNew) {
      this.chosenState.set(state);
      this.analyticsService.trackEvent({
        action: 'shared_state_change',
        priority: EventPriority.HIGH,
        properties: {
          mode: this.createEditMode(),
          elementType: this.sharedElementType(),
          shared: TrackingNames[state],
        },
      });
    }
    // The popover is looked up from the host element, so this component needs no reference to
    // whoever opened it. Outside an ion-popover nothing is dismissed.
    void this.host.nativeElement.closest('ion-popover')?.dismiss(isNew ? state : undefined);
  }

  protected openSharingHelp(topic: HelpCenterTopic): void {
    void this.inAppBrowserService.openZendeskHelpLink(topic);
  }
}
