import { Directive, inject } from '@angular/core';
import { InAppBrowserService } from '@/session/in-app-browser.service';

/** For text with links that others wrote, which would otherwise take the place of the app. */
@Directive({ selector: '[appOpenLinksInBrowser]', host: { '(click)': 'openLink($event)' } })
export class OpenLinksInBrowserDirective {
  private readonly inAppBrowserService = inject(InAppBrowserService);

  protected openLink(event: Event): void {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    event.preventDefault();
    this.inAppBrowserService.openLinkExternal(link.href);
  }
}
