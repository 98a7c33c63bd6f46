/*
 * Shows the invitation after a delay if the user is known not to have visited the web app, the
 * device has no mark of an earlier prompt and the upload counter stands at exactly 1.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { CounterKey, CounterService } from '@/core/storage/counter.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { hasVisitedWebApp } from '@/models/user-predicates';
import { TryWebModalService } from '@/ui/widgets/try-web-modal/try-web-modal.service';

/** In milliseconds. */
const DELAY = 3000;

/** Invites to the web app, once on a device and soon after the first upload. */
@Injectable()
export class WebAppPromptService {
  private readonly counterService = inject(CounterService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly tryWebModalService = inject(TryWebModalService);
  private readonly hasVisitedWebApp = toSignal(inject(UserStoreFacade).user$.pipe(map(hasVisitedWebApp)));
  private hasStarted = false;

  tryToShow(): void {
    // Until the user has loaded the signal is undefined, which the strict comparison treats as not
    // wanted.
    const isWanted =
      this.hasVisitedWebApp() === false &&
      !localStorage.getItem(AppStorageKey.WEBAPP_FEATURE_PROMPT_DOCUMENTS) &&
      this.counterService.get(CounterKey.UPLOAD_DOCUMENT) === 1;
    if (!isWanted || this.hasStarted) return;
    // Guards the seconds before the mark is stored, when a second call would otherwise start
    // another timer.
    this.hasStarted = true;
    const timer = setTimeout(() => {
      // Plain text, as older versions of the app read it
      localStorage.setItem(AppStorageKey.WEBAPP_FEATURE_PROMPT_DOCUMENTS, 'true');
      this.tryWebModalService.openDocumentThemedModal().subscribe();
    }, DELAY);
    // Leaving before the delay is over cancels the prompt and stores no mark, so a later visit can
    // still show it.
    this.destroyRef.onDestroy(() => clearTimeout(timer));
  }
}
