/*
 * Remembers for each tutorial whether it was completed, in a store that is persisted under a
 * shared key. Tutorials are pending by default; a flag in local storage turns that round and makes
 * all of them completed from the start. The same defaults serve the first state and reset(), so a
 * reset follows the flag as it is then.
 */
import { Injectable, inject } from '@angular/core';
import { NEVER, Observable, defer, filter, take } from 'rxjs';
import { PersistedComponentStore } from '@/core/component-store/persisted-component.store';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { switchToVoidOnce } from '@/core/util/stream-operators';
import { ContextualTutorialId } from '../public/contextual-tutorial-id';

type Completions = Readonly<Record<ContextualTutorialId, boolean>>;

/** Which tutorials this device has seen to the end. */
@Injectable({ providedIn: 'root' })
export class ContextualTutorialStore extends PersistedComponentStore<Completions> {
  private readonly browserStorageService: BrowserStorageService;

  constructor() {
    // A local variable first, because the defaults are needed for super() and this cannot be used
    // before that call.
    const browserStorageService = inject(BrowserStorageService);
    super(SharedStorageKey.CONTEXTUAL_TUTORIALS, {
      defaultState: getDefaultCompletions(browserStorageService),
      shouldRemoveObsoleteKeys: true,
    });
    this.browserStorageService = browserStorageService;
  }

  isCompleted(id: ContextualTutorialId): boolean {
    return this.get()[id];
  }
  isPending(id: ContextualTutorialId): boolean {
    return !this.isCompleted(id);
  }
  markCompleted(id: ContextualTutorialId): void {
    this.patchState({ [id]: true });
  }
  /** Emits once, and never for a tutorial that is completed already. */
  onCompletion(id: ContextualTutorialId): Observable<void> {
    // Completion is checked on subscription, not on the call. A tutorial that is pending then
    // emits as soon as its entry turns true.
    return defer(() => (this.isCompleted(id) ? NEVER : this.select((state) => state[id]))).pipe(
      filter((isCompleted) => isCompleted),
      take(1),
      switchToVoidOnce(),
    );
  }

  reset(): void {
    this.setState(getDefaultCompletions(this.browserStorageService));
  }
}

/** Journeys through the app would be held up by tutorials. */
function getDefaultCompletions(browserStorageService: BrowserStorageService): Completions {
  const flag = browserStorageService.getItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIAL_E2E);
  // Only undefined and false leave the tutorials pending; any other value completes them all.
  const isCompleted = flag !== undefined && flag !== false;
  return Object.fromEntries(Object.values(ContextualTutorialId).map((id) => [id, isCompleted])) as Completions;
}
