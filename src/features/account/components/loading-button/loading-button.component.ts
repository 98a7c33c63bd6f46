/*
 * A tap sets `isBusy`, which swaps the content for a spinner and disables the button through
 * `isDisabled`, so a second tap does nothing. The state ends when a navigation has finished or
 * when the parent changes `loading`.
 */
import { Location } from '@angular/common';
import { Component, booleanAttribute, computed, inject, input, linkedSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';

/** The main button of a step: busy from the tap on, until the next page is there. Listen to its `click`. */
@Component({
  selector: 'app-loading-button',
  imports: [SpinnerComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="main-gradient-button ui-action-button"
      [disabled]="isDisabled()"
      [attr.aria-busy]="isBusy()"
      (click)="isBusy.set(true)"
    >
      @if (isBusy()) {
        <ui-spinner aria-hidden="true" />
        {{ 'GLOBAL.PERSONALISING' | translate }}...
      } @else {
        <ng-content />
      }
    </button>
  `,
  styleUrl: './loading-button.component.css',
  host: { '[attr.disabled]': "isDisabled() ? '' : null" },
})
export class LoadingButtonComponent {
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });

  /**
   * Writable, so that a tap can set it, yet each change of `loading` overwrites what the tap has
   * set. A `loading` that stays false therefore does not end the busy state.
   */
  protected readonly isBusy = linkedSignal(this.loading);
  protected readonly isDisabled = computed(() => this.disabled() || this.isBusy());

  constructor() {
    const location = inject(Location);
    // Without this the button would still be busy when somebody returns to a page that Ionic has
    // kept.
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationEnd && location.path().includes(event.url)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.isBusy.set(false));
  }
}
