import { Component, booleanAttribute, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ControlValueAccessor, FormControl, NG_VALUE_ACCESSOR, ReactiveFormsModule } from '@angular/forms';
import { switchMap, tap } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { DeviceStoreFacade } from '@/data/store/device/device-store.facade';
import { NotificationsService } from '@/features/guidance/public/notifications.service';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';

/** Whether this device gets push notifications. Also a control of a form, which then hears what became of a change. */
@Component({
  selector: 'app-notifications-switch',
  imports: [ReactiveFormsModule, SlideToggleComponent, TranslatePipe],
  templateUrl: './notifications-switch.component.html',
  styleUrls: ['../setting-row.css', './notifications-switch.component.css'],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: NotificationsSwitchComponent, multi: true }],
  host: { '(focusout)': 'reportTouched?.()' },
})
export class NotificationsSwitchComponent implements ControlValueAccessor {
  readonly labelTranslationKey = input('NOTIFICATIONS.SETTINGS.NOTIFICATIONS_ENABLED');
  readonly showErrorMessages = input(false, { transform: booleanAttribute });
  /** Leads there when the phone has to be told first. */
  readonly showSystemSettingsDialog = input(false, { transform: booleanAttribute });

  private readonly notificationsService = inject(NotificationsService);
  private readonly browserStorageService = inject(BrowserStorageService);

  protected readonly toggle = new FormControl(false, { nonNullable: true });
  protected readonly permissionState = signal<string | undefined>(undefined);
  protected reportTouched?: () => void;
  private reportChange?: (isEnabled: boolean) => void;

  constructor() {
    const { HAS_USER_DECLINED_NOTIFICATIONS } = AppStorageKey;
    inject(DeviceStoreFacade)
      .selectNotificationsEnabled$.pipe(takeUntilDestroyed())
      // The backend may hear only later that the user has switched them off
      .subscribe((isEnabled) =>
        this.show(isEnabled && !this.browserStorageService.getItemLocalStorage(HAS_USER_DECLINED_NOTIFICATIONS)),
      );
    this.toggle.valueChanges
      .pipe(
        tap((isEnabled) => {
          this.reportChange?.(isEnabled);
          this.browserStorageService.setItemLocalStorage(HAS_USER_DECLINED_NOTIFICATIONS, !isEnabled);
        }),
        // Only what became of the last change counts
        switchMap((isEnabled) =>
          this.notificationsService.enableDeviceNotifications(isEnabled, {
            referToSystemSettings: this.showSystemSettingsDialog(),
          }),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((permissionState) => {
        this.permissionState.set(permissionState);
        // Android lets the app ask once more after a first refusal, and then says "prompt-with-rationale"
        if (permissionState && permissionState !== 'granted') this.show(false);
      });
  }

  writeValue(isEnabled: boolean | null | undefined): void {
    if (typeof isEnabled === 'boolean' && isEnabled !== this.toggle.value) this.toggle.setValue(isEnabled);
  }
  registerOnChange(reportChange: (isEnabled: boolean) => void): void {
    this.reportChange = reportChange;
  }
  registerOnTouched(reportTouched: () => void): void {
    this.reportTouched = reportTouched;
  }
  setDisabledState(isDisabled: boolean): void {
    if (isDisabled) this.toggle.disable({ emitEvent: false });
    else this.toggle.enable({ emitEvent: false });
  }

  /** What is the case already must not count as a wish of the user. */
  private show(isEnabled: boolean): void {
    this.toggle.setValue(isEnabled, { emitEvent: false });
    this.reportChange?.(isEnabled);
  }
}
