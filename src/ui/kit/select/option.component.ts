/*
 * Handles one row that can be selected, with or without a select around it. Inside `ui-select` the
 * injected `SelectStore` decides what is selected; without a store the option keeps its own state,
 * which an input or a form can set. Taps and keys both go through `onTap`, which settles the new
 * state and then tells the store, the listeners and the form. The select in turn reads
 * `triggerText` and `isSelected`.
 */
import {
  AfterContentChecked,
  Component,
  ElementRef,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';
import { SelectStore } from './select.store';

/**
 * Shared by all options of the page, so that each gets an id of its own.
 */
let optionCount = 0;

/** A row to choose: inside `ui-select`, or by itself in an element with the role "listbox". */
@Component({
  selector: 'ui-option',
  imports: [SlideToggleComponent],
  templateUrl: './option.component.html',
  styleUrl: './option.component.css',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: OptionComponent, multi: true }],
  host: {
    role: 'option',
    '[id]': 'id',
    '[tabindex]': 'isDisabled() ? -1 : 0',
    '[attr.aria-selected]': 'isSelected()',
    '[attr.aria-disabled]': 'isDisabled()',
    '[class.disabled]': 'isDisabled()',
    '[class.small]': 'isSmall()',
    '[class.standalone]': 'standalone()',
    '[class.active]': 'active()',
    '[class.fill-style]': 'useFilledStyle()',
    '(click)': 'onTap($event)',
    '(keydown.space)': '$event.preventDefault()',
    '(keyup.space)': 'host.click()',
    '(keyup.enter)': 'host.click()',
  },
})
export class OptionComponent implements AfterContentChecked, ControlValueAccessor {
  readonly value = input<unknown>();
  readonly selected = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly small = input(false, { transform: booleanAttribute });
  /** With round corners, for a row outside a dropdown. */
  readonly standalone = input(false, { transform: booleanAttribute });
  /** Looks hovered all the time. */
  readonly active = input(false, { transform: booleanAttribute });
  readonly withToggle = input(false, { transform: booleanAttribute });
  /** A box that is filled when selected, in place of a check mark. */
  readonly useFilledStyle = input(false, { transform: booleanAttribute });
  /** Taps change nothing here; listeners on the option still hear them. */
  readonly disableSelectionChange = input(false, { transform: booleanAttribute });
  /**
   * Counts only where several can be chosen or the option stands alone; in a single select a tap
   * never deselects.
   */
  readonly canDeselect = input(true);
  /** What the closed select shows, if not the option's text. */
  readonly triggerLabel = input('');

  readonly selectedChange = output<boolean>();

  readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly id = `ui-option-${optionCount++}`;

  private readonly selectStore = inject(SelectStore, { optional: true });
  /**
   * Follows the input, but can be overwritten by a tap or a form until the input changes again.
   */
  private readonly isSelectedAlone = linkedSignal(this.selected);
  protected readonly isDisabled = linkedSignal(this.disabled);
  /**
   * The store's false is an answer too; only without a store does the option's own state count.
   */
  readonly isSelected = computed(() => this.selectStore?.isSelected(this.value()) ?? this.isSelectedAlone());
  protected readonly isSmall = computed(() => this.small() || this.selectStore?.isSmall());
  private readonly text = signal('');
  readonly triggerText = computed(() => this.triggerLabel() || this.text());

  private reportChange?: (isSelected: boolean) => void;

  ngAfterContentChecked(): void {
    // Projected text is no signal, so it is read again after each check. Setting an equal string
    // notifies nobody.
    this.text.set(this.host.textContent.trim());
  }

  protected onTap(event: Event): void {
    event.preventDefault();
    event.stopPropagation();
    if (this.disableSelectionChange() || this.isDisabled()) return;
    const canDeselect = this.canDeselect() && (this.selectStore?.multiple() ?? true);
    // In a single select a tap always asks for true: on the chosen option that changes nothing and
    // the next line returns. Among several, a chosen option turns to false.
    const isSelected = !canDeselect || !this.isSelected();
    if (isSelected === this.isSelected()) return;
    this.isSelectedAlone.set(isSelected);
    this.selectStore?.setSelected(this.value(), isSelected);
    this.selectedChange.emit(isSelected);
    this.reportChange?.(isSelected);
  }

  writeValue(isSelected: boolean): void {
    this.isSelectedAlone.set(isSelected);
  }
  /**
   * Called after taps only, so a value that the form writes is not reported back to it.
   */
  registerOnChange(reportChange: (isSelected: boolean) => void): void {
    this.reportChange = reportChange;
  }
  registerOnTouched(): void {
    // An option reports no touch
  }
  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }
}
