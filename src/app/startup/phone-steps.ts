import { NgZone, inject } from '@angular/core';
import { ChildrenOutletContexts } from '@angular/router';
import { App } from '@capacitor/app';
import { Keyboard } from '@capacitor/keyboard';
import { SplashScreen } from '@capacitor/splash-screen';
import { StatusBar, Style } from '@capacitor/status-bar';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Platform } from '@ionic/angular/platform';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { MessageService } from '@/core/bus/message.service';
import { EnvironmentBase } from '@/core/config/environment.base';
import { pluginEvents } from '@/core/platform/plugin-events';
import { ScreenOrientationService } from '@/core/platform/screen-orientation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { DatabaseService } from '@/data/device/database/database.service';
import { sleep } from '@/core/util/functions';
import { showLibraryOfPhone } from './show-library-of-phone';
import { StartupStep } from './step';

const AFTER_TABS_PRIORITY = -2;

/** What only a phone has. */
export const phoneSteps: readonly StartupStep[] = [
  // It opens while the first requests are on their way, and ends what a logout began. It reports its failures itself
  () =>
    void inject(DatabaseService)
      .clearDataOfFormerUser()
      .catch(() => undefined),
  showLibraryOfPhone,
  () => StatusBar.setStyle({ style: Style.Dark }),
  followKeyboard,
  followBackButton,
  () => inject(ScreenOrientationService).setToDefaultBehaviour(),
  hideSplashScreen,
  reportVersion,
];

function followKeyboard(): void {
  const appStoreFacade = inject(AppStoreFacade);
  const messageService = inject(MessageService);
  const zone = inject(NgZone);
  pluginEvents(zone, (listener) => Keyboard.addListener('keyboardWillShow', listener)).subscribe(() =>
    appStoreFacade.setIsKeyboardVisible(true),
  );
  pluginEvents(zone, (listener) => Keyboard.addListener('keyboardDidShow', listener)).subscribe(() =>
    messageService.sendOnKeyboardDidShow(),
  );
  pluginEvents<void>(zone, (listener) => Keyboard.addListener('keyboardDidHide', listener)).subscribe(() =>
    appStoreFacade.setIsKeyboardVisible(false),
  );
}

/** Where neither a page nor the tabs lie below, as after an update of the profile, and on the first page of all. */
function followBackButton(): void {
  const outlets = inject(ChildrenOutletContexts);
  inject(Platform).backButton.subscribeWithPriority(AFTER_TABS_PRIORITY, async () => {
    const outlet = outlets.getContext('primary')?.outlet as IonRouterOutlet | null | undefined;
    // Ionic is on its way back already
    if (outlet?.canGoBack()) return;
    const button = document.querySelector<HTMLElement>('.ion-page:not(.ion-page-hidden) > ion-header ion-back-button');
    if (button) button.click();
    else await App.exitApp();
  });
}

async function hideSplashScreen(): Promise<void> {
  // The first page has its pictures by then
  await sleep(500);
  await SplashScreen.hide();
}

function reportVersion(): void {
  const { release, version } = inject(EnvironmentBase);
  if (release) inject(AnalyticsService).trackEvent({ action: 'app_version', properties: { version } });
}
