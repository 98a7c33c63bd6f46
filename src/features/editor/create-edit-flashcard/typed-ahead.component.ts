import { Component, ElementRef, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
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
  private readonly isLoading = toSignal(inject(LoadingService).isLoading$, { initialValue: false });
  /** Of the next cards, as far as it has been typed. */
  private readonly text = viewChild.required<ElementRef<HTMLTextAreaElement>>('text');
  /** Where the focus came from. */
  private place: ReturnType<typeof findCaret> = { element: null };

  /** Takes what is typed from now on, while a save is under way, until one of the other two is called. */
  hold(): void {
    const text = this.text().nativeElement;
    if (!this.isLoading() || !text.hidden) return;
    this.place = findCaret();
    text.hidden = false;
    text.focus({ preventScroll: true });
  }

  /** Gives the focus back to the card, which was not saved. What was typed waits for the next one. */
  release(): void {
    this.text().nativeElement.hidden = true;
    const { element, range } = this.place;
    if (!(element instanceof HTMLElement)) return;
    element.focus({ preventScroll: true });
    if (!range || !element.isContentEditable) return;
    getSelection()?.removeAllRanges();
    getSelection()?.addRange(range);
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
    text.hidden = true;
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

function findCaret(): { readonly element: Element | null; readonly range?: Range } {
  const selection = getSelection();
  const range = selection?.rangeCount ? selection.getRangeAt(0).cloneRange() : undefined;
  return { element: document.activeElement, range };
}
