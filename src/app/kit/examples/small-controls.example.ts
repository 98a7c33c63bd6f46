/*
 * Gathers four small widgets: colour picker, select button, create button and collapsible. Two
 * signals hold the state that the page prints, the chosen colour and a count of clicks. The
 * collapsible keeps its own state, and the button above it reads that through the template
 * variable #details to decide whether to expand or collapse.
 */
import { Component, signal } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { CollapsibleComponent } from '@/ui/widgets/collapsible/collapsible.component';
import { ColorPickerComponent } from '@/ui/widgets/color-picker/color-picker.component';
import { CreateButtonComponent } from '@/ui/widgets/create-button/create-button.component';
import { SelectButtonComponent } from '@/ui/widgets/select-button/select-button.component';
import { ExampleComponent } from '../example.component';

/**
 * The click handler for the select buttons sits on the div around them, so it counts whatever
 * click bubbles up from either one. The number next to them thus tells whether a tap on the
 * disabled button gets out.
 */
@Component({
  selector: 'app-small-controls-example',
  imports: [
    ButtonComponent,
    CollapsibleComponent,
    ColorPickerComponent,
    CreateButtonComponent,
    ExampleComponent,
    SelectButtonComponent,
  ],
  template: `
    <app-example name="Colour picker" usage='<app-color-picker [colors]="colors" [(currentColor)]="color" />'>
      <app-color-picker data-cy="color-picker" [colors]="colors" [(currentColor)]="color" />
      <output data-cy="color-log">{{ color() }}</output>
    </app-example>

    <app-example name="Select button" usage='<app-select-button [text]="country()" (click)="chooseCountry()" />'>
      <div role="presentation" (click)="taps.set(taps() + 1)">
        <app-select-button text="Student" img="assets/svgs/student.svg" />
        <app-select-button disabled text="Disabled" />
      </div>
      <output data-cy="select-button-log">{{ taps() }}</output>
    </app-example>

    <app-example
      name="Create button"
      usage='<app-create-button (click)="create()"><i icon class="app-icon-add"></i><span text>New</span></app-create-button>'
    >
      <app-create-button>
        <i icon class="app-icon-add" aria-hidden="true"></i>
        <span text>Wahrscheinlichkeitsverteilungen und Hypothesentests neu anlegen</span>
      </app-create-button>
      <app-create-button reducedSize>
        <i icon class="app-icon-add" aria-hidden="true"></i><span text>Create a study set</span>
      </app-create-button>
      <app-create-button disabled reducedSize [iconBackground]="false">
        <i icon class="app-icon-camera" aria-hidden="true"></i><span text>Disabled, icon alone</span>
      </app-create-button>
    </app-example>

    <app-example name="Collapsible" usage="<app-collapsible #details>…">
      <button
        uiButton
        secondaryAccent
        type="button"
        (click)="details.isExpanded() ? details.collapse() : details.expand()"
      >
        More or less
      </button>
      <app-collapsible #details data-cy="collapsible">
        <p>What few people want to see at once.</p>
        <button uiButton secondary type="button">Details</button>
      </app-collapsible>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
    app-create-button {
      justify-self: stretch;
    }
  `,
})
export class SmallControlsExample {
  /**
   * Mixes the kinds of CSS colour the picker may be given: a keyword, hex values in upper and
   * lower case, and a custom property. The last one falls back to black where
   * --clr-icon-accent-pink is not defined.
   */
  protected readonly colors = ['transparent', '#FFFFFF', '#222434', '#3842c9', 'var(--clr-icon-accent-pink, black)'];
  /**
   * Spelled exactly like the fourth entry of colors, so the picker starts with one of the offered
   * strings. The two-way binding receives the signal itself, without a call, and a pick is written
   * straight back into it.
   */
  protected readonly color = signal('#3842c9');
  /**
   * Goes up by one for each click that reaches the div, and never down.
   */
  protected readonly taps = signal(0);
}
