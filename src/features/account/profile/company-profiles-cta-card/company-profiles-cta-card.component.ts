/*
 * Opens the partner companies' page outside the app when the card is clicked anywhere. The address
 * follows the user in the store: a user's own partner page goes first, and the general page stands
 * in for it. Each click is tracked after the link has been handed over.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { PARTNER_COMPANIES_PAGE_URL } from '@/core/config/partner-pages';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { ButtonComponent } from '@/ui/kit/button/button.component';

/** Leads to the web page of all partner companies. */
@Component({
  selector: 'app-company-profiles-cta-card',
  imports: [ButtonComponent, TranslatePipe],
  templateUrl: './company-profiles-cta-card.component.html',
  styleUrl: './company-profiles-cta-card.component.css',
  host: { '(click)': 'openCompanyProfiles()' },
})
export class CompanyProfilesCtaCardComponent {
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly user = toSignal(inject(UserStoreFacade).user$);
  /**
   * With || an empty address falls back to the general page just as a missing one does. The same
   * holds before the store has emitted a user, so a click always has an address to open.
   */
  private readonly url = computed(() => this.user()?.partnerPageHomeUrl || PARTNER_COMPANIES_PAGE_URL);

  protected openCompanyProfiles(): void {
    this.inAppBrowserService.openLinkExternal(this.url());
    this.analyticsService.trackEvent({
      action: 'company_profiles_open_all',
      properties: { source: 'profile_cta_card' },
    });
  }
}
