/*
 * Draws a fixed logo and a translated label in a pill. It has no inputs, so whether it shows is
 * decided where it is used. In a flex row it keeps its full width, as it neither shrinks nor
 * wraps, and its neighbours have to give way.
 */
import { Component } from '@angular/core';
import { LogoPath } from '@/core/config/logos';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

/** On studysets that the makers of the app wrote. */
@Component({
  selector: 'app-qlo-badge',
  imports: [TranslatePipe],
  template: `
    <img [alt]="'STUDYSETS.QLO_BADGE.IMAGE_ALT' | translate" [src]="logo" />
    <span>{{ 'STUDYSETS.QLO_BADGE.LABEL' | translate }}</span>
  `,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
      align-items: center;
      gap: var(--spacer-xs);
      min-height: 2.8rem;
      padding: 0 var(--spacer-sm);
      border-radius: var(--border-radius-max);
      background: var(--clr-background-accent-subtlest-denim);
      color: var(--clr-text-accent-denim);
      font-size: var(--font-size-caption);
      font-weight: var(--font-weight-bold);
      line-height: var(--line-height-tight);
      white-space: nowrap;
    }
    img {
      width: var(--font-size-lg);
      height: var(--font-size-lg);
    }
  `,
})
export class QloBadgeComponent {
  /**
   * A field, because the template cannot read the imported constant.
   */
  protected readonly logo = LogoPath.HAT_DEFAULT;
}
