import { Directive, booleanAttribute, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { FormFieldComponent } from '@/ui/kit/form-field/form-field.component';

/** Nothing leaves the selection as it is, a list replaces it, anything else is the only selected value. */
function toSelection(value: unknown): readonly unknown[] | undefined {
  if (value === null || value === undefined) return undefined;
  return Array.isArray(value) ? value : [value];
}

/** The selection of one select, which its options read and change, and its form too. */
@Directive({ providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: SelectStore, multi: true }] })
export class SelectStore implements ControlValueAccessor {
  /** One value, or a list of them. */
  readonly value = input<unknown>();
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly small = input(false, { transform: booleanAttribute });
  readonly compareWith = input<(a: never, b: never) => boolean>((a, b) => a === b);

  /** Every change but that of the input. */
  readonly valueChanges = output<unknown>();

  readonly field = inject(FormFieldComponent, { optional: true });
  readonly isSmall = computed(() => this.small() || !!this.field?.small());
  readonly dropdownIsOpen = signal(false);
  readonly isDisabled = linkedSignal(this.disabled);
  readonly selectedValues = linkedSignal<unknown, readonly unknown[]>({
    source: this.value,
    computation: (value, previous) => toSelection(value) ?? previous?.value ?? [],
  });
  readonly selectedValue = computed(() =>
    this.multiple()
      ? this.selectedValues().filter((value) => value !== null && value !== undefined)
      : this.selectedValues()[0],
  );
  private reportChange?: (value: unknown) => void;
  private reportTouched?: () => void;

  isSelected(value: unknown): boolean {
    return this.selectedValues().some((selected) => this.isEqual(selected, value));
  }

  isEqual(a: unknown, b: unknown): boolean {
    return this.compareWith()(a as never, b as never);
  }

  /** An option was tapped. A choice of several goes on, a single one is done. */
  setSelected(value: unknown, isSelected: boolean): void {
    this.dropdownIsOpen.set(this.multiple());
    const others = this.multiple() ? this.selectedValues().filter((other) => !this.isEqual(other, value)) : [];
    this.changeSelection(isSelected ? [...others, value] : others);
  }

  touch(): void {
    this.reportTouched?.();
  }

  writeValue(value: unknown): void {
    const selection = toSelection(value);
    if (!selection) return;
    // A form writes its first value before it listens
    if (this.reportChange) this.changeSelection(selection);
    else this.selectedValues.set(selection);
  }
  registerOnChange(reportChange: (value: unknown) => void): void {
    this.reportChange = reportChange;
  }
  registerOnTouched(reportTouched: () => void): void {
    this.reportTouched = reportTouched;
  }
  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }

  private changeSelection(selection: readonly unknown[]): void {
    const before = this.selectedValues();
    this.selectedValues.set(selection);
    if (before.length === selection.length && before.every((value) => this.isSelected(value))) return;
    this.valueChanges.emit(this.selectedValue());
    this.reportChange?.(this.selectedValue());
  }
}
