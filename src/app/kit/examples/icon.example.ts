/*
 * Shows the coloured icons and the circle background in two separate examples, drawing one icon
 * for each id in the shared list.
 */
import { Component } from '@angular/core';
import { CircleBackgroundComponent } from '@/ui/kit/circle-background/circle-background.component';
import { IconComponent } from '@/ui/kit/icon/icon.component';
import { QuilloraIconSVGIds } from '@/ui/kit/icon/quillora-icon-svg-id';
import { ExampleComponent } from '../example.component';

/**
 * With display set to contents, the host has no box of its own, so both examples take part in the
 * layout of the parent directly. The icons get their size here, from the ui-icon rule.
 */
@Component({
  selector: 'app-icon-example',
  imports: [CircleBackgroundComponent, ExampleComponent, IconComponent],
  template: `
    <app-example name="Coloured icon" usage='<ui-icon iconName="study-hat" />'>
      <div class="icons">
        @for (iconName of iconNames; track iconName) {
          <ui-icon [iconName]="iconName" />
        }
      </div>
    </app-example>
    <app-example name="Circle behind content" usage='<ui-circle-background [y]="-50" [radius]="150">'>
      <ui-circle-background [y]="-50" [radius]="150">An arc below the text</ui-circle-background>
      <ui-circle-background class="small" preserveAspectRatio="xMidYMid">A circle</ui-circle-background>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
    .icons {
      display: flex;
      flex-wrap: wrap;
      gap: var(--spacer-sm);
    }
    ui-icon {
      width: 32px;
      height: 32px;
    }
    ui-circle-background {
      --ui-circle-background-color: var(--clr-background-active-subtle);
      padding: var(--spacer-xl) 0;
      text-align: center;
    }
  `,
})
export class IconExample {
  /**
   * Taken from the icon's own list of ids, so an icon added there appears here without an edit.
   * The loop tracks by id, which relies on the ids being distinct.
   */
  protected readonly iconNames = QuilloraIconSVGIds;
}
