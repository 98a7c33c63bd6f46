/*
 * Shows two directives that change how an element reacts to being pressed. In the first example a
 * button toggles a signal that disables a plain div, which has no native disabled state. In the
 * second a card counts the presses that reach it, with a button inside whose presses are meant to
 * stay out of the count.
 */
import { Component, signal } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { DisabledDirective } from '@/ui/kit/disabled/disabled.directive';
import { PreventParentActivatedDirective } from '@/ui/kit/prevent-parent-activated/prevent-parent-activated.directive';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-press-example',
  imports: [ButtonComponent, DisabledDirective, ExampleComponent, PreventParentActivatedDirective],
  template: `
    <app-example name="Disable anything" usage='<a [uiDisabled]="!isReady()" disabledClass="disabled" tabindex="3">'>
      <button uiButton secondaryAccent type="button" (click)="isDisabled.set(!isDisabled())">Switch</button>
      <div class="card" role="button" tabindex="0" disabledClass="disabled" [uiDisabled]="isDisabled()">Card</div>
    </app-example>
    <app-example name="Keep a press from the card around it" usage="<button uiPreventParentActivated>">
      <div class="card" data-cy="pressed-card" (mousedown)="presses.set(presses() + 1)">
        Pressed {{ presses() }} times
        <button uiButton secondary type="button" uiPreventParentActivated>Not counted</button>
      </div>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
    .card {
      padding: var(--spacer-md) var(--spacer-lg);
      border: 1px solid var(--clr-border-default);
      border-radius: var(--border-radius-lg);
      background: var(--clr-surface-raised);
    }
    .disabled {
      background: var(--clr-background-disabled-default);
      color: var(--clr-text-subtle);
    }
  `,
})
export class PressExample {
  /**
   * Starts as true, so the card is first seen disabled. The Switch button is not bound to it and
   * can therefore turn the card back on.
   */
  protected readonly isDisabled = signal(true);
  /**
   * Counts mousedown, not click. That event bubbles, so a press on the inner button would raise
   * the number too unless uiPreventParentActivated held it back.
   */
  protected readonly presses = signal(0);
}
