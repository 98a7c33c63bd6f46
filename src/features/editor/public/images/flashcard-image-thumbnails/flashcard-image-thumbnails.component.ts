import { Component, booleanAttribute, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { LocalFlashcardImage } from '../../editor.types';

/** The pictures of one text of a flashcard. Both outputs name a picture by its place in the list. */
@Component({
  selector: 'app-flashcard-image-thumbnails',
  imports: [TranslatePipe],
  templateUrl: './flashcard-image-thumbnails.component.html',
  styleUrl: './flashcard-image-thumbnails.component.css',
  host: { '[class.big]': 'bigThumbnails()' },
})
export class FlashcardImageThumbnailsComponent {
  readonly localFlashcardImages = input<readonly LocalFlashcardImage[]>([]);
  readonly bigThumbnails = input(false, { transform: booleanAttribute });
  readonly removable = input(false, { transform: booleanAttribute });
  readonly thumbnailClicked = output<number>();
  readonly remove = output<number>();
}
