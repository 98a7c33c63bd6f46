/*
 * Draws a round button for the sound of a video and asks its parent to switch it. The button holds
 * no state of its own: a tap emits the opposite of the current input, and the icon changes only
 * once the parent hands the new value back.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

/** Turns the sound of a video on and off. A tap on it goes no further. */
@Component({
  selector: 'ui-mute-toggle',
  imports: [TranslatePipe],
  template: `
    <button
      type="button"
      [attr.aria-label]="'ADS.SOUND' | translate"
      [attr.aria-pressed]="!isMuted()"
      (click)="$event.stopPropagation(); isMutedChange.emit(!isMuted())"
    >
      <i aria-hidden="true" [class]="isMuted() ? 'app-icon-mute' : 'app-icon-volume'"></i>
    </button>
  `,
  styles: `
    button {
      display: grid;
      place-content: center;
      width: var(--tap-size);
      height: var(--tap-size);
      padding: 0;
      border: 0;
      background: none;
    }
    i {
      display: grid;
      place-content: center;
      width: 3rem;
      height: 3rem;
      border-radius: 50%;
      background: var(--clr-surface-inverse-default);
      color: var(--clr-text-inverse-stable);
      font-size: var(--icon-size-sm);
    }
  `,
})
export class MuteToggleComponent {
  /**
   * Silent unless the parent says otherwise. `aria-pressed` is the reverse of it, so pressed means
   * that the sound is on.
   */
  readonly isMuted = input(true);
  readonly isMutedChange = output<boolean>();
}
