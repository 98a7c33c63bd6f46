import {
  Component,
  TemplateRef,
  ViewEncapsulation,
  contentChildren,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import { MenuItemDirective } from './menu-item.directive';

/** Opens beside the element whose `uiMenuTriggerFor` names it. */
@Component({
  selector: 'ui-menu',
  exportAs: 'uiMenu',
  template: `
    <ng-template>
      <div role="menu" class="ui-menu-box" [class]="menuClass()" [class.visible]="visible()"><ng-content /></div>
    </ng-template>
  `,
  styleUrl: './menu.component.css',
  // Its items belong to other templates
  encapsulation: ViewEncapsulation.None,
})
export class MenuComponent {
  /** Of the overlay that holds the menu. */
  readonly panelClass = input<string | string[]>('');
  readonly menuClass = input<string | string[]>('');
  /** Where a menu opens that does not belong to an item of another. */
  readonly xPosition = input<'before' | 'center' | 'after'>('after');
  readonly yPosition = input<'above' | 'below'>('below');
  readonly visible = model(false);
  /** Asks the trigger to close the menu. */
  // eslint-disable-next-line @angular-eslint/no-output-native -- no element inside fires an event of that name
  readonly close = output();

  readonly menuItemRefs = contentChildren(MenuItemDirective, { descendants: true });
  readonly templateRef = viewChild.required(TemplateRef);
}
