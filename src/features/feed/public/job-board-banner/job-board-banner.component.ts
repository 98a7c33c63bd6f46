import { Component, computed, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { TargetMarketService } from '@/session/target-market.service';
import { ThemingStore } from '@/session/theming.store';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { ButtonComponent } from '@/ui/kit/button/button.component';

/** Leads to the partners' job board. Hidden from users who may not use it. */
@Component({
  selector: 'app-job-board-banner',
  imports: [ButtonComponent, TranslatePipe],
  templateUrl: './job-board-banner.component.html',
  styleUrl: './job-board-banner.component.css',
  host: { class: 'paper-card', '[hidden]': '!isShown()' },
})
export class JobBoardBannerComponent {
  /** Where the banner stands, for analytics. */
  readonly location = input('feed');
  /** The address of the job board, which the host opens. */
  readonly openLinkInAppBrowser = output<string>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly targetMarketService = inject(TargetMarketService);
  private readonly user = toSignal(inject(UserStoreFacade).user$);
  private readonly url = computed(() => this.user()?.jobboardRedirectionUrl ?? '');
  protected readonly isShown = computed(() => !!this.url() && this.targetMarketService.targetMarket() !== 'us');
  protected readonly isDark = toSignal(inject(ThemingStore).darkThemeActive$);

  protected openJobBoard(): void {
    this.analyticsService.trackEvent({
      action: 'explore_job_board_click',
      properties: { location: this.location() },
    });
    this.openLinkInAppBrowser.emit(this.url());
  }
}
