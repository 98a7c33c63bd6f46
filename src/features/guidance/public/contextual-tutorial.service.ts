import { Injectable, forwardRef, inject } from '@angular/core';
import { NEVER, Observable } from 'rxjs';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';

/** Tutorials that come once on a device. */
export const ContextualTutorialId = {
  CREATE_FLASHCARDS_GAMIFICATION: 'create-flashcards-gamification',
  STUDY_FLASHCARDS: 'study-flashcards',
} as const;
export type ContextualTutorialId = (typeof ContextualTutorialId)[keyof typeof ContextualTutorialId];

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
}

@Injectable({ providedIn: 'root' })
export class ContextualTutorialMobileService extends ContextualTutorialService {
  private readonly browserStorageService = inject(BrowserStorageService);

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
  on(): Observable<never> {
    // No tutorials yet
    return NEVER;
  }
  isCompleted(id: ContextualTutorialId): boolean {
    return this.completions[id] ?? this.isEnabledDuringTesting();
  }
  markCompleted(id: ContextualTutorialId): void {
    const completions = { ...this.completions, [id]: true };
    this.browserStorageService.setItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIALS, completions);
  }

  private get completions(): Completions {
    return this.browserStorageService.getItemLocalStorage<Completions>(SharedStorageKey.CONTEXTUAL_TUTORIALS) ?? {};
  }
}
