import { Injectable, Type, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';

export interface PlatformModalOptions {
  readonly component: Type<unknown>;
  /** Inputs of the component. */
  readonly data?: Record<string, unknown>;
  readonly cssClasses?: readonly string[];
}

/** Opens pages as modals. */
@Injectable({ providedIn: 'root' })
export class PlatformModalService {
  private readonly modalController = inject(ModalController);

  /** Answers once the modal is in view. */
  async create({ component, data, cssClasses = [] }: PlatformModalOptions): Promise<HTMLIonModalElement> {
    const modal = await this.modalController.create({ component, componentProps: data, cssClass: [...cssClasses] });
    await modal.present();
    return modal;
  }

  /** Closes the topmost modal. */
  async dismiss(data?: unknown): Promise<boolean> {
    return this.modalController.dismiss(data);
  }
}
