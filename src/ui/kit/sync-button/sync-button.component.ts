import { Component, booleanAttribute, computed, input, linkedSignal, output } from '@angular/core';
import { DisabledDirective } from '../disabled/disabled.directive';
import { SpinnerComponent } from '../spinner/spinner.component';
import { SyncState } from './sync-state';

export const SyncButtonSize = { MEDIUM: 'medium', LARGE: 'large' } as const;
export type SyncButtonSize = (typeof SyncButtonSize)[keyof typeof SyncButtonSize];

/** States without an icon show a spinner. */
const Icons: Readonly<Partial<Record<SyncState, string>>> = {
  [SyncState.NOT_SYNCHRONIZED]: 'app-icon-download-circle',
  [SyncState.SYNCHRONIZED]: 'app-icon-arrow-down',
  [SyncState.ERROR]: 'app-icon-alert-circle',
};
const AriaLabels: Readonly<Record<SyncState, string>> = {
  [SyncState.NOT_SYNCHRONIZED]: 'Not synchronized',
  [SyncState.SYNCHRONIZED]: 'Synchronized',
  [SyncState.IN_PROGRESS]: 'In progress',
  [SyncState.DELETING]: 'Deleting',
  [SyncState.ERROR]: 'Error',
};

/** Shows whether a studyset is kept on the device. What a tap does is up to the screen. */
@Component({
  selector: 'ui-sync-button',
  imports: [DisabledDirective, SpinnerComponent],
  templateUrl: './sync-button.component.html',
  styleUrl: './sync-button.component.css',
})
export class SyncButtonComponent {
  readonly syncState = input<SyncState>();
  /** Id of the button or of the spinner, whichever is shown. */
  readonly elementId = input<string>();
  readonly size = input<SyncButtonSize>(SyncButtonSize.MEDIUM);
  readonly isDisabled = input(false, { transform: booleanAttribute });
  readonly buttonClick = output<MouseEvent>();

  /** While the state is unknown the last one stays in view. */
  protected readonly shownState = linkedSignal<SyncState | undefined, SyncState | undefined>({
    source: this.syncState,
    computation: (state, previous) => state ?? previous?.value,
  });
  protected readonly icon = computed(() => syncButtonIcon(this.shownState()));
  protected readonly isHighlighted = computed(() => this.shownState() === SyncState.SYNCHRONIZED);
  protected readonly ariaLabel = computed(() => syncButtonAriaLabel(this.syncState()));
  protected readonly spinnerSize = computed(() => syncButtonSpinnerSize(this.size()));
}

function syncButtonIcon(state?: SyncState): string | undefined {
  return state && Icons[state];
}
function syncButtonAriaLabel(state?: SyncState): string | undefined {
  return state && AriaLabels[state];
}
/** In pixels. */
function syncButtonSpinnerSize(size: SyncButtonSize): number {
  return size === SyncButtonSize.LARGE ? 20 : 16;
}
