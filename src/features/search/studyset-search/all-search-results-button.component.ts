/*
 * Draws a centred button and reports each click to the parent, which has to change the filters
 * itself.
 */
import { Component, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';

/** Leads from filtered results to all of them. */
@Component({
  selector: 'app-all-search-results-button',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <button tertiary type="button" uiButton (click)="showAllStudysetsClick.emit()">
      <i class="app-icon-filters" aria-hidden="true"></i>
      {{ 'SUBJECT_SEARCH.NO_STUDYSET_RESULTS.SEE_ALL_RESULTS' | translate }}
    </button>
  `,
  styles: `
    :host {
      display: grid;
      justify-content: center;
    }
  `,
})
export class AllSearchResultsButtonComponent {
  /**
   * Carries no value: the listener has to know which search is meant.
   */
  readonly showAllStudysetsClick = output();
}
