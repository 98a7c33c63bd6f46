/*
 * Holds one text field whose content lives in a signal, and hands the typed text to the parent.
 * Sending emits the answer first, then empties and focuses the field, so that the next one can be
 * typed at once. Closing just emits, and the parent decides what becomes of the field.
 */
import {
  AfterViewInit,
  Component,
  ElementRef,
  booleanAttribute,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { PlatformService } from '@/core/platform/platform.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { KeyboardShortcutComponent } from './keyboard-shortcut.component';
import { KeyboardTextareaDirective } from './keyboard-textarea.directive';
import { TextareaAutosizeDirective } from './textarea-autosize.directive';

/** Where the learner types the answer to a card. */
@Component({
  selector: 'app-flashcard-answer-input',
  imports: [
    FormsModule,
    IconButtonComponent,
    KeyboardShortcutComponent,
    KeyboardTextareaDirective,
    TextareaAutosizeDirective,
    TranslatePipe,
  ],
  templateUrl: './flashcard-answer-input.component.html',
  styleUrl: './flashcard-answer-input.component.css',
  host: { '[class.close-disabled]': 'isCloseDisabled()' },
})
export class FlashcardAnswerInputComponent implements AfterViewInit {
  readonly isCloseDisabled = input(false, { transform: booleanAttribute });
  /**
   * Not consulted by sendAnswer, which emits what trimming leaves, even an empty string.
   */
  readonly allowEmptySubmit = input(false, { transform: booleanAttribute });
  /** Lines of the empty field. */
  readonly rows = input(1);
  readonly confirm = output<string>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- only dialog elements have such an event
  readonly close = output();

  /**
   * Reading it before the view exists throws, so reset() and focus() must wait until then.
   */
  private readonly field = viewChild.required<ElementRef<HTMLTextAreaElement>>('field');

  protected readonly isMobile = inject(PlatformService).isMobile();
  protected readonly typedAnswer = signal('');

  ngAfterViewInit(): void {
    this.focus();
  }

  reset(): void {
    this.typedAnswer.set('');
    this.focus();
  }
  focus(): void {
    this.field().nativeElement.focus();
  }

  protected sendAnswer(event: Event): void {
    // Keeps elements further out from handling the same event too.
    event.stopPropagation();
    // Must come before reset(), which empties the signal. "  Paris " is emitted as "Paris".
    this.confirm.emit(this.typedAnswer().trim());
    this.reset();
  }
  protected onCloseClick(event: Event): void {
    event.stopPropagation();
    this.close.emit();
  }
}
