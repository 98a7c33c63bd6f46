/*
 * Shows one list of local images twice, as plain thumbnails and as big removable ones, both fed by
 * the same signal, so an image removed in the second row leaves the first as well.
 */
import { Component, signal } from '@angular/core';
import { LocalFlashcardImage } from '@/features/editor/public/editor.types';
import { FlashcardImageThumbnailsComponent } from '@/features/editor/public/images/flashcard-image-thumbnails/flashcard-image-thumbnails.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-flashcard-image-thumbnails-example',
  imports: [ExampleComponent, FlashcardImageThumbnailsComponent],
  template: `
    <app-example
      name="Images of a text"
      usage='<app-flashcard-image-thumbnails bigThumbnails removable [localFlashcardImages]="images()" (remove)="remove($event)" />'
    >
      <app-flashcard-image-thumbnails [localFlashcardImages]="images()" />
      <app-flashcard-image-thumbnails
        bigThumbnails
        removable
        [localFlashcardImages]="images()"
        (remove)="remove($event)"
      />
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class FlashcardImageThumbnailsExample {
  /**
   * Ids start at 0 and follow the array order. As 0 is falsy, the conditional gives the xfdf
   * element to 'calendar-empty' and the other value to the rest.
   */
  protected readonly images = signal<readonly LocalFlashcardImage[]>(
    ['calendar-empty', 'group', 'notification', 'tracking'].map((name, i) => ({
      flashcardImageId: i,
      localID: i,
      source: `assets/illustrations/svgs/${name}.svg`,
      xfdfString: i ? '' : '<xfdf/>',
    })),
  );

  /**
   * Goes by position, not by localID: after remove(0) the image with localID 1 sits at position 0,
   * and another remove(0) drops that one. The filter builds a new array, which the signal needs to
   * notice a change.
   */
  protected remove(index: number): void {
    this.images.update((images) => images.filter((_, i) => i !== index));
  }
}
