import { Injectable, inject } from '@angular/core';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { SessionService } from '@/session/session.service';

/** Whether a newcomer is still shown what to begin with. */
@Injectable({ providedIn: 'root' })
export class FirstStepsStatusService {
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly sessionService = inject(SessionService);

  /** Who has used the app before the first question is no newcomer. */
  isCompleted(): boolean {
    const stored = this.browserStorageService.getItemLocalStorage<boolean>(
      AppStorageKey.FEED_ONBOARDING_STEPS_COMPLETED,
    );
    if (stored !== undefined) return stored;
    const isCompleted = this.sessionService.session > 1;
    this.setCompleted(isCompleted);
    return isCompleted;
  }

  setCompleted(isCompleted: boolean): void {
    this.browserStorageService.setItemLocalStorage(AppStorageKey.FEED_ONBOARDING_STEPS_COMPLETED, isCompleted);
  }
}
