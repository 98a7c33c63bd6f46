/*
 * Takes an email address and has one of two links sent to it, to reset the password or to log in.
 * Both actions go through request, which shows the loading indicator, sends the address and deals
 * with failure, so that reset and sendMagicLink only say what follows a success. An address handed
 * over in the navigation state fills the form while the page is being built. The Ionic hooks lock
 * the screen orientation while the page is in view.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, Observable, catchError, map } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ScreenOrientationService } from '@/core/platform/screen-orientation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { ErrorComponent } from '@/ui/kit/form-field/error.component';
import { FormFieldComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { SuffixComponent } from '@/ui/kit/form-field/suffix.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { FullscreenComponent } from '@/ui/widgets/fullscreen/fullscreen.component';
import { createEmailControl } from '../authentication-form/password-rules';
import { OrSeparatorComponent } from '../or-separator/or-separator.component';
import { MagicLinkService } from '../magic-link.service';
import { AuthService } from '../../public/auth.service';

/** Two ways back in for those who don't know their password: a link to set a new one, or one that logs them in. */
@Component({
  selector: 'app-forgot-password-page',
  imports: [
    ButtonComponent,
    ErrorComponent,
    FormFieldComponent,
    FullscreenComponent,
    InputDirective,
    OrSeparatorComponent,
    ReactiveFormsModule,
    SuffixComponent,
    TranslatePipe,
  ],
  templateUrl: './forgot-password-page.component.html',
  styleUrl: './forgot-password-page.component.css',
})
export class ForgotPasswordPageComponent {
  /**
   * Must stand before isValid, whose initializer subscribes to its events. isValid is undefined
   * until the first event; a prefilled address sets it at once, because the constructor body runs
   * after the fields are initialized.
   */
  protected readonly resetForm = new FormGroup({ email: createEmailControl() });
  /** A form is no signal. */
  protected readonly isValid = toSignal(this.resetForm.events.pipe(map(() => this.resetForm.valid)));

  private readonly authService = inject(AuthService);
  private readonly magicLinkService = inject(MagicLinkService);
  private readonly loadingService = inject(LoadingService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly screenOrientationService = inject(ScreenOrientationService);
  private readonly loggerService = inject(LoggerService);
  private readonly navController = inject(NavController);
  private readonly destroyRef = inject(DestroyRef);

  /**
   * The router knows the current navigation only while it is running, so the state is read here
   * and not in a later hook such as ionViewDidEnter.
   */
  constructor() {
    // What has been typed on the screen before
    const email: unknown = inject(Router).currentNavigation()?.extras.state?.['email'];
    // Navigation state is untyped and may be missing. The form then stays empty and untouched.
    if (typeof email !== 'string' || !email) return;
    this.resetForm.setValue({ email });
    // Says at once what it lacks
    this.resetForm.markAllAsTouched();
  }

  /** Called by Ionic each time the page has become visible. */
  ionViewDidEnter(): void {
    this.analyticsService.trackEvent({ action: 'forgot_password_open' });
    this.analyticsService.trackPageView('ForgotPassword');
    void this.screenOrientationService.lock();
  }
  /** Called by Ionic. */
  ionViewWillLeave(): void {
    // Ionic can keep a page alive beneath the next one, so waiting for its destruction could leave
    // the lock on there.
    void this.screenOrientationService.setToDefaultBehaviour();
  }

  protected reset(): void {
    // Going back is left to the dialog's handler, so the message can be read first; sendMagicLink
    // passes no handler and stays on the page.
    this.request((email) => this.authService.requestResetPassword(email)).subscribe(() =>
      this.showAlert('FORGOT_PASSWORD.ALERT_SUCCESS', () => this.navController.back()),
    );
  }

  protected sendMagicLink(): void {
    this.request((email) => this.magicLinkService.sendMagicLinkToMobile(email)).subscribe(() => {
      this.analyticsService.trackEvent({ action: 'magic_link_to_mobile_sent' });
      this.showAlert('DEEPLINK.SEND_MAGIC_LINK_TO_MOBILE_SUCCESS');
    });
  }

  /** Ends without an answer when it failed: the user has been told. */
  private request(send: (email: string) => Observable<unknown>): Observable<unknown> {
    // Leaving the page ends the subscription, and then neither the success nor the error dialog
    // appears. The DestroyRef has to be passed, as this runs outside an injection context.
    return this.loadingService
      .whileLoading(() => send(this.resetForm.getRawValue().email))
      .pipe(
        catchError((error: unknown) => {
          this.loggerService.error(error);
          this.showAlert('FORGOT_PASSWORD.ALERT_ERROR');
          // Completes without a value, so the callers' success step is skipped and they need no
          // error handler.
          return EMPTY;
        }),
        takeUntilDestroyed(this.destroyRef),
      );
  }

  private showAlert(textKey: string, handler?: () => void): void {
    void this.customDialogService.showAlertMessage(textKey, handler);
  }
}
