/*
 * Shows one accordion with a button in its header, a plain text title and a paragraph as its
 * content, all fixed in the template.
 */
import { Component } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { AccordionComponent } from '@/ui/widgets/accordion/accordion.component';
import { ExampleComponent } from '../example.component';

/**
 * The header-start and content attributes mark the projected parts; text without a mark is the
 * title. The usage text is a plain attribute string, so Angular does not compile the tags in it.
 */
@Component({
  selector: 'app-accordion-example',
  imports: [AccordionComponent, ButtonComponent, ExampleComponent],
  template: `
    <app-example name="Accordion" usage="<app-accordion>Step 1 <p content>Add both equations.</p></app-accordion>">
      <app-accordion>
        <button header-start secondary size="sm" type="button" uiButton>Hint</button>
        Step 1
        <p content>Add both equations.</p>
      </app-accordion>
    </app-example>
  `,
  styles: `
    app-accordion {
      width: 100%;
    }
    button {
      margin-inline-start: var(--spacer-sm);
    }
    p {
      padding: 0 var(--spacer-md) var(--spacer-md);
    }
  `,
})
export class AccordionExample {}
