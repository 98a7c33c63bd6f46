import { Injectable, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { IonContent } from '@ionic/angular/ion-content';
import { Observable, defer, finalize, from, merge, switchMap, take } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { switchToVoidOnce } from '@/core/util/stream-operators';
import { DEFAULT_HIGHLIGHT_CORNERS } from '@/features/guidance/public/highlight-info';
import { HighlightService } from '@/features/guidance/public/highlight.service';
import { NotificationsService } from '@/features/guidance/public/notifications.service';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions } from '@/ui/overlays/overlay-presentation';
import { OverlayScheduler } from '@/ui/overlays/overlay-scheduler.service';

/** In milliseconds. */
const SCROLL_DURATION = 350;
/** In px: so near the top a card is there. */
const TOLERANCE = 10;

/** Explains the studysets of the makers' own when somebody first finds one. */
@Injectable({ providedIn: 'root' })
export class QloAdvertModalService {
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly highlightService = inject(HighlightService);
  private readonly modalController = inject(ModalController);
  private readonly notificationsService = inject(NotificationsService);
  private readonly overlayScheduler = inject(OverlayScheduler);
  private readonly router = inject(Router);
  private readonly translationService = inject(TranslationService);

  private readonly isOpen = signal(false);
  /** The results must not be scrolled meanwhile. */
  readonly isShown = this.isOpen.asReadonly();

  /** Once on each device; later if there is too little below the card to bring it to the top. */
  async showOnFirstSight(content: IonContent, card: HTMLElement): Promise<void> {
    if (this.hasSeen() || this.notificationsService.isNotificationPermissionFlowInProgress) return;
    const { clientHeight, scrollHeight, scrollTop } = await content.getScrollElement();
    if (scrollHeight - scrollTop - clientHeight <= clientHeight) return;
    this.overlayScheduler.schedule(this.showQloAdvert(content, card), {
      // Meanwhile the user may be elsewhere, or look for something else
      condition: () =>
        !this.hasSeen() && this.router.url === '/tabs/search' && card.isConnected && !card.closest('[inert]'),
      onScheduled: () => this.browserStorageService.setItemLocalStorage(AppStorageKey.HAS_SEEN_QLO_ADVERT, true),
    });
  }

  private hasSeen(): boolean {
    return this.browserStorageService.getItemLocalStorage(AppStorageKey.HAS_SEEN_QLO_ADVERT) !== undefined;
  }

  /** Emits once when it has closed. */
  private showQloAdvert(content: IonContent, card: HTMLElement): Observable<void> {
    return defer(async () => {
      this.isOpen.set(true);
      const [sheet] = await Promise.all([this.openSheet(), scrollToTop(content, card)]);
      return sheet;
    }).pipe(
      switchMap(({ modal, willDismiss }) => {
        this.highlightService.initLayer({ dismissOnBackdropClick: true });
        const highlight = {
          elementInfo: { element: card },
          roundedCorners: { ...DEFAULT_HIGHLIGHT_CORNERS, radius: 10 },
          onClick: () => undefined,
          dismissOnHighlightClick: true,
        };
        return merge(from(willDismiss), this.highlightService.showHighlights([highlight])).pipe(
          take(1),
          finalize(() => void modal.dismiss()),
        );
      }),
      finalize(() => {
        this.highlightService.close();
        this.isOpen.set(false);
      }),
      switchToVoidOnce(),
    );
  }

  private async openSheet() {
    const { QloAdvertModalComponent } = await import('./qlo-advert-modal.component');
    const modal = await this.modalController.create({
      ...AutoHeightSheetOptions,
      component: QloAdvertModalComponent,
      // The layer around the card is dark already
      showBackdrop: false,
      htmlAttributes: { 'aria-label': this.translationService.get('QLO_ADVERT_MODAL.HEADING') },
    });
    // Asked for before it opens: closed while it opens, it tells no later listener
    const willDismiss = modal.onWillDismiss();
    await modal.present();
    return { modal, willDismiss };
  }
}

async function scrollToTop(content: IonContent, card: HTMLElement): Promise<void> {
  const scroller = await content.getScrollElement();
  const distance = card.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
  if (distance > TOLERANCE) await content.scrollByPoint(0, distance, SCROLL_DURATION);
}
