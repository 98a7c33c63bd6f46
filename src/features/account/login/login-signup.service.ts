/*
 * Logs people in or signs them up, by email or through a provider's native sign-in, and then leads
 * them to the tabs or the onboarding. The three ways run inside LoadingService.whileLoading, check
 * that the answer really brought a login, report to analytics and end in enterApp. The invitation,
 * fed by MessageService since the constructor, goes into the requests and the sign-up events, so
 * it must be cleared only after those. Errors become alerts here, except those that signUp hands
 * back to its caller.
 */
import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, EmptyError, Observable, catchError, defer, map, switchMap, throwError } from 'rxjs';
import { EventPriority, EventProperties } from '@/core/analytics/analytics-event';
import { AuthData, AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey, SharedStorageKey } from '@/core/storage/storage-keys';
import { AnalyticsService } from '@/session/analytics.service';
import { SessionService } from '@/session/session.service';
import { voidOnce$ } from '@/core/util/stream-operators';
import { ContextualTutorialService } from '@/features/guidance/public/contextual-tutorial.service';
import { PageViewTrackingService } from '@/features/guidance/public/page-view-tracking.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { AuthAction } from './authentication-form/auth-action';
import { LoggedOutRoute, loggedOutPath } from './logged-out-route';
import { NativeSignInService } from './native-sign-in.service';
import { ErrorCode, isErrorWithCode, isUserAlreadyExistsError } from './auth-errors';
import { AuthService, Invitation, LoginAnswer, SocialLoginSource } from '../public/auth.service';
import { OnboardingType } from '../public/onboarding-type';
import { OnboardingStore } from '../public/onboarding.store';
import { SocialLoginProvider } from './social-login-provider';

/**
 * The Record type makes the compiler ask for a text when a provider is added.
 */
const ProviderErrorKeys: Readonly<Record<SocialLoginProvider, string>> = {
  [SocialLoginProvider.FACEBOOK]: 'ERROR.ERROR_FACEBOOK',
  [SocialLoginProvider.GOOGLE]: 'ERROR.ERROR_GOOGLE',
  [SocialLoginProvider.APPLE]: 'ERROR.ERROR_APPLE',
};

/**
 * Brings people into the app: who is known to the tabs, who is new into the onboarding. It tells them what went wrong,
 * and remembers the invitation that opened the app before they had an account.
 */
@Injectable({ providedIn: 'root' })
export class LoginSignupService {
  private readonly authService = inject(AuthService);
  private readonly nativeSignInService = inject(NativeSignInService);
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly authStore = inject(AuthStore);
  private readonly messageService = inject(MessageService);
  private readonly loadingService = inject(LoadingService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly utilsService = inject(UtilsService);
  private readonly translationService = inject(TranslationService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly sessionService = inject(SessionService);
  private readonly contextualTutorialService = inject(ContextualTutorialService);
  private readonly pageViewTrackingService = inject(PageViewTrackingService);
  private readonly loggerService = inject(LoggerService);
  private readonly navController = inject(NavController);
  private readonly environment = inject(EnvironmentBase);

  /**
   * Used as it stands when a request is built. An empty refIdInviter means that there is no
   * inviter.
   */
  private invitation: Invitation = { refIdInviter: '' };

  /**
   * Each message replaces just its own field, so the inviter and the study group token can arrive
   * in either order. takeUntilDestroyed needs no argument here, because a constructor is an
   * injection context.
   */
  constructor() {
    this.messageService
      .onRetrievedRefIdOfInvitingUser()
      .pipe(takeUntilDestroyed())
      .subscribe((refIdInviter) => (this.invitation = { ...this.invitation, refIdInviter }));
    this.messageService
      .onRetrievedStudygroupTokenViaDeeplink()
      .pipe(takeUntilDestroyed())
      .subscribe((studygroupToken) => (this.invitation = { ...this.invitation, studygroupToken }));
  }

  navigateToManualAuth(action: AuthAction): void {
    const route = action === AuthAction.LOGIN ? LoggedOutRoute.EMAIL_LOGIN : LoggedOutRoute.EMAIL_SIGNUP;
    // navigateRoot starts a new page stack; the options make it look like a step forward all the
    // same.
    void this.navController.navigateRoot(loggedOutPath(route), { animated: true, animationDirection: 'forward' });
  }

  logIn(email: string, password: string): void {
    this.loadingService
      .whileLoading(() => this.authService.login(email, password, this.invitation.studygroupToken))
      .subscribe({
        next: () => {
          // A request can succeed without a login: after the answer { id: 4 }, which lacks a
          // token, nobody is logged in. The store decides here, not the answer.
          if (!this.authStore.isUserLoggedIn) return this.showAlert('ERROR.ERROR_GENERIC');
          this.track('login_complete_mail');
          this.track('login_complete');
          this.enterApp();
        },
        error: (error: unknown) => {
          // Held back in a maintenance, which has a page of its own
          if (error instanceof EmptyError || this.utilsService.handlePotentialOfflineError(error)) return;
          // Just this code blames the credentials. Another code or a failing server gets the
          // generic text, so that nobody doubts a correct password.
          const isWrong = isErrorWithCode(error) && error.code === ErrorCode.LOGIN_WRONG_CREDENTIALS;
          this.showAlert(isWrong ? 'ERROR.ERROR_LOGIN' : 'ERROR.ERROR_GENERIC');
        },
      });
  }

  /** Fails only with what belongs beside the form, such as an objection to the password. */
  signUp(email: string, password: string): Observable<void> {
    // Nothing is sent before the caller subscribes. The invitation is spread first, so the fields
    // after it would win over one of the same name.
    return this.loadingService
      .whileLoading(() =>
        this.authService.signup({
          ...this.invitation,
          email,
          password,
          language: this.translationService.currentLanguage,
          skipEmailPassword: !!password,
        }),
      )
      .pipe(
        map(({ id, token }) => {
          // The alert tells the user already, so the result still emits normally and the form adds
          // no error of its own.
          if (!id || !token) return this.showAlert('ERROR.ERROR_GENERIC');
          this.analyticsService.linkUserId(id);
          // Must come before enterApp, which clears the inviter: the other way round, ref would be
          // false for an invited user.
          this.trackSignUp('signup_mail_complete', 'signup_complete_mail');
          this.enterApp({ isNew: true });
        }),
        catchError((error: unknown) => {
          this.loggerService.error(error);
          // A known address and a missing connection are dealt with here and count as a normal
          // end. Anything else goes on to the caller.
          if (isUserAlreadyExistsError(error)) this.offerLogin(email);
          else if (!this.utilsService.handlePotentialOfflineError(error)) return throwError(() => error);
          return voidOnce$;
        }),
      );
  }

  /** Only on a device. */
  socialSignIn(provider: SocialLoginProvider, source: SocialLoginSource): void {
    if (provider === SocialLoginProvider.FACEBOOK) this.track('click_signin_facebook');
    if (provider === SocialLoginProvider.GOOGLE) this.track('click_signin_google');
    // defer starts the native sign-in only on subscription and turns a synchronous throw into an
    // error for catchError. That catchError stands before switchMap, so it sees only the
    // provider's failures; completeSocialSignIn reports its own, and nobody is told twice.
    this.loadingService
      .whileLoading(() =>
        defer(() => this.nativeSignInService.signIn(provider)).pipe(
          catchError((error: unknown) => {
            if (isWorthAnAlert(provider, error)) this.showAlert(ProviderErrorKeys[provider]);
            return EMPTY;
          }),
          switchMap((accessToken) => (accessToken ? this.completeSocialSignIn(provider, accessToken, source) : EMPTY)),
        ),
      )
      .subscribe();
  }

  private completeSocialSignIn(
    provider: SocialLoginProvider,
    accessToken: string,
    source: SocialLoginSource,
  ): Observable<void> {
    const language = this.translationService.currentLanguage;
    // map stands before catchError, so an exception thrown in onSocialLogin ends in the same
    // handler as a failed request.
    return this.authService.socialLogin({ ...this.invitation, provider, accessToken, source, language }).pipe(
      map((answer) => this.onSocialLogin(provider, answer)),
      catchError((error: unknown) => {
        this.loggerService.error(error);
        if (!this.utilsService.handlePotentialOfflineError(error)) this.showAlert(ProviderErrorKeys[provider]);
        return EMPTY;
      }),
    );
  }

  /**
   * Goes by the answer's new_user and not by the page the user came from: a known account used on
   * the sign-up page leads to the tabs.
   */
  private onSocialLogin(provider: SocialLoginProvider, { id, token, new_user: isNew }: LoginAnswer): void {
    // Returns before anything is tracked or stored for an incomplete answer.
    if (!id || !token) return this.showAlert(ProviderErrorKeys[provider]);
    this.analyticsService.linkUserId(id);
    if (isNew) this.trackSignUp('signup_complete_social', 'signup_complete_social', { provider });
    else {
      this.track('login_complete_social', { provider });
      this.track('login_complete');
    }
    // The logout signs out there, too
    this.browserStorageService.setItemLocalStorage(AppStorageKey.SOCIAL_LOGIN_PROVIDER, provider);
    this.enterApp({ isNew });
  }

  private offerLogin(email: string): void {
    void this.customDialogService.showAlert({
      text: this.translationService.get('ERROR.ERROR_SIGNUP'),
      buttonTextTranslationKey: 'AUTH.LOGIN.GOTO_LOGIN',
      // The address travels in the navigation state and stays out of the URL.
      handler: () => this.navController.navigateForward(loggedOutPath(LoggedOutRoute.LOGIN), { state: { email } }),
    });
  }

  /**
   * Expects the login to be stored already, as the language is read from there. An undefined
   * isNew, as from an answer without new_user, counts as false.
   */
  private enterApp({ isNew = false } = {}): void {
    // The invitation has brought somebody in
    this.messageService.sendOnRetrievedRefIdOfInvitingUser('');
    const login = this.browserStorageService.getItemLocalStorage<AuthData>(SharedStorageKey.CURRENT_USER);
    // Comes before the navigation and the onboarding, so that both start with the user's own
    // language requested.
    if (login?.language) this.translationService.useLanguage(login.language);
    if (!isNew) return void this.navController.navigateRoot('/tabs');

    // Everywhere but in 'E2E' the tutorials start afresh for a newcomer; there they must be
    // enabled first.
    if (this.environment.name !== 'E2E' || this.contextualTutorialService.isEnabledDuringTesting())
      this.contextualTutorialService.reset();
    this.pageViewTrackingService.reset();
    this.sessionService.reset();
    // Comes last, so that the onboarding starts after the visits and the session have been reset.
    this.onboardingStore.startOnboarding(OnboardingType.ONBOARDING, 'initial');
  }

  private showAlert(textKey: string): void {
    void this.customDialogService.showAlertMessage(textKey);
  }

  /**
   * Reports a sign-up first under the common name with its origin, then under a name for the way
   * taken. An inviter 'ref-9' without a study group token gives { ref: true, contributor: false }:
   * the flags are sent, not the id or token.
   */
  private trackSignUp(action: string, attributionEvent: string, properties?: EventProperties): void {
    const { refIdInviter, studygroupToken } = this.invitation;
    const origin = { ref: !!refIdInviter, contributor: !!studygroupToken };
    this.track('signup_complete', origin, EventPriority.HIGH);
    this.analyticsService.trackSingularEvent('signup_complete');
    this.analyticsService.trackFacebookEvent('EVENT_NAME_COMPLETED_REGISTRATION');

    this.track(action, properties, EventPriority.HIGH);
    this.analyticsService.trackSingularEvent(attributionEvent);
    this.analyticsService.trackFacebookEvent(attributionEvent);
  }

  private track(action: string, properties?: EventProperties, priority?: EventPriority): void {
    this.analyticsService.trackEvent({ action, properties, priority });
  }
}

/** Of Apple's numbered failures most mean that the user gave up. */
function isWorthAnAlert(provider: SocialLoginProvider, error: unknown): boolean {
  // 'AuthorizationError error 1000.' matches, the same text with 1003 doesn't, and \b keeps out
  // longer numbers such as 10001. A failure of another provider is always worth an alert.
  return provider !== SocialLoginProvider.APPLE || /AuthorizationError error (1000|1002)\b/.test(String(error));
}
