/*
 * Settles whether the camera may be used, as a single yes or no. A permission that is already
 * granted ends the matter at once; a denied one leads through a dialog and the system's settings
 * back to the first check. In the remaining states a device shows the system's prompt, while
 * elsewhere the answer is a plain yes. A permission check, prompt or dialog that fails counts as a
 * refusal.
 */
import { Injectable, inject } from '@angular/core';
import { Camera, CameraPermissionState } from '@capacitor/camera';
import { firstValueFrom } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { BackdropDisplayService } from '@/ui/overlays/backdrop-display.service';
import { CustomDialogButtonRole, CustomDialogButtonType } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

export interface CameraPermissionOptions {
  /** Shown when the user has refused before, and only the system's settings can help. */
  readonly goToSystemSettingsDialog: { readonly textTranslationKey: string };
}

/** Asks for the camera before it is used. */
@Injectable({ providedIn: 'root' })
export class CameraService {
  private readonly platformService = inject(PlatformService);
  private readonly backdropDisplayService = inject(BackdropDisplayService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly translationService = inject(TranslationService);
  private readonly loggerService = inject(LoggerService);

  /**
   * A check that fails reads as a refusal, so `requestPermissions` then offers the settings
   * instead of the prompt.
   */
  async checkPermission(): Promise<CameraPermissionState> {
    try {
      return (await Camera.checkPermissions()).camera;
    } catch {
      return 'denied';
    }
  }

  /** Whether the camera may be used. Waits as long as the user is in the system's settings. */
  async requestPermissions(options: CameraPermissionOptions): Promise<boolean> {
    const state = await this.checkPermission();
    if (state === 'granted') return true;
    if (state === 'denied') return this.offerSystemSettings(options);
    // A browser asks by itself when the camera starts
    return !this.platformService.isDevice || this.askSystem();
  }

  private async askSystem(): Promise<boolean> {
    this.backdropDisplayService.showBackdrop();
    try {
      // Anything but `granted` is a no, even a state that is neither granted nor denied.
      return (await Camera.requestPermissions({ permissions: ['camera'] })).camera === 'granted';
    } catch (error) {
      this.loggerService.error(error);
      return false;
    } finally {
      // Runs after a failure too; otherwise the backdrop would stay over the app.
      this.backdropDisplayService.hideBackdrop();
    }
  }

  private async offerSystemSettings(options: CameraPermissionOptions): Promise<boolean> {
    try {
      const { data: isAccepted } = await this.customDialogService.showCustomDialog({
        heading: this.translationService.get('PERMISSIONS.ENABLE_CAMERA_PERMISSION'),
        text: this.translationService.get(options.goToSystemSettingsDialog.textTranslationKey),
        showCloseButton: true,
        buttons: [
          {
            type: CustomDialogButtonType.PRIMARY,
            role: CustomDialogButtonRole.CONFIRM,
            textTranslationKey: 'PERMISSIONS.GO_TO_SYSTEM_SETTINGS',
            returnData: true,
          },
        ],
      });
      // Without the button's `returnData` there is no consent, so the settings stay closed.
      if (!isAccepted) return false;
    } catch (error) {
      this.loggerService.error('ERROR in GoToSystemSettings Dialog process', error);
      return false;
    }
    // Before the settings cover the app
    const hasReturned = firstValueFrom(this.platformService.resumed$());
    await this.platformService.goToSystemSettings();
    await hasReturned;
    // Starts over with a fresh check: who comes back without having granted anything sees the
    // dialog again, until they grant the permission or turn the dialog down.
    return this.requestPermissions(options);
  }
}
