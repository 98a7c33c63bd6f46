import { Injectable, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import {
  EMPTY,
  Observable,
  Subject,
  catchError,
  combineLatest,
  defer,
  filter,
  finalize,
  ignoreElements,
  map,
  merge,
  takeUntil,
  tap,
} from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { CompanyProfile, CompanyProfileType } from '@/models/company-profile';
import { FeedConditionalAction, FeedItem } from '@/models/feed';
import { Studyset } from '@/models/studyset';
import { CompanyProfileService } from '../company-profiles/company-profile.service';
import { FeedService } from '../feed.service';

/** So many of the phone's own stand in until the server has said which were used last. */
const EXPECTED_STUDYSETS = 4;

/** Shown before the first greeting of all has come; it only keeps the room free. */
export const NO_TITLE = 'X';

/** What the feed shows. It begins with what the phone knows, and each part follows by itself when its answer comes. */
@Injectable()
export class FeedPageStore {
  private readonly companyProfileService = inject(CompanyProfileService);
  private readonly feedService = inject(FeedService);
  private readonly loggerService = inject(LoggerService);

  /** Names the part that is asked for anew: an earlier answer must not come after it. */
  private readonly newerLoads$ = new Subject<string>();
  private readonly fetchedStudysets = signal<readonly Studyset[] | undefined>(undefined);
  private readonly expectedStudysets = toSignal(lastUsedStudysets(inject(StudysetsStoreFacade)), { initialValue: [] });
  private readonly companyProfiles = signal<readonly CompanyProfile[]>([]);
  private readonly items = signal<readonly FeedItem[]>([]);
  private readonly isCompanyProfileTypeGroup = Math.random() > 0.25;

  readonly welcomeTitle = signal(this.feedService.lastWelcomeMessage?.title ?? NO_TITLE);
  readonly streak = signal(this.feedService.expectedStreak?.currentLoggedInStreak);
  readonly feedConditionalAction = signal<FeedConditionalAction | undefined>(undefined);
  /** Whether the server has answered what to do next, or won't. */
  readonly isActionSettled = signal(false);
  readonly recentStudysets = computed(() => this.fetchedStudysets() ?? this.expectedStudysets());
  readonly adFeedItemForTop = computed(() => this.items()[0]);
  readonly secondFeedItem = computed(() => this.items()[1]);

  readonly topFeedProfilesType = this.isCompanyProfileTypeGroup
    ? CompanyProfileType.COMPANY
    : CompanyProfileType.UNIVERSITY;
  readonly bottomFeedProfilesType = this.isCompanyProfileTypeGroup
    ? CompanyProfileType.UNIVERSITY
    : CompanyProfileType.COMPANY;
  readonly topCompanyProfiles = computed(() => this.profilesOf(this.topFeedProfilesType));
  readonly bottomCompanyProfiles = computed(() => this.profilesOf(this.bottomFeedProfilesType));

  /** Ends once everything has been answered or has failed. */
  loadFeed(): Observable<never> {
    return merge(
      this.loadHeader(),
      this.loadWhatLearningChanges(),
      this.load('feed items', 'warn', this.feedService.getFeed(), (items) => this.items.set(items)),
      this.load('company profiles', 'warn', this.companyProfileService.getCompanyProfiles(), (profiles) =>
        this.companyProfiles.set(profiles),
      ),
    );
  }

  /** All that there is without a connection. */
  loadHeader(): Observable<never> {
    return merge(
      this.load('greeting', 'info', this.feedService.getWelcomeMessage(), ({ title }) => this.welcomeTitle.set(title)),
      this.load('streak', 'error', this.feedService.getStreak(), ({ currentLoggedInStreak }) =>
        this.streak.set(currentLoggedInStreak),
      ),
    );
  }

  /** What is another after a visit to the rest of the app. */
  loadWhatLearningChanges(): Observable<never> {
    return merge(
      this.load('next action', 'error', this.feedService.getConditionalActionButton(), (action) =>
        this.feedConditionalAction.set(action),
      ).pipe(finalize(() => this.isActionSettled.set(true))),
      this.load('recent studysets', 'error', this.feedService.getRecentStudysets(), (studysets) =>
        this.fetchedStudysets.set(studysets),
      ),
    );
  }

  /** A part that fails keeps what it shows. */
  private load<Answer>(
    part: string,
    level: 'info' | 'warn' | 'error',
    answer$: Observable<Answer>,
    show: (answer: Answer) => void,
  ): Observable<never> {
    return defer(() => {
      this.newerLoads$.next(part);
      return answer$.pipe(
        tap(show),
        catchError((error: unknown) => {
          this.loggerService[level](`The feed's ${part} did not load:`, error);
          return EMPTY;
        }),
        takeUntil(this.newerLoads$.pipe(filter((newer) => newer === part))),
        ignoreElements(),
      );
    });
  }

  private profilesOf(type: CompanyProfileType): readonly CompanyProfile[] {
    return this.companyProfiles().filter(({ profileType }) => profileType === type);
  }
}

function lastUsedStudysets({ ownRootStudysets$, favoriteStudysets$ }: StudysetsStoreFacade) {
  return combineLatest([ownRootStudysets$, favoriteStudysets$]).pipe(
    map(([own, favorites]) =>
      [...own, ...favorites]
        .filter(({ lastUsed }) => !!lastUsed)
        .toSorted((a, b) => (a.lastUsed! < b.lastUsed! ? 1 : -1))
        .slice(0, EXPECTED_STUDYSETS),
    ),
  );
}
