import {
  DestroyRef,
  Directive,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
} from '@angular/core';
import { outputToObservable } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';

/** Milliseconds for which a tapped option stays selected when its `selectionTimeout` has no value. */
export const ListOptionSelectionTimeout = 200;

export interface ListOptionState<T> {
  readonly selected: boolean;
  readonly value: T | undefined;
}

/** Makes any element an option of the `ui-selection-list` around it. */
@Directive({
  selector: '[uiListOption]',
  host: {
    role: 'option',
    tabindex: '0',
    '[attr.type]': 'type()',
    '[attr.disabled]': "isDisabled() ? 'disabled' : null",
    '[attr.aria-disabled]': "isDisabled() ? 'disabled' : null",
    '[attr.selected]': "isSelected() ? 'selected' : null",
    '[attr.aria-selected]': 'isSelected()',
    '[class.selectionTimeout]': 'selectionTimeout() > 0',
    '[style.cursor]': "isDisabled() ? 'not-allowed' : 'pointer'",
    '[style.pointer-events]': "isDisabled() ? 'none' : 'auto'",
    '(click)': 'toggle()',
    '(keydown.enter)': 'toggleWithKey($event)',
    '(keydown.space)': 'toggleWithKey($event)',
  },
})
export class ListOptionDirective<T = unknown> {
  /** What the list holds while the option is selected; compared by identity. */
  readonly value = input<T>();
  readonly selected = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Set by the list: its own type followed by "-option". */
  readonly type = model('listbox-option');
  /** Milliseconds after which the option shows itself unselected again, so that it can be chosen anew. */
  readonly selectionTimeout = input(0, { transform: toMilliseconds });
  /** With a selection timeout only the selections are told. */
  readonly selectedChange = output<boolean>();

  readonly isSelected = linkedSignal(this.selected);
  /** Set by the list when its form control is disabled. */
  readonly isListDisabled = signal(false);
  readonly isDisabled = computed(() => this.disabled() || this.isListDisabled());
  readonly state$ = outputToObservable(this.selectedChange).pipe(
    map((selected): ListOptionState<T> => ({ selected, value: this.value() })),
  );

  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  select(): void {
    this.update(true);
  }

  deselect(): void {
    this.update(false);
  }

  protected toggle(): void {
    this.update(!this.isSelected());
  }

  protected toggleWithKey(event: Event): void {
    // Space would scroll the page, and a native button would answer both keys with a click that undoes the choice
    event.preventDefault();
    if (!(event as KeyboardEvent).repeat) this.toggle();
  }

  private update(isSelected: boolean): void {
    clearTimeout(this.timer);
    this.isSelected.set(isSelected);
    const timeout = this.selectionTimeout();
    if (timeout && isSelected) this.timer = setTimeout(() => this.deselect(), timeout);
    if (!timeout || isSelected) this.selectedChange.emit(isSelected);
  }
}

function toMilliseconds(value: unknown): number {
  return value === '' ? ListOptionSelectionTimeout : Number(value) || 0;
}
