import { Component } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { SlideToggleComponent } from '../slide-toggle/slide-toggle.component';

/** The round mark on a card that can be selected. */
@Component({
  selector: 'ui-card-selection-indicator',
  template: `
    @if (isChecked()) {
      <i class="app-icon-check" aria-hidden="true"></i>
    }
  `,
  styleUrl: './card-selection-indicator.component.css',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: CardSelectionIndicatorComponent, multi: true }],
  host: {
    role: 'checkbox',
    tabindex: '0',
    '[attr.aria-checked]': 'isChecked()',
    '[attr.aria-disabled]': 'isDisabled()',
    '[class.selected]': 'isChecked()',
    '(click)': 'toggle({ shouldEmitEvent: true })',
  },
})
export class CardSelectionIndicatorComponent extends SlideToggleComponent {}
