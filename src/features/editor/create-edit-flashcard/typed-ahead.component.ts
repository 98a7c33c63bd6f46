import { Component, DestroyRef, ElementRef, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { takeWhile } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { LoadingService } from '@/ui/overlays/loading/loading.service';

const NEXT_FIELD = '\t';
const NEXT_CARD = '\f';

/**
 * Has the focus while a card is being saved, out of sight: who types quickly has begun the next card by then. Letters of
 * a phone's keyboard can't be held back, and would end in the card that is on its way.
 */
@Component({
  selector: 'app-typed-ahead',
  imports: [TranslatePipe],
  template: `
    <textarea
      #text
      class="visually-hidden"
      data-types-while-loading
      hidden
      [attr.aria-label]="'FLASHCARD_CREATION.CREATE.QUESTION' | translate"
      (keydown)="onKeyDown($event)"
    ></textarea>
  `,
})
export class TypedAheadComponent {
  private readonly loadingService = inject(LoadingService);
  private readonly destroyRef = inject(DestroyRef);
  /** Of the next cards, as far as it has been typed. */
  private readonly text = viewChild.required<ElementRef<HTMLTextAreaElement>>('text');

  /** Takes what is typed until the indicator of the save that has just begun is gone. */
  hold(): void {
    const text = this.text().nativeElement;
    const focused = document.activeElement;
    if (focused === text) return;
    const selection = getSelection();
    const range = selection?.rangeCount ? selection.getRangeAt(0).cloneRange() : undefined;
    this.loadingService.isLoading$
      .pipe(
        takeWhile((isLoading) => isLoading),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: () => {
          text.hidden = false;
          text.focus({ preventScroll: true });
        },
        complete: () => {
          if (document.activeElement === text && focused instanceof HTMLElement) {
            focused.focus({ preventScroll: true });
            if (range && focused.isContentEditable) {
              selection?.removeAllRanges();
              selection?.addRange(range);
            }
          }
          text.hidden = true;
        },
      });
  }

  /** Types into the fields what was meant for them. Gives back whether the card was finished, too. */
  typeInto(fields: ArrayLike<HTMLElement>): boolean {
    const text = this.text().nativeElement;
    const [card = '', ...nextCards] = text.value.split(NEXT_CARD);
    text.value = nextCards.join(NEXT_CARD);
    card.split(NEXT_FIELD).forEach((typed, index) => {
      fields[index]?.focus();
      if (typed) document.execCommand('insertText', false, typed);
    });
    return nextCards.length > 0;
  }

  protected onKeyDown(event: KeyboardEvent): void {
    const isSave = event.key === 'Enter' && (event.ctrlKey || event.metaKey);
    if (!isSave && event.key !== 'Tab') return;
    event.preventDefault();
    const text = this.text().nativeElement;
    text.setRangeText(isSave ? NEXT_CARD : NEXT_FIELD, text.value.length, text.value.length, 'end');
  }
}
