/*
 * Checks the decorator on a field with a start value, one without, and an accessor pair that keeps
 * its own state.
 */
import { BooleanAttribute } from './boolean-attribute';

class Switch {
  @BooleanAttribute() checked: unknown = true;
  @BooleanAttribute() disabled: unknown;
  @BooleanAttribute()
  set hidden(value: unknown) {
    this.seen.push(value);
  }
  get hidden(): unknown {
    return this.seen.at(-1);
  }
  private readonly seen: unknown[] = [];
}

it('reads as its own name or null, starts with the value of the class, and belongs to one instance', () => {
  const [first, second] = [new Switch(), new Switch()];
  first.checked = 'false';
  first.disabled = '';
  first.hidden = 0;
  // The 0 counts as true, because `booleanAttribute` turns down only null, undefined, false and
  // "false".
  expect([first.checked, first.disabled, first.hidden]).toEqual([null, 'disabled', 'hidden']);
  // Unchanged by what was written to the first instance, as state is kept per object.
  expect([second.checked, second.disabled, second.hidden]).toEqual(['checked', null, null]);
});
