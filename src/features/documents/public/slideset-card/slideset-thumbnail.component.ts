/*
 * Fills its host with a single image: the thumbnail is cropped to the box from its top, while the
 * fallback is shown whole, centred and with space around it.
 */
import { Component, input } from '@angular/core';

/** The first page of a document, or a drawing in its place. */
@Component({
  selector: 'app-slideset-thumbnail',
  template: `<img alt="" loading="lazy" [class.is-fallback]="!thumbnail()" [src]="thumbnail() || fallback()" />`,
  styles: `
    :host {
      display: block;
      overflow: hidden;
      border: 1px solid var(--clr-border-default);
      border-radius: var(--border-radius-sm);
      background: var(--clr-surface-sunken);
    }
    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
      object-position: top;
    }
    .is-fallback {
      padding: var(--spacer-sm);
      object-fit: contain;
      object-position: center;
    }
  `,
})
export class SlidesetThumbnailComponent {
  /**
   * The template tests it with `||`, so a falsy value leads to the fallback.
   */
  readonly thumbnail = input<string>();
  readonly fallback = input.required<string>();
}
