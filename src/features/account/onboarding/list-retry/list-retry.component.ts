import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { OfferedListsService } from './offered-lists.service';

/** Says that a list of the step did not load, and tries again. */
@Component({
  selector: 'app-list-retry',
  imports: [ButtonComponent, SpinnerComponent, TranslatePipe],
  template: `
    @if (offeredListsService.areMissing()) {
      <p>{{ 'ONBOARDING.LIST_NOT_LOADED' | translate }}</p>
      <button
        uiButton
        secondary
        type="button"
        [disabled]="offeredListsService.areLoading()"
        (click)="offeredListsService.retry()"
      >
        @if (offeredListsService.areLoading()) {
          <ui-spinner [attr.aria-label]="'GLOBAL.LOADING' | translate" />
        } @else {
          {{ 'GLOBAL.RETRY' | translate }}
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--spacer-md);
      text-align: center;
    }
    :host:empty {
      display: none;
    }
    p {
      color: var(--clr-text-subtle);
    }
  `,
  host: { role: 'status' },
})
export class ListRetryComponent {
  protected readonly offeredListsService = inject(OfferedListsService);
}
