import { Directive, ElementRef, inject, input, output } from '@angular/core';
import { NgControl } from '@angular/forms';
import { KeyboardService } from './keyboard.service';

/** Lets Enter send what is typed, and Shift+Enter begin a new line at its end. */
@Directive({ selector: 'textarea[appKeyboardTextarea]', host: { '(keydown)': 'onKeyDown($event)' } })
export class KeyboardTextareaDirective {
  /** Where there is no Shift+Enter, Enter begins the new line. */
  readonly willSubmitOnEnter = input(true);
  readonly submitWithEnter = output<KeyboardEvent>();
  readonly newLineAdded = output();

  private readonly control = inject(NgControl, { self: true });
  private readonly host = inject<ElementRef<HTMLTextAreaElement>>(ElementRef).nativeElement;
  private readonly keyboardService = inject(KeyboardService);

  protected onKeyDown(event: KeyboardEvent): void {
    // It ends the input of a Japanese word, for example
    if (!this.keyboardService.isEnter(event) || event.isComposing) return;
    event.stopPropagation();
    event.preventDefault();
    if (this.willSubmitOnEnter() && !this.keyboardService.isHoldingShift(event)) this.submitWithEnter.emit(event);
    else this.addLineBreak();
  }

  private addLineBreak(): void {
    // The element itself gives its line breaks back in another form
    const text = (this.control.value as string | null) ?? '';
    if (!text || this.keyboardService.isEndingWithLineBreak(text)) return;
    this.control.control?.setValue(this.keyboardService.addLineBreak(text));
    this.newLineAdded.emit();
    this.host.scrollBy({ top: this.host.scrollHeight, behavior: 'smooth' });
  }
}
