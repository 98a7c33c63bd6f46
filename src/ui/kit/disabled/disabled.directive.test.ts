/*
 * Drives the directive through a host component's signals and compares the tabindex, the disabled
 * attribute and the classes after each step. The steps build on each other, since the directive
 * remembers the last place it read while enabled.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DisabledDirective } from './disabled.directive';

@Component({
  imports: [DisabledDirective],
  template: '<div class="card" disabledClass="off" [tabindex]="tabindex()" [uiDisabled]="isDisabled()"></div>',
})
class HostComponent {
  readonly tabindex = signal<number | string | undefined>(3);
  readonly isDisabled = signal<boolean | undefined>(undefined);
}

test('a disabled element leaves the tab order and comes back to its place', () => {
  const fixture = TestBed.createComponent(HostComponent);
  const host = fixture.componentInstance;
  const card = (fixture.nativeElement as HTMLElement).querySelector('.card')!;
  const state = () => {
    fixture.detectChanges();
    return [card.getAttribute('tabindex'), card.getAttribute('disabled'), card.className];
  };
  const disabled = ['-1', '', 'card off'];

  expect(state()).toEqual(disabled);
  host.isDisabled.set(false);
  expect(state()).toEqual(['3', null, 'card']);
  host.isDisabled.set(true);
  // The place 3 was read while enabled just before, so this "-1" is passed over and 3 returns
  // below.
  host.tabindex.set('-1');
  expect(state()).toEqual(disabled);
  host.isDisabled.set(false);
  expect(state()).toEqual(['3', null, 'card']);
  // A negative number counts as a place of its own and is raised to 0.
  host.tabindex.set(-2);
  expect(state()).toEqual(['0', null, 'card']);
});
