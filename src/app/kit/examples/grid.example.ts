/*
 * Lays out info cards in a grid and shows their variants side by side: with an icon, aligned,
 * disabled, centred and flat. The grid element takes its gaps from one shared constant, and the
 * cards take their column layout from another, so they all line up in the same way. Two of the
 * cards sit in a wrapper element to show that the grid also works with a level in between.
 */
import { Component } from '@angular/core';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { GRID_LAYOUT_TABLET_LIST_ITEM, GridColumnDirective } from '@/ui/kit/grid/grid-column.directive';
import { GridDisplayContentsDirective } from '@/ui/kit/grid/grid-display-contents.directive';
import { GRID_LAYOUT_TABLET_GAPS, GridDirective } from '@/ui/kit/grid/grid.directive';
import { InfoCardComponent } from '@/ui/kit/info-card/info-card.component';
import { ExampleComponent } from '../example.component';

/**
 * Cards inside the uiGridDisplayContents wrapper carry their own uiGridColumn just like the direct
 * children, so a card can move in or out of it without other changes. The header, description,
 * options and picture are matched by their slot attribute. The img rule reaches the picture
 * although it is projected into a card, because Angular scopes styles by the template that
 * declares an element.
 */
@Component({
  selector: 'app-grid-example',
  imports: [
    ExampleComponent,
    GridColumnDirective,
    GridDirective,
    GridDisplayContentsDirective,
    IconButtonComponent,
    InfoCardComponent,
  ],
  template: `
    <app-example
      name="Grid and info card"
      usage='<div [uiGrid]="GRID_LAYOUT_TABLET_GAPS"><ui-info-card icon="app-icon-calendar" [uiGridColumn]="GRID_LAYOUT_TABLET_LIST_ITEM"><ng-container slot="header">Exam</ng-container></ui-info-card></div>'
    >
      <div data-cy="grid" [uiGrid]="GRID_LAYOUT_TABLET_GAPS">
        <ui-info-card icon="app-icon-calendar" [uiGridColumn]="GRID_LAYOUT_TABLET_LIST_ITEM">
          <span slot="header">Wahrscheinlichkeitsverteilungen</span>
          <span slot="description">Every day until the exam, a few cards at a time</span>
          <button slot="options" uiIconButton aria-label="Options">
            <i class="app-icon-ellipsis-vertical-fill"></i>
          </button>
        </ui-info-card>
        <div uiGridDisplayContents>
          <ui-info-card icon="app-icon-search" isContentAligned [uiGridColumn]="GRID_LAYOUT_TABLET_LIST_ITEM">
            <span slot="header">Aligned</span>
            <span slot="description">Icon and text in the middle</span>
          </ui-info-card>
          <ui-info-card disabled [uiGridColumn]="GRID_LAYOUT_TABLET_LIST_ITEM">
            <span slot="header">Disabled</span>
            <span slot="description">Without an icon</span>
          </ui-info-card>
        </div>
        <ui-info-card isCenteredLayout [uiGridColumn]="GRID_LAYOUT_TABLET_LIST_ITEM">
          <img slot="icon" alt="" src="assets/illustrations/svgs/empty-flashcards.svg" />
          <span slot="header">Centred</span>
          <span slot="description">With a picture in place of the icon</span>
        </ui-info-card>
        <ui-info-card icon="app-icon-calendar" isFlatDesign [uiGridColumn]="GRID_LAYOUT_TABLET_LIST_ITEM">
          <span slot="header">Flat</span>
          <span slot="description">Without a frame</span>
        </ui-info-card>
      </div>
    </app-example>
  `,
  styles: `
    div {
      justify-self: stretch;
    }
    img {
      height: 120px;
    }
  `,
})
export class GridExample {
  /**
   * The layout constants are module exports, which a template can't see; these fields make them
   * available to the bindings.
   */
  protected readonly GRID_LAYOUT_TABLET_GAPS = GRID_LAYOUT_TABLET_GAPS;
  protected readonly GRID_LAYOUT_TABLET_LIST_ITEM = GRID_LAYOUT_TABLET_LIST_ITEM;
}
