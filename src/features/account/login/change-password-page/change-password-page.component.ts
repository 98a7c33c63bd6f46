/*
 * Sends a new password by one of two requests: a reset if the link's token and uid are both known,
 * otherwise a change for the logged-in user. The same condition later picks the analytics event
 * and the field of the answer in which messages are looked for. An objection goes back into the
 * form as a translation key, a success into a dialog whose callback leaves the page. Since the
 * request outlives the page, both outcomes check whether the page is still there.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { AuthStore } from '@/core/auth/auth.store';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ScreenOrientationService } from '@/core/platform/screen-orientation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { FullscreenComponent } from '@/ui/widgets/fullscreen/fullscreen.component';
import { AuthAction } from '../authentication-form/auth-action';
import { AuthFormValue } from '../authentication-form/authentication-form-base.directive';
import { AuthenticationFormComponent } from '../authentication-form/authentication-form.component';
import { AuthErrorKey, mapPasswordErrorToKey } from '../authentication-form/password-messages';
import { LoggedOutRoute, loggedOutPath } from '../logged-out-route';
import { backendBody } from '../auth-errors';
import { AuthService } from '../../public/auth.service';

/** Sets a new password: for the logged-in user, or for whoever comes by the link of an e-mail. */
@Component({
  selector: 'app-change-password-page',
  imports: [AuthenticationFormComponent, FullscreenComponent, TranslatePipe],
  template: `
    <app-fullscreen
      isBranded
      canGoBack
      scrollable
      headerImageSource="assets/illustrations/svgs/change-password.svg"
      [hasSubtitle]="false"
    >
      <span title>{{ 'CHANGE_PASSWORD.HEADING' | translate }}</span>
      <app-authentication-form
        content
        [authAction]="AuthAction.CHANGE_PASSWORD"
        [customPasswordErrorTranslationKey]="passwordErrorTranslationKey()"
        (authSubmit)="changePassword($event)"
      />
    </app-fullscreen>
  `,
})
export class ChangePasswordPageComponent {
  protected readonly AuthAction = AuthAction;
  /**
   * Undefined while there is nothing to object to; the form turns a key into an error of its
   * password field.
   */
  protected readonly passwordErrorTranslationKey = signal<AuthErrorKey | undefined>(undefined);

  private readonly authService = inject(AuthService);
  private readonly authStore = inject(AuthStore);
  private readonly loadingService = inject(LoadingService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly screenOrientationService = inject(ScreenOrientationService);
  private readonly navController = inject(NavController);
  private readonly destroyRef = inject(DestroyRef);

  /** Of the e-mail's link. */
  private token?: string;
  private uid?: string;

  constructor() {
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((params) => {
        // The next page's address must not take the link away from a request that goes on
        this.token = params.get('token') ?? this.token;
        // A missing parameter keeps the earlier value; a new one replaces it.
        this.uid = params.get('uid') ?? this.uid;
      });
    // Counted once per created page, unlike the page view, which is counted at each entry.
    this.analyticsService.trackEvent({ action: 'change_pwd_open' });
  }

  /** Called by Ionic each time the page has become visible. */
  ionViewDidEnter(): void {
    void this.screenOrientationService.lock();
    this.analyticsService.trackPageView('ChangePassword');
  }
  /** Called by Ionic. */
  ionViewWillLeave(): void {
    void this.screenOrientationService.setToDefaultBehaviour();
  }

  protected changePassword({ password }: AuthFormValue): void {
    // Copied at the start, so that the answer is judged by the same link as the request, even if
    // the parameters change in the meantime.
    const { token, uid } = this;
    // Takes the last objection away first: the form reacts to a change of the key, so the same key
    // twice in a row would go unnoticed.
    this.passwordErrorTranslationKey.set(undefined);
    // Goes on when the page is left: who has changed the password has to know
    this.loadingService
      .whileLoading(() =>
        token && uid ? this.authService.resetPassword(password, token, uid) : this.authService.changePassword(password),
      )
      .subscribe({
        next: () => {
          const action = token && uid ? 'change_pwd_reset_complete' : 'change_pwd_change_complete';
          this.analyticsService.trackEvent({ action });
          void this.customDialogService.showAlertMessage('CHANGE_PASSWORD.SUCCESS', () => this.leave());
        },
        error: (error: unknown) => {
          // The two requests report under different field names. For a reset, 'This password is
          // too common.' as the first entry of `new_password2` becomes
          // `PASSWORD_TOO_EASY_TO_GUESS`; an absent field or an unknown message becomes
          // `INVALID_ACTIVATION`.
          const messages = backendBody(error)?.[token && uid ? 'new_password2' : 'errors'];
          const key = mapPasswordErrorToKey(messages);
          this.passwordErrorTranslationKey.set(key);
          // The form that would show the key is gone by then, so a dialog has to say it.
          if (this.destroyRef.destroyed) void this.customDialogService.showAlertMessage(key);
        },
      });
  }

  private leave(): void {
    // Whoever has already left the page must not be moved away from where they are now.
    if (this.destroyRef.destroyed) return;
    // A logged-in user came from a page inside the app and returns to it.
    if (this.authStore.isUserLoggedIn) this.navController.back();
    // A link works once: nothing leads back to it
    else void this.navController.navigateBack(loggedOutPath(LoggedOutRoute.LOGIN), { replaceUrl: true });
  }
}
