/*
 * Shows two toasts, one entering from above and one from below, each opened by its own button. The
 * component keeps one signal per toast: the button sets it to true, the show input passes it down,
 * and the toast's closeRequest sets it back to false.
 */
import { Component, signal } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { EmoteGif } from '@/ui/kit/emotes/emote-gif';
import { AnimatedToastComponent } from '@/ui/widgets/animated-toast/animated-toast.component';
import { ExampleComponent } from '../example.component';

/**
 * The area is positioned and clips its overflow, which keeps absolutely positioned content inside
 * the example.
 */
@Component({
  selector: 'app-animated-toast-example',
  imports: [AnimatedToastComponent, ButtonComponent, ExampleComponent],
  template: `
    <app-example
      name="Animated toast"
      usage='<app-animated-toast top [show]="isToastShown()" [source]="EmoteGif.TROPHY" [text]="praise()" (closeRequest)="isToastShown.set(false)" />'
    >
      <div class="area">
        <app-animated-toast
          top
          text="5 in a row"
          [show]="isAtTop()"
          [source]="emote"
          (closeRequest)="isAtTop.set(false)"
        />
        <button uiButton secondary type="button" data-cy="toast-top" (click)="isAtTop.set(true)">From above</button>
        <button uiButton secondary type="button" (click)="isAtBottom.set(true)">From below</button>
        <app-animated-toast
          text="5 in a row"
          [show]="isAtBottom()"
          [source]="emote"
          (closeRequest)="isAtBottom.set(false)"
        />
      </div>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
    .area {
      position: relative;
      display: grid;
      gap: var(--spacer-md);
      justify-self: stretch;
      padding: var(--spacer-3xl) var(--spacer-lg);
      overflow: hidden;
    }
  `,
})
export class AnimatedToastExample {
  /**
   * Held in a field because a template can reach members of its class but not the imports of the
   * module.
   */
  protected readonly emote = EmoteGif.CLAPPING_HANDS;
  /**
   * Must go back to false on closeRequest: setting true on a signal that is already true notifies
   * nobody, so a second click would show nothing.
   */
  protected readonly isAtTop = signal(false);
  protected readonly isAtBottom = signal(false);
}
