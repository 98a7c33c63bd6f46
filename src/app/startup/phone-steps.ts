import { NgZone, inject } from '@angular/core';
import { Keyboard } from '@capacitor/keyboard';
import { SplashScreen } from '@capacitor/splash-screen';
import { StatusBar, Style } from '@capacitor/status-bar';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { MessageService } from '@/core/bus/message.service';
import { EnvironmentBase } from '@/core/config/environment.base';
import { pluginEvents } from '@/core/platform/plugin-events';
import { ScreenOrientationService } from '@/core/platform/screen-orientation.service';
import { AnalyticsService } from '@/core/user-aware/analytics.service';
import { sleep } from '@/core/util/functions';
import { DeeplinksService } from '@/features/guidance/public/deeplinks.service';
import { StartupStep } from './step';

/** What only a phone has. */
export const phoneSteps: readonly StartupStep[] = [
  () => StatusBar.setStyle({ style: Style.Dark }),
  followKeyboard,
  () => inject(DeeplinksService).setupDeeplinks(),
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

async function hideSplashScreen(): Promise<void> {
  // The first page has its pictures by then
  await sleep(500);
  await SplashScreen.hide();
}

function reportVersion(): void {
  const { release, version } = inject(EnvironmentBase);
  if (release) inject(AnalyticsService).trackEvent({ action: 'app_version', properties: { version } });
}
