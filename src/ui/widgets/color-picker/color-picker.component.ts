import { Component, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

/** White would not show on a white surface. */
const WHITES: readonly string[] = ['white', 'rgb(255,255,255)', '#ffffff'];

/** A row of colours to choose from, all as CSS has them; "transparent" stands for none. */
@Component({
  selector: 'app-color-picker',
  imports: [TranslatePipe],
  template: `
    <div
      class="color-picker-container"
      role="group"
      [attr.aria-label]="'CREATE_EDIT_SUBJECT.CHOOSE_COLOR_TEXT' | translate"
    >
      @for (color of colors(); track color) {
        <button
          class="color-option"
          type="button"
          [class.transparent]="color === 'transparent'"
          [class.selected]="color === chosenColor()"
          [attr.aria-label]="('CREATE_EDIT_SUBJECT.CHOOSE_COLOR_TEXT' | translate) + ' ' + ($index + 1)"
          [attr.aria-pressed]="color === chosenColor()"
          (click)="choose(color, $index)"
        >
          @if (color === 'transparent') {
            <i class="app-icon-close-circle" aria-hidden="true"></i>
          } @else {
            <span
              class="inner-color-circle"
              [style.background]="onPaper(color)"
              [style.border]="borderOf(color)"
            ></span>
          }
        </button>
      }
    </div>
  `,
  styleUrl: './color-picker.component.css',
})
export class ColorPickerComponent {
  readonly colors = input<readonly string[]>([]);
  readonly currentColor = input('');
  /** Also when the chosen colour is tapped again. */
  readonly currentColorChange = output<string>();
  readonly currentColorIndexChange = output<number>();

  protected readonly chosenColor = linkedSignal(this.currentColor);

  protected choose(color: string, index: number): void {
    this.chosenColor.set(color);
    this.currentColorChange.emit(color);
    this.currentColorIndexChange.emit(index);
  }

  /** A colour that lets the ground shine through looks as it will on paper, also at night. */
  protected onPaper(color: string): string {
    return color.startsWith('rgba') ? `linear-gradient(${color}, ${color}), white` : color;
  }

  protected borderOf(color: string): string | null {
    const isWhite = WHITES.includes(color.toLowerCase().replace(/\s/g, ''));
    return isWhite ? '1px solid var(--clr-border-default)' : null;
  }
}
