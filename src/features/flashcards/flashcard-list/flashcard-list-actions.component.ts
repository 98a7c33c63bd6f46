/*
 * Connects the bar above the list with its parent: the state comes in through inputs, and wishes
 * go out through outputs, for the parent to carry out. It changes no state itself. The only
 * decision taken in the class is that no card can be created in edit mode.
 */
import { Component, booleanAttribute, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ElementId } from '@/core/util/element-ids';
import { ContentType } from '@/models/studyset-detail-tab';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { ContentGroupComponent } from '@/ui/widgets/content-group/content-group.component';
import { CreateButtonComponent } from '@/ui/widgets/create-button/create-button.component';

/** What stands above the list: how many cards there are, and what can be done with all of them. */
@Component({
  selector: 'app-flashcard-list-actions',
  imports: [ContentGroupComponent, CreateButtonComponent, IconButtonComponent, LinkButtonComponent, TranslatePipe],
  templateUrl: './flashcard-list-actions.component.html',
  styleUrl: './flashcard-list-actions.component.css',
})
export class FlashcardListActionsComponent {
  /**
   * With booleanAttribute the bare attribute in a template counts as true, and so does any string
   * but 'false'.
   */
  readonly isEditMode = input(false, { transform: booleanAttribute });
  readonly hasFlashcardsIds = input(false, { transform: booleanAttribute });
  readonly selectionCount = input(0);
  /** Of the studyset, whatever the filter shows. */
  readonly flashcardsCount = input(0);
  readonly canEdit = input(false, { transform: booleanAttribute });
  readonly edited = output();
  readonly done = output();
  readonly filterModalOpened = output();
  readonly searchToggled = output();
  readonly allSelected = output();
  readonly createFlashcardDialogOpened = output();

  /**
   * Templates reach only members of their class, so the enum values are held as fields.
   */
  protected readonly type = ContentType.FLASHCARDS;
  protected readonly filterButtonId = ElementId.FILTER_BUTTON;

  protected createFlashcard(): void {
    // In edit mode the call ends without an event, so the parent need not check the mode again.
    if (!this.isEditMode()) this.createFlashcardDialogOpened.emit();
  }
}
