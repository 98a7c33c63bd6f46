/*
 * Joins a field, its dropdown and the projected options into one select. The choice, the disabled
 * state and whether the dropdown is open live in `SelectStore`, a host directive that the options
 * inject as well. Opening measures the room first and then sets the store's flag; the overlay, the
 * ARIA attributes and the open and close outputs follow from that. The texts of the options are
 * remembered apart from the options, so the closed field can name values whose option has gone.
 */
import { CdkConnectedOverlay, ConnectedPosition } from '@angular/cdk/overlay';
import {
  Component,
  ElementRef,
  booleanAttribute,
  computed,
  contentChildren,
  inject,
  input,
  linkedSignal,
  numberAttribute,
  signal,
} from '@angular/core';
import { outputFromObservable, toObservable } from '@angular/core/rxjs-interop';
import { filter, map, skip } from 'rxjs';
import { FormFieldControl } from '@/ui/kit/form-field/form-field-control';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { OptionComponent } from './option.component';
import { SelectStore } from './select.store';

/**
 * In px, kept free between the dropdown and the edge of the window.
 */
const OVERLAY_VIEWPORT_MARGIN = 16;
/** Upwards, the dropdown covers the label of the form field. */
const OVERLAY_FIELD_HIDE_LABEL_OFFSET = 19;
const DROPDOWN_MAX_HEIGHT = 600;

let selectCount = 0;

/** What the closed select says of a value. */
interface OptionTextValue {
  readonly value: unknown;
  readonly triggerLabel: string;
}

/**
 * A field to choose one or several options, which stand in it as `ui-option`. An element with `uiSelectPlaceholder`, a
 * `ui-select-trigger` or a `ui-select-option-header` inside replaces its placeholder and text, or heads its dropdown.
 */
@Component({
  selector: 'ui-select',
  imports: [CdkConnectedOverlay],
  templateUrl: './select.component.html',
  styleUrl: './select.component.css',
  hostDirectives: [
    {
      directive: SelectStore,
      inputs: ['value', 'multiple', 'disabled', 'small', 'compareWith'],
      outputs: ['valueChanges'],
    },
  ],
  providers: [{ provide: FormFieldControl, useExisting: SelectComponent }],
  host: {
    role: 'combobox',
    'aria-haspopup': 'listbox',
    '[tabindex]': 'store.isDisabled() ? -1 : 0',
    '[attr.aria-expanded]': 'store.dropdownIsOpen()',
    '[attr.aria-controls]': 'store.dropdownIsOpen() ? dropdownId : null',
    '[attr.aria-labelledby]': 'store.field?.label()?.id',
    '[attr.aria-describedby]': 'store.field?.messageId',
    '[attr.aria-disabled]': 'store.isDisabled()',
    '[attr.aria-required]': 'required()',
    '[class.small]': 'store.isSmall()',
    '[class.disabled]': 'store.isDisabled()',
    '(click)': 'onTap()',
    '(keyup.enter)': 'toggle()',
    '(keydown.space)': '$event.preventDefault()',
    '(keyup.space)': 'toggle()',
    '(window:resize)': 'measureRoom()',
  },
})
export class SelectComponent extends FormFieldControl {
  readonly placeholder = input('');
  readonly required = input(false, { transform: booleanAttribute });
  /** Taps do nothing. */
  readonly blockTrigger = input(false);
  readonly showDropdownIcon = input(true, { transform: booleanAttribute });
  /** The dropdown is at least this wide, in px. */
  readonly overlayWidth = input(0, { transform: (width: unknown) => numberAttribute(width, 0) });
  readonly fixedDropdownPosition = input<'top' | 'bottom'>();
  /**
   * Replaces the measured height; 0 counts as not set.
   */
  readonly fixedDropdownMaxHeight = input<number>();

  protected readonly store = inject(SelectStore);
  /**
   * Emits the present state first and then each change.
   */
  readonly isOpen$ = toObservable(this.store.dropdownIsOpen);
  readonly dropdownOpen = outputFromObservable(this.changesTo(true));
  readonly dropdownClose = outputFromObservable(this.changesTo(false));
  /**
   * While the dropdown is open the focus lies on an option, yet the field should still look
   * focused.
   */
  override readonly focused = computed(() => this.hasFocus() || this.store.dropdownIsOpen());

  protected readonly dropdownMaxHeight = signal(DROPDOWN_MAX_HEIGHT);
  /**
   * Inside a form field the dropdown is placed and measured against the whole field, not just the
   * select.
   */
  protected readonly origin = this.store.field?.host ?? inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * An id that the element already has wins, then that of the form field. Only without both is a
   * number used up.
   */
  readonly id = (this.host.id ||= this.store.field?.id ?? `ui-select-${selectCount++}`);
  protected readonly dropdownId = `${this.id}-options`;

  private readonly options = contentChildren(OptionComponent, { descendants: true });
  /** Options that are gone, as those that a search has removed, keep their text: their values stay selected. */
  private readonly optionTextValues = linkedSignal<readonly OptionTextValue[], readonly OptionTextValue[]>({
    // Reads value and text as signals, so an option that is renamed updates the closed select too.
    source: () => this.options().map((option) => ({ value: option.value(), triggerLabel: option.triggerText() })),
    computation: (current, previous) => this.mergeTexts(previous?.value ?? [], current),
  });
  /** In the order of the options, not in that of the choices. */
  protected readonly triggerTextValue = computed(() =>
    this.optionTextValues()
      .filter(({ value }) => this.store.isSelected(value))
      .map(({ triggerLabel }) => triggerLabel)
      .join(', '),
  );

  protected readonly connectedPositions = computed(() => {
    const offsetY = this.store.field ? OVERLAY_FIELD_HIDE_LABEL_OFFSET : 0;
    // Tried in this order: below and above at the start edge, then the same at the end edge.
    const positions = (['start', 'end'] as const).flatMap((x): ConnectedPosition[] => [
      { originX: x, originY: 'bottom', overlayX: x, overlayY: 'top' },
      { originX: x, originY: 'top', overlayX: x, overlayY: 'bottom', offsetY },
    ]);
    // Without a fixed position each entry equals itself and all four stay; with "top" only the two
    // upward ones do.
    return positions.filter(({ originY }) => originY === (this.fixedDropdownPosition() ?? originY));
  });

  constructor() {
    super();
    goBackWithBackButton(() => {
      // Read before closing, which resets it: the caller has to learn whether there was a dropdown
      // to close.
      const wasOpen = this.store.dropdownIsOpen();
      this.close();
      return wasOpen;
    });
  }

  open(): void {
    // Measured first, so that the dropdown appears with the right height. If the select is
    // disabled, the next line leaves it closed.
    this.measureRoom();
    this.store.dropdownIsOpen.set(!this.store.isDisabled());
  }

  close(): void {
    this.store.dropdownIsOpen.set(false);
  }

  protected toggle(): void {
    if (this.store.dropdownIsOpen()) this.close();
    else this.open();
  }

  protected onTap(): void {
    // Holds back taps only; the keys call `toggle` directly.
    if (!this.blockTrigger()) this.toggle();
  }

  /** Keys and screen readers go on where the choice is, and come back to the field after it. */
  protected focusOption(): void {
    const [first] = this.options();
    // With nothing selected the first option gets the focus, and with an empty list nothing
    // happens.
    (this.options().find((option) => option.isSelected()) ?? first)?.host.focus();
  }
  protected leaveDropdown(): void {
    this.close();
    // Not before: the field must not complain while the user is choosing
    this.store.touch();
    // The focused option goes away with the dropdown. `preventScroll` keeps the page from jumping
    // to the field.
    this.host.focus({ preventScroll: true });
  }

  protected measureRoom(): void {
    const { top, bottom } = this.origin.nativeElement.getBoundingClientRect();
    const below = document.documentElement.clientHeight - bottom;
    // Without a fixed position the larger side counts. In a window 800 high, a field from 500 to
    // 550 has 500 above and 250 below, which gives 500 - 16 = 484. A field from 100 to 150 has 650
    // below, and 634 is cut to 600.
    const room = this.fixedDropdownPosition() === 'top' ? top : Math.max(top, below);
    this.dropdownMaxHeight.set(
      this.fixedDropdownMaxHeight() || Math.min(DROPDOWN_MAX_HEIGHT, room - OVERLAY_VIEWPORT_MARGIN),
    );
  }

  /**
   * The first value is the state at the time of subscribing, not a change, and is skipped.
   */
  private changesTo(isOpen: boolean) {
    return this.isOpen$.pipe(
      skip(1),
      filter((current) => current === isOpen),
      map(() => undefined),
    );
  }

  private mergeTexts(known: readonly OptionTextValue[], current: readonly OptionTextValue[]): OptionTextValue[] {
    const find = (list: readonly OptionTextValue[], { value }: OptionTextValue) =>
      list.find((other) => this.store.isEqual(other.value, value));
    // Known entries keep their place and take the new text if their option is still there; new
    // ones go to the end. Known Art and Biology with current Biology and Chemistry give Art,
    // Biology, Chemistry.
    return [...known.map((old) => find(current, old) ?? old), ...current.filter((option) => !find(known, option))];
  }
}
