import { Component, ElementRef, booleanAttribute, inject, input, output, viewChild } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';

/** A large button for one of several ratings. */
@Component({
  selector: 'app-rating-button',
  template: `
    @if (label()) {
      <button
        #button
        type="button"
        [class]="'style-' + style()"
        [class.selected]="isSelected()"
        [disabled]="disabled()"
        [attr.id]="elementId()"
        [attr.data-testid]="testId()"
        [attr.aria-label]="label()"
        [attr.aria-pressed]="isSelected()"
        (click)="report()"
      >
        @if (icon()) {
          <i aria-hidden="true" [class]="icon()"></i>
        }
        <span>{{ label() }}</span>
      </button>
    }
  `,
  styleUrl: './rating-button.component.css',
})
export class RatingButtonComponent {
  /** Without one there is no button. */
  readonly label = input<string>();
  readonly isSelected = input(false, { transform: booleanAttribute });
  readonly icon = input<string>();
  /** "red", "yellow", "green", "blue" or "gray". To be bound: the plain attribute would be the element's own style. */
  readonly style = input('gray');
  readonly elementId = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly testId = input<string>();
  readonly buttonClick = output();

  private readonly loggerService = inject(LoggerService);
  private readonly button = viewChild<ElementRef<HTMLButtonElement>>('button');

  focus(): void {
    this.button()?.nativeElement.focus();
  }

  protected report(): void {
    this.loggerService.debug('Rating button clicked');
    this.buttonClick.emit();
  }
}
