/*
 * Shows the sources from which the AI can write flashcards and closes the sheet with the one that
 * was tapped. Text and document close it at once. Topics are fetched first, while the sheet is
 * still open, so that the answer carries them along with the state. During that wait isLoading
 * makes the rows inert and puts a spinner on the topic row; the close and back buttons lie outside
 * the inert part. The document row joins the list later, if the experiment grants it.
 */
import { Component, ElementRef, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AbTestService } from '@/session/ab-test.service';
import { ExperimentFlag } from '@/session/experiments';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { UtilsService } from '@/ui/overlays/utils.service';
import { AutomagicCreationService } from './automagic-creation.service';
import { CreationModeState, closeSheet } from './creation-sheet-answer';

interface CreationTypeOption {
  /**
   * What the sheet answers with and also the track key, so it must differ from row to row.
   */
  readonly type: CreationModeState;
  readonly color: string;
  readonly icon: string;
  readonly titleTranslationKey: string;
}

/**
 * The rows that are there from the start. The constructor builds a longer list from them and
 * leaves this array as it is.
 */
const CreationTypeOptions: readonly CreationTypeOption[] = [
  {
    type: CreationModeState.GENERATE_FROM_TOPIC,
    color: 'denim',
    icon: 'app-icon-topic-magic',
    titleTranslationKey: 'SMART_CREATION.SELECT_TOPICS',
  },
  {
    type: CreationModeState.GENERATE_FROM_TEXT,
    color: 'violet',
    icon: 'app-icon-text-magic',
    titleTranslationKey: 'SMART_CREATION.WRITE_OR_PASTE_TEXT',
  },
];
/** Tried out with some of the users. */
const DocumentOption = {
  type: CreationModeState.GENERATE_FROM_DOCUMENT,
  color: 'pink',
  icon: 'app-icon-document-magic',
  titleTranslationKey: 'SMART_CREATION.SELECT_OR_UPLOAD_FILE',
};

/** Asks what the AI is to write flashcards about. */
@Component({
  selector: 'app-creation-type-select',
  imports: [BottomSheetTemplateComponent, ColoredIconLabelComponent, SpinnerComponent, TranslatePipe],
  template: `
    <app-bottom-sheet-template
      showHistoryBackButton
      (closeButtonClicked)="closeSheet(host)"
      (historyBackButtonClicked)="closeSheet(host, { creationState: CreationModeState.BACK })"
    >
      <ng-container slot="header-title">{{ 'SMART_CREATION.GENERATE_WITH_AI' | translate }}</ng-container>
      <div class="sheet-rows" slot="content" [inert]="isLoading()">
        @for (option of options(); track option.type) {
          <button
            type="button"
            class="list-row"
            [attr.data-cy]="'creation-' + option.type"
            (click)="selectCreationType(option.type)"
          >
            <ui-colored-icon-label
              [colorId]="option.color"
              [icon]="option.icon"
              [label]="option.titleTranslationKey | translate"
            />
            @if (isLoading() && option.type === CreationModeState.GENERATE_FROM_TOPIC) {
              <ui-spinner [size]="20" />
            }
          </button>
        }
      </div>
    </app-bottom-sheet-template>
  `,
  styleUrl: './creation-options.css',
})
export class CreationTypeSelectComponent {
  readonly studysetName = input.required<string>();

  private readonly automagicCreationService = inject(AutomagicCreationService);
  private readonly utilsService = inject(UtilsService);

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  protected readonly closeSheet = closeSheet;
  protected readonly CreationModeState = CreationModeState;
  /**
   * A signal, because the document row may come after the first rendering.
   */
  protected readonly options = signal(CreationTypeOptions);
  /** The AI looks for topics. */
  protected readonly isLoading = signal(false);

  /**
   * The sheet does not wait for the experiment. It opens with two rows, and for the value
   * 'treatment' the third is put behind them, so the first two keep their place. With another
   * value the list stays at two.
   */
  constructor() {
    void inject(AbTestService)
      .getExperimentValue(ExperimentFlag.GENERATEAI_FLASHCARDS_FROM_DOCUMENT)
      .then(({ value }) => value === 'treatment' && this.options.update((options) => [...options, DocumentOption]));
  }

  protected async selectCreationType(creationState: CreationModeState): Promise<void> {
    // Only topics need the AI before the sheet can answer; the other choices go out with the tap
    // itself, without a spinner.
    if (creationState !== CreationModeState.GENERATE_FROM_TOPIC) return closeSheet(this.host, { creationState });
    this.isLoading.set(true);
    try {
      // Closing the sheet does not cancel this request. Topics that come too late are dropped, and
      // a late error is not shown.
      const createdTopics = await this.automagicCreationService.getTopicsForStudyset(this.studysetName());
      closeSheet(this.host, { creationState, createdTopics });
    } catch (error) {
      // Who has closed the sheet no longer waits for them
      if (this.host.nativeElement.isConnected) this.utilsService.alertAboutError(error);
    } finally {
      // After a failure this makes the rows usable again, for another try or another source.
      this.isLoading.set(false);
    }
  }
}
