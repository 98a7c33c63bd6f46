/*
 * Shows the filter dialog in two ways: opened as a sheet with a working filter, and placed
 * directly in the page in its loading state. The sheet keeps the order chosen so far in its own
 * signal and hands it over when it is dismissed with a confirmation. The example that opened it
 * then prints the result. Until that moment nothing outside the sheet changes.
 */
import { Component, TemplateRef, inject, signal } from '@angular/core';
import { NEVER, startWith } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions } from '@/ui/overlays/overlay-presentation';
import { FilterDialogPresentationComponent } from '@/ui/widgets/filter-dialog/filter-dialog-presentation.component';
import { FilterSelectComponent } from '@/ui/widgets/filter-dialog/filter-select.component';
import { SelectViewComponent } from '@/ui/widgets/filter-dialog/select-view.component';
import { NumberInputComponent } from '@/ui/widgets/number-input/number-input.component';
import { ExampleComponent } from '../example.component';

/**
 * A translation key that also serves as the filter's default value: reset returns to it, and the
 * highlight and the default state are found by comparing with it.
 */
const NEWEST = 'FILTER.ORDER_NEWEST_FIRST';

/** What a screen does with the parts: it keeps the filter and says when its page is open. */
@Component({
  selector: 'app-filter-dialog-sheet-example',
  imports: [
    FilterDialogPresentationComponent,
    FilterSelectComponent,
    NumberInputComponent,
    SelectViewComponent,
    TranslatePipe,
  ],
  template: `
    <app-filter-dialog-presentation
      enableSubPage
      [colorId]="5"
      [isDefaultFilter]="order() === NEWEST"
      [subPageTemplateRef]="subPage()"
      (reset)="order.set(NEWEST)"
      (close)="modalController.dismiss($event && order())"
    >
      <app-filter-select
        [label]="'FILTER.ORDER' | translate"
        [highlight]="order() !== NEWEST"
        (click)="subPage.set(orderPage)"
      >
        {{ order() | translate }}
      </app-filter-select>
      <ng-template #orderPage>
        <app-select-view
          headingTranslationKey="FILTER.ORDER"
          [options]="[NEWEST, 'FILTER.ORDER_OLDEST_FIRST', 'FILTER.ORDER_RANDOM']"
          [selectedOption]="order()"
          (close)="chooseOrder($event)"
        />
      </ng-template>
      <app-number-input ariaLabel="Quantity" [min]="1" [max]="20" />
    </app-filter-dialog-presentation>
  `,
  styles: `
    app-number-input {
      margin-top: var(--spacer-lg);
    }
  `,
})
class FilterDialogSheetExample {
  protected readonly modalController = inject(ModalController);
  /**
   * Copied to a field because the template cannot reach a constant of the module.
   */
  protected readonly NEWEST = NEWEST;
  protected readonly order = signal(NEWEST);
  /**
   * Holds the template of the open sub page, and null while the main page shows. A click on the
   * order row sets it to orderPage.
   */
  protected readonly subPage = signal<TemplateRef<unknown> | null>(null);

  protected chooseOrder(order: string | undefined): void {
    // The page may close without a choice; undefined then leaves the order as it was.
    if (order) this.order.set(order);
    // Runs in both cases, so closing the page leads back to the main page with or without a
    // choice.
    this.subPage.set(null);
  }
}

/**
 * The isolated dialog gets a count of 12 for the translation of its confirm button and a loading
 * stream, so its waiting state can be looked at without opening a sheet.
 */
@Component({
  selector: 'app-filter-dialog-example',
  imports: [ButtonComponent, ExampleComponent, FilterDialogPresentationComponent, FilterSelectComponent],
  template: `
    <app-example
      name="Filter dialog"
      usage='<app-filter-dialog-presentation [isDefaultFilter]="isDefault()" (reset)="reset()" (close)="close($event)">…'
    >
      <button uiButton secondaryAccent type="button" (click)="open()">Filters in a sheet</button>
      <output data-cy="filter-log">{{ applied() }}</output>
      <app-filter-select label="Tags">All</app-filter-select>
      <app-filter-select highlight label="Erstellt von">
        Wahrscheinlichkeitsverteilungen, Hypothesentests
      </app-filter-select>
      <app-filter-dialog-presentation
        confirmButtonKey="SEARCH_FILTER.SHOW_NUMBER_OF_RESULTS"
        [confirmButtonTranslationConfig]="{ count: 12 }"
        [isApplyButtonLoading$]="isLoading$"
      >
        While the results are counted
      </app-filter-dialog-presentation>
    </app-example>
  `,
  styles: `
    app-filter-select,
    app-filter-dialog-presentation {
      justify-self: stretch;
    }
  `,
})
export class FilterDialogExample {
  private readonly modalController = inject(ModalController);
  protected readonly applied = signal('');
  /**
   * Emits true and then neither changes nor completes, so the apply button stays in its loading
   * state.
   */
  protected readonly isLoading$ = NEVER.pipe(startWith(true));

  /**
   * Creates the sheet, registers for its result and then presents it. The promise settles once the
   * sheet is shown, not when it is closed.
   */
  protected async open(): Promise<void> {
    const modal = await this.modalController.create({
      ...AutoHeightSheetOptions,
      component: FilterDialogSheetExample,
      htmlAttributes: { 'aria-label': 'Filters' },
    });
    // Registered before present() and deliberately not awaited: waiting here for the dismissal
    // would keep the sheet from ever being presented. Confirming with the default order prints
    // FILTER.ORDER_NEWEST_FIRST, and a dismissal without data prints 'Nothing applied'.
    void modal.onWillDismiss<string>().then(({ data }) => this.applied.set(data ?? 'Nothing applied'));
    await modal.present();
  }
}
