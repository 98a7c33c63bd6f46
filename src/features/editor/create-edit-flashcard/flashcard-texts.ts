import { addImageHtmlForFlashcardInputData, extractFromHtml } from '@/data/device/flashcard-image-extraction';
import { CreateEditFlashcardMode } from '@/models/create-edit-mode';
import { Flashcard } from '@/models/flashcard';
import { FlashcardTextForm } from '../flashcard-form/flashcard-form';

/**
 * Takes the images out of the texts of a card for the editor, and puts them back, behind their texts. A text that nobody
 * has changed comes out exactly as it went in.
 */
export class FlashcardTexts {
  /** What a field began with, and how that would be saved. */
  private readonly storedTexts = new Map<FlashcardTextForm, { readonly html: string; readonly savedAs: string }>();

  constructor(private readonly mode: CreateEditFlashcardMode) {}

  write(field: FlashcardTextForm, html: string, flashcard: Flashcard): void {
    const { remainingHtml, localFlashcardImages } = extractFromHtml(html, flashcard);
    field.controls.text.setValue(remainingHtml);
    field.controls.localFlashcardImages.setValue(localFlashcardImages);
    this.storedTexts.set(field, { html, savedAs: this.toHtml(field) });
  }

  read(field: FlashcardTextForm): string {
    const stored = this.storedTexts.get(field);
    const html = this.toHtml(field);
    return stored?.savedAs === html && field.value.text !== null ? stored.html : html;
  }

  private toHtml({ controls: { text, localFlashcardImages } }: FlashcardTextForm): string {
    return addImageHtmlForFlashcardInputData(text.value?.trim() ?? '', this.mode, localFlashcardImages.value);
  }
}
