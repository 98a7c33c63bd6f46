/*
 * Turns a tapped push notification into tracking events and at most one destination. The click is
 * tracked first; then a link, if there is one, goes to DeeplinksService, and otherwise the named
 * page is opened once the transition service allows it. The JSON transitions are parsed just in
 * the branch that uses them, so a broken one spoils no other kind of notification. Errors from
 * opening a page are logged and do not reach the caller.
 */
import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { PushNotificationSchema } from '@capacitor/push-notifications';
import { AuthStore } from '@/core/auth/auth.store';
import { TabName } from '@/core/config/routes';
import { LoggerService } from '@/core/errors/logger.service';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { NavigationService } from '@/session/navigation.service';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { AutomaticTransitionService } from './public/automatic-transition.service';
import { DeeplinksService } from './public/deeplinks.service';
import { BrowserLinkTransition, ProfileTransition, SearchTransition, StudysetTransition } from './transitions';

/** What the backend sends along with a notification. The transitions are JSON. */
interface NotificationData {
  /**
   * Goes with each event tracked here, as "unknown" when it is absent.
   */
  readonly notification_name?: string;
  /** In place of the notification's own texts. */
  readonly title?: string;
  readonly body?: string;
  /**
   * Wins over the page when both are sent.
   */
  readonly deeplink?: string;
  /**
   * Picks the branch in openPage; a value without a branch opens nothing.
   */
  readonly page?: string;
  /**
   * Read for "subjects" as well as "studysets", and before subjectTransition.
   */
  readonly studysetTransition?: string;
  readonly subjectTransition?: string;
  readonly searchTransition?: string;
  readonly profileTransition?: string;
  readonly browserLinkTransition?: string;
}

/** Opens what a tapped notification is about. */
@Injectable({ providedIn: 'root' })
export class NotificationTapService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly authStore = inject(AuthStore);
  private readonly automaticTransitionService = inject(AutomaticTransitionService);
  private readonly deeplinksService = inject(DeeplinksService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly loggerService = inject(LoggerService);
  private readonly navController = inject(NavController);
  private readonly navigationService = inject(NavigationService);

  async handleTap({ title, body, data: sentData }: PushNotificationSchema): Promise<void> {
    // Stands before the tracking, so a tap without a login leaves no event.
    if (!this.authStore.isUserLoggedIn) return;
    const data: NotificationData = sentData ?? {};
    const notificationName = data.notification_name ?? 'unknown';
    // The texts go with the click alone; the event for the target carries just the name of the
    // notification.
    const track = (event: string, texts = {}) =>
      this.analyticsService.trackEvent({ action: event, properties: { notificationName, ...texts } });
    track('notification_click', {
      notificationTitle: data.title ?? title,
      notificationMessage: data.body ?? body,
    });
    // Overlays are not closed here, since DeeplinksService asks for that itself where it opens
    // pages through openWhenFree.
    if (data.deeplink) return this.deeplinksService.onDeeplinkReceived(data.deeplink);
    // The page is checked first, so a notification without one closes no overlay. The second check
    // fails while the onboarding of a logged-in user runs.
    if (!data.page || !(await this.automaticTransitionService.makeWayForPages())) return;
    try {
      // Has to be awaited, or a rejected navigation would miss the catch below. A target of "feed"
      // is tracked as "notification_click_feed".
      await this.openPage(data, (target) => track(`notification_click_${target}`));
    } catch (error) {
      this.loggerService.error('The notification leads nowhere:', data, error);
    }
  }

  /**
   * Branches that call track do so before they navigate, so the event says what was asked for and
   * not that it opened. Search, magic link, browser link and a profile transition report no
   * target.
   */
  private async openPage(data: NotificationData, track: (target: string) => void): Promise<unknown> {
    const { searchTransition, profileTransition, browserLinkTransition } = data;
    switch (data.page) {
      case 'feed':
        track('feed');
        return this.navigationService.goToTab(TabName.FEED);
      case 'subjects':
      case 'studysets':
        // An empty studysetTransition also falls back to the older field's neighbour,
        // subjectTransition; without either, openStudyset opens the library.
        return this.openStudyset(data.studysetTransition || data.subjectTransition, track);
      case 'search':
        // Without a transition the search opens unfiltered, while {"subjectId":3} leads to
        // /tabs/search?subjectId=3.
        return this.automaticTransitionService.executeSearchTransition(
          searchTransition ? (JSON.parse(searchTransition) as SearchTransition) : {},
        );
      case 'create-subject':
      case 'create-studyset':
        track('create_subject');
        return this.navigationService.navigateToCreateStudyset({ root: true });
      case 'statistics':
      case 'studyplan':
        track('statistics');
        return this.navigationService.goToTab(TabName.STUDYPLAN);
      case 'profile':
        if (profileTransition) {
          // The questions about the school are for links alone
          const { feedback, uniSelection } = JSON.parse(profileTransition) as ProfileTransition;
          return this.automaticTransitionService.executeProfileTransition({ feedback, uniSelection });
        }
        track('profile');
        return this.navigationService.goToTab(TabName.FEED);
      case 'magic-link':
        return this.navController.navigateForward('/code');
      case 'browser-link': {
        if (!browserLinkTransition) return undefined;
        const { link } = JSON.parse(browserLinkTransition) as BrowserLinkTransition;
        return this.inAppBrowserService.openLink(link, () => undefined);
      }
      default:
        return undefined;
    }
  }

  /**
   * Ends in one of three ways: no JSON opens the library, JSON that yields no transition opens
   * nothing and reports no target, and the rest opens the studyset above the library.
   */
  private async openStudyset(json: string | undefined, track: (target: string) => void): Promise<unknown> {
    if (!json) {
      track('subjects');
      return this.navigationService.navigateToLibrary();
    }
    const transition = StudysetTransition.fromJson(json);
    if (!transition) return undefined;
    track(describe(transition));
    return this.automaticTransitionService.executeStudysetTransition(transition, {
      studysetTrackingSource: 'notification',
      openFlashcardsTrackingSource: 'notification',
    });
  }
}

/** For analytics. */
function describe({ selection, share, learnFlashcards, slidesetId }: StudysetTransition): string {
  const { FLASHCARDS, DOCUMENTS } = StudysetDetailSelection;
  // The first match counts, so a shared studyset is reported as such whatever its selection. With
  // the documents selected, slidesetId 7 gives "documents_open" and no slidesetId gives
  // "subjects_documents"; a selection of all ends at "subjects".
  if (share) return 'subjects_share';
  if (selection === FLASHCARDS) return learnFlashcards ? 'flashcards_learn' : 'subjects_flashcards';
  if (selection === DOCUMENTS) return slidesetId ? 'documents_open' : 'subjects_documents';
  return 'subjects';
}
