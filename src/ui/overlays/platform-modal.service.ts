import { Injectable, Type, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { ModalController } from './overlay-controllers';
import { ModalPresentationOptions, presentModalAsObservable } from './overlay-presentation';
import { OverlayScheduler } from './overlay-scheduler.service';

export interface PlatformModalOptions {
  readonly component: Type<unknown>;
  /** Inputs of the component. */
  readonly data?: Record<string, unknown>;
  /** Names the modal for screen readers. */
  readonly labelTranslationKey: string;
  /** For `dismiss`. */
  readonly id?: string;
  readonly cssClasses?: readonly string[];
  /** Covers the whole screen on a tablet, too. */
  readonly isFullscreenOnMobile?: boolean;
  /** True unless set. */
  readonly shouldDismissOnBackdropClick?: boolean;
}

/** Opens pages as modals. */
@Injectable({ providedIn: 'root' })
export class PlatformModalService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);
  private readonly overlayScheduler = inject(OverlayScheduler);

  /** Answers once the modal is in view. */
  async create(options: PlatformModalOptions): Promise<HTMLIonModalElement> {
    const modal = await this.createModal(options);
    await modal.present();
    return modal;
  }

  /** Waits until earlier scheduled overlays have closed; emits the data that the modal is closed with. */
  schedule<Data>({
    scheduledModalCallbackOptions,
    ...options
  }: PlatformModalOptions & {
    readonly scheduledModalCallbackOptions?: ModalPresentationOptions<Data>;
  }): Observable<Data | undefined> {
    return this.overlayScheduler.schedule(
      presentModalAsObservable(() => this.createModal(options), scheduledModalCallbackOptions),
    );
  }

  /** Closes the modal with the id, or the topmost one. */
  async dismiss(data?: unknown, { role, id }: { role?: string; id?: string } = {}): Promise<boolean> {
    return this.modalController.dismiss(data, role, id);
  }

  async getTop(): Promise<HTMLIonModalElement | undefined> {
    return this.modalController.getTop();
  }

  private createModal({
    component,
    data,
    labelTranslationKey,
    id,
    cssClasses = [],
    isFullscreenOnMobile,
    shouldDismissOnBackdropClick = true,
  }: PlatformModalOptions): Promise<HTMLIonModalElement> {
    return this.modalController.create({
      component,
      componentProps: data,
      id,
      cssClass: [...new Set([...cssClasses, ...(isFullscreenOnMobile ? ['fullscreen-modal'] : [])])],
      backdropDismiss: shouldDismissOnBackdropClick,
      htmlAttributes: { 'aria-label': this.translationService.get(labelTranslationKey) },
    });
  }
}
