import { Component } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

/** What people agree to when they sign up, with its links. */
@Component({
  selector: 'app-terms-and-conditions',
  imports: [TranslatePipe],
  template: `<p [innerHTML]="'AUTH.SIGNING_CONDITIONS' | translate"></p>`,
  styles: `
    p {
      color: var(--clr-text-subtle);
      font-size: var(--font-size-caption);
      line-height: var(--line-height-normal);
      text-align: center;
    }
    p ::ng-deep a {
      font-weight: var(--font-weight-bold);
      text-decoration: none;
    }
  `,
})
export class TermsAndConditionsComponent {}
