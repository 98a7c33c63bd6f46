/*
 * Serves two routes with one screen. The route's path is read once, when the component is created,
 * and picks the action; the action picks the texts, the analytics names and the opposite route
 * from `Modes`. What people tap is handed on with that action to `LoginSignupService`, while the
 * link to the other mode navigates directly. Orientation and tracking follow Ionic's view events,
 * not the component's creation.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ScreenOrientationService } from '@/core/platform/screen-orientation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { FullscreenComponent } from '@/ui/widgets/fullscreen/fullscreen.component';
import { AuthAction } from '../authentication-form/auth-action';
import { OrSeparatorComponent } from '../or-separator/or-separator.component';
import { SocialLoginComponent } from '../social-login/social-login.component';
import { TermsAndConditionsComponent } from '../terms-and-conditions/terms-and-conditions.component';
import { LoggedOutRoute, loggedOutPath } from '../logged-out-route';
import { LoginSignupService } from '../login-signup.service';
import { SocialLoginProvider } from '../social-login-provider';

/** What differs between the two things that the screen is for. */
const Modes = {
  [AuthAction.LOGIN]: {
    title: 'AUTH.LOGIN.TITLE',
    withEmail: 'AUTH.LOGIN.LOGIN_EMAIL',
    question: 'AUTH.LOGIN.DONT_HAVE_ACCOUNT',
    otherTitle: 'AUTH.SIGN_UP.TITLE',
    otherRoute: LoggedOutRoute.SIGNUP,
    openEvent: 'login_open',
    pageView: 'Login',
  },
  [AuthAction.SIGNUP]: {
    title: 'AUTH.SIGN_UP.TITLE',
    withEmail: 'AUTH.SIGN_UP_WITH_EMAIL',
    question: 'AUTH.SIGN_UP.ALREADY_HAVE_ACCOUNT',
    otherTitle: 'AUTH.LOGIN.TITLE',
    otherRoute: LoggedOutRoute.LOGIN,
    openEvent: 'signup_open',
    pageView: 'SignUp',
  },
};

/** Lets people choose how to log in or to sign up; the address tells which. */
@Component({
  selector: 'app-auth-start',
  imports: [
    ButtonComponent,
    FullscreenComponent,
    LinkButtonComponent,
    OrSeparatorComponent,
    SocialLoginComponent,
    TermsAndConditionsComponent,
    TranslatePipe,
  ],
  templateUrl: './auth-start.component.html',
  styleUrl: './auth-start.component.css',
})
export class AuthStartComponent {
  protected readonly AuthAction = AuthAction;
  /**
   * Any path other than the login route counts as sign-up, also when there is no route config. The
   * snapshot is enough because the action stays the same as long as the component lives.
   */
  protected readonly action =
    inject(ActivatedRoute).snapshot.routeConfig?.path === LoggedOutRoute.LOGIN ? AuthAction.LOGIN : AuthAction.SIGNUP;
  /**
   * Must stay below `action`: field initialisers run from top to bottom, and this one reads it.
   */
  protected readonly mode = Modes[this.action];

  private readonly loginSignupService = inject(LoginSignupService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly screenOrientationService = inject(ScreenOrientationService);
  private readonly navController = inject(NavController);

  /** Called by Ionic each time the page has become visible. */
  ionViewDidEnter(): void {
    // Ionic can keep a page alive beneath the next one, so the lock is taken here and not in the
    // constructor, which would not run again on the way back.
    void this.screenOrientationService.lock();
    this.analyticsService.trackEvent({ action: this.mode.openEvent });
    this.analyticsService.trackPageView(this.mode.pageView);
  }
  /** Called by Ionic. */
  ionViewWillLeave(): void {
    // Counterpart of the lock in `ionViewDidEnter`; without it the pages that follow would inherit
    // the locked orientation.
    void this.screenOrientationService.setToDefaultBehaviour();
  }

  protected onWithEmailClick(): void {
    this.loginSignupService.navigateToManualAuth(this.action);
  }
  protected socialSignIn(provider: SocialLoginProvider): void {
    this.loginSignupService.socialSignIn(provider, this.action);
  }
  protected onChangePage(): void {
    // From login this leads to sign-up and the other way round, since each mode names the other's
    // route.
    void this.navController.navigateForward(loggedOutPath(this.mode.otherRoute));
  }
}
