/*
 * Connects the form in its login mode with `LoginSignupService`. A submit passes the address and
 * the password on, and the page neither waits for the result nor shows an error itself. The link
 * for a forgotten password leads to its own page and takes the typed address along.
 */
import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AnalyticsEvent } from '@/core/analytics/analytics-event';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { FullscreenComponent } from '@/ui/widgets/fullscreen/fullscreen.component';
import { AuthAction } from '../authentication-form/auth-action';
import { AuthFormValue } from '../authentication-form/authentication-form-base.directive';
import { AuthenticationFormComponent } from '../authentication-form/authentication-form.component';
import { LoggedOutRoute, loggedOutPath } from '../logged-out-route';
import { LoginSignupService } from '../login-signup.service';

@Component({
  selector: 'app-email-login',
  imports: [AuthenticationFormComponent, FullscreenComponent, TranslatePipe],
  template: `
    <app-fullscreen isBranded canGoBack scrollable [showHeaderCircle]="false" [hasSubtitle]="false">
      <span title>{{ 'AUTH.LOGIN.LOGIN_EMAIL' | translate }}</span>
      <app-authentication-form
        content
        [authAction]="AuthAction.LOGIN"
        (authSubmit)="onSubmit($event)"
        (forgotPassword)="onForgotPassword($event)"
      />
    </app-fullscreen>
  `,
  // Room for the keyboard
  styles: 'app-fullscreen { --header-min-height: 0; }',
})
export class EmailLoginComponent {
  /**
   * Templates see the members of their class, not imported constants.
   */
  protected readonly AuthAction = AuthAction;

  private readonly loginSignupService = inject(LoginSignupService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly navController = inject(NavController);

  /** Called by Ionic each time the page has become visible. */
  ionViewDidEnter(): void {
    // Also counted when somebody comes back from the page for a forgotten password.
    this.analyticsService.trackEvent({ action: AnalyticsEvent.LOGIN_SET_EMAIL_PASSWORD_OPEN });
  }

  /**
   * The confirmation is left out, as it is empty at a login.
   */
  protected onSubmit({ email, password }: AuthFormValue): void {
    this.loginSignupService.logIn(email, password);
  }
  protected onForgotPassword(email: string): void {
    // The address travels in the navigation state, so it does not show up in the URL. It can be
    // empty or incomplete, because the form does not check it before this event.
    void this.navController.navigateForward(loggedOutPath(LoggedOutRoute.FORGOT_PASSWORD), { state: { email } });
  }
}
