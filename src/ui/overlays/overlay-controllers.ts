import { EnvironmentInjector, Injectable, Injector, inject } from '@angular/core';
import { AngularDelegate, ModalOptions, OverlayBaseController, PopoverOptions } from '@ionic/angular/common';
import { ToastOptions, modalController, popoverController, toastController } from '@ionic/core/components';

/** In milliseconds. */
const MAX_WAIT_FOR_OVERLAY = 500;

// Ionic's own controllers bring the elements that they open into the initial bundle, 100 kB in all. These load an
// element with the first overlay that needs it.

@Injectable({ providedIn: 'root' })
export class ModalController extends OverlayBaseController<ModalOptions, HTMLIonModalElement> {
  private readonly createDelegate = injectDelegateFactory('modal');

  constructor() {
    super(modalController);
  }

  override create({ injector, ...options }: ModalOptions): Promise<HTMLIonModalElement> {
    return createForOneTap(async () => {
      (await import('@ionic/core/components/ion-modal.js')).defineCustomElement();
      return super.create({ ...options, delegate: this.createDelegate(injector) });
    });
  }
}

@Injectable({ providedIn: 'root' })
export class PopoverController extends OverlayBaseController<PopoverOptions, HTMLIonPopoverElement> {
  private readonly createDelegate = injectDelegateFactory('popover');

  constructor() {
    super(popoverController);
  }

  override create({ injector, ...options }: PopoverOptions): Promise<HTMLIonPopoverElement> {
    return createForOneTap(async () => {
      (await import('@ionic/core/components/ion-popover.js')).defineCustomElement();
      return super.create({ ...options, delegate: this.createDelegate(injector) });
    });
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

/** Until an overlay covers what has opened it, a second tap there would open it twice. */
export async function createForOneTap<Overlay extends HTMLElement>(create: () => Promise<Overlay>): Promise<Overlay> {
  // Kept, since the page may be gone by the time that the wait ends
  const page = document;
  const hearTaps = () => page.removeEventListener('click', ignoreTap, true);
  page.addEventListener('click', ignoreTap, true);
  // Whatever goes wrong
  setTimeout(hearTaps, MAX_WAIT_FOR_OVERLAY);
  const overlay = await create();
  overlay.addEventListener('willPresent', hearTaps, { once: true });
  return overlay;
}

function ignoreTap(event: Event): void {
  event.stopImmediatePropagation();
  event.preventDefault();
}
