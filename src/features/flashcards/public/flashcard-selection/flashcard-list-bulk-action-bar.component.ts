/*
 * Offers buttons to delete, move or share the selected cards while the list is in edit mode. The
 * selection and the work itself are in the store; this component asks what has to be known first.
 * Deleting waits for a confirmation and sharing for a choice of privacy, whereas moving goes
 * straight to the store, which opens its own dialog.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import {
  ShareSelectionPopoverService,
  SharedElementType,
} from '@/features/studyset-creation/public/share-selection-popover.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { FlashcardListSelectionStore } from './flashcard-list-selection.store';

/** What can be done with all selected flashcards at once. */
@Component({
  selector: 'app-flashcard-list-bulk-action-bar',
  imports: [TranslatePipe],
  template: `
    @if (store.isEditMode()) {
      <button class="danger" type="button" [disabled]="isDisabled()" (click)="delete()">
        <i class="app-icon-trash" aria-hidden="true"></i>
        {{ 'GLOBAL.DELETE' | translate }}
      </button>
      <button type="button" [disabled]="isDisabled()" (click)="store.moveSelected()">
        <i class="app-icon-log-out" aria-hidden="true"></i>
        {{ 'FLASHCARD_LIST.MOVE_FLASHCARD' | translate }}
      </button>
      <button type="button" [disabled]="isDisabled()" (click)="share()">
        <i class="app-icon-share-android" aria-hidden="true"></i>
        {{ 'GLOBAL.CHANGE_PRIVACY' | translate }}
      </button>
    }
  `,
  styleUrl: './flashcard-list-bulk-action-bar.component.css',
})
export class FlashcardListBulkActionBarComponent {
  protected readonly store = inject(FlashcardListSelectionStore);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly shareSelectionPopoverService = inject(ShareSelectionPopoverService);

  /**
   * Nothing selected disables all three buttons, so none of the actions starts from here with an
   * empty selection.
   */
  protected readonly isDisabled = computed(() => !this.store.selectionInfos().length);

  protected delete(): void {
    // The count is read when the dialog opens; `deleteSelected()` takes the selection as it is on
    // confirmation.
    void this.customDialogService.showSimpleDialog({
      textTranslationKey: 'FLASHCARDS.DELETE',
      textTranslationParams: { count: this.store.selectionInfos().length },
      confirmButtonTranslationKey: 'GLOBAL.DELETE',
      isDestructive: true,
      confirmHandler: () => void this.store.deleteSelected(),
    });
  }

  protected async share(): Promise<void> {
    // Undefined means that no privacy was chosen, and the selection stays as it is. A plain truth
    // check would also drop the choice with the value 0.
    const sharedState = await this.shareSelectionPopoverService.show({
      sharedElementType: SharedElementType.FLASHCARD,
      studyset: this.store.studyset(),
    });
    // Private is 0
    if (sharedState !== undefined) await this.store.shareSelected(sharedState);
  }
}
