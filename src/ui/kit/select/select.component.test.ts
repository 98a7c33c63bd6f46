/*
 * Runs `ui-select` with real options and a form control inside a small host component. `render`
 * returns helpers that act on the page and wait until it is stable, so that each test reads as
 * steps of a user. Elements are looked up in the whole document, where the dropdown appears.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { OptionComponent } from './option.component';
import { SelectComponent } from './select.component';

interface Subject {
  readonly id: number;
  readonly name: string;
}
const Subjects: readonly Subject[] = [
  { id: 0, name: 'Art' },
  { id: 1, name: 'Biology' },
  { id: 2, name: 'Chemistry' },
];

@Component({
  imports: [OptionComponent, ReactiveFormsModule, SelectComponent],
  template: `
    <ui-select
      placeholder="None"
      [multiple]="multiple()"
      [compareWith]="haveSameId"
      [formControl]="control"
      (valueChanges)="changes.push($event)"
    >
      @for (subject of subjects(); track subject.id) {
        <ui-option [value]="subject">{{ subject.name }}</ui-option>
      }
    </ui-select>
  `,
})
class Screen {
  readonly multiple = signal(false);
  readonly subjects = signal(Subjects);
  /**
   * Equals Biology by id alone. Its other name shows whether the label comes from the option or
   * from the value.
   */
  readonly control = new FormControl<Subject | readonly Subject[] | null>({ id: 1, name: 'as the server calls it' });
  readonly changes: unknown[] = [];
  readonly haveSameId = (a: Subject, b: Subject) => a.id === b.id;
}

describe('SelectComponent', () => {
  async function render({ multiple = false } = {}) {
    const fixture = TestBed.createComponent(Screen);
    fixture.componentInstance.multiple.set(multiple);
    // From here on signals and form changes render by themselves, and `whenStable` waits for that.
    fixture.autoDetectChanges();
    await fixture.whenStable();
    const find = (selector: string) => document.querySelector<HTMLElement>(selector);
    return {
      screen: fixture.componentInstance,
      settle: () => fixture.whenStable(),
      text: () => find('ui-select .label')?.textContent.trim(),
      // Options are part of the document only while the dropdown is open, though the select knows
      // their texts before.
      isOpen: () => !!find('ui-option'),
      open: async () => {
        find('[data-cy=select-trigger]')?.click();
        await fixture.whenStable();
      },
      tap: async (name: string) => {
        [...document.querySelectorAll('ui-option')]
          .find(({ textContent }) => textContent.includes(name))
          ?.dispatchEvent(new MouseEvent('click', { bubbles: true }));
        await fixture.whenStable();
      },
    };
  }

  it('shows the option that equals the value of the form, and takes the tapped one in its place', async () => {
    const { screen, text, isOpen, open, tap } = await render();
    expect(text()).toBe('Biology');
    await open();
    // A tap on the chosen option changes nothing: no event, no dirty control, and the dropdown
    // stays.
    await tap('Biology');
    expect(isOpen()).toBe(true);
    expect(screen.changes).toEqual([]);
    expect(screen.control.dirty).toBe(false);
    await tap('Art');
    expect(isOpen()).toBe(false);
    expect(text()).toBe('Art');
    expect(screen.changes).toEqual([Subjects[0]]);
    // The form receives the very object of the option, not a copy.
    expect(screen.control.value).toBe(Subjects[0]);
    expect(screen.control.touched).toBe(true);
  });

  it('stays open for several, and names them in the order of the options', async () => {
    const { screen, text, isOpen, open, tap } = await render({ multiple: true });
    await open();
    // Biology is selected from the start, so its tap removes it. The value keeps the order of the
    // taps, Chemistry then Art, while the text follows the options.
    for (const name of ['Chemistry', 'Biology', 'Art']) await tap(name);
    expect(isOpen()).toBe(true);
    expect(text()).toBe('Art, Chemistry');
    expect(screen.control.value).toEqual([Subjects[2], Subjects[0]]);
  });

  it('keeps its choice when the form writes null or the option is gone, and drops it for an empty list', async () => {
    const { screen, settle, text } = await render();
    // Null does not clear the choice, and the text survives although no option is left to supply
    // it. Only the empty list brings back the placeholder.
    screen.control.setValue(null);
    screen.subjects.set([]);
    await settle();
    expect(text()).toBe('Biology');
    screen.control.setValue([]);
    await settle();
    expect(text()).toBe('None');
  });

  it('does not open while disabled', async () => {
    const { screen, settle, isOpen, open } = await render();
    // Disabling goes through the form, so this also covers the way from the control to the select.
    screen.control.disable();
    await settle();
    await open();
    expect(isOpen()).toBe(false);
  });
});
