/*
 * Shows the list of subjects inside an ion-modal and turns taps and buttons into the result that
 * the modal is dismissed with. Selection, search and loading live in a store that is provided
 * here, so each opened list has its own. The config goes to the store once on init; afterwards a
 * tap changes the store first, and the closing methods read the selection back from it.
 */
import { Component, ElementRef, OnInit, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Maintopic } from '@/models/maintopic';
import { IonSearchbar } from '@/ui/ionic/ion-searchbar';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { HideKeyboardOnSearchDirective } from '@/ui/widgets/hide-keyboard-on-search.directive';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import {
  MaintopicSelectionClosingAction,
  MaintopicSelectionConfig,
  MaintopicSelectionModalMode,
  MaintopicSelectionResult,
} from '../../public/maintopic-selection';
import { MaintopicSelectionItemComponent } from '../maintopic-selection-item/maintopic-selection-item.component';
import { MaintopicSelectionStore } from './maintopic-selection.store';

/** The list of subjects to choose from. Open it with MaintopicSelectionModalService. */
@Component({
  selector: 'app-maintopic-selection-modal',
  imports: [
    BottomSheetTemplateComponent,
    ButtonComponent,
    HideKeyboardOnSearchDirective,
    IconButtonComponent,
    IonSearchbar,
    LinkButtonComponent,
    ListStateComponent,
    MaintopicSelectionItemComponent,
    TranslatePipe,
  ],
  providers: [MaintopicSelectionStore],
  templateUrl: './maintopic-selection-modal.component.html',
  styleUrl: './maintopic-selection-modal.component.css',
})
export class MaintopicSelectionModalComponent implements OnInit {
  readonly config = input<Partial<MaintopicSelectionConfig>>({});

  protected readonly maintopicSelectionStore = inject(MaintopicSelectionStore);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  ngOnInit(): void {
    // Read once: a config that is set later does not reach the store.
    this.maintopicSelectionStore.initialize(this.config());
  }

  protected onMaintopicClick(maintopic: Maintopic): void {
    this.maintopicSelectionStore.onMaintopicClick(maintopic);
    // The store has already taken the tap when the selection is read for closing. A tap on the
    // subject that is already chosen changes nothing there, yet still closes a single choice with
    // that subject.
    const { mode, requiresConfirmation } = this.maintopicSelectionStore.config();
    if (mode === MaintopicSelectionModalMode.SINGLE && !requiresConfirmation)
      this.close(MaintopicSelectionClosingAction.AUTO);
  }
  protected onConfirm(): void {
    this.close(MaintopicSelectionClosingAction.CONFIRM);
  }
  protected dismiss(): void {
    // Carries no selectedMaintopics, so a cancelled list differs from one closed with its
    // selection unchanged.
    this.dismissWith({ closingAction: MaintopicSelectionClosingAction.CANCEL });
  }

  private close(closingAction: MaintopicSelectionClosingAction): void {
    this.dismissWith({ selectedMaintopics: this.maintopicSelectionStore.selectedMaintopics(), closingAction });
  }
  private dismissWith(result: MaintopicSelectionResult): void {
    // Outside an ion-modal closest finds null and nothing happens.
    void this.host.nativeElement.closest('ion-modal')?.dismiss(result);
  }
}
