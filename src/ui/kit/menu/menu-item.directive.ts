import { Directive, ElementRef, booleanAttribute, inject, input } from '@angular/core';

/** A row of a menu. The menu stays open after a tap: whoever handles that closes it. */
@Directive({
  selector: 'a[uiMenuItem], button[uiMenuItem]',
  host: {
    class: 'ui-menu-item',
    role: 'menuitem',
    tabindex: '0',
    '[class.disabled]': 'disabled()',
    '[class.with-icon]': 'withIcon()',
    '[class.danger]': 'danger()',
    '[attr.aria-disabled]': 'disabled() || null',
    '(keydown.enter)': 'onEnter($event)',
  },
})
export class MenuItemDirective {
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Its icons lie in circles, beside an element with the attribute `title`. */
  readonly withIcon = input(false, { transform: booleanAttribute });
  readonly danger = input(false, { transform: booleanAttribute });

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  focus(): void {
    this.host.nativeElement.focus();
  }

  protected onEnter(event: Event): void {
    // A link without an address does nothing by itself, one with an address would be followed twice
    event.preventDefault();
    // The key may still be held that opened the menu
    if (!this.disabled() && !(event as KeyboardEvent).repeat) this.host.nativeElement.click();
  }
}
