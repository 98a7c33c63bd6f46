/*
 * Decides whether this phone should receive push notifications and registers or unregisters it
 * accordingly. Two streams start in the constructor: one asks for permission once a user with a
 * study plan has finished the onboarding, the other re-evaluates the state on login changes, on
 * resuming and on reconnecting. Both end in `enableDeviceNotifications`, which other code can call
 * as well. It settles the permission first and then attaches the plug-in listeners or drops them.
 * The subscription to those listeners and the registration state from the device store together
 * tell whether registering is still needed.
 */
import { DestroyRef, Injectable, NgZone, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { PermissionState } from '@capacitor/core';
import { ActionPerformed, PushNotifications, RegistrationError, Token } from '@capacitor/push-notifications';
import { Subscription, defer, distinctUntilChanged, filter, first, map, merge, switchMap, tap } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { pluginEvents } from '@/core/platform/plugin-events';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { AnalyticsService } from '@/session/analytics.service';
import { DeviceService } from '@/data/api/device/device.service';
import { DeviceStoreFacade } from '@/data/store/device/device-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { CustomDialogButtonType } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { NotificationTapService } from '../notification-tap.service';

/**
 * Keeps the phone registered for push notifications while somebody is logged in, the phone permits them and nobody has
 * switched them off in the app. Failures of the phone's plug-in count as a refusal.
 */
@Injectable({ providedIn: 'root' })
export class NotificationsService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly authStore = inject(AuthStore);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly deviceService = inject(DeviceService);
  private readonly loggerService = inject(LoggerService);
  private readonly notificationTapService = inject(NotificationTapService);
  private readonly platformService = inject(PlatformService);
  private readonly translationService = inject(TranslationService);
  private readonly zone = inject(NgZone);

  /** Nothing else should open above the phone's question or the way to its settings. */
  isNotificationPermissionFlowInProgress = false;

  /**
   * Undefined until the store has emitted, which `register` treats as not registered.
   */
  private readonly isRegistered = toSignal(inject(DeviceStoreFacade).selectNotificationsEnabled$);
  /**
   * `Subscription.EMPTY` is already closed, so the first call of `register` passes its check even
   * if the store reports the phone as registered.
   */
  private listeners = Subscription.EMPTY;

  /**
   * Both methods use `inject` or `takeUntilDestroyed` without an argument, which works only in an
   * injection context. Calling them later, for example from `init`, would throw.
   */
  constructor() {
    this.askForReminders();
    this.followChanges();
  }

  init(): void {
    // Its work starts with the service
  }

  /** "denied" in a browser. */
  async checkPermissions(): Promise<PermissionState> {
    if (!this.platformService.isDevice) return 'denied';
    try {
      return (await PushNotifications.checkPermissions()).receive;
    } catch (error) {
      this.loggerService.error('ERROR trying to check for push notifications permissions', error);
      // "denied" is not an undecided state, so after a failed check the user is not asked.
      return 'denied';
    }
  }

  /**
   * Lets the phone ask when the user has not decided yet, and can lead to the phone's settings after a refusal. Answers
   * with nothing in a browser.
   */
  async enableDeviceNotifications(
    enable = true,
    { referToSystemSettings = false } = {},
  ): Promise<PermissionState | undefined> {
    if (!this.platformService.isDevice) return undefined;
    // With `enable` false the phone is not consulted: "denied" skips the question below and leads
    // to `unregister`. The returned value then says nothing about the phone's real setting.
    let permission = enable ? await this.checkPermissions() : 'denied';
    if (isUndecided(permission)) permission = await this.requestPermission();
    const isPermitted = permission === 'granted';
    this.analyticsService.setAmplitudeUserProperty('notifications_permitted', Number(isPermitted));
    // Neither call is awaited, so the returned permission does not tell whether the registration
    // has succeeded.
    if (isPermitted) this.register();
    else this.unregister();
    // Looks at the permission after the question, so a user who has just refused can be sent on to
    // the settings too. The caller has to opt in, and both streams of this service leave it off.
    if (enable && !isPermitted && referToSystemSettings) await this.offerSystemSettings();
    return permission;
  }

  /** For the reminders of the study plan, as soon as the user is through the onboarding. */
  private askForReminders(): void {
    const { isRunning$ } = inject(OnboardingStoreToken);
    // A newly emitted user restarts the wait for the end of the onboarding, so the settings
    // checked afterwards belong to the latest one. Only an undecided permission goes on; somebody
    // who has already refused is not asked again.
    inject(UserStoreFacade)
      .userAvailable$.pipe(
        switchMap((user) =>
          isRunning$.pipe(
            first((isRunning) => !isRunning),
            map(() => user),
          ),
        ),
        filter(({ settings }) => !!settings.learningPlanEnabled),
        switchMap(() => this.checkPermissions()),
        filter(isUndecided),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.enableDeviceNotifications());
  }

  private followChanges(): void {
    const { connectionInfo$, platformReady$ } = inject(AppStoreFacade);
    // What failed without a connection is made up for
    const connected$ = connectionInfo$.pipe(
      map(({ isConnected }) => isConnected),
      distinctUntilChanged(),
      filter((isConnected) => isConnected),
    );
    // Waits for the platform before the first plug-in call. Afterwards any of the three triggers
    // starts a new permission check, and `switchMap` drops the result of one still running. The
    // outcome is true only if the phone permits notifications, somebody is logged in and the user
    // has not declined. An undecided phone gives false, so this stream unregisters rather than
    // asks.
    platformReady$
      .pipe(
        first((isReady) => isReady),
        switchMap(() => merge(this.authStore.isUserLoggedIn$, this.platformService.resumed$(), connected$)),
        switchMap(() => this.checkPermissions()),
        map((permission) => permission === 'granted' && this.authStore.isUserLoggedIn && !this.hasUserDeclined()),
        takeUntilDestroyed(),
      )
      .subscribe((enable) => void this.enableDeviceNotifications(enable));
  }

  private hasUserDeclined(): boolean {
    // Read from storage on each call, so a changed choice counts from the next evaluation on. No
    // stored value means not declined.
    return !!this.browserStorageService.getItemLocalStorage(AppStorageKey.HAS_USER_DECLINED_NOTIFICATIONS);
  }

  private async requestPermission(): Promise<PermissionState> {
    // Set before the phone's question can appear and reset in `finally`, so that a failing plug-in
    // cannot leave it on.
    this.isNotificationPermissionFlowInProgress = true;
    try {
      const { receive } = await PushNotifications.requestPermissions();
      // Tracks real answers only; when the request throws, no event is sent.
      this.analyticsService.trackEvent({
        action: 'onboarding_permit_notifications_response_complete',
        properties: { authorized: receive === 'granted' },
      });
      return receive;
    } catch (error) {
      this.loggerService.error('ERROR requesting the permission for push notifications', error);
      return 'denied';
    } finally {
      this.isNotificationPermissionFlowInProgress = false;
    }
  }

  /** Once for each start of the app, and again until it has succeeded. */
  private register(): void {
    // Skips the work if listeners are attached and the store reports a registration. With open
    // listeners but no registration, the call goes on and tries again. After `unregister` or an
    // error in the stream the subscription is closed, so the next call registers anew.
    if ((!this.listeners.closed && this.isRegistered()) || this.hasUserDeclined()) return;
    // Without this a retry would leave the previous subscription running, and one tap would be
    // handled twice.
    this.listeners.unsubscribe();
    const { zone } = this;
    const registration$ = pluginEvents<Token>(zone, (listener) =>
      PushNotifications.addListener('registration', listener),
    );
    const registrationError$ = pluginEvents<RegistrationError>(zone, (listener) =>
      PushNotifications.addListener('registrationError', listener),
    );
    const tap$ = pluginEvents<ActionPerformed>(zone, (listener) =>
      PushNotifications.addListener('pushNotificationActionPerformed', listener),
    );
    // `merge` subscribes in the order given, and `defer` holds back the call of `register` until
    // its turn; called directly, it would run while the arguments are still being built. Only the
    // first token is passed on, and an empty one is ignored. An error in any of the four ends them
    // all.
    this.listeners = merge(
      registration$.pipe(
        first(),
        filter(({ value }) => !!value),
        switchMap(({ value }) => this.deviceService.updateDeviceNotificationRegistrationId(value)),
      ),
      registrationError$.pipe(tap(({ error }) => this.loggerService.error('ERROR registering the phone', error))),
      tap$.pipe(tap(({ notification }) => void this.notificationTapService.handleTap(notification))),
      // Last, since it is answered by the first two
      defer(() => PushNotifications.register()),
    )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({ error: (error: unknown) => this.loggerService.error('ERROR initialising notifications', error) });
  }

  private unregister(): void {
    // Called without an id, where `register` passes the token.
    this.deviceService.updateDeviceNotificationRegistrationId().subscribe();
    // Stops the handling of taps, and closes the subscription so that a later `register` is not
    // skipped.
    this.listeners.unsubscribe();
  }

  private async offerSystemSettings(): Promise<void> {
    this.analyticsService.trackEvent({ action: 'system_settings_dialog_view' });
    const key = 'NOTIFICATIONS.SYSTEM_PERMISSIONS_NOT_GRANTED_DIALOG';
    // Stays set until the dialog's promise has settled, whether it resolves or rejects.
    this.isNotificationPermissionFlowInProgress = true;
    try {
      await this.customDialogService.showScheduledCustomDialogPromise({
        heading: this.translationService.get(`${key}.HEADING`),
        text: this.translationService.get(`${key}.TEXT`),
        showCloseButton: true,
        closeButtonHandler: () => this.analyticsService.trackEvent({ action: 'system_settings_dialog_close' }),
        buttons: [
          {
            type: CustomDialogButtonType.PRIMARY,
            textTranslationKey: `${key}.GO_TO_SYSTEM_SETTINGS`,
            // A permission granted in the settings needs no handling here: `followChanges` checks
            // again when the app resumes.
            handler: () => {
              this.analyticsService.trackEvent({ action: 'system_settings_dialog_confirm' });
              return this.platformService.goToSystemSettings();
            },
          },
        ],
      });
    } catch (error) {
      this.loggerService.error('ERROR offering the system settings', error);
    } finally {
      this.isNotificationPermissionFlowInProgress = false;
    }
  }
}

/** Also after a first refusal that Android would let the app ask about again. */
function isUndecided(permission: PermissionState): boolean {
  // For example, "prompt" gives true, while "granted" and "denied" give false.
  return permission !== 'granted' && permission !== 'denied';
}
