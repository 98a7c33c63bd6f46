/*
 * Places tooltips on all four sides of a button, once as plain text and once as a shortcut with a
 * key. Both loops run over the same list, which makes eight buttons. The shortcut buttons all
 * share one template, #shortcut, passed where the others pass a string such as 'On the left'.
 */
import { Component } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { TooltipDirective } from '@/ui/kit/tooltip/tooltip.directive';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-tooltip-example',
  imports: [ButtonComponent, ExampleComponent, TooltipDirective],
  template: `
    <app-example name="Tooltip" usage='<button uiTooltip="Bold" uiTooltipPosition="bottom">'>
      <div>
        @for (position of positions; track position) {
          <button uiButton secondary type="button" [uiTooltip]="'On the ' + position" [uiTooltipPosition]="position">
            {{ position }}
          </button>
        }
      </div>
      <div>
        @for (position of positions; track position) {
          <button
            uiButton
            secondary
            type="button"
            uiTooltipVariant="shortcut"
            [uiTooltip]="shortcut"
            [uiTooltipPosition]="position"
          >
            Shortcut {{ position }}
          </button>
        }
      </div>
      <ng-template #shortcut>Bold&nbsp;<kbd>B</kbd></ng-template>
    </app-example>
  `,
  styles: `
    div {
      display: flex;
      flex-wrap: wrap;
      gap: var(--spacer-md);
    }
  `,
})
export class TooltipExample {
  /**
   * Without as const the entries would widen to string and no longer fit an input that accepts
   * only certain sides. The same words also serve as button labels and as part of the tooltip
   * text.
   */
  protected readonly positions = ['top', 'bottom', 'left', 'right'] as const;
}
