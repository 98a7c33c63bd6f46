import { Injectable, inject } from '@angular/core';
import { Observable, defer, firstValueFrom, map, switchMap, tap, throwError } from 'rxjs';
import { AuthData } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { SupportedLanguage } from '@/core/i18n/languages';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { AmplitudeService } from '@/session/amplitude.service';
import { AnalyticsService } from '@/session/analytics.service';
import { ScreenRecordingService } from '@/session/screen-recording.service';
import { TargetMarketService } from '@/session/target-market.service';
import { voidOnce$ } from '@/core/util/stream-operators';
import { RecordingTrigger } from '@/models/user-recording';
import { ProxyService } from '@/data/api/proxy.service';
import { createErrorWithCode, isEmailAlreadyExistsError, isUserAlreadyExistsError } from '../login/auth-errors';
import { SocialLoginProvider } from '../login/social-login-provider';

/** What the backend should answer to a login; nothing is certain. */
export type LoginAnswer = Partial<AuthData>;

/** The screen on which somebody chose a provider. */
export type SocialLoginSource = 'login' | 'signup';

/** How a newcomer got here. */
export interface Invitation {
  /** Empty when nobody invited them. */
  readonly refIdInviter: string;
  /** The study group that they want to join. */
  readonly studygroupToken?: string;
}

export interface SignUpRequest extends Invitation {
  readonly email: string;
  readonly password: string;
  readonly language: SupportedLanguage;
  readonly skipEmailPassword: boolean;
}

export interface SocialLoginRequest extends Invitation {
  readonly provider: SocialLoginProvider;
  readonly accessToken: string;
  readonly language: SupportedLanguage;
  readonly source: SocialLoginSource;
}

const WITHOUT_LOGIN = { preventAuthorization: true };

/**
 * The account as the backend knows it: ways in, and passwords. A login that succeeds is stored, which brings the user
 * into the app. Nothing is shown here, and failed requests reach the caller unchanged.
 */
@Injectable({ providedIn: 'root' })
export class AuthService extends ProxyService {
  private readonly baseService = inject(BaseService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly targetMarketService = inject(TargetMarketService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly amplitudeService = inject(AmplitudeService);
  private readonly screenRecordingService = inject(ScreenRecordingService);

  /** Rejects with an `ErrorWithCode` when the backend refuses. */
  login(email: string, password: string, studygroupToken?: string): Promise<void> {
    return firstValueFrom(
      this.onlyOnline(() =>
        defer(() => this.getDeviceId()).pipe(
          switchMap((deviceId) =>
            this.baseService.post<(LoginAnswer & { error_code?: string }) | null>(
              'api-token-auth/',
              {
                username: email,
                password,
                studygroup_token: studygroupToken,
                platform: this.platform,
                amplitude_device_id: deviceId,
              },
              { ...WITHOUT_LOGIN, version: '1.1' },
            ),
          ),
          map((answer) => {
            if (answer?.error_code) throw createErrorWithCode(answer.error_code);
            this.storeLogin(answer);
          }),
        ),
      ),
    );
  }

  signup({ email, password, language, skipEmailPassword, ...invitation }: SignUpRequest): Observable<LoginAnswer> {
    return this.onlyOnline(() =>
      this.baseService
        .post<LoginAnswer>(
          'users/',
          { email, password, language, skip_email_password: skipEmailPassword, ...this.describeNewcomer(invitation) },
          WITHOUT_LOGIN,
        )
        .pipe(
          map(({ id, token }) => ({ id, token, new_user: true })),
          tap((answer) => {
            if (answer.id && this.storeLogin(answer)) this.recordFirstSession();
          }),
          tap({
            error: (error) => {
              if (isUserAlreadyExistsError(error))
                this.trackError({
                  category: 'app_signup',
                  provider: 'email',
                  social: false,
                  source: 'signup',
                  errorCause: 'email_is_already_in_use',
                });
            },
          }),
        ),
    );
  }

  /** Also makes an account for somebody who has none: the answer then says `new_user`. */
  socialLogin({ provider, accessToken, language, source, ...invitation }: SocialLoginRequest): Observable<LoginAnswer> {
    return this.onlyOnline(() =>
      this.baseService
        .post<LoginAnswer>(
          `social/${provider}/`,
          { access_token: accessToken, image: '', language, ...this.describeNewcomer(invitation) },
          WITHOUT_LOGIN,
        )
        .pipe(
          tap((answer) => {
            this.storeLogin(answer);
            this.recordFirstSession();
          }),
          tap({
            error: (error) => {
              const errorCause = isEmailAlreadyExistsError(error) ? 'email_is_already_in_use' : 'other';
              this.trackError({ provider, social: true, source, errorCause });
            },
          }),
        ),
    );
  }

  /** With the token of a link that was sent by e-mail; says whether the user is logged in now. */
  useMagicLink(token: string, uid: string): Observable<boolean> {
    return this.baseService
      .post<LoginAnswer>('use-magic-link/', { token, uid }, WITHOUT_LOGIN)
      .pipe(map((answer) => this.storeLogin(answer)));
  }

  confirmEmail(token: string, uid: string): Observable<LoginAnswer> {
    return this.baseService.post('email-confirmation/', {}, { ...WITHOUT_LOGIN, params: { token, uid } });
  }

  requestResetPassword(email: string): Observable<unknown> {
    return this.baseService.post('password-reset/', { email }, WITHOUT_LOGIN);
  }

  /** With the token of a link that was sent by e-mail. */
  resetPassword(password: string, token: string, uid: string): Observable<unknown> {
    const options = { ...WITHOUT_LOGIN, params: { token, uid } };
    return this.baseService.post('password-reset/confirm/', { new_password: password }, options);
  }

  /** Of the logged-in user. */
  changePassword(password: string): Observable<unknown> {
    return defer(() => this.baseService.patch(`users/${this.authStore.userId}/`, { user: { password } }));
  }

  /** Where a link in an e-mail leads, which first counts the tap. */
  resolveUrl(url: string): Observable<string> {
    return this.baseService.post<{ url: string }>('resolve_url/', { url }, WITHOUT_LOGIN).pipe(map((body) => body.url));
  }

  /** Logs the user in to the web app that shows the code. */
  sendLoginCode(code: string): Observable<void> {
    return this.baseService
      .post<{ errors?: unknown } | null>('fast-login/', { code })
      .pipe(switchMap((answer) => (answer?.errors ? throwError(() => answer.errors) : voidOnce$)));
  }

  private storeLogin(answer: LoginAnswer | null): boolean {
    if (!answer?.token) return false;
    this.authStore.setAuthData(answer as AuthData);
    return true;
  }

  private describeNewcomer({ refIdInviter, studygroupToken }: Invitation) {
    return {
      platform: this.platform,
      ref_id_inviter: refIdInviter,
      tracking_number: this.browserStorageService.getItemLocalStorage(SharedStorageKey.TRACKING_NUMBER),
      studygroup_token: studygroupToken,
      target_market: this.targetMarketService.targetMarket(),
    };
  }

  /** The backend knows no third. */
  private get platform(): 'ios' | 'android' {
    return this.platformService.isIOS ? 'ios' : 'android';
  }

  /** Joins what was done before the login with the user. No login waits for it in vain. */
  private async getDeviceId(): Promise<string | undefined> {
    try {
      return await this.amplitudeService.getDeviceId();
    } catch (error) {
      this.loggerService.warn('No device id of product analytics:', error);
      return undefined;
    }
  }

  private recordFirstSession(): void {
    void this.screenRecordingService.handleScreenRecording(RecordingTrigger.FIRST_SESSION);
  }

  private trackError(properties: Record<string, unknown>): void {
    this.analyticsService.trackEvent({ action: 'auth_error', properties });
  }
}
