/*
 * Asks a yes/no question and moves the onboarding on. Each option pairs a boolean with its icon,
 * colour and label. The answer goes to analytics as an event, and the onboarding store is then
 * told to advance.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { ListOptionComponent } from '@/ui/kit/selection-list/list-option.component';
import { SelectionListComponent } from '@/ui/kit/selection-list/selection-list.component';
import { FullscreenComponent } from '@/ui/widgets/fullscreen/fullscreen.component';
import { OnboardingStore } from '../../../public/onboarding.store';

/** The step that asks whether solutions of textbook exercises would help. */
@Component({
  selector: 'app-textbooks-step',
  imports: [ColoredIconLabelComponent, FullscreenComponent, ListOptionComponent, SelectionListComponent, TranslatePipe],
  templateUrl: './textbooks-step.component.html',
  styles: `
    ui-selection-list[type] {
      grid-template-columns: 1fr 1fr;
    }
  `,
})
export class TextbooksStepComponent {
  /**
   * No comes before Yes, and the grid style above gives the two options equal columns.
   */
  protected readonly options = [
    { isInterested: false, icon: 'app-icon-thumbs-down', colorId: 'denim', labelTranslationKey: 'GLOBAL.NO' },
    { isInterested: true, icon: 'app-icon-thumbs-up', colorId: 'mint', labelTranslationKey: 'GLOBAL.YES' },
  ];

  protected readonly onboardingStore = inject(OnboardingStore);
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * The answer travels only as an event property, for example { interested: true } for Yes.
   * Nothing is patched into the user's selection, so later steps cannot read it from there.
   */
  protected setTextbookInterest(interested: boolean): void {
    this.analyticsService.trackEvent({ action: 'onboarding_textbooks_interest', properties: { interested } });
    this.onboardingStore.next();
  }
}
