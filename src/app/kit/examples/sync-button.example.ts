/*
 * Shows the sync button in each state and one live button that plays through a round. A tap sets a
 * busy state at once, and a timer sets the final state after 1500 ms, without any real download.
 */
import { Component, signal } from '@angular/core';
import { SyncButtonComponent } from '@/ui/kit/sync-button/sync-button.component';
import { SyncState } from '@/ui/kit/sync-button/sync-state';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-sync-button-example',
  imports: [ExampleComponent, SyncButtonComponent],
  template: `
    <app-example
      name="Sync button"
      usage='<ui-sync-button [syncState]="syncState()" (buttonClick)="toggleOfflineCopy()" />'
    >
      <div class="row">
        @for (state of states; track state) {
          <ui-sync-button [syncState]="state" />
        }
        <ui-sync-button size="large" [syncState]="SyncState.IN_PROGRESS" />
        <ui-sync-button isDisabled [syncState]="SyncState.NOT_SYNCHRONIZED" />
      </div>
      <div class="row">
        <ui-sync-button elementId="kit-sync-button" [syncState]="state()" (buttonClick)="start()" />
        Tap to keep it on the device
      </div>
    </app-example>
  `,
  styles: `
    .row {
      display: flex;
      align-items: center;
      gap: var(--spacer-md);
    }
  `,
})
export class SyncButtonExample {
  protected readonly SyncState = SyncState;
  /**
   * Relies on SyncState being a string enum, for which this gives each value once; a numeric enum
   * would add its names to the list.
   */
  protected readonly states = Object.values(SyncState);
  protected readonly state = signal<SyncState>(SyncState.NOT_SYNCHRONIZED);

  protected start(): void {
    // Must be read before the signal is overwritten, since the timer still needs to know the
    // direction. From SYNCHRONIZED the round goes through DELETING to NOT_SYNCHRONIZED, from any
    // other state through IN_PROGRESS to SYNCHRONIZED.
    const isOnDevice = this.state() === SyncState.SYNCHRONIZED;
    this.state.set(isOnDevice ? SyncState.DELETING : SyncState.IN_PROGRESS);
    setTimeout(() => this.state.set(isOnDevice ? SyncState.NOT_SYNCHRONIZED : SyncState.SYNCHRONIZED), 1500);
  }
}
