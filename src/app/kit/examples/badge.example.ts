/*
 * Shows badges and coloured chips in two example blocks, with fixed inputs and no state. The chips
 * go through colour, ground, border and text settings, and the last one has a long label to show
 * how it copes with the width.
 */
import { Component } from '@angular/core';
import { BadgeComponent } from '@/ui/kit/badge/badge.component';
import { ColoredChipComponent } from '@/ui/kit/colored-chip/colored-chip.component';
import { ExampleComponent } from '../example.component';

/**
 * A colour is given either as a number, such as 3, or as a name, such as mint. The chip with
 * [colorId]="0" matters because 0 is falsy: a plain truthiness check would take it for a chip
 * without a colour.
 */
@Component({
  selector: 'app-badge-example',
  imports: [BadgeComponent, ColoredChipComponent, ExampleComponent],
  template: `
    <app-example name="Badge" usage='<ui-badge variant="beta" />'>
      <ui-badge variant="offline" />
      <ui-badge variant="beta" />
    </app-example>
    <app-example name="Coloured chip" usage='<ui-colored-chip [colorId]="tag.colorId">Exam</ui-colored-chip>'>
      <ui-colored-chip>Without a colour</ui-colored-chip>
      <ui-colored-chip [colorId]="3">Biology</ui-colored-chip>
      <ui-colored-chip colorId="mint" hasBackgroundSubtlest [hasBorder]="false">Chemistry</ui-colored-chip>
      <ui-colored-chip colorId="orange" hasBackgroundSubtlest [hasColoredText]="false">Neutral text</ui-colored-chip>
      <ui-colored-chip [colorId]="0" hasBackgroundSubtlest>
        Wahrscheinlichkeitsverteilungen und Hypothesentests
      </ui-colored-chip>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class BadgeExample {}
