import { Directive, ElementRef, inject } from '@angular/core';

/** On an `ion-searchbar`: the search key of the keyboard also closes the keyboard. */
@Directive({ selector: '[appHideKeyboardOnSearch]', host: { '(search)': 'hideKeyboard()' } })
export class HideKeyboardOnSearchDirective {
  private readonly searchbar = inject<ElementRef<HTMLIonSearchbarElement>>(ElementRef).nativeElement;

  protected async hideKeyboard(): Promise<void> {
    (await this.searchbar.getInputElement()).blur();
  }
}
