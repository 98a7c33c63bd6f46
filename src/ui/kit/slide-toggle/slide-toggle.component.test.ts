/*
 * Renders one slide toggle that is bound to an input and to a form control at once, and changes it
 * from each side. The state is read from the inner checkbox, the reports from a list that
 * checkedChange fills. Changes are followed by a wait until the fixture is stable, since the
 * checkbox shows them only after rendering.
 */
import { Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { SlideToggleComponent } from './slide-toggle.component';

@Component({
  imports: [ReactiveFormsModule, SlideToggleComponent],
  template: '<ui-slide-toggle [checked]="checked()" [formControl]="control" (checkedChange)="changes.push($event)" />',
})
class Screen {
  readonly checked = signal(false);
  /**
   * Starts as false like the input, so that each case begins with the switch off.
   */
  readonly control = new FormControl(false);
  readonly changes: boolean[] = [];
  readonly toggle = viewChild.required(SlideToggleComponent);
}

describe('SlideToggleComponent', () => {
  async function render() {
    const fixture = TestBed.createComponent(Screen);
    fixture.autoDetectChanges();
    await fixture.whenStable();
    const box = (fixture.nativeElement as HTMLElement).querySelector('input')!;
    return { fixture, screen: fixture.componentInstance, box };
  }

  // Each row holds a name, the change to make and the values that checkedChange should emit; an
  // empty list means that the switch turns on without a report.
  it.each<[string, (screen: Screen, box: HTMLInputElement) => void, boolean[]]>([
    ['a tap', (_, box) => box.click(), [true]],
    ['its input', ({ checked }) => checked.set(true), []],
    ['the form', ({ control }) => control.setValue(true), []],
    ['a quiet toggle', ({ toggle }) => toggle().toggle(), []],
    ['a loud toggle', ({ toggle }) => toggle().toggle({ shouldEmitEvent: true }), [true]],
  ])('is switched on by %s, and reports only what comes from here', async (_, change, changes) => {
    const { fixture, screen, box } = await render();
    change(screen, box);
    await fixture.whenStable();
    expect(box.checked).toBe(true);
    expect(box.getAttribute('aria-checked')).toBe('true');
    expect(screen.changes).toEqual(changes);
  });

  it('stays as it is while the form has disabled it', async () => {
    const { fixture, screen, box } = await render();
    // Reaches the toggle through setDisabledState, not through its disabled input.
    screen.control.disable();
    await fixture.whenStable();
    box.click();
    // Even a call by code that asks for an event does nothing, since toggle() checks the disabled
    // state before it writes.
    screen.toggle().toggle({ shouldEmitEvent: true });
    await fixture.whenStable();
    expect(box.checked).toBe(false);
    expect(screen.changes).toEqual([]);
  });
});
