import { EnvironmentInjector, Injectable, Injector, inject } from '@angular/core';
import { AngularDelegate, ModalOptions, OverlayBaseController, PopoverOptions } from '@ionic/angular/common';
import { ToastOptions, modalController, popoverController, toastController } from '@ionic/core/components';

// Ionic's own controllers bring the elements that they open into the initial bundle, 100 kB in all. These load an
// element with the first overlay that needs it.

@Injectable({ providedIn: 'root' })
export class ModalController extends OverlayBaseController<ModalOptions, HTMLIonModalElement> {
  private readonly createDelegate = injectDelegateFactory('modal');

  constructor() {
    super(modalController);
  }

  override async create({ injector, ...options }: ModalOptions): Promise<HTMLIonModalElement> {
    (await import('@ionic/core/components/ion-modal.js')).defineCustomElement();
    return super.create({ ...options, delegate: this.createDelegate(injector) });
  }
}

@Injectable({ providedIn: 'root' })
export class PopoverController extends OverlayBaseController<PopoverOptions, HTMLIonPopoverElement> {
  private readonly createDelegate = injectDelegateFactory('popover');

  constructor() {
    super(popoverController);
  }

  override async create({ injector, ...options }: PopoverOptions): Promise<HTMLIonPopoverElement> {
    (await import('@ionic/core/components/ion-popover.js')).defineCustomElement();
    return super.create({ ...options, delegate: this.createDelegate(injector) });
  }
}

@Injectable({ providedIn: 'root' })
export class ToastController extends OverlayBaseController<ToastOptions, HTMLIonToastElement> {
  constructor() {
    super(toastController);
  }

  override async create(options: ToastOptions): Promise<HTMLIonToastElement> {
    (await import('@ionic/core/components/ion-toast.js')).defineCustomElement();
    return super.create(options);
  }
}

/** What puts an Angular component into an overlay, with the injector of the one who opens it if there is one. */
function injectDelegateFactory(overlayMember: 'modal' | 'popover') {
  const angularDelegate = inject(AngularDelegate);
  const environmentInjector = inject(EnvironmentInjector);
  const rootInjector = inject(Injector);
  return (injector?: Injector) => angularDelegate.create(environmentInjector, rootInjector, overlayMember, injector);
}
