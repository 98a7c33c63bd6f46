import { Component, computed, input, output } from '@angular/core';
import { Advertisement } from '@/models/advertisement';

/** The picture of a partner's offer. Taps and views are counted by whoever places it. */
@Component({
  selector: 'app-nimbra-media',
  template: '<img [alt]="ad().campaignName ?? \'\'" [src]="source()" />',
  styles: `
    :host {
      display: block;
      aspect-ratio: 16 / 9;
    }
    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
})
export class NimbraMediaComponent {
  readonly ad = input.required<Advertisement>();
  /** A picture never tells; a video does when its sound goes on or off. */
  readonly mutedChanged = output<boolean>();

  protected readonly source = computed(() => this.ad().imageLandscape ?? this.ad().imageSquare);
}
