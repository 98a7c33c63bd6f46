/*
 * Feeds one sync button a series of states and compares its icon and label after each.
 */
import { TestBed } from '@angular/core/testing';
import { SyncButtonComponent } from './sync-button.component';
import { SyncState } from './sync-state';

test('an unknown state keeps what the button showed before, but not its label', () => {
  const fixture = TestBed.createComponent(SyncButtonComponent);
  // Sets the state on the same button each time, so the order of the calls matters; "spinner"
  // stands for a button without an icon element.
  const shown = (syncState?: SyncState) => {
    fixture.componentRef.setInput('syncState', syncState);
    fixture.detectChanges();
    const element = (fixture.nativeElement as HTMLElement).firstElementChild!;
    return [element.querySelector('i')?.className ?? 'spinner', element.getAttribute('aria-label')];
  };
  expect(shown()).toEqual(['spinner', null]);
  expect(shown(SyncState.ERROR)).toEqual(['app-icon-alert-circle', 'Error']);
  // The icon of the error remains, while the label goes, as no state is known to name.
  expect(shown()).toEqual(['app-icon-alert-circle', null]);
  expect(shown(SyncState.DELETING)).toEqual(['spinner', 'Deleting']);
});
