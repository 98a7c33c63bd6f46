/*
 * Fetches the parts of the feed from the server and turns the JSON into models. While connected,
 * greeting and streak are written to local storage as they arrive; without a connection they are
 * answered from there, or from defaults if nothing was stored. The user's own data goes through
 * getOfUser, the feed items through a common path.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map, of, tap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { NetworkService } from '@/core/platform/network.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { Json, readList } from '@/core/util/key-mapping';
import { FeedConditionalAction, FeedItem, FeedStreak, FeedWelcomeMessage } from '@/models/feed';
import { Studyset } from '@/models/studyset';
import { countToday } from './count-today';

/**
 * A whitelist: getFeed drops items of other categories, so a new one stays hidden until it is
 * listed here.
 */
const SHOWN_CATEGORIES: readonly string[] = ['joboffer'];

/** What the server has for the feed. Greeting and streak are kept, so that they are there at once, also offline. */
@Injectable({ providedIn: 'root' })
export class FeedService {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly networkService = inject(NetworkService);
  private readonly translationService = inject(TranslationService);

  /** Undefined on the first day. */
  get lastWelcomeMessage(): FeedWelcomeMessage | undefined {
    return this.browserStorageService.getItemLocalStorage(AppStorageKey.FEED_WELCOME_MESSAGE);
  }
  /** With today in it; undefined on the first day. */
  get expectedStreak(): FeedStreak | undefined {
    const streak = this.browserStorageService.getItemLocalStorage<FeedStreak>(AppStorageKey.FEED_STREAK);
    // The stored streak is passed through countToday at each read, because it may have been saved
    // on an earlier day.
    return streak && countToday(streak, new Date());
  }

  getConditionalActionButton(): Observable<FeedConditionalAction> {
    return this.getOfUser('dashboard/conditional-action-button').pipe(map(FeedConditionalAction.fromJson));
  }

  getWelcomeMessage(): Observable<FeedWelcomeMessage> {
    if (this.networkService.isConnected())
      return this.getOfUser('dashboard/welcome').pipe(
        map(FeedWelcomeMessage.fromJson),
        tap((message) => this.keep(AppStorageKey.FEED_WELCOME_MESSAGE, message)),
      );
    // Emits once and completes, like the request would. The translated backup texts are not
    // stored, so lastWelcomeMessage stays undefined until the server has answered once.
    return of(
      this.lastWelcomeMessage ?? {
        title: this.translationService.get('FEED.WELCOME_TITLE_BACKUP'),
        subtitle: this.translationService.get('FEED.WELCOME_SUBTITLE_BACKUP'),
      },
    );
  }

  getStreak(): Observable<FeedStreak> {
    if (this.networkService.isConnected())
      return this.getOfUser('dashboard/streak').pipe(
        map(FeedStreak.fromJson),
        tap((streak) => this.keep(AppStorageKey.FEED_STREAK, streak)),
      );
    const streak = this.expectedStreak;
    // Stores the streak with today counted, so that the next read starts from it even if the
    // server has not been reached in between.
    if (streak) this.keep(AppStorageKey.FEED_STREAK, streak);
    // Using the app now makes this day one, hence 1 and not 0 when nothing is stored.
    return of(streak ?? { currentLoggedInStreak: 1, currentWeeklyStreak: [] });
  }

  getRecentStudysets(): Observable<readonly Studyset[]> {
    return this.getOfUser('last-used-studysets').pipe(map((json) => readList(json, Studyset.fromJson)));
  }

  getFeed(): Observable<readonly FeedItem[]> {
    return this.baseService
      .get('feed/')
      .pipe(map((json) => FeedItem.listFromJson(json).filter(({ category }) => SHOWN_CATEGORIES.includes(category))));
  }

  private getOfUser(path: string): Observable<Json> {
    // The user id is read when the method is called, not on subscription, so an observable kept
    // across a change of user still asks for the former one.
    return this.baseService.get(`users/${this.authStore.userId}/${path}/`);
  }
  private keep(key: string, value: FeedStreak | FeedWelcomeMessage): void {
    this.browserStorageService.setItemLocalStorage(key, value);
  }
}
