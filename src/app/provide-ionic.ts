import { DOCUMENT, EnvironmentProviders, inject, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import { AngularDelegate, ConfigToken, provideComponentInputBinding } from '@ionic/angular/common';
import { IonicConfig, initialize } from '@ionic/core/components';
import { PlatformNavAnimation } from '@/ui/overlays/overlay-presentation';

const config: IonicConfig = { mode: 'ios', navAnimation: PlatformNavAnimation, backButtonText: '' };

/** In place of Ionic's own function, which brings the elements of modals and popovers into the initial bundle. */
export function provideIonic(): EnvironmentProviders {
  return makeEnvironmentProviders([
    // Without this setting modals overwrite the signal inputs of their components
    { provide: ConfigToken, useValue: { ...config, useSetInputAPI: true } },
    provideAppInitializer(() => {
      // Until this class is set, Ionic's styles hide its elements
      inject(DOCUMENT).documentElement.classList.add('ion-ce');
      initialize(config);
    }),
    provideComponentInputBinding(),
    AngularDelegate,
  ]);
}
