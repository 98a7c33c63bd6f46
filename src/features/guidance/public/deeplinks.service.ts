/*
 * Takes links that open the app, or that a tapped notification carries, and carries out what they
 * ask for. Each one is parsed in follow, which resolves tracked mail links and follows the result
 * once more, hands known types to open and leaves the rest to openUnknown. Pages that need a free
 * screen go through openWhenFree, and requests through whileWaiting, which shows the loading
 * indicator. Errors that a branch does not handle itself end in follow as a log entry.
 */
import { Injectable, NgZone, inject } from '@angular/core';
import { HttpErrorResponse } from '@angular/common/http';
import { App, URLOpenListenerEvent } from '@capacitor/app';
import { NavController } from '@ionic/angular/nav-controller';
import { Observable } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { AuthData, AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { pluginEvents } from '@/core/platform/plugin-events';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { NavigationService } from '@/session/navigation.service';
import { Studyset } from '@/models/studyset';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { StudygroupsProxyService } from '@/data/api/studygroups/studygroups-proxy.service';
import { UserService } from '@/data/api/user/user.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { PopoverController } from '@/ui/overlays/overlay-controllers';
import { UtilsService } from '@/ui/overlays/utils.service';
import { AuthService } from '@/features/account/public/auth.service';
import { DeeplinkData, DeeplinkType, parseDeeplink } from '../links/deeplink';
import { AutomaticTransitionService } from './automatic-transition.service';

/** By the backend's number for the reason. */
const JoinErrorKeys: Readonly<Record<number, string>> = {
  4: 'ERROR.ERROR_STUDYGROUP_MEMBER_LIMIT',
  5: 'ERROR.ERROR_STUDYGROUP_INVITATION_EXPIRED',
  6: 'ERROR.ERROR_STUDYGROUP_INVITATION_MISMATCH',
};
/**
 * Tells analytics that a studyset was opened by a link, whether directly or through a transition.
 */
const studysetTrackingSource = 'deep_link';

/** Opens what a link from outside leads to. Links hold one-time tokens: nothing of them but the path is logged. */
@Injectable({ providedIn: 'root' })
export class DeeplinksService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly authService = inject(AuthService);
  private readonly authStore = inject(AuthStore);
  private readonly automaticTransitionService = inject(AutomaticTransitionService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly environment = inject(EnvironmentBase);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly messageService = inject(MessageService);
  private readonly navController = inject(NavController);
  private readonly navigationService = inject(NavigationService);
  private readonly platformService = inject(PlatformService);
  private readonly popoverController = inject(PopoverController);
  private readonly studygroupsProxyService = inject(StudygroupsProxyService);
  private readonly translationService = inject(TranslationService);
  private readonly userService = inject(UserService);
  private readonly utilsService = inject(UtilsService);
  private readonly zone = inject(NgZone);

  /** From now on, and for the link that has started the app: the phone keeps it until somebody listens. */
  setupDeeplinks(): void {
    // To be called once: nothing here ends the subscription or looks for an earlier one.
    if (!this.platformService.isDevice) return;
    pluginEvents<URLOpenListenerEvent>(this.zone, (listener) => App.addListener('appUrlOpen', listener)).subscribe({
      // Not awaited, so a second link can be under way before the first is done.
      next: ({ url }) => void this.onDeeplinkReceived(url),
      error: (error: unknown) => this.loggerService.error('Links cannot be followed:', error),
    });
  }

  /**
   * Leaves out the isResolved flag, so a link from outside always starts with its one resolution
   * still to come.
   */
  async onDeeplinkReceived(link: string): Promise<void> {
    await this.follow(link);
  }

  private async follow(link: string, isResolved = false): Promise<void> {
    const data = parseDeeplink(link);
    // A link that cannot be parsed is dropped without a message or a log entry.
    if (!data) return;
    this.loggerService.info('Link:', data.deeplinkRoute, data.routeString);
    try {
      // Tracked links are handled here because they need the whole link, which open does not get.
      // The branches are awaited so that their rejections reach the catch.
      if (data.deeplinkRoute === DeeplinkType.SENDGRID) await this.followTrackedLink(link, isResolved);
      else if (data.deeplinkRoute) await this.open(data.deeplinkRoute, data);
      else await this.openUnknown(data);
    } catch (error) {
      this.loggerService.error('The link leads nowhere:', data.deeplinkRoute, error);
    }
  }

  /**
   * The result is ignored by follow, so the branches may return whatever their last call gives.
   */
  private async open(type: DeeplinkType, { params, routeString }: DeeplinkData): Promise<unknown> {
    switch (type) {
      case DeeplinkType.REGISTER:
        // Opens no page: the link just leaves its referral for a later sign-up.
        return this.keepReferral(params);
      case DeeplinkType.RESET_PASSWORD:
        return this.openPasswordReset(params);
      case DeeplinkType.MAGIC_LINK:
        return this.useMagicLink(params);
      case DeeplinkType.EMAIL_CONFIRMATION:
        return this.confirmEmail(params);
      case DeeplinkType.STUDYSET_LEGACY:
        this.keepReferral(params);
        // The ID goes before show_more, so a link with both opens the studyset and not the search.
        if (params.get('id')) return this.openStudyset(params.get('id'));
        return params.get('show_more') && this.openWhenFree(() => this.navigationService.navigateToSearch());
      case DeeplinkType.STUDYSET:
        this.keepReferral(params);
        // The ID is the last part of the path: "studyset/5" gives "5". A path that ends in a slash
        // gives an empty text, which openStudyset ignores.
        return this.openStudyset(routeString.split('/').at(-1));
      case DeeplinkType.UNI_SELECTION:
        return this.openWhenFree(() =>
          this.automaticTransitionService.executeProfileTransition({ uniSelection: true }),
        );
      case DeeplinkType.SCHOOL_SELECTION:
        // Here the school may be asked for, unlike with notifications. The transition starts the
        // questions just for a logged-in user.
        return this.openWhenFree(() =>
          this.automaticTransitionService.executeProfileTransition({ schoolSelection: true }),
        );
      case DeeplinkType.JOIN_STUDYGROUP:
        await this.customDialogService.showAlertMessage('DEEPLINK.OLD_STUDYGROUP_DEEPLINK');
        return this.openLibrary();
      case DeeplinkType.CONTRIBUTE:
        return this.joinStudygroup(params);
      case DeeplinkType.OFFER:
        return this.openOffer(params.get('campaign-url'));
      case DeeplinkType.FLASHCARD_QUIZ:
        // A missing parameter becomes NaN, which startQuiz turns away.
        return this.startQuiz(Number(params.get('studysetid')));
      case DeeplinkType.FB_DEFERRED_APP_LINK:
      case DeeplinkType.SENDGRID:
        return undefined;
    }
  }

  /** Once for each link: an address that leads to itself would be asked for without end. */
  private async followTrackedLink(link: string, isResolved: boolean): Promise<void> {
    // In the first round the link is resolved and its address followed with isResolved set. If
    // that address is a tracked link too, the second round asks for nothing and shows the error.
    const address = isResolved ? undefined : await this.resolve(link);
    if (address) await this.follow(address, true);
    else await this.customDialogService.showAlertMessage('ERROR.ERROR_DEEPLINK');
  }

  private async openUnknown({ url, routeString }: DeeplinkData): Promise<void> {
    this.loggerService.warn('Received deeplink that does not match one of the registered routes', routeString);
    // Other unknown links end here, with the warning as their only trace.
    if (!url.includes(`${this.environment.MAIL_TRACKING_HOST}/ls/click`)) return;
    const address = await this.resolve(url);
    // Goes to the external browser and not back to follow, so the address is not read as a
    // deeplink again.
    if (address) this.inAppBrowserService.openLinkExternal(address);
    else await this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
  }

  private resolve(link: string): Promise<string | null> {
    // Null stands for a failed request as well as for no answer, so both callers can show their
    // own message and need no catch.
    return this.whileWaiting(this.authService.resolveUrl(link)).catch(() => null);
  }

  /** Whoever has invited a newcomer is named with the sign-up. */
  private keepReferral(params: DeeplinkData['params']): void {
    const referralId = params.get('ref');
    // A logged-in user has no sign-up ahead, so the referral is dropped.
    if (referralId && !this.authStore.isUserLoggedIn)
      this.messageService.sendOnRetrievedRefIdOfInvitingUser(referralId);
  }

  private async openPasswordReset(params: DeeplinkData['params']): Promise<void> {
    // Comes before the checks, so an open popover closes even when the link is then ignored.
    await (await this.popoverController.getTop())?.dismiss();
    const credentials = readCredentials(params);
    if (this.authStore.isUserLoggedIn || !credentials) return;
    this.analyticsService.trackEvent({ action: 'reset_pwd_received' });
    await this.navController.navigateForward('/change-password', { queryParams: credentials });
  }

  private async useMagicLink(params: DeeplinkData['params']): Promise<void> {
    // The token is not sent in this case, so the link is not used up by the app.
    if (params.get('target') === 'web')
      return void (await this.customDialogService.showAlertMessage('DEEPLINK.MAGIC_LINK_WEB_TARGET'));
    const credentials = readCredentials(params);
    // Checked before the tracking: a link that is ignored does not count as received.
    if (this.authStore.isUserLoggedIn || !credentials) return;
    this.analyticsService.trackEvent({ action: 'magic_link_received' });
    const { token, uid } = credentials;
    const login$ = this.authService.useMagicLink(token, uid);
    // A failed request, an empty answer and a refusal all come out falsy and lead to the same
    // message.
    const isLoggedIn = await this.whileWaiting(login$, 'DEEPLINK.MAGIC').catch(() => false);
    if (isLoggedIn) await this.navigationService.navigateToLibrary();
    else await this.customDialogService.showAlertMessage('ERROR.ERROR_MAGIC_LINK');
  }

  private async confirmEmail(params: DeeplinkData['params']): Promise<void> {
    const credentials = readCredentials(params);
    // The login is not asked about here, unlike with the other two mail links: an address can be
    // confirmed either way.
    if (!credentials) return;
    this.analyticsService.trackEvent({ action: 'email_confirmation_received' });
    const confirmation$ = this.authService.confirmEmail(credentials.token, credentials.uid);
    const answer = await this.whileWaiting(confirmation$).catch(() => null);
    // Both are required because the answer may serve as the login data further down.
    if (!answer?.id || !answer.token)
      return void (await this.customDialogService.showAlertMessage('ERROR.ERROR_EMAIL_CONFIRMATION'));

    const event = 'email_confirmation_success';
    this.analyticsService.trackEvent({ action: event });
    this.analyticsService.trackSingularEvent(event);
    this.analyticsService.trackFacebookEvent(event);
    // Whoever is logged in keeps the session and just has the confirmation noted. Otherwise the
    // answer becomes the login, and it is stored before the library opens so that the page finds a
    // user.
    if (this.authStore.isUserLoggedIn) {
      this.userService.userConfirmedEmail();
    } else {
      this.authStore.setAuthData(answer as AuthData);
      await this.navigationService.navigateToLibrary();
    }
    await this.customDialogService.showAlertMessageWithHeading(
      'CONFIRM_MAIL.SUCCESS_TITLE',
      'CONFIRM_MAIL.SUCCESS_MESSAGE',
    );
  }

  private async openStudyset(id: string | null | undefined): Promise<void> {
    // Missing, non-numeric and zero IDs all end here in silence: null becomes 0 and "abc" becomes
    // NaN.
    if (!Number(id)) return;
    if (!this.authStore.isUserLoggedIn)
      return void (await this.customDialogService.showAlertMessage('DEEPLINK.LOGIN_REQUIRED'));
    // Opens the studyset on top of the current page, whereas executeStudysetTransition puts the
    // library below it first.
    await this.openWhenFree(() => this.navigationService.navigateForwardToStudyset(Number(id), studysetTrackingSource));
  }

  private async joinStudygroup(params: DeeplinkData['params']): Promise<void> {
    // An empty studyset_id counts as missing, so "studyset_id=&subject_id=8" gives 8. Without a
    // usable number nothing happens.
    const studysetId = Number(params.get('studyset_id') || params.get('subject_id'));
    if (!studysetId) return;
    const token = params.get('token') ?? '';
    // Nothing is joined without a login: the referral and the token are handed on as messages, and
    // the user is told to log in.
    if (!this.authStore.isUserLoggedIn) {
      this.keepReferral(params);
      // The group is joined with the next login
      this.messageService.sendOnRetrievedStudygroupTokenViaDeeplink(token);
      return void (await this.customDialogService.showAlertMessage('DEEPLINK.LOGIN_TO_JOIN_STUDYGROUP'));
    }
    try {
      const studyset = await this.whileWaiting(this.studygroupsProxyService.joinStudygroup(studysetId, token));
      if (studyset) await this.offerStudyset(studyset);
    } catch (error) {
      // Must come before the message, because opening the library closes overlays and would take
      // an earlier dialog with it.
      await this.openLibrary();
      // True means that the error has been dealt with as being offline, so no second message
      // follows.
      if (this.utilsService.handlePotentialOfflineError(error)) return;
      // Code 4 gives the member limit text. An error without a code becomes NaN, finds no key and
      // gets the generic text.
      const code = Number((error as Partial<HttpErrorResponse>).error?.error_code);
      void this.customDialogService.showAlertMessage(JoinErrorKeys[code] ?? 'ERROR.ERROR_STUDYGROUP_JOIN_GENERIC');
    }
  }

  private offerStudyset({ id: studysetId, name: subjectName }: Studyset): Promise<void> {
    return this.customDialogService.showSimpleDialog({
      textTranslationKey: 'DEEPLINK.JOINED_STUDYGROUP',
      textTranslationParams: { subjectName },
      confirmButtonTranslationKey: 'DEEPLINK.GO_TO_SUBJECT',
      // Runs when the user decides, so whether pages can be opened is asked at that moment and not
      // when the link came in.
      confirmHandler: () =>
        void this.openWhenFree(() =>
          this.automaticTransitionService.executeStudysetTransition(
            { studysetId, selection: StudysetDetailSelection.ALL },
            { studysetTrackingSource },
          ),
        ),
      cancelHandler: () => void this.openLibrary(),
    });
  }

  private async openOffer(url: string | undefined): Promise<void> {
    if (!url) return;
    this.analyticsService.trackEvent({
      action: 'deeplink_offer_link',
      priority: EventPriority.HIGH,
      properties: { url },
    });
    // Does not pass through openWhenFree, so an offer also opens while the onboarding runs.
    await this.inAppBrowserService.openLink(url, () => undefined);
  }

  private async startQuiz(studysetId: number): Promise<void> {
    // Stops without a message when logged out, unlike openStudyset.
    if (!studysetId || !this.authStore.isUserLoggedIn) return;
    // The flashcards selection is needed: the transition ignores startQuiz with any other.
    await this.openWhenFree(() =>
      this.automaticTransitionService.executeStudysetTransition(
        { studysetId, selection: StudysetDetailSelection.FLASHCARDS, startQuiz: true },
        { studysetTrackingSource },
      ),
    );
  }

  private openLibrary(): Promise<unknown> {
    return this.openWhenFree(() => this.navigationService.navigateToLibrary());
  }

  private async openWhenFree(open: () => Promise<unknown>): Promise<void> {
    // Takes a function and not a promise, so the navigation cannot begin before the check and the
    // closing of overlays. During the onboarding of a logged-in user the link opens nothing.
    if (await this.automaticTransitionService.makeWayForPages()) await open();
  }

  /** Two links may be on their way at once, so neither waits for the other. */
  private async whileWaiting<Answer>(answer$: Observable<Answer>, textKey?: string): Promise<Answer | null> {
    // Without a key no text is passed, and the indicator is shown on its own.
    this.loadingService.showLoading(textKey && this.translationService.get(textKey));
    try {
      return await firstValueOrNull(answer$);
    } finally {
      // Also runs when the request fails, or the indicator would stay. The error itself goes on to
      // the caller, and each caller here catches it.
      this.loadingService.hideLoading();
    }
  }
}

/** What links in e-mails prove a right with, once. */
function readCredentials(params: DeeplinkData['params']): { readonly token: string; readonly uid: string } | undefined {
  const [token, uid] = [params.get('token'), params.get('uid')];
  // Both or nothing, so callers need a single check. A parameter that is present but empty still
  // counts as given.
  return token === undefined || uid === undefined ? undefined : { token, uid };
}
