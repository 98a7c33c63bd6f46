import { Injectable, signal } from '@angular/core';

/** Dims the whole app while something else has to be answered, such as the phone's question for a permission. */
@Injectable({ providedIn: 'root' })
export class BackdropDisplayService {
  private readonly isShown = signal(false);
  readonly displayBackdrop = this.isShown.asReadonly();

  showBackdrop(): void {
    this.isShown.set(true);
  }
  hideBackdrop(): void {
    this.isShown.set(false);
  }
}
