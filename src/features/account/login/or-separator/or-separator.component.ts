import { Component } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

/** Stands between two ways to the same end. */
@Component({
  selector: 'app-or-separator',
  imports: [TranslatePipe],
  template: `{{ 'GLOBAL.OR' | translate }}`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--spacer-md);
      color: var(--clr-text-subtle);
      font-size: var(--font-size-caption);
      text-transform: uppercase;
    }
    :host::before,
    :host::after {
      content: '';
      flex: 1;
      border-top: 1px solid var(--clr-border-default);
    }
  `,
})
export class OrSeparatorComponent {}
