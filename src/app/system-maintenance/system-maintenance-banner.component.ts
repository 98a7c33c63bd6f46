/*
 * Keeps a signal for whether the banner shows, fed by two merged streams of the store: one says
 * directly whether to show it, the other hides it as soon as the maintenance has begun.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { filter, map, merge } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { LocaleDateStringPipe } from '@/core/util/locale-date-string.pipe';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';

/** Announces a maintenance to come. Closed by a tap, it stays closed until another one is announced. */
@Component({
  selector: 'app-system-maintenance-banner',
  imports: [IconButtonComponent, LocaleDateStringPipe, TranslatePipe],
  templateUrl: './system-maintenance-banner.component.html',
  styleUrl: './system-maintenance-banner.component.css',
})
export class SystemMaintenanceBannerComponent {
  private readonly appStoreFacade = inject(AppStoreFacade);

  /**
   * `requireSync` spares the signal an `undefined` at first, and throws if the stream does not
   * emit at once.
   */
  protected readonly info = toSignal(this.appStoreFacade.systemMaintenanceInfo$, { requireSync: true });
  protected readonly isShown = signal(false);

  constructor() {
    // Only the beginning passes the filter, so the end of a maintenance does not bring the banner
    // back through this stream.
    const hasBegun$ = this.appStoreFacade.isSystemMaintenanceOngoing$.pipe(filter(Boolean));
    merge(this.appStoreFacade.showSystemMaintenanceBanner$, hasBegun$.pipe(map(() => false)))
      .pipe(takeUntilDestroyed())
      .subscribe((isShown) => this.isShown.set(isShown));
  }
}
