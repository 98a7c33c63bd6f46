/*
 * Shows the coloured icon label in its sizes, colours and arrangements, one variant per element
 * and without any state.
 */
import { Component } from '@angular/core';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { ExampleComponent } from '../example.component';

/**
 * The label comes from the label input or, in the mint variant, from projected content, and the
 * picture variant sets imageSource in place of icon. Colours appear as numbers and as names; 0 is
 * among them because it is a valid number that is also falsy. The stacked variant is fixed,
 * whereas responsive leaves the arrangement to the screen width.
 */
@Component({
  selector: 'app-colored-icon-label-example',
  imports: [ColoredIconLabelComponent, ExampleComponent],
  template: `
    <app-example
      name="Coloured icon label"
      usage='<ui-colored-icon-label icon="app-icon-exam" label="Exams" [colorId]="5" />'
    >
      <ui-colored-icon-label icon="app-icon-exam" label="Small" size="small" [colorId]="5" />
      <ui-colored-icon-label icon="app-icon-flashcards" label="Coloured label" hasColoredLabel [colorId]="0" />
      <ui-colored-icon-label icon="app-icon-hint" label="Large" size="large" colorId="denim" />
      <ui-colored-icon-label icon="app-icon-group" colorId="mint" [hasColoredBackground]="false">
        <b>Content</b> as the label, no ground
      </ui-colored-icon-label>
      <ui-colored-icon-label imageSource="assets/svgs/student.svg" label="A picture" colorId="violet" />
      <ui-colored-icon-label
        icon="app-icon-degree"
        label="Wahrscheinlichkeitsverteilungen und Hypothesentests"
        colorId="teal"
      />
      <ui-colored-icon-label icon="app-icon-calendar" label="Stacked" stacked colorId="purple" />
      <ui-colored-icon-label icon="app-icon-laptop" label="Stacked on tablets" responsive colorId="green" />
    </app-example>
  `,
})
export class ColoredIconLabelExample {}
