/*
 * Drives two selection lists in one host component, the first bound to a form control, the second
 * made of tiles that unselect themselves after a timeout. Both draw their options from the same
 * values and write what they report into one log, which shows the order of events across option,
 * list and form. A test starts with setUp, acts by click, form or code, and then compares the log
 * or the rendered attributes.
 */
import { Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ListOptionComponent } from './list-option.component';
import { ListOptionDirective } from './list-option.directive';
import { SelectionListComponent } from './selection-list.component';

@Component({
  imports: [ListOptionComponent, ListOptionDirective, ReactiveFormsModule, SelectionListComponent],
  template: `
    <ui-selection-list [formControl]="control" (selected)="note('+', $event)" (deselected)="note('-', $event)">
      @for (value of values(); track value) {
        <button uiListOption [value]="value">{{ value }}</button>
      }
    </ui-selection-list>
    <ui-selection-list (selected)="note('+', $event)" (deselected)="note('-', $event)">
      @for (value of values(); track value) {
        <ui-list-option selectionTimeout [value]="value" (selectedChange)="note('tap', $event)">
          {{ value }}
        </ui-list-option>
      }
    </ui-selection-list>
  `,
})
class ListsComponent {
  readonly control = new FormControl<string | null>('a');
  readonly values = signal(['a', 'b']);
  /**
   * The query takes the first match, which is the list with the form control.
   */
  readonly list = viewChild.required<SelectionListComponent<string>>(SelectionListComponent);
  readonly log: unknown[] = [];

  constructor() {
    this.control.valueChanges.subscribe((value) => this.note('form', value));
  }
  note(what: string, value: unknown): void {
    this.log.push(`${what} ${value}`);
  }
}

function setUp(prepare: (lists: ListsComponent) => void = () => undefined) {
  const fixture = TestBed.createComponent(ListsComponent);
  const lists = fixture.componentInstance;
  prepare(lists);
  fixture.detectChanges();
  const element = fixture.nativeElement as HTMLElement;
  // The selector picks the list, "button" for the first and "ui-list-option" for the second,
  // because both hold options with the same text.
  const find = (selector: string, value: string) =>
    [...element.querySelectorAll<HTMLElement>(selector)].find((option) => option.textContent?.trim() === value);
  // Renders first, since a changed signal reaches the attributes only with change detection, and
  // looks across both lists.
  const selected = () => {
    fixture.detectChanges();
    return [...element.querySelectorAll('[selected]')].map((option) => option.textContent?.trim());
  };
  // Drops what prepare and the first render have noted, such as "+ a" for the value that the form
  // writes at the start.
  lists.log.length = 0;
  return { lists, find, selected };
}

describe('SelectionListComponent', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('tells of the old choice before the new one, and lets a choice be taken back', () => {
    const { lists, find, selected } = setUp();
    expect(selected()).toEqual(['a']);
    find('button', 'b')?.click();
    // Choosing b first deselects the option a, which empties the selection and reports null to the
    // form; only then is b added and reported.
    expect(lists.log).toEqual(['- a', 'form null', '+ b', 'form b']);
    find('button', 'b')?.click();
    expect(lists.control.value).toBeNull();
    expect(selected()).toEqual([]);
  });

  it('holds a value whose option comes later, comes back or was written by the form', () => {
    const { lists, selected } = setUp(({ values }) => values.set([]));
    lists.values.set(['a', 'b']);
    expect(selected()).toEqual(['a']);
    // The list goes on holding a without an option for it, so a is selected again as soon as its
    // option is back.
    lists.values.set(['b']);
    expect(selected()).toEqual([]);
    lists.values.set(['b', 'a']);
    expect(selected()).toEqual(['a']);
    lists.values.set(['b']);
    // Renders so that the list knows only b before the reset, which then has to clear a held value
    // that has no option.
    selected();
    lists.control.reset();
    lists.values.set(['a', 'b']);
    expect(selected()).toEqual([]);
    lists.control.setValue('b');
    expect(selected()).toEqual(['b']);
    expect(lists.control.value).toBe('b');
  });

  it('disables the options of a disabled form control, also those that come later', () => {
    const { lists, find, selected } = setUp(({ control }) => control.disable());
    lists.values.set(['a', 'b', 'c']);
    selected();
    expect(find('button', 'c')?.getAttribute('disabled')).toBe('disabled');
    lists.control.enable();
    selected();
    expect(find('button', 'c')?.hasAttribute('disabled')).toBe(false);
  });

  it('lets an option with a timeout be chosen again and again, but only by the user', () => {
    // The reset leaves the first list empty, so that selected() finds nothing but tiles.
    const { lists, find, selected } = setUp(({ control }) => control.reset());
    find('ui-list-option', 'a')?.click();
    expect(selected()).toEqual(['a']);
    vi.advanceTimersByTime(200);
    expect(selected()).toEqual([]);
    // The list still holds a after its timeout, but must not select it again for the new options,
    // or "tap true" would be logged without a tap.
    lists.values.set(['b', 'a', 'c']);
    expect(selected()).toEqual([]);
    find('ui-list-option', 'a')?.click();
    // The second tap brings no second "+ a", because the selection already holds a and does not
    // change.
    expect(lists.log).toEqual(['tap true', '+ a', 'tap true']);
    vi.advanceTimersByTime(200);
    find('ui-list-option', 'b')?.click();
    // A tile with a timeout does not tell of its deselection, so the selection swaps a for b in
    // one change, of which the list reports the added value first.
    expect(lists.log.slice(3)).toEqual(['tap true', '+ b', '- a']);
  });

  it('selects and deselects by code all options that match', () => {
    const { lists, selected } = setUp();
    lists.list().deselectAll();
    expect(lists.list().hasValue()).toBe(false);
    lists.list().selectAll((option) => option.value() === 'b');
    expect(selected()).toEqual(['b']);
  });
});
