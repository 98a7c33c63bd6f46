/*
 * Decides which announcements of new features a user still has to see, and shows their slides in
 * one modal. A caller first asks for the visible ids and then passes them to showModal(), which
 * records them as seen when its stream ends. Both share a list of seen ids in local storage and
 * the table of entries, whose conditions can hold back a whole announcement or single slides.
 */
import { Injectable, inject } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { EMPTY, Observable, combineLatest, defer, finalize, first, map, of, switchMap } from 'rxjs';
import { AppUpdate } from '@/core/bus/message.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { filterDefined } from '@/core/util/stream-operators';
import { User } from '@/models/user';
import { TargetMarketService } from '@/session/target-market.service';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import type { Slide } from '@/ui/widgets/slide-carousel/slide-carousel.component';

export const WhatsNewId = { MERGE_EXAM_AND_QUIZ: 'MERGE_EXAM_AND_QUIZ', KELO: 'KELO' } as const;
export type WhatsNewId = (typeof WhatsNewId)[keyof typeof WhatsNewId];

/**
 * The image is a function here, so that an entry can choose another file for the dark theme.
 */
export interface WhatsNewSlide extends Omit<Slide, 'imageSrc'> {
  readonly imageSrc: (isDark: boolean) => string;
  /** Everybody sees it unless this says otherwise. */
  readonly showToUser?: (user: User) => boolean;
}

interface WhatsNewEntry {
  readonly slides: readonly WhatsNewSlide[];
  readonly titleTranslationKey: string;
  readonly confirmTranslationKey: string;
  /** It concerns everybody unless this says otherwise. */
  readonly showToUser?: (user: User) => Observable<boolean>;
  /** Offers to leave on the last slide, too, so that going on there means to try the feature. */
  readonly confirmButton?: boolean;
  readonly dismissTranslationKey?: string;
  readonly modalCssClasses?: readonly string[];
}

/** Tells about new features after an update of the app, once. */
@Injectable({ providedIn: 'root' })
export class WhatsNewModalService {
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly platformModalService = inject(PlatformModalService);
  private readonly market$ = toObservable(inject(TargetMarketService).knownMarket).pipe(filterDefined());

  /**
   * The Record type makes the compiler demand an entry for each id, so a lookup by a WhatsNewId
   * cannot miss.
   */
  private readonly entries: Readonly<Record<WhatsNewId, WhatsNewEntry>> = {
    [WhatsNewId.MERGE_EXAM_AND_QUIZ]: {
      titleTranslationKey: 'WHATS_NEW.HEADING',
      confirmTranslationKey: 'WHATS_NEW.DONE',
      slides: [
        {
          imageSrc: () => 'assets/illustrations/svgs/merge-exam-and-quiz.svg',
          subtitleTranslationKey: 'WHATS_NEW.MERGE_EXAM_AND_QUIZ.SUBTITLE',
          textTranslationKey: 'WHATS_NEW.MERGE_EXAM_AND_QUIZ.TEXT',
        },
      ],
    },
    [WhatsNewId.KELO]: {
      titleTranslationKey: 'WHATS_NEW.HEADING',
      confirmTranslationKey: 'WHATS_NEW.DONE',
      // Emits nothing until the market is known, which holds back the answer for all ids that are
      // asked about together with this one.
      showToUser: () => this.market$.pipe(map((market) => market === 'us')),
      slides: [
        {
          imageSrc: (isDark) => `assets/illustrations/svgs/whats_new_kelo${isDark ? '_dark' : ''}.svg`,
          subtitleTranslationKey: 'WHATS_NEW.KELO.SUBTITLE',
          textTranslationKey: 'WHATS_NEW.KELO.WHATS_NEW_KELO_TEXT',
        },
      ],
    },
  };

  /** Those that the user has not seen yet and that concern them. Without an update they count as seen from now on. */
  getVisibleWhatsNewIds(
    ids: readonly WhatsNewId[],
    { hasAppUpdated }: AppUpdate,
    user: User,
  ): Observable<readonly WhatsNewId[]> {
    // Storage is read, and perhaps written, on subscription and not on the call. Each new
    // subscription therefore works with the current list.
    return defer(() => {
      const seen = this.getSeenIds();
      const unseen = ids.filter((id) => !seen.includes(id));
      // Without an update the ids are stored as seen although nothing is shown, so a later update
      // does not bring them up.
      if (!hasAppUpdated) this.markAsSeen(unseen);
      if (!hasAppUpdated || !unseen.length) return of([]);
      // Waits until each condition has emitted, then decides once. The results keep the order of
      // unseen: with two unseen ids and [false, true] only the second id is left.
      return combineLatest(unseen.map((id) => this.entries[id].showToUser?.(user) ?? of(true))).pipe(
        first(),
        map((areDue) => unseen.filter((_, index) => areDue[index])),
      );
    });
  }

  /** Emits true when the user has gone through all slides. */
  showModal(ids: readonly WhatsNewId[], user: User): Observable<boolean | undefined> {
    const entries = ids.map((id) => this.entries[id]);
    // Slides keep the order of the ids. Entries without a condition of their own for the user are
    // not checked here; only conditions on slides are.
    const slides = entries.flatMap((entry) => entry.slides).filter(({ showToUser }) => showToUser?.(user) ?? true);
    // All slides share one modal, so its title, buttons and CSS classes come from the last entry.
    const lastEntry = entries.at(-1);
    // With no ids, or with no slide for this user, the stream completes without a value and
    // nothing is marked as seen.
    if (!lastEntry || !slides.length) return EMPTY;
    const { titleTranslationKey, confirmTranslationKey, confirmButton, dismissTranslationKey } = lastEntry;
    // The component is loaded on subscription only. finalize() runs on completion, error and
    // unsubscription alike, so the ids count as seen however the modal ends.
    return defer(() => import('../whats-new/whats-new-modal.component')).pipe(
      switchMap(({ WhatsNewModalComponent }) =>
        this.platformModalService.schedule<boolean>({
          component: WhatsNewModalComponent,
          data: { slides, titleTranslationKey, confirmTranslationKey, confirmButton, dismissTranslationKey },
          labelTranslationKey: titleTranslationKey,
          isFullscreenOnMobile: true,
          cssClasses: lastEntry.modalCssClasses,
        }),
      ),
      finalize(() => this.markAsSeen(ids)),
    );
  }

  private markAsSeen(ids: readonly WhatsNewId[]): void {
    if (!ids.length) return;
    // Merges with what is stored, and the Set drops ids that are there already.
    this.browserStorageService.setItemLocalStorage(AppStorageKey.SEEN_WHATS_NEW_IDS, [
      ...new Set([...this.getSeenIds(), ...ids]),
    ]);
  }
  private getSeenIds(): readonly unknown[] {
    const ids = this.browserStorageService.getItemLocalStorage(AppStorageKey.SEEN_WHATS_NEW_IDS);
    // Anything but an array counts as nothing seen. The elements stay unknown, since stored ids
    // need not exist in WhatsNewId any more.
    return Array.isArray(ids) ? ids : [];
  }
}
