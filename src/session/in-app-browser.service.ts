import { DOCUMENT, Injectable, NgZone, inject } from '@angular/core';
import { Browser } from '@capacitor/browser';
import { HelpCenterTopic } from '@/core/config/help-center';
import { TrustedLinkHosts } from '@/core/config/markets';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { pluginEvents } from '@/core/platform/plugin-events';
import { normalizeHttpUrl } from '@/core/util/web-address';
import { CustomDialogButtonType } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { ZendeskLinksService } from './zendesk-links.service';

export interface BrowserCallbacks {
  readonly onBrowserPageLoaded?: () => void;
  /** The user closed the browser. */
  readonly onBrowserFinished?: () => void;
}

/** Takes the user to web pages, inside the app or in the system's browser. Opens nothing but http and https. */
@Injectable({ providedIn: 'root' })
export class InAppBrowserService {
  private readonly customDialogService = inject(CustomDialogService);
  private readonly document = inject(DOCUMENT);
  private readonly loggerService = inject(LoggerService);
  private readonly platformService = inject(PlatformService);
  private readonly sentryService = inject(SentryService);
  private readonly translationService = inject(TranslationService);
  private readonly zendeskLinksService = inject(ZendeskLinksService);
  private readonly zone = inject(NgZone);

  /** In the United States the help centre has only its start page; all else calls `onError`, which tells the user. */
  openZendeskHelpLink(
    topic: HelpCenterTopic,
    onError = () => void this.customDialogService.showAlertMessage('ERROR.ERROR_OPEN_LINK'),
    callbacks?: BrowserCallbacks,
  ): Promise<void> {
    return this.openLink(this.zendeskLinksService.getLocalizedLink(topic), onError, callbacks);
  }

  /** The user stays in the app. */
  async openLink(
    url: string,
    onError: () => void,
    { onBrowserPageLoaded, onBrowserFinished }: BrowserCallbacks = {},
  ): Promise<void> {
    const address = this.normalize(url, 'internal');
    if (!address) return onError();

    const listeners = pluginEvents<void>(this.zone, (listener) =>
      Browser.addListener('browserPageLoaded', listener),
    ).subscribe(() => onBrowserPageLoaded?.());
    listeners.add(
      pluginEvents<void>(this.zone, (listener) => Browser.addListener('browserFinished', listener)).subscribe(() => {
        listeners.unsubscribe();
        onBrowserFinished?.();
      }),
    );
    try {
      await Browser.open({ url: address });
    } catch (error) {
      // Or the next page's events would call back here, too
      listeners.unsubscribe();
      this.loggerService.error('The link did not open:', address, error);
      onError();
    }
  }

  /** In the system's browser. `shouldWarn` asks first, unless the link leads to the app's own pages. */
  openLinkExternal(url: string, shouldWarn = false): void {
    const address = this.normalize(url, 'external');
    if (!address) return;
    if (shouldWarn && !TrustedLinkHosts.includes(new URL(address).host)) void this.askToLeave(address);
    else this.leaveTo(address);
  }

  private async askToLeave(address: string): Promise<void> {
    await this.customDialogService.showCustomDialog({
      heading: this.translationService.get('GLOBAL.EXTERNAL_LINK_WARNING'),
      text: address,
      buttons: [
        {
          type: CustomDialogButtonType.SECONDARY_ACCENT,
          textTranslationKey: 'GLOBAL.CONTINUE',
          handler: () => this.leaveTo(address),
        },
        { type: CustomDialogButtonType.PRIMARY, textTranslationKey: 'GLOBAL.CANCEL' },
      ],
    });
  }

  private leaveTo(address: string): void {
    const link = this.document.createElement('a');
    link.href = address;
    link.rel = 'noopener';
    // The web view of iOS hands a link to the system only when it has no target
    if (!this.platformService.isDevice || !this.platformService.isIOS) link.target = '_blank';
    this.document.body.append(link);
    link.click();
    link.remove();
  }

  private normalize(url: string, kind: 'internal' | 'external'): string | undefined {
    const address = normalizeHttpUrl(url);
    if (!address) {
      this.loggerService.warn('Invalid Link. Aborting!', url);
      this.sentryService.reportToSentry(`Invalid ${kind} link! -`, url);
    }
    return address;
  }
}
