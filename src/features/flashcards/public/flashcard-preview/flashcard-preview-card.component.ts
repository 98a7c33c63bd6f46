/*
 * Frames the preview of a flashcard with places that the surrounding list can fill, and adds a
 * disclaimer when the card names an AI source. It keeps no state of its own: the inputs go down to
 * the preview, and its toggle click goes up as an output.
 */
import { Component, ElementRef, inject, input, output } from '@angular/core';
import { Flashcard } from '@/models/flashcard';
import { AiGeneratedDisclaimerComponent } from '../flashcard-badges/ai-generated-disclaimer.component';
import { FlashcardPreviewComponent } from './flashcard-preview.component';

/** A card in a list, with room for what its list adds: `pre` and `context` above it, `footer` below. */
@Component({
  selector: 'app-flashcard-preview-card',
  imports: [AiGeneratedDisclaimerComponent, FlashcardPreviewComponent],
  template: `
    <div class="pre"><ng-content select="[pre]" /></div>
    <div class="context">
      @if (flashcard()?.aiGeneratedSource) {
        <app-ai-generated-disclaimer [flexibleConnectedTo]="host" />
      }
      <ng-content select="[context]" />
    </div>
    <app-flashcard-preview
      [flashcard]="flashcard()"
      [highlight]="searchInput()"
      [showOverflowRevealer]="showOverflowRevealer()"
      (togglePreviewClick)="togglePreviewClick.emit()"
    />
    <div class="footer"><ng-content select="[footer]" /></div>
  `,
  styleUrl: './flashcard-preview-card.component.css',
})
export class FlashcardPreviewCardComponent {
  /**
   * May be undefined, and then the disclaimer is left out.
   */
  readonly flashcard = input<Flashcard>();
  readonly searchInput = input('');
  /**
   * Has no transform, so it needs a bound boolean instead of a bare attribute.
   */
  readonly showOverflowRevealer = input(false);
  readonly togglePreviewClick = output();

  /**
   * Lets the disclaimer connect to the element of the whole card.
   */
  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
}
