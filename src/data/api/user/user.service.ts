import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import {
  EMPTY,
  Observable,
  catchError,
  combineLatest,
  concatMap,
  defer,
  endWith,
  filter,
  first,
  firstValueFrom,
  from,
  ignoreElements,
  map,
  of,
  skipWhile,
  switchMap,
  tap,
} from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { OfflineErrorType, OfflineModeError, isOfflineError } from '@/core/errors/offline-mode.error';
import { SentryService } from '@/core/errors/sentry.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { NetworkService } from '@/core/platform/network.service';
import { PlatformService } from '@/core/platform/platform.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey, SharedStorageKey } from '@/core/storage/storage-keys';
import { injectLazily } from '@/core/util/inject-lazily';
import { Json } from '@/core/util/key-mapping';
import { switchToVoidOnce } from '@/core/util/stream-operators';
import { User } from '@/models/user';
import { isPupil } from '@/models/user-predicates';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { UserRepository } from '@/data/device/user.repository';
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
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly userRepository = inject(UserRepository);
  private readonly syncDataDeletionService = injectLazily(() =>
    import('@/data/device/sync-data-deletion.service').then((m) => m.SyncDataDeletionService),
  );
  private readonly platformService = inject(PlatformService);
  private readonly networkService = inject(NetworkService);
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
    combineLatest([this.authStore.isUserLoggedIn$, inject(AppStoreFacade).connectionInfo$.pipe(first())])
      .pipe(
        filter(([isUserLoggedIn]) => isUserLoggedIn),
        switchMap(() => this.fetchUser()),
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
    if (this.platformService.isDevice) void this.syncDataDeletionService.removeAllSynchronizedData();
    void this.navController.navigateRoot('/get-started');
  }

  protected executeUpdateUser(builder: UserUpdateBuilder): Observable<void> {
    if (this.networkService.isConnected()) {
      return this.baseService.patch<Json>(this.userPath, builder.getBackendBody(), { version: '2.0' }).pipe(
        map(User.fromJson),
        this.authStore.onlyForSameUser(),
        tap((user) => this.userStoreFacade.setUser(user)),
        concatMap((user) => (this.platformService.isDevice ? this.userRepository.updateUser(user) : of(user))),
        switchToVoidOnce(),
      );
    }
    const { user } = builder;
    // Onboarding counts on it that such an update is done without a connection.
    if (!user) return of(undefined);
    return from(this.userRepository.updateUserOffline(user)).pipe(
      tap((updated) => this.userStoreFacade.setUser(updated)),
      switchToVoidOnce(),
    );
  }

  private loadUser(): Observable<User> {
    if (this.networkService.isConnected()) {
      return this.baseService.get<Json>(`${this.userPath}?mobile=true`, { version: '2.0' }).pipe(
        map(User.fromJson),
        this.authStore.onlyForSameUser(),
        concatMap((user) => (this.platformService.isDevice ? this.userRepository.saveUser(user) : of(user))),
      );
    }
    return from(this.getStoredUser());
  }

  private async getStoredUser(): Promise<User> {
    const user = this.platformService.isDevice ? await this.userRepository.getUser() : undefined;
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
    const textKey = isOfflineError(error) ? 'OFFLINE_MODE.ERROR.ERROR_USER_GET' : 'ERROR.ERROR_USER_GET';
    // A failure can be quicker than the texts
    await firstValueFrom(this.translationService.translationsReady$);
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

  private rememberPupil(user: User | undefined): void {
    if (user) this.browserStorageService.setItemLocalStorage(SharedStorageKey.IS_PUPIL, isPupil(user));
    else this.browserStorageService.removeItemLocalStorage(SharedStorageKey.IS_PUPIL);
  }
}
