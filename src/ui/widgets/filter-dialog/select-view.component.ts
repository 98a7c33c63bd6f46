import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { FilterDialogPresentationComponent } from './filter-dialog-presentation.component';
import { FilterOptionComponent } from './filter-option.component';

/** The page on which one of several values is chosen. Each value is the translation key of its text. */
@Component({
  selector: 'app-select-view',
  imports: [FilterDialogPresentationComponent, FilterOptionComponent, TranslatePipe],
  template: `
    <app-filter-dialog-presentation
      showBackButton
      [headingKey]="headingTranslationKey()"
      [showFooter]="false"
      (close)="close.emit($event ? selectedOption() : undefined)"
    >
      @for (option of options(); track option) {
        <button
          class="select-wrapper"
          appFilterOption
          [isSelected]="option === selectedOption()"
          (click)="close.emit(option)"
        >
          <span class="select-text">{{ option | translate }}</span>
        </button>
      }
    </app-filter-dialog-presentation>
  `,
  styleUrl: './select-view.component.css',
})
export class SelectViewComponent<Value extends string = string> {
  readonly headingTranslationKey = input.required<string>();
  readonly options = input<readonly Value[]>([]);
  readonly selectedOption = input<Value>();
  /** The chosen value, going back the one that was selected, and nothing when the page was closed. */
  // eslint-disable-next-line @angular-eslint/no-output-native -- as in the dialog around it
  readonly close = output<Value | undefined>();
}
