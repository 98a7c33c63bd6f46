import { Component, inject, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { FlashcardQuestionType, QuestionTypeOptions } from '@/models/flashcard-question-type';
import { ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { FilterDialogPresentationComponent } from '@/ui/widgets/filter-dialog/filter-dialog-presentation.component';
import { FilterOptionComponent } from '@/ui/widgets/filter-dialog/filter-option.component';

/** Lets the user choose how a quiz asks. At least one way must be left. */
@Component({
  selector: 'app-filter-question-type-selection',
  imports: [FilterDialogPresentationComponent, FilterOptionComponent, TranslatePipe],
  template: `
    <app-filter-dialog-presentation
      headingKey="FILTER.QUESTION_TYPE"
      showBackButton
      [showFooter]="false"
      (close)="$event ? finish() : close.emit(undefined)"
    >
      @for (option of options; track option.type) {
        <button appFilterOption [isSelected]="chosenTypes().includes(option.type)" (click)="toggle(option.type)">
          <span>
            {{ option.translationKey | translate }}
            @if (option.subTitleTranslationKey; as subTitleKey) {
              <small>
                <i aria-hidden="true" [class]="option.subTitleIconName"></i>
                {{ subTitleKey | translate: option.subTitleTranslationParams }}
              </small>
            }
          </span>
        </button>
      }
    </app-filter-dialog-presentation>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
    small {
      display: flex;
      align-items: center;
      gap: var(--spacer-xs);
      color: var(--clr-text-subtle);
      font-size: var(--font-size-body-small);
      font-weight: var(--font-weight-normal);
    }
  `,
})
export class FilterQuestionTypeSelectionComponent {
  readonly filterQuestionTypes = input<readonly FlashcardQuestionType[]>([]);
  /** The chosen types, or nothing when the user closes the page. */
  // eslint-disable-next-line @angular-eslint/no-output-native -- as in the dialog around it
  readonly close = output<readonly FlashcardQuestionType[] | undefined>();

  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  protected readonly options = QuestionTypeOptions;
  protected readonly chosenTypes = linkedSignal(() => this.filterQuestionTypes());

  protected toggle(type: FlashcardQuestionType): void {
    this.chosenTypes.update((types) =>
      types.includes(type) ? types.filter((other) => other !== type) : [...types, type],
    );
  }
  protected finish(): void {
    if (this.chosenTypes().length) return this.close.emit(this.chosenTypes());
    const text = this.translationService.get('FLASHCARD_QUIZ.CHOOSE_QUESTION_TYPE');
    void this.utilsService.showToastMessage(text, ToastType.ERROR);
  }
}
