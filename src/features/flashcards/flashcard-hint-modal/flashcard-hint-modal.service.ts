/*
 * Creates the hint sheet for either hints or a solution and presents it. The component is imported
 * only when a sheet is asked for, which keeps it out of the code that loads with this service.
 */
import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions } from '@/ui/overlays/overlay-presentation';

/** Shows what helps with a card without turning it. */
@Injectable({ providedIn: 'root' })
export class FlashcardHintModalService {
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  async show(content: { readonly hints: readonly string[] } | { readonly solution: string }): Promise<void> {
    const modal = await createForOneTap(async () => {
      const { FlashcardHintModalComponent } = await import('./flashcard-hint-modal.component');
      // The key that is present decides, not its content: an empty hints array still gives the
      // label for hints.
      const title = 'hints' in content ? 'FLASHCARD_HINTS.HINTS' : 'FLASHCARD_HINTS.SOLUTION';
      return this.modalController.create({
        ...AutoHeightSheetOptions,
        component: FlashcardHintModalComponent,
        componentProps: { ...content },
        htmlAttributes: { 'aria-label': this.translationService.get(title) },
      });
    });
    // Without a modal from createForOneTap there is nothing to present.
    await modal?.present();
  }
}
