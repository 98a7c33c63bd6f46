/*
 * Shows one studyset as a row, with its subtopics if they may be shown, and turns a click on
 * either into a ContentDestination for the parent. It brings nothing anywhere itself. Whether a
 * row counts as the place where the content already is gets derived from the source studyset, and
 * expanding is state of the single row.
 */
import { Component, booleanAttribute, computed, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { LightStudyset } from '@/models/light-studyset';
import { Maintopic } from '@/models/maintopic';
import { Studyset } from '@/models/studyset';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { ContentDestination } from '../../public/studyset-creation.types';

/** A studyset that can be chosen, and below it its subtopics. What comes from one cannot go there. */
@Component({
  selector: 'app-flashcard-destination-selection-list-item',
  imports: [ColoredIconLabelComponent, IconButtonComponent, TranslatePipe],
  templateUrl: './flashcard-destination-selection-list-item.component.html',
  styleUrl: './flashcard-destination-selection-list-item.component.css',
})
export class FlashcardDestinationSelectionListItemComponent {
  readonly studysetInfo = input.required<LightStudyset>();
  readonly maintopic = input.required<Maintopic>();
  readonly sourceStudyset = input<Studyset>();
  readonly showSubsets = input(true, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly destinationSelected = output<ContentDestination>();

  protected readonly expanded = signal(false);
  /**
   * Both conditions are needed: the caller allows subsets, and there are some. Studysets listed
   * for an exam arrive with an empty list and so never expand.
   */
  protected readonly expandable = computed(() => this.showSubsets() && this.studysetInfo().subtopics.length > 0);
  /**
   * True for the source itself and for its parent. With a source of id 12 and parentId 3, the rows
   * 12 and 3 are both current. Without a source it is false.
   */
  protected readonly isCurrent = computed(() => {
    const source = this.sourceStudyset();
    return !!source && [source.id, source.parentId].includes(this.studysetInfo().id);
  });

  /**
   * Stricter than isCurrent: the id has to be that of the source itself, which lets a single
   * subtopic be told from its siblings.
   */
  protected isSourceStudyset({ id }: { readonly id: number }): boolean {
    return id === this.sourceStudyset()?.id;
  }

  protected studysetClicked({ id, name }: LightStudyset): void {
    this.destinationSelected.emit({ studysetId: id, name });
  }
  protected subtopicClicked({ id, name }: LightStudyset['subtopics'][number]): void {
    // The parent id marks the destination as a subtopic. Subtopic 12 of studyset 3 gives
    // studysetId 12 and parentStudysetId 3, and the move confirmation picks its wording by that.
    this.destinationSelected.emit({ studysetId: id, parentStudysetId: this.studysetInfo().id, name });
  }
  protected toggleExpanded(): void {
    this.expanded.update((isExpanded) => !isExpanded);
  }
}
