/*
 * Shows the content groups of a study set, the indicator of who can see something, and the
 * selection mark. Most of it is fixed in the template; the rows for sharing are built from the
 * values of SharedState, and a counter shows how often the first mark reports a change.
 */
import { Component, signal } from '@angular/core';
import { ContentType } from '@/models/studyset-detail-tab';
import { SharedState } from '@/models/shared-state';
import { CardSelectionIndicatorComponent } from '@/ui/kit/card-selection-indicator/card-selection-indicator.component';
import { UiCreateButtonComponent } from '@/ui/kit/create-button/ui-create-button.component';
import { ContentGroupComponent } from '@/ui/widgets/content-group/content-group.component';
import { ShareSelectionComponent } from '@/ui/widgets/share-selection/share-selection.component';
import { ExampleComponent } from '../example.component';

/**
 * The first group has a count of 48, the second has 0 and turns its show-all button off, which
 * covers the filled and the empty case. Attributes such as actionButton and content-end mark where
 * projected parts belong. In the sharing block each state gets a row with the default, the medium
 * and the read-only form. Just the first mark is wired to the counter, so clicks on the other two
 * leave the number as it is.
 */
@Component({
  selector: 'app-content-group-example',
  imports: [
    CardSelectionIndicatorComponent,
    ContentGroupComponent,
    ExampleComponent,
    ShareSelectionComponent,
    UiCreateButtonComponent,
  ],
  template: `
    <app-example
      name="Content of a study set"
      usage='<app-content-group [type]="ContentType.FLASHCARDS" [count]="48" (showAll)="openTab()">…'
    >
      <app-content-group [type]="ContentType.FLASHCARDS" [count]="48">
        <button actionButton size="lg" type="button" uiCreateButton>Add flashcards</button>
      </app-content-group>
      <app-content-group [type]="ContentType.SLIDESETS" [count]="0" [displayShowAllButton]="false">
        <app-share-selection content-end [sharedState]="SharedState.PUBLIC" />
        <button actionButton align="start" size="xl" type="button" uiCreateButton>
          Upload a document
          <span slot="description">PDF, also from your camera</span>
        </button>
      </app-content-group>
    </app-example>

    <app-example name="Who sees it" usage='<app-share-selection [sharedState]="note.sharedState" (click)="share()" />'>
      @for (state of states; track state) {
        <div class="row">
          <app-share-selection [sharedState]="state" />
          <app-share-selection size="medium" [sharedState]="state" />
          <app-share-selection readOnly [sharedState]="state" />
        </div>
      }
      <app-share-selection disabled [sharedState]="SharedState.PRIVATE" />
    </app-example>

    <app-example
      name="Selection mark"
      usage='<ui-card-selection-indicator [aria-label]="name" [checked]="isSelected()" />'
    >
      <div class="row">
        <ui-card-selection-indicator aria-label="Card" data-cy="mark" (checkedChange)="changes.set(changes() + 1)" />
        <ui-card-selection-indicator aria-label="Selected card" checked />
        <ui-card-selection-indicator aria-label="Disabled card" checked disabled />
        <output data-cy="mark-changes">{{ changes() }}</output>
      </div>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
    app-content-group {
      width: 100%;
    }
    .row {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--spacer-md);
    }
  `,
})
export class ContentGroupExample {
  /**
   * The enums are repeated as fields because the template cannot see the module's imports.
   */
  protected readonly ContentType = ContentType;
  protected readonly SharedState = SharedState;
  /**
   * Taken from the enum, so a new state gets its row without a change here. The loop tracks by
   * value, which requires the values to differ from each other.
   */
  protected readonly states = Object.values(SharedState);
  /**
   * Starts at 0 and grows by one per checkedChange, so a single click that reported twice would
   * show up as 2.
   */
  protected readonly changes = signal(0);
}
