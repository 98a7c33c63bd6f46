import { SelectionModel } from '@angular/cdk/collections';
import {
  AfterContentChecked,
  Component,
  OnInit,
  booleanAttribute,
  computed,
  contentChildren,
  input,
  output,
  signal,
} from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { Subscription, merge } from 'rxjs';
import { ListOptionComponent } from './list-option.component';
import { ListOptionDirective, ListOptionState } from './list-option.directive';

/**
 * Keeps which of the options inside it are selected. As a form control its value is the selected value, or with
 * `multiple` the list of them in the order of their selection; what the form writes is reported like a user's choice.
 */
@Component({
  selector: 'ui-selection-list',
  template: '<ng-content />',
  styleUrl: './selection-list.component.css',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: SelectionListComponent, multi: true }],
  host: {
    // Whatever its layout, it holds options
    role: 'listbox',
    '[attr.type]': 'type()',
    '[attr.multiple]': "multiple() ? 'multiple' : null",
    '[attr.aria-multiselectable]': 'multiple()',
    '[attr.value]': 'value()',
  },
})
export class SelectionListComponent<T> implements ControlValueAccessor, OnInit, AfterContentChecked {
  /** Read once, when the list starts. */
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly type = input<'listbox' | 'grid' | 'list'>('listbox');
  readonly selected = output<T>();
  readonly deselected = output<T>();

  private readonly held = signal<readonly T[]>([]);
  readonly value = computed(() => (this.multiple() ? this.held() : (this.held()[0] ?? null)));

  private readonly plainOptions = contentChildren<ListOptionDirective<T>>(ListOptionDirective, { descendants: true });
  private readonly tiles = contentChildren<ListOptionComponent<T>>(ListOptionComponent, { descendants: true });
  private readonly options = computed(() => [...this.plainOptions(), ...this.tiles()]);
  private selection!: SelectionModel<T>;
  private alignedOptions: readonly ListOptionDirective<T>[] = [];
  private states?: Subscription;
  private isDisabled = false;
  private reportChange?: (value: T | readonly T[] | null) => void;

  ngOnInit(): void {
    this.selection = new SelectionModel<T>(this.multiple());
    this.selection.changed.subscribe(({ added, removed }) => {
      this.held.set([...this.selection.selected]);
      if (added.length) this.selected.emit(added[0] as T);
      if (removed.length) this.deselected.emit(removed[0] as T);
      this.reportChange?.(this.value());
    });
  }

  /** An effect would come too early: new options do not know their values yet. */
  ngAfterContentChecked(): void {
    const options = this.options();
    if (!options.length || options === this.alignedOptions) return;
    this.states?.unsubscribe();
    this.alignOptions(options);
    this.states = merge(...options.map(({ state$ }) => state$)).subscribe((state) => this.follow(state));
  }

  /** Selects the options with the value or values; a value without an option is ignored. */
  select(values: T | readonly T[]): void {
    for (const value of [values].flat()) this.optionOf(value as T)?.select();
  }

  deselect(value: T): void {
    this.optionOf(value)?.deselect();
  }

  selectAll(predicate: (option: ListOptionDirective<T>) => boolean = () => true): void {
    this.options()
      .filter(predicate)
      .forEach((option) => option.select());
  }

  deselectAll(predicate: (option: ListOptionDirective<T>) => boolean = () => true): void {
    this.options()
      .filter(predicate)
      .forEach((option) => option.deselect());
  }

  hasValue(): boolean {
    return this.selection.hasValue();
  }

  isSelected(value: T): boolean {
    return this.selection.isSelected(value);
  }

  isMultipleSelection(): boolean {
    return this.selection.isMultipleSelection();
  }

  isSingleSelection(): boolean {
    return !this.isMultipleSelection();
  }

  writeValue(value: T | readonly T[] | null): void {
    const values = [value].flat().filter((one) => one != null) as T[];
    if (!this.alignedOptions.length) {
      // The options take it over when they appear
      this.selection.setSelection(...values);
      return;
    }
    this.deselectHeldOptions();
    // Values whose options are gone, or told nothing because of their timeout
    this.selection.clear();
    this.select(values);
  }
  registerOnChange(reportChange: (value: T | readonly T[] | null) => void): void {
    this.reportChange = reportChange;
  }
  registerOnTouched(): void {
    // The list reports no touch
  }
  setDisabledState(isDisabled: boolean): void {
    this.isDisabled = isDisabled;
    this.options().forEach((option) => option.isListDisabled.set(isDisabled));
  }

  private alignOptions(options: readonly ListOptionDirective<T>[]): void {
    if (!this.alignedOptions.length && this.selection.isEmpty()) {
      const preselected = options.filter((option) => option.isSelected()).map((option) => option.value());
      for (const value of preselected) if (value != null) this.selection.select(value);
    }
    this.alignedOptions = options;
    for (const option of options) {
      option.type.set(`${this.type()}-option`);
      option.isListDisabled.set(this.isDisabled);
      const isHeld = this.selection.isSelected(option.value() as T);
      // One with a timeout acts when it is selected: it must not do so again just because the list has changed
      if (isHeld && !option.isSelected() && !option.selectionTimeout()) option.select();
      if (!isHeld && option.isSelected()) option.deselect();
    }
  }

  private follow({ selected, value }: ListOptionState<T>): void {
    if (value == null) return;
    if (selected) {
      if (this.isSingleSelection() && !this.selection.isSelected(value)) this.deselectHeldOptions();
      this.selection.select(value);
    } else {
      this.selection.deselect(value);
    }
  }

  private deselectHeldOptions(): void {
    this.options()
      .filter((option) => this.selection.isSelected(option.value() as T))
      .forEach((option) => option.deselect());
  }

  private optionOf(value: T): ListOptionDirective<T> | undefined {
    return this.options().find((option) => option.value() === value);
  }
}
