/*
 * Puts a translated label beside a slide toggle and passes its state both ways; the id on the
 * label has to match ariaLabelledBy, or the toggle loses its name.
 */
import { Component, model } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';

@Component({
  selector: 'app-apple-pencil-toggle',
  imports: [SlideToggleComponent, TranslatePipe],
  template: `
    <span id="apple-pencil-toggle">{{ 'ANNOTATION.USE_APPLE_PENCIL_ONLY' | translate }}</span>
    <ui-slide-toggle ariaLabelledBy="apple-pencil-toggle" [(checked)]="useApplePencil" />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--spacer-sm);
      min-height: var(--tap-size);
    }
  `,
})
export class ApplePencilToggleComponent {
  /**
   * A model, so the toggle writes to it directly and a parent can bind it in both directions.
   */
  readonly useApplePencil = model(false);
}
