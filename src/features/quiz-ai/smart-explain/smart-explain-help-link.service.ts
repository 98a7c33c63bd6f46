/*
 * Explains in a dialog who writes the AI explanations, and leads from there to the help page about
 * it. The dialog's secondary button runs the same method that can be called directly to open the
 * page, so both ways record the same event and report a failure alike. No state is kept between
 * calls.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { HelpCenterTopic } from '@/core/config/help-center';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { CustomDialogButtonType } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

/** Says who writes the explanations. */
@Injectable({ providedIn: 'root' })
export class SmartExplainHelpLinkService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly loggerService = inject(LoggerService);
  private readonly translationService = inject(TranslationService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  async openLearnMoreDialog(): Promise<void> {
    // Takes the first value and lets go of the stream, so the dialog waits until it is known
    // whether the user is a pupil. For pupils both keys get a suffix, as in
    // SMART_EXPLAIN.HELP.HEADING_PUPIL.
    const isPupil = await firstValueFrom(this.userStoreFacade.isPupil$);
    await this.customDialogService.showCustomDialog({
      heading: this.translationService.get(`SMART_EXPLAIN.HELP.HEADING${isPupil ? '_PUPIL' : ''}`),
      text: this.translationService.get(`SMART_EXPLAIN.HELP.BODY${isPupil ? '_PUPIL' : ''}`),
      buttons: [
        {
          type: CustomDialogButtonType.SECONDARY,
          textTranslationKey: 'GLOBAL.LEARN_MORE',
          handler: () => this.openHelpLink(),
        },
        { type: CustomDialogButtonType.PRIMARY, textTranslationKey: 'GLOBAL.OK' },
      ],
    });
  }

  openHelpLink(): void {
    // Tracked before the browser is asked to open, so the event counts clicks, not pages that were
    // shown.
    this.analyticsService.trackEvent({ action: 'smart_explain_help_learn_more_click' });
    void this.inAppBrowserService.openZendeskHelpLink(
      HelpCenterTopic.EXPLAIN_AI,
      () => {
        // The call above is not awaited, so a failure reaches the user only through this callback.
        this.loggerService.error('Explain AI: Error opening help link');
        void this.customDialogService.showAlertMessage('ERROR.ERROR_OPEN_LINK');
      },
      {
        onBrowserPageLoaded: () => this.loggerService.debug('Explain AI: Help page loaded'),
        onBrowserFinished: () => this.loggerService.debug('Explain AI: Help page finished'),
      },
    );
  }
}
