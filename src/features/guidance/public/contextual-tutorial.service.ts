import { Injectable, forwardRef, inject } from '@angular/core';
import { NEVER, Observable, filter, map, take } from 'rxjs';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AnalyticsService } from '@/session/analytics.service';

/** Tutorials that come once on a device. */
export const ContextualTutorialId = {
  CREATE_FLASHCARDS_GAMIFICATION: 'create-flashcards-gamification',
  STUDY_FLASHCARDS: 'study-flashcards',
} as const;
export type ContextualTutorialId = (typeof ContextualTutorialId)[keyof typeof ContextualTutorialId];

/** So many first flashcards are praised. */
const PRAISED_FLASHCARD_COUNT = 5;

type Completions = Partial<Record<ContextualTutorialId, boolean>>;

/** Watches for tutorials to show. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => ContextualTutorialMobileService) })
export abstract class ContextualTutorialService {
  /** A second call while it listens does nothing. */
  abstract listen(): void;
  abstract close(): void;
  /** Shows all of them anew, and from now on on this device: somebody has just signed up. */
  abstract reset(): void;
  abstract isEnabledDuringTesting(): boolean;
  /** When the tutorial's turn has come. A page can carry it out, and then says that it is completed. */
  abstract on(id: ContextualTutorialId): Observable<ContextualTutorialId>;
  abstract isCompleted(id: ContextualTutorialId): boolean;
  abstract markCompleted(id: ContextualTutorialId): void;
  abstract trackCelebration(celebration: { readonly category: string; readonly type: string }): void;
}

@Injectable({ providedIn: 'root' })
export class ContextualTutorialMobileService extends ContextualTutorialService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  listen(): void {
    // No tutorials yet
  }
  close(): void {
    // No tutorials yet
  }

  reset(): void {
    this.browserStorageService.setItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIAL_FEATURE_GROUP, true);
    this.close();
    this.browserStorageService.removeItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIALS);
    this.listen();
  }
  isEnabledDuringTesting(): boolean {
    return !!this.browserStorageService.getItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIAL_E2E);
  }
  on(id: ContextualTutorialId): Observable<ContextualTutorialId> {
    // No other tutorials yet. Its page asks when it opens
    if (id !== ContextualTutorialId.CREATE_FLASHCARDS_GAMIFICATION) return NEVER;
    return this.userStoreFacade.user$.pipe(
      take(1),
      filter(({ createdFlashcardCount = 0 }) => createdFlashcardCount < PRAISED_FLASHCARD_COUNT),
      filter(() => this.isDeviceFeatureGroup && !this.isCompleted(id)),
      map(() => id),
    );
  }
  isCompleted(id: ContextualTutorialId): boolean {
    return this.completions[id] ?? this.isEnabledDuringTesting();
  }
  markCompleted(id: ContextualTutorialId): void {
    const completions = { ...this.completions, [id]: true };
    this.browserStorageService.setItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIALS, completions);
  }

  trackCelebration(properties: { readonly category: string; readonly type: string }): void {
    this.analyticsService.trackEvent({ action: 'contextual_tutorial_celebration_view', properties });
  }

  private get isDeviceFeatureGroup(): boolean {
    return !!this.browserStorageService.getItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIAL_FEATURE_GROUP);
  }
  private get completions(): Completions {
    return this.browserStorageService.getItemLocalStorage<Completions>(SharedStorageKey.CONTEXTUAL_TUTORIALS) ?? {};
  }
}
