/*
 * Lines up the slide toggle in its variants: bound to a form, small, in a study colour, as a
 * right-or-wrong answer, disabled and beside a long label. Only the first one is tied to state in
 * the class, through a form control; the others get fixed attributes in the template.
 */
import { Component } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';
import { ExampleComponent } from '../example.component';

/**
 * Each toggle takes its accessible name from the span whose id it passes as ariaLabelledBy, so the
 * two strings must stay equal and an id must not occur twice on the page. Several toggles may
 * point to one span, as the four answer toggles do.
 */
@Component({
  selector: 'app-slide-toggle-example',
  imports: [ExampleComponent, ReactiveFormsModule, SlideToggleComponent],
  template: `
    <app-example
      name="Slide toggle"
      usage='<ui-slide-toggle ariaLabelledBy="reminders" [checked]="isOn()" (checkedChange)="save($event)" />'
    >
      <div>
        <span id="toggle-form">In a form</span>
        <ui-slide-toggle ariaLabelledBy="toggle-form" data-cy="slide-toggle" [formControl]="control" />
      </div>
      <div>
        <span id="toggle-small">Small</span>
        <ui-slide-toggle ariaLabelledBy="toggle-small" small checked />
      </div>
      <div class="mirel-color" data-color="orange">
        <span id="toggle-colour">In a study colour</span>
        <ui-slide-toggle ariaLabelledBy="toggle-colour" checked />
      </div>
      <div class="answer-toggle">
        <span id="toggle-answer">Right or wrong</span>
        <ui-slide-toggle ariaLabelledBy="toggle-answer" />
        <ui-slide-toggle ariaLabelledBy="toggle-answer" checked />
        <ui-slide-toggle ariaLabelledBy="toggle-answer" small />
        <ui-slide-toggle ariaLabelledBy="toggle-answer" small checked />
      </div>
      <div>
        <span id="toggle-disabled">Disabled</span>
        <ui-slide-toggle ariaLabelledBy="toggle-disabled" disabled />
        <ui-slide-toggle ariaLabelledBy="toggle-disabled" disabled checked />
      </div>
      <div>
        <span id="toggle-long">Erinnerungen an Wahrscheinlichkeitsverteilungen und Hypothesentests verschicken</span>
        <ui-slide-toggle ariaLabelledBy="toggle-long" />
      </div>
    </app-example>
  `,
  styles: `
    div {
      display: flex;
      align-items: center;
      gap: var(--spacer-md);
      min-height: var(--tap-size);
    }
  `,
})
export class SlideToggleExample {
  /**
   * Starts switched off. The formControl binding needs ReactiveFormsModule in the imports and a
   * value accessor on the toggle; without the accessor Angular throws when it sets up the control.
   */
  protected readonly control = new FormControl(false);
}
