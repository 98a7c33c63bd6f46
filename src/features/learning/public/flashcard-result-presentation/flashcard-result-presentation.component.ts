import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';

/** The card on which a result stands, with what to do next. */
@Component({
  selector: 'app-flashcard-result-presentation',
  imports: [ButtonComponent, IconButtonComponent, TranslatePipe],
  templateUrl: './flashcard-result-presentation.component.html',
  styleUrl: './flashcard-result-presentation.component.css',
  host: { '[class.with-spacing]': 'hasSpacing()' },
})
export class FlashcardResultPresentationComponent {
  /** Address of a picture in place of the check mark. */
  readonly animationSource = input<string>();
  readonly headingTranslationKey = input<string>();
  readonly buttonTranslationKey = input.required<string>();
  /** Without it there is no second button. */
  readonly closeTranslationKey = input<string>();
  readonly showHeader = input(true);
  /** Keeps the card away from the edges. */
  readonly hasSpacing = input(true);

  readonly buttonClick = output();
  // eslint-disable-next-line @angular-eslint/no-output-native -- only dialog elements have such an event
  readonly close = output();
}
