/*
 * Opens a modal about the web app a few seconds after a save, provided the user has not visited
 * it, the prompt has not been shown on this device and the counter of created summaries stands at
 * exactly 1. It injects its services itself, so it must be created in an injection context, whose
 * end also cancels a waiting timer.
 */
import { DestroyRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { CounterKey, CounterService } from '@/core/storage/counter.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { hasVisitedWebApp } from '@/models/user-predicates';
import { TryWebModalService } from '@/ui/widgets/try-web-modal/try-web-modal.service';

/** In milliseconds. */
const DELAY = 3000;

/** Tells who has written in a first note of the web app, once. For a page. */
export class WebAppPrompt {
  private readonly counterService = inject(CounterService);
  private readonly tryWebModalService = inject(TryWebModalService);
  /**
   * Until the user is known this counts as visited, so that nobody is prompted by mistake.
   */
  private readonly hasVisitedWebApp = toSignal(inject(UserStoreFacade).user$.pipe(map(hasVisitedWebApp)), {
    initialValue: true,
  });
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  /** After something was saved. */
  schedule(): void {
    const isWanted =
      !this.timer &&
      !this.hasVisitedWebApp() &&
      !localStorage.getItem(AppStorageKey.WEBAPP_FEATURE_PROMPT_NOTES) &&
      this.counterService.get(CounterKey.CREATE_SUMMARY) === 1;
    if (!isWanted) return;
    this.timer = setTimeout(() => {
      // Written when the modal opens and not when it is scheduled: who leaves within the 3 seconds
      // can still be prompted later.
      localStorage.setItem(AppStorageKey.WEBAPP_FEATURE_PROMPT_NOTES, 'true');
      this.tryWebModalService.openNoteThemedModal().subscribe();
    }, DELAY);
  }
}
