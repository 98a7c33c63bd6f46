/*
 * Shows a menu with a nested menu and writes the last chosen item into an output. Each ui-menu is
 * exported to a template variable, which serves both as the target of a trigger and as the
 * argument that a clicked item hands to choose.
 */
import { Component, signal } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { MenuComponent } from '@/ui/kit/menu/menu.component';
import { MenuItemDirective } from '@/ui/kit/menu/menu-item.directive';
import { MenuTriggerDirective } from '@/ui/kit/menu/menu-trigger.directive';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-menu-example',
  imports: [ButtonComponent, ExampleComponent, MenuComponent, MenuItemDirective, MenuTriggerDirective],
  template: `
    <app-example name="Menu" usage='<button [uiMenuTriggerFor]="menu">…</button> <ui-menu #menu="uiMenu">…'>
      <button uiButton secondary type="button" data-cy="menu-trigger" [uiMenuTriggerFor]="menu">Open the menu</button>
      <ui-menu #menu="uiMenu">
        <button type="button" uiMenuItem (click)="choose('first', menu)">
          <i class="app-icon-edit" aria-hidden="true"></i><span>Edit</span>
        </button>
        <button type="button" uiMenuItem disabled (click)="choose('disabled', menu)"><span>Not now</span></button>
        <button
          type="button"
          uiMenuItem
          uiMenuTriggerCloseParent
          data-cy="sub-menu-trigger"
          [uiMenuTriggerFor]="subMenu"
        >
          <span>More</span>
        </button>
        <button type="button" uiMenuItem danger (click)="choose('delete', menu)"><span>Delete</span></button>
      </ui-menu>
      <ui-menu #subMenu="uiMenu">
        <button type="button" uiMenuItem withIcon (click)="choose('icon', subMenu)">
          <i class="app-icon-camera" aria-hidden="true"></i><span title="">Photo</span>
        </button>
      </ui-menu>
      <output data-cy="menu-log">{{ chosen() }}</output>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class MenuExample {
  /**
   * Empty until an item is chosen. A click that got through on the disabled item would show up
   * here as 'disabled'.
   */
  protected readonly chosen = signal('');

  /**
   * The item passes the menu it sits in: 'first' comes with menu, 'icon' with subMenu. Passing the
   * wrong one would send the close event to a menu other than the one clicked.
   */
  protected choose(item: string, menu: MenuComponent): void {
    this.chosen.set(item);
    // Emits the menu's own close output from outside, since the click handler of an item asks for
    // the closing here.
    menu.close.emit();
  }
}
