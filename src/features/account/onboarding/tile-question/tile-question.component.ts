/*
 * Renders a heading, projected content and a grid of answer tiles, and emits the value of the tile
 * that is tapped. It keeps no answer itself: the parent supplies the tiles and decides what an
 * answer does. While the tiles are undefined, a loading state takes their place.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { ListOptionComponent } from '@/ui/kit/selection-list/list-option.component';
import { SelectionListComponent } from '@/ui/kit/selection-list/selection-list.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';

/**
 * Pairs the value that the parent gets back with what the user sees.
 */
export interface AnswerTile<Value> {
  /**
   * Also the key by which the template tracks the tiles, so it should be unique within a question.
   */
  readonly value: Value;
  /** A name that is no key is shown as it is. */
  readonly translationKey: string;
  /**
   * Icon and colour are optional and go to the label component unchanged.
   */
  readonly icon?: string;
  readonly colorId?: number;
}

/** A question of the onboarding with a tile for each answer. A tap answers it. What else it asks comes before them. */
@Component({
  selector: 'app-tile-question',
  imports: [ColoredIconLabelComponent, ListOptionComponent, SelectionListComponent, ListStateComponent, TranslatePipe],
  template: `
    <h1>{{ headingTranslationKey() | translate }}</h1>
    <ng-content />
    @if (tiles(); as tiles) {
      <ui-selection-list class="scroll-container" type="grid" [attr.aria-label]="headingTranslationKey() | translate">
        @for (tile of tiles; track tile.value) {
          <ui-list-option selectionTimeout (selectedChange)="answered.emit(tile.value)">
            <ui-colored-icon-label
              responsive
              [icon]="tile.icon"
              [colorId]="tile.colorId"
              [label]="tile.translationKey | translate"
            />
          </ui-list-option>
        }
      </ui-selection-list>
    } @else {
      <app-list-state isLoading />
    }
  `,
  styles: `
    ui-selection-list {
      --max-columns: var(--tile-question-max-columns, 3);
    }
  `,
  host: { class: 'centered-scroll-wrapper' },
})
export class TileQuestionComponent<Value> {
  readonly headingTranslationKey = input.required<string>();
  /** Undefined while they load. */
  readonly tiles = input.required<readonly AnswerTile<Value>[] | undefined>();
  /**
   * Carries the bare value, not the tile, so parents can pass it straight to the store.
   */
  readonly answered = output<Value>();
}
