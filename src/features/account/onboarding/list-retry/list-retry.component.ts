/*
 * Shows a message with a retry while a list of the step is missing, and takes up no room
 * otherwise; the state and the retry both come from the service.
 */
import { Component, inject } from '@angular/core';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { OfferedListsService } from './offered-lists.service';

/** Says that a list of the step did not load, and tries again. */
@Component({
  selector: 'app-list-retry',
  imports: [ListStateComponent],
  template: `
    @if (offeredListsService.areMissing()) {
      <app-list-state
        errorKey="ONBOARDING.LIST_NOT_LOADED"
        [isLoading]="offeredListsService.areLoading()"
        (retried)="offeredListsService.retry()"
      />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    :host:empty {
      display: none;
    }
    /* Stands close above what can be chosen without the list */
    app-list-state {
      padding-block: 0;
    }
  `,
})
export class ListRetryComponent {
  /**
   * Not provided in the root: the step has to provide it, so that both work on the same instance.
   */
  protected readonly offeredListsService = inject(OfferedListsService);
}
