import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import {
  EMPTY,
  Observable,
  catchError,
  combineLatest,
  defer,
  endWith,
  exhaustMap,
  filter,
  first,
  firstValueFrom,
  from,
  ignoreElements,
  map,
  skipWhile,
  switchMap,
  tap,
  throwError,
} from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { OfflineErrorType, OfflineModeError, isOfflineError } from '@/core/errors/offline-mode.error';
import { SentryService } from '@/core/errors/sentry.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey, SharedStorageKey } from '@/core/storage/storage-keys';
import { injectLazily } from '@/core/util/inject-lazily';
import { Json } from '@/core/util/key-mapping';
import { switchToVoidOnce } from '@/core/util/stream-operators';
import { User } from '@/models/user';
import { isPupil } from '@/models/user-predicates';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { CustomDialogButtonType } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UserBaseService } from './user-base.service';

/** What belongs to one user and must not greet the next. */
const KEYS_OF_USER = [
  SharedStorageKey.IS_PUPIL,
  AppStorageKey.FEED_STREAK,
  AppStorageKey.FEED_WELCOME_MESSAGE,
  AppStorageKey.SOCIAL_LOGIN_PROVIDER,
  AppStorageKey.STUDY_REMINDER_REQUEST_SCHEDULE,
];

/** Brings the logged-in user into the store and takes care of changes. Fetches as soon as somebody is logged in. */
@Injectable({ providedIn: 'root' })
export class UserService extends UserBaseService {
  private readonly appStoreFacade = inject(AppStoreFacade);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly userOfflineService = injectLazily(() =>
    import('@/data/device/user-offline.service').then((m) => m.UserOfflineService),
  );
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly translationService = inject(TranslationService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly sentryService = inject(SentryService);
  private readonly navController = inject(NavController);
  private retryQuestion?: Promise<void>;

  constructor() {
    super();
    this.userStoreFacade.userUnfiltered$
      // A start that never gets as far as the user must not forget how the next one has to speak
      .pipe(skipWhile((user) => !user))
      .subscribe((user) => this.rememberPupil(user));
    // Where the user comes from depends on the connection, so the phone has to tell its state first
    combineLatest([this.authStore.isUserLoggedIn$, this.appStoreFacade.connectionInfo$.pipe(first())])
      .pipe(
        filter(([isUserLoggedIn]) => isUserLoggedIn),
        switchMap(() => this.fetchUser()),
      )
      .subscribe();
    // As after a new password on another device. This question finds out, and says so
    this.authStore.refusals$
      .pipe(
        filter(() => this.authStore.isUserLoggedIn && !this.retryQuestion),
        exhaustMap(() => this.fetchUser()),
      )
      .subscribe();
  }

  /** Never fails: it tells the user itself and offers to try again. */
  fetchUser(): Observable<void> {
    return defer(() => {
      const { userId } = this.authStore;
      return this.loadUser().pipe(
        this.authStore.onlyForSameUser(),
        tap((user) => {
          // Texts ask for the stored pupil flag, so the language follows the user
          this.userStoreFacade.setUser(user);
          this.translationService.useLanguage(user.language);
        }),
        catchError((error: unknown) => {
          if (this.authStore.userId === userId) this.onFetchFailed(error);
          return EMPTY;
        }),
        ignoreElements(),
        endWith(undefined),
      );
    });
  }

  deleteAccount(): Observable<unknown> {
    return defer(() => this.baseService.post(`${this.userPath}delete/`, ''));
  }

  userConfirmedEmail(): void {
    this.userStoreFacade.updateUser({ emailConfirmed: true });
  }

  logout(): void {
    for (const key of KEYS_OF_USER) this.browserStorageService.removeItemLocalStorage(key);
    this.userStoreFacade.logout();
    void this.navController.navigateRoot('/get-started');
  }

  protected executeUpdateUser(builder: UserUpdateBuilder): Observable<void> {
    return this.inOrder<User | undefined>({
      online: () =>
        this.baseService.patch<Json>(this.userPath, builder.getBackendBody(), { version: '2.0' }).pipe(
          map(User.fromJson),
          this.onDevice((user) => this.userOfflineService.mirror(user)),
        ),
      offline: () => this.updateOffline(builder),
      isAheadOfServer: () => this.userOfflineService.isAheadOfServer(),
    }).pipe(
      this.authStore.onlyForSameUser(),
      tap((user) => user && this.userStoreFacade.setUser(user)),
      switchToVoidOnce(),
    );
  }

  private async updateOffline(builder: UserUpdateBuilder): Promise<User | undefined> {
    if (this.platformService.isDevice) await this.userOfflineService.updateUser(builder);
    // Onboarding counts on it that an update without the user is done without a connection
    else if (builder.user) throw new OfflineModeError(OfflineErrorType.INTERNET_CONNECTION_REQUIRED);
    return builder.user;
  }

  private loadUser(): Observable<User> {
    return this.onlineOrOffline(
      () =>
        this.baseService.get<Json>(`${this.userPath}?mobile=true`, { version: '2.0' }).pipe(
          map(User.fromJson),
          this.onDevice((user) => this.userOfflineService.mirror(user)),
        ),
      () => this.getStoredUser(),
    ).pipe(
      // One question that the server fails at must not cover the whole library
      catchError((error: unknown) => {
        const error$ = throwError(() => error);
        return statusOf(error) >= 500 ? from(this.getStoredUser()).pipe(catchError(() => error$)) : error$;
      }),
    );
  }

  private async getStoredUser(): Promise<User> {
    const user = this.platformService.isDevice ? await this.userOfflineService.getUser() : undefined;
    // Somebody who has logged in since may not have been stored yet
    if (user?.id === this.authStore.userId) return user as User;
    throw new OfflineModeError(OfflineErrorType.INTERNET_CONNECTION_REQUIRED);
  }

  private onFetchFailed(error: unknown): void {
    this.sentryService.reportToSentry('Error fetching user:', error);
    // It may fail again, as after a long pause, while the user has not answered yet
    this.retryQuestion ??= this.askToRetry(error).finally(() => (this.retryQuestion = undefined));
  }

  private async askToRetry(error: unknown): Promise<void> {
    // The page that tells of it leads back to the user by itself
    if (await this.appStoreFacade.isUnderMaintenance()) return;
    // A failure can be quicker than the texts
    await firstValueFrom(this.translationService.translationsReady$);
    if (statusOf(error) === 401) return this.askToLogIn();
    const textKey = isOfflineError(error) ? 'OFFLINE_MODE.ERROR.ERROR_USER_GET' : 'ERROR.ERROR_USER_GET';
    await this.customDialogService.showCustomDialog(
      {
        text: this.translationService.get(textKey),
        buttons: [
          {
            textTranslationKey: 'PROFILE.LOG_OUT',
            type: CustomDialogButtonType.SECONDARY_ACCENT,
            handler: () => this.logout(),
          },
          {
            textTranslationKey: 'GLOBAL.RETRY',
            type: CustomDialogButtonType.PRIMARY,
            handler: () => void this.fetchUser().subscribe(),
          },
        ],
      },
      { backdropDismiss: false },
    );
  }

  private async askToLogIn(): Promise<void> {
    await this.customDialogService.showCustomDialog(
      {
        text: this.translationService.get('ERROR.ERROR_LOGIN_EXPIRED'),
        buttons: [
          {
            textTranslationKey: 'AUTH.LOGIN.TITLE',
            type: CustomDialogButtonType.PRIMARY,
            handler: () => {
              // What was not sent yet waits for the same user
              this.browserStorageService.setItemLocalStorage(
                AppStorageKey.HAS_DATA_OF_FORMER_USER,
                this.authStore.userId,
              );
              this.logout();
            },
          },
        ],
      },
      { backdropDismiss: false },
    );
  }

  private rememberPupil(user: User | undefined): void {
    if (user) this.browserStorageService.setItemLocalStorage(SharedStorageKey.IS_PUPIL, isPupil(user));
    else this.browserStorageService.removeItemLocalStorage(SharedStorageKey.IS_PUPIL);
  }
}

function statusOf(error: unknown): number {
  return error instanceof HttpErrorResponse ? error.status : 0;
}
