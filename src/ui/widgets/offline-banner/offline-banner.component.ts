import { Component } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

/** One line below the whole app while it has no connection. */
@Component({
  selector: 'app-offline-banner',
  imports: [TranslatePipe],
  template: `
    <i class="app-icon-alert-circle" aria-hidden="true"></i>
    {{ 'OFFLINE_MODE.DISCLAIMERS.BANNER_OFFLINE' | translate }}
  `,
  styleUrl: './offline-banner.component.css',
  host: { role: 'status' },
})
export class OfflineBannerComponent {}
