import { Directive, booleanAttribute, computed, input, linkedSignal } from '@angular/core';

/** Makes any element look and behave disabled; disabled until told otherwise. */
@Directive({
  selector: '[uiDisabled]',
  host: {
    '[attr.tabindex]': 'currentTabindex()',
    '[attr.disabled]': "uiDisabled() ? '' : null",
    '[class]': "uiDisabled() ? disabledClass() : ''",
  },
})
export class DisabledDirective {
  readonly uiDisabled = input(true, { transform: (value: unknown) => booleanAttribute(value ?? true) });
  /** Place in the tab order while enabled. */
  readonly tabindex = input<number | string>();
  readonly disabledClass = input('');

  /** A "-1" was written while the element was disabled: it says nothing about its own place. */
  private readonly ownTabindex = linkedSignal<number | string | undefined, number | string | undefined>({
    source: this.tabindex,
    computation: (tabindex, previous) => (tabindex === '-1' ? previous?.value : tabindex),
  });
  protected readonly currentTabindex = computed(() =>
    this.uiDisabled() ? -1 : Math.max(Number(this.ownTabindex() ?? 0) || 0, 0),
  );
}
