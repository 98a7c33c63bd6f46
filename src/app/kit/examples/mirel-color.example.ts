/*
 * Renders all named colours in three rows, so that the variants of the colour directive can be
 * compared: text with a subtle background and border, a gradient background, and a gradient icon.
 * The three loops run over the same list of names, and each name is passed on as the colorId.
 */
import { Component } from '@angular/core';
import { ColorPalette, PartnerColorIds, SpecialColorIds } from '@/ui/kit/color/colors';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-mirel-color-example',
  imports: [ExampleComponent, MirelColorDirective],
  template: `
    <app-example name="Colour of an item" usage="<i uiMirelColor hasColoredText [colorId]='studyset.colorId'></i>">
      <p>
        @for (name of names; track name) {
          <span uiMirelColor hasColoredText hasBackgroundSubtlest hasBorder [colorId]="name">{{ name }}</span>
        }
      </p>
      <p>
        @for (name of names; track name) {
          <span uiMirelColor hasGradient [colorId]="name">{{ name }}</span>
        }
      </p>
      <p>
        @for (name of names; track name) {
          <i class="app-icon-flashcards" aria-hidden="true" uiMirelColor isGradientIcon [colorId]="name"></i>
        }
      </p>
    </app-example>
  `,
  styles: `
    p {
      display: flex;
      flex-wrap: wrap;
      gap: var(--spacer-sm);
    }
    span {
      padding: var(--spacer-xs) var(--spacer-md);
      border-radius: var(--border-radius-md);
      font-size: var(--font-size-body-small);
    }
    .mirel-border-color {
      border-width: 1px;
      border-style: solid;
    }
    i {
      font-size: var(--icon-size-lg);
    }
  `,
})
export class MirelColorExample {
  /**
   * Only the keys matter here; the values of the three maps are thrown away. Spreading them into
   * one object lists a key once even if two maps share it, which keeps the names unique for the
   * track expressions.
   */
  protected readonly names = Object.keys({ ...ColorPalette, ...SpecialColorIds, ...PartnerColorIds });
}
