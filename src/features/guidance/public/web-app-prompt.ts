/*
 * Offers the web app in a modal some time after a first upload or summary. The occasion picks a
 * counter, a storage flag and a modal from one table. schedule() checks these and the user's
 * state, then starts a timer that sets the flag and opens the modal. Instances must be created in
 * an injection context, as the fields and the constructor call inject().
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

const Occasions = {
  documents: {
    counterKey: CounterKey.UPLOAD_DOCUMENT,
    storageKey: AppStorageKey.WEBAPP_FEATURE_PROMPT_DOCUMENTS,
    open: (service: TryWebModalService) => service.openDocumentThemedModal(),
  },
  notes: {
    counterKey: CounterKey.CREATE_SUMMARY,
    storageKey: AppStorageKey.WEBAPP_FEATURE_PROMPT_NOTES,
    open: (service: TryWebModalService) => service.openNoteThemedModal(),
  },
};

/** Tells who works with their first note or document of the web app, once on a device. For a page. */
export class WebAppPrompt {
  private readonly counterService = inject(CounterService);
  private readonly tryWebModalService = inject(TryWebModalService);
  /**
   * Starts as true, so nothing is offered before the user is known. Inside map() the bare name is
   * the imported predicate, not this field.
   */
  private readonly hasVisitedWebApp = toSignal(inject(UserStoreFacade).user$.pipe(map(hasVisitedWebApp)), {
    initialValue: true,
  });
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly occasion: keyof typeof Occasions) {
    // Leaving during the delay cancels the modal and leaves the flag unset, so another instance
    // can still offer it while the count is 1.
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  /** After something was done there. */
  schedule(): void {
    const { counterKey, storageKey, open } = Occasions[this.occasion];
    // The timer is not reset after it fires, so one instance prompts at most once. A count of 2 is
    // already too late.
    const isWanted =
      !this.timer &&
      !this.hasVisitedWebApp() &&
      !localStorage.getItem(storageKey) &&
      this.counterService.get(counterKey) === 1;
    if (!isWanted) return;
    this.timer = setTimeout(() => {
      // Plain text, as older versions of the app read it
      localStorage.setItem(storageKey, 'true');
      open(this.tryWebModalService).subscribe();
    }, DELAY);
  }
}
