/*
 * Checks with fake timers that a second close request during the fade leaves no timer behind. Such
 * a timer would take away the menu that is opened next.
 */
import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MenuComponent } from './menu.component';
import { MenuItemDirective } from './menu-item.directive';
import { MenuTriggerDirective } from './menu-trigger.directive';

@Component({
  imports: [MenuComponent, MenuItemDirective, MenuTriggerDirective],
  template: `
    <button type="button" [uiMenuTriggerFor]="menu">Menu</button>
    <ui-menu #menu="uiMenu"><button type="button" uiMenuItem>First</button></ui-menu>
  `,
})
class HostComponent {
  readonly trigger = viewChild.required(MenuTriggerDirective);
}

test('a menu that was closed twice while it fades stays when it is opened again', async () => {
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(HostComponent);
  fixture.detectChanges();
  const trigger = fixture.componentInstance.trigger();
  const items = () => document.querySelectorAll('.cdk-overlay-container [uiMenuItem]');

  trigger.openMenu();
  // The menu gets its focus in a timeout of zero, which has to run first.
  await vi.advanceTimersByTimeAsync(0);
  expect(document.activeElement).toBe(items()[0]);
  document.querySelector<HTMLElement>('.cdk-overlay-backdrop')!.click();
  await vi.advanceTimersByTimeAsync(200);
  // This comes 200 ms into the fade of 300 and must be ignored. The next 100 ms complete the first
  // fade.
  trigger.closeMenu();
  await vi.advanceTimersByTimeAsync(100);
  expect(items()).toHaveLength(0);

  trigger.openMenu();
  // Long enough for a leftover timer to fire.
  await vi.advanceTimersByTimeAsync(1000);
  expect(items()).toHaveLength(1);
});
