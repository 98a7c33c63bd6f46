/*
 * Builds links to the app, to studysets and to study groups and passes them to the share sheet of
 * the device. The share methods take studysets from the store or else the server, may ask the user
 * to make one public, and end in linkTo and openShareSheet. For studysets and study groups
 * alertOnFailure wraps this work and turns errors into a log entry and an alert. canShareStudyset
 * stands apart and only answers a question.
 */
import { Injectable, inject } from '@angular/core';
import { Share, ShareOptions as ShareSheet } from '@capacitor/share';
import { Observable, finalize, firstValueFrom, of, switchMap } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { NetworkService } from '@/core/platform/network.service';
import { PlatformService } from '@/core/platform/platform.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { Studygroup } from '@/models/studygroup';
import { Studyset } from '@/models/studyset';
import { canShareStudyset } from '@/models/studyset-predicates';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { AnalyticsService } from './analytics.service';
import { TargetMarketService } from './target-market.service';

/** From where a studyset was shared, for analytics. */
export const ShareLocation = {
  DEEPLINK: 'deeplink',
  CONSUMER_STUDYSET: 'consumer_subject',
  SEARCH: 'search',
  STUDYSET_DETAIL: 'subject_detail',
  STUDYSETS: 'subjects',
  QUIZ: 'quiz',
  STUDYGROUP: 'studygroup',
} as const;
/**
 * The union of the values above. They go into the analytics events as they are: QUIZ is sent as
 * 'quiz'.
 */
export type ShareLocation = (typeof ShareLocation)[keyof typeof ShareLocation];

export interface ShareOptions {
  readonly location: ShareLocation;
}

/** Lets the phone send links to others. Never fails: what goes wrong is told to the user here. */
@Injectable({ providedIn: 'root' })
export class SharingService {
  private readonly customDialogService = inject(CustomDialogService);
  private readonly translationService = inject(TranslationService);
  private readonly networkService = inject(NetworkService);
  private readonly loadingService = inject(LoadingService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly platformService = inject(PlatformService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly targetMarketService = inject(TargetMarketService);
  private readonly loggerService = inject(LoggerService);

  async shareApp(): Promise<void> {
    if (this.alertWhenOffline() || !this.platformService.isDevice) return;
    const query = { web_source: 'activeuserreferral', utm_medium: 'mobileapp', utm_term: 'mailreferral' };
    await this.openShareSheet({
      text: this.translationService.get('PROFILE.INVITE_MESSAGE'),
      title: this.translationService.get('PROFILE.INVITE_TITLE'),
      url: await this.linkTo('register', query),
    });
  }

  async shareStudysetWithId(studysetId: number, options: ShareOptions): Promise<void> {
    if (this.alertWhenOffline()) return;
    // Loading happens inside the wrapper, so a failed request is alerted too. shareStudyset
    // handles its own errors, so no second alert follows.
    await this.alertOnFailure(async () => this.shareStudyset(await this.loadStudyset(studysetId), options));
  }

  /** A private studyset has to be made public first, as a whole, which the user is asked for. */
  async shareStudyset(studyset: Studyset, { location }: ShareOptions): Promise<void> {
    if (this.alertWhenOffline()) return;
    await this.alertOnFailure(async () => {
      // The root decides: for subtopic 2 of studyset 1 the shared flag of 1 counts, while the link
      // still leads to 2.
      const root = await this.parentOrSelf(studyset);
      if (root.shared) return this.shareLink(studyset, location);
      // parentOrSelf climbs one level only, so a private parent that itself has a parent ends
      // here, and the user sees the failure alert.
      if (root.parentId) throw new Error('Programming error: The given studyset is not a root studyset');
      return this.customDialogService.showSimpleDialog({
        textTranslationKey: questionFor(root, studyset),
        textTranslationParams: { subjectName: root.name },
        // Has its own wrapper, since the outer one covers the handler only if the dialog waits for
        // it. The update has to succeed before the link goes out, or it would lead to a private
        // studyset.
        confirmHandler: () =>
          this.alertOnFailure(async () => {
            await this.makePublic(root);
            await this.shareLink(studyset, location);
          }),
      });
    });
  }

  /**
   * Unlike the other share methods, this one does not stop when offline.
   */
  async shareStudygroup(studygroup: Studygroup, studyset: Studyset): Promise<void> {
    await this.alertOnFailure(async () => {
      const { id, name } = await this.parentOrSelf(studyset);
      // Both parameters carry the id of the root: for subtopic 2 of studyset 1 both are 1.
      const query = { token: studygroup.token, subject_id: `${id}`, studyset_id: `${id}` };
      await this.openShareSheet({
        text: this.translationService.get('STUDYGROUP.INVITE_MESSAGE', { subjectName: name }),
        title: this.translationService.get('STUDYGROUP.INVITE_TITLE', { subjectName: name }),
        url: await this.linkTo('contribute', query),
      });
    });
  }

  /** Whether the user may share it and everything above it. */
  canShareStudyset(studyset: Studyset): Observable<boolean> {
    // Without "this" the name means the imported check of a single studyset; with it, this method,
    // which climbs from parent to parent. The first refusal ends the climb with false, a studyset
    // without a parent ends it with true. Parents come from the server, and a failed request
    // reaches the subscriber as an error.
    if (!canShareStudyset(studyset)) return of(false);
    if (!studyset.parentId) return of(true);
    return this.studysetsService
      .getStudyset(studyset.parentId)
      .pipe(switchMap((parent) => this.canShareStudyset(parent)));
  }

  private async shareLink({ id, name }: Studyset, location: ShareLocation): Promise<void> {
    // Sent before the sheet opens, so it also counts attempts that the user then cancels.
    this.analyticsService.trackEvent({
      action: 'share_subject',
      priority: EventPriority.HIGH,
      properties: { location },
    });
    await this.openShareSheet({
      text: this.translationService.get('INVITATION.INVITE_MESSAGE', { subjectName: name }),
      title: this.translationService.get('INVITATION.INVITE_TITLE', { subjectName: name }),
      url: await this.linkTo(`studysets/${id}`),
    });
  }

  private async makePublic(root: Studyset): Promise<void> {
    // Only the root is sent to the server. If that fails, the method ends before a subtopic in the
    // store is changed.
    await this.whileLoading(this.studysetsService.updateStudyset(new StudysetUpdateBuilder(root).shared(true)));
    for (const id of await firstValueFrom(this.studysetsStoreFacade.subtopicIdsByParentId(root.id)))
      this.studysetsStoreFacade.updateStudyset({ id, changes: { shared: true } });
  }

  /** The link names who has sent it. */
  private async linkTo(path: string, query: Readonly<Record<string, string>> = {}): Promise<string> {
    const { refId = '' } = await firstValueFrom(this.userStoreFacade.user$);
    // ref comes after the spread, so a query cannot override it. URLSearchParams encodes the
    // values: 'a&b' becomes a%26b.
    return `https://${this.targetMarketService.resolveWebAppUrl()}/${path}?${new URLSearchParams({ ...query, ref: refId })}`;
  }

  private async openShareSheet(content: Required<Pick<ShareSheet, 'text' | 'title' | 'url'>>): Promise<void> {
    this.analyticsService.trackSingularEvent('friend_invite_any');
    this.analyticsService.trackFacebookEvent('friend_invite_any');
    if (!this.platformService.isDevice) return;
    // A cancelled sheet rejects as well. Caught here, it does not reach alertOnFailure, which
    // would show an error.
    try {
      await Share.share(content);
    } catch (error) {
      // Also when the user changes their mind
      this.loggerService.info('Nothing was shared:', error);
    }
  }

  private async parentOrSelf(studyset: Studyset): Promise<Studyset> {
    return studyset.parentId ? this.loadStudyset(studyset.parentId) : studyset;
  }

  private async loadStudyset(id: number): Promise<Studyset> {
    const stored = await firstValueFrom(this.studysetsStoreFacade.studysetByIdUnfiltered(id));
    // The loading indicator appears only when the store has no such studyset.
    return stored ?? this.whileLoading(this.studysetsService.getStudyset(id));
  }

  private whileLoading<Result>(work$: Observable<Result>): Promise<Result> {
    this.loadingService.showLoading();
    // firstValueFrom unsubscribes after the first value, and finalize runs then as well as on an
    // error, so the indicator is hidden either way.
    return firstValueFrom(work$.pipe(finalize(() => this.loadingService.hideLoading())));
  }

  private alertWhenOffline(): boolean {
    if (this.networkService.isConnected()) return false;
    void this.customDialogService.showAlertMessage('OFFLINE_MODE.DISCLAIMERS.SHARING_OFFLINE_ALERT');
    return true;
  }

  private async alertOnFailure(work: () => Promise<void>): Promise<void> {
    try {
      // The work has to await or return its promises; a rejection it lets go of would miss this
      // catch.
      await work();
    } catch (error) {
      this.loggerService.error(error);
      void this.customDialogService.showAlertMessage('ERROR.ERROR_SHARE_SUBJECT');
    }
  }
}

function questionFor(root: Studyset, studyset: Studyset): string {
  // Checked first, so a root without subtopics gets the plain question. If root 1 has 2 subtopics,
  // sharing 1 gives the SUBJECT_WITH_SUBTOPICS text and sharing subtopic 2 the SUBSET text.
  if (!root.subtopicCount) return 'SHARING.SHARE_SUBJECT_MESSAGE';
  return root.id === studyset.id
    ? 'SHARING.SHARE_SUBJECT_WITH_SUBTOPICS_MESSAGE'
    : 'SHARING.SHARE_SUBSET_WITH_SUBTOPICS_MESSAGE';
}
