/*
 * Asks for the camera, takes the texts that the scanner reads and sends a valid login code to the
 * server. scannerEnabled is the gate for all results: it opens when scanning starts, closes while
 * a code is being sent and opens again some time after a refusal. A refused camera and a
 * successful login both end in close(), which goes back and then tells the rest of the app how it
 * went. The screen is locked to portrait from creation until the page is left.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { switchMap, timer } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { ScreenOrientationService } from '@/core/platform/screen-orientation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { TargetMarketService } from '@/session/target-market.service';
import { UserService } from '@/data/api/user/user.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { QrScannerComponent } from '../qr-scanner/qr-scanner.component';
import { AuthService } from '../../public/auth.service';
import { CameraService } from '../../public/camera.service';
import { readLoginCode } from './login-code';

/** In milliseconds. Until then the web app has changed what its login changes in the user's record. */
const WEB_APP_LOGIN = 2000;
/** In milliseconds, after a code that did not work: the camera still sees it, and the user has to read why. */
const PAUSE_AFTER_FAILURE = 3000;

/** Logs the user in to the web app, without typing: the phone reads the code that stands there. */
@Component({
  selector: 'app-code-page',
  imports: [IconButtonComponent, QrScannerComponent, TranslatePipe],
  templateUrl: './code-page.component.html',
  styleUrl: './code-page.component.css',
  host: { role: 'main' },
})
export class CodePageComponent {
  protected readonly cameraPermissionGranted = signal(false);
  /**
   * While this is false, success() and error() drop whatever the scanner reports.
   */
  protected readonly scannerEnabled = signal(false);
  protected readonly successfullyScanned = signal(false);
  protected readonly corners = ['top-left', 'top-right', 'bottom-right', 'bottom-left'];
  protected readonly webAppUrl = `${inject(TargetMarketService).resolveWebAppUrl()}/code`;

  private readonly cameraService = inject(CameraService);
  private readonly authService = inject(AuthService);
  private readonly authStore = inject(AuthStore);
  private readonly userService = inject(UserService);
  private readonly utilsService = inject(UtilsService);
  private readonly translationService = inject(TranslationService);
  private readonly messageService = inject(MessageService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly navigationService = inject(NavigationService);
  private readonly screenOrientationService = inject(ScreenOrientationService);
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    this.analyticsService.trackEvent({ action: 'webapp_qr_scan_open' });
    void this.screenOrientationService.lockToPortrait();
    // Not awaited, since a constructor cannot wait; the page is there while the permission is
    // being asked for.
    void this.askForCamera();
  }

  /** Called by Ionic. */
  ionViewWillLeave(): void {
    void this.screenOrientationService.setToDefaultBehaviour();
  }

  protected scanningStarted(): void {
    this.scannerEnabled.set(true);
  }

  /**
   * A text like "app-code=Ab1234" leads to signIn("Ab1234"). With "app-code=Ab123" the code is one
   * character short, readLoginCode gives undefined and the user sees the error toast, while the
   * scanner stays enabled.
   */
  protected success(text: string): void {
    if (!this.scannerEnabled()) return;
    const code = readLoginCode(text);
    if (code) this.signIn(code);
    else this.showError();
  }

  protected error(): void {
    if (this.scannerEnabled()) this.showError();
  }

  protected goBack(): Promise<boolean> {
    return this.navigationService.goBack();
  }

  private async askForCamera(): Promise<void> {
    const accepted = await this.cameraService.requestPermissions({
      goToSystemSettingsDialog: { textTranslationKey: 'LOGIN_CODE.PERMISSION_DIALOG_TEXT' },
    });
    // Tracked before the check below, so the answer counts even when the page is already gone.
    this.analyticsService.trackEvent({ action: 'webapp_qr_scan_camera_permission', properties: { accepted } });
    // The phone's own back button may have closed the page meanwhile
    if (this.destroyRef.destroyed) return;
    this.cameraPermissionGranted.set(accepted);
    // Without a camera the page is of no use. Going back after the page had closed would leave
    // whichever page is open by then, which is why the check above comes first.
    if (!accepted) await this.close(false);
  }

  private signIn(code: string): void {
    this.analyticsService.trackEvent({ action: 'webapp_qr_scan_complete' });
    // Until the answer the camera only shows its picture
    this.scannerEnabled.set(false);
    this.successfullyScanned.set(true);
    // This runs outside an injection context, so takeUntilDestroyed needs the DestroyRef handed
    // in. If the page goes before the answer, neither handler runs: no toast, no later fetch and
    // no second step back.
    this.authService
      .sendLoginCode(code)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: () => {
          this.showToast('LOGIN_CODE.SUCCESS', ToastType.SUCCESS);
          // Starts before the page closes, but its timer is not tied to the page and so outlives
          // it.
          this.fetchUserLater();
          void this.close(true);
        },
        error: () => {
          // The toast comes first, and reading resumes 3000 ms later. Without the pause the code
          // still in view would be sent again at once. The timer ends with the page.
          this.showError();
          timer(PAUSE_AFTER_FAILURE)
            .pipe(takeUntilDestroyed(this.destroyRef))
            .subscribe(() => this.scannerEnabled.set(true));
        },
      });
  }

  /** Also when the page has closed; not when the user has left. */
  private fetchUserLater(): void {
    // The user's record is fetched 2000 ms after the login, as the web app changes it meanwhile.
    // The check for the same user sits after the timer, so that it applies at the moment of the
    // fetch.
    timer(WEB_APP_LOGIN)
      .pipe(
        this.authStore.onlyForSameUser(),
        switchMap(() => this.userService.fetchUser()),
      )
      .subscribe();
  }

  /**
   * The message goes out after the navigation has finished, so listeners react when this page is
   * no longer in front. False stands for a refused camera; a code that did not work keeps the page
   * open.
   */
  private async close(isLoggedIn: boolean): Promise<void> {
    await this.goBack();
    this.messageService.sendCodeLoginChange(isLoggedIn);
  }

  private showError(): void {
    this.showToast('ERROR.ERROR_INVALID_LOGIN_CODE', ToastType.ERROR);
  }
  private showToast(textKey: string, type: ToastType): void {
    void this.utilsService.showToastMessage(this.translationService.get(textKey), type);
  }
}
