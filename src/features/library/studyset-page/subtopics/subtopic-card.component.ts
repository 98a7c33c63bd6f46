/*
 * Displays a studyset handed in by its parent and leaves every reaction to that parent: opening is
 * reported with the id alone, the menu with the whole studyset.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, TemplateRef, booleanAttribute, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Studyset } from '@/models/studyset';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { StudysetCountsBarComponent } from '../../public/studyset-counts-bar.component';

/** One subtopic, as a row that opens it. */
@Component({
  selector: 'app-subtopic-card',
  imports: [IconButtonComponent, NgTemplateOutlet, StudysetCountsBarComponent, TranslatePipe],
  templateUrl: './subtopic-card.component.html',
  styleUrl: './subtopic-card.component.css',
})
export class SubtopicCardComponent {
  /**
   * May be missing: the subtopics group renders cards without one as placeholders while it waits.
   */
  readonly studyset = input<Studyset>();
  /**
   * With booleanAttribute the bare attribute counts as true and the text "false" as false, here
   * and in the other flags.
   */
  readonly showCounts = input(true, { transform: booleanAttribute });
  readonly isContextMenuVisible = input(false, { transform: booleanAttribute });
  readonly isArrowVisible = input(true, { transform: booleanAttribute });
  /** Behind the name. */
  readonly showSubtopicAmount = input(false, { transform: booleanAttribute });
  /** In place of the usual menu. */
  readonly contextMenuTemplate = input<TemplateRef<unknown>>();

  readonly studysetClick = output<number>();
  readonly moreClick = output<Studyset>();
}
