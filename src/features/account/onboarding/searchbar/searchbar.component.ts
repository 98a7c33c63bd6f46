/*
 * Connects an Ionic search bar with Angular forms, so that a parent can bind the search text to a
 * form control. Typed text updates the text signal and is then told to the form, whereas text
 * coming from the form only updates the signal. The disabled state can come from the input or from
 * the form, and the later change wins.
 */
import { Component, ElementRef, booleanAttribute, input, linkedSignal, signal, viewChild } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { IonSearchbar } from '@/ui/ionic/ion-searchbar';
import { HideKeyboardOnSearchDirective } from '@/ui/widgets/hide-keyboard-on-search.directive';

/** The text by which a list is filtered, as a form control. */
@Component({
  selector: 'app-searchbar',
  imports: [HideKeyboardOnSearchDirective, IonSearchbar],
  template: `
    <ion-searchbar
      appHideKeyboardOnSearch
      enterkeyhint="search"
      [value]="text()"
      [debounce]="debounce()"
      [disabled]="isDisabled()"
      [placeholder]="placeholder()"
      (ionInput)="type($event.detail.value ?? '')"
      (click)="reportTouched?.()"
    />
  `,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: SearchbarComponent, multi: true }],
  host: { '[attr.disabled]': "isDisabled() ? '' : null" },
})
export class SearchbarComponent implements ControlValueAccessor {
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly placeholder = input('');
  /** Milliseconds without a further key after which the text is told. */
  readonly debounce = input(500);

  protected readonly text = signal('');
  /**
   * Writable, so that setDisabledState can override the input. The next change of the input
   * replaces that value again.
   */
  protected readonly isDisabled = linkedSignal(this.disabled);
  /**
   * Both callbacks are unset until the forms API registers them, hence the optional calls. Without
   * a form control the text still follows the typing.
   */
  protected reportTouched?: () => void;
  private reportChange?: (text: string) => void;
  /**
   * Reads the element instead of the component instance, since setFocus is called on the element.
   */
  private readonly searchbar = viewChild.required<unknown, ElementRef<HTMLIonSearchbarElement>>(IonSearchbar, {
    read: ElementRef,
  });

  /**
   * Needs a rendered view: the required query throws if it is read earlier.
   */
  focus(): void {
    void this.searchbar().nativeElement.setFocus();
  }

  writeValue(text: string | null): void {
    // Null, as a reset of a nullable control passes it, becomes an empty text. The form is not
    // told, as the value came from there.
    this.text.set(text ?? '');
  }
  registerOnChange(reportChange: (text: string) => void): void {
    this.reportChange = reportChange;
  }
  registerOnTouched(reportTouched: () => void): void {
    this.reportTouched = reportTouched;
  }
  setDisabledState(isDisabled: boolean): void {
    this.isDisabled.set(isDisabled);
  }

  protected type(text: string): void {
    this.text.set(text);
    this.reportChange?.(text);
  }
}
