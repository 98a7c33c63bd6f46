/*
 * Lists the documents of a studyset and closes the sheet with the tapped one, provided its status
 * allows going on. The list comes from a store that belongs to this component: an effect hands it
 * the studyset, its view model feeds the rows, and a retry asks it to load again. While there are
 * no rows, the list state stands in for them, with loading, an error or the empty text. The upload
 * button works on the same studyset, and the closing of its dialog only sends an event.
 */
import { Component, ElementRef, effect, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { DocumentOverviewStore } from '@/features/documents/public/document-overview/document-overview.store';
import { DocumentUploadButtonComponent } from '@/features/documents/public/document-upload-button.component';
import { SlidesetCardComponent } from '@/features/documents/public/slideset-card/slideset-card.component';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { Slideset, SlidesetStatus } from '@/models/slideset';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { CreationModeState, closeSheet } from './creation-sheet-answer';

/**
 * PROCESSING is enough, so a document can be chosen before it is finished. The type allows
 * undefined so that includes accepts a missing status; as undefined is not in the list, such a
 * document gets the message instead.
 */
const ReadableStates: readonly (SlidesetStatus | undefined)[] = [SlidesetStatus.PROCESSING, SlidesetStatus.SUCCESS];

/** Asks from which document the AI is to make flashcards. A new one can be brought in. */
@Component({
  selector: 'app-document-selection-modal',
  imports: [
    BottomSheetTemplateComponent,
    DocumentUploadButtonComponent,
    ListStateComponent,
    SlidesetCardComponent,
    TranslatePipe,
  ],
  providers: [DocumentOverviewStore],
  template: `
    <app-bottom-sheet-template
      showHistoryBackButton
      (closeButtonClicked)="closeSheet(host)"
      (historyBackButtonClicked)="closeSheet(host, { creationState: CreationModeState.BACK })"
    >
      @let vm = viewModel();
      <ng-container slot="header-title">{{ 'SMART_CREATION.SELECT_OR_UPLOAD_FILE' | translate }}</ng-container>
      <div slot="content" class="documents">
        @for (slidesetId of vm.slidesetIds; track slidesetId) {
          <app-slideset-card
            [index]="$index"
            [shouldShowDetails]="false"
            [slidesetId]="slidesetId"
            [studyset]="studyset()"
            (slidesetClick)="select($event)"
          />
        } @empty {
          <app-list-state
            textKey="SUBJECT.NO_CONTENT.DOCUMENTS"
            [errorKey]="vm.haveDocumentsFailed || vm.isOffline ? 'ERROR.ERROR_SLIDESETS_GET' : undefined"
            [isLoading]="vm.documentsLoading && !vm.isOffline"
            (retried)="reload()"
          />
        }
      </div>
      <app-document-upload-button
        slot="footer"
        [studyset]="studyset()"
        [trackingProperties]="{ from: AiGeneratedSource.GENERATE_FROM_DOCUMENT }"
        (dialogClosed)="trackUpload()"
      />
    </app-bottom-sheet-template>
  `,
  styles: `
    :host {
      display: block;
    }
    .documents {
      display: grid;
      gap: var(--spacer-md);
    }
  `,
})
export class DocumentSelectionModalComponent {
  readonly studyset = input.required<Studyset>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  /**
   * Comes from the providers of this component, so each open sheet has a store of its own, which
   * ends with it.
   */
  private readonly documentOverviewStore = inject(DocumentOverviewStore);

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  protected readonly closeSheet = closeSheet;
  protected readonly AiGeneratedSource = AiGeneratedSource;
  protected readonly CreationModeState = CreationModeState;
  /**
   * The template reads this once, as vm, so the rows and the list state of one rendering belong to
   * the same state. When it is offline, the error text wins over the loading display.
   */
  protected readonly viewModel = this.documentOverviewStore.viewModel;

  constructor() {
    // A required input has no value yet in the constructor, and reading it there directly would
    // throw. The effect runs later, when it is set, and again if another studyset comes in.
    effect(() => this.documentOverviewStore.setStudyset(this.studyset()));
  }

  protected select(slideset: Slideset): void {
    // A document that cannot be read leaves the sheet open, so another one can be chosen after the
    // message.
    if (ReadableStates.includes(slideset.status))
      closeSheet(this.host, { creationState: CreationModeState.DOCUMENT_PAGE_SELECTION, slideset });
    else void this.customDialogService.showAlertMessage('AI_GENERATION.ERROR_READING_DOCUMENT');
  }

  protected reload(): void {
    // The result is not needed here, since the rows are read from the view model; subscribing is
    // what sets a cold observable going.
    this.documentOverviewStore.getDocuments().subscribe();
  }

  protected trackUpload(): void {
    // Shares its action name with the sheet for the pages; the step tells the two apart.
    this.analyticsService.trackEvent({
      action: 'studyset_create_flashcards_context_menu_interact',
      properties: { action: 'upload_file', step: 'select_or_upload_file' },
    });
  }
}
