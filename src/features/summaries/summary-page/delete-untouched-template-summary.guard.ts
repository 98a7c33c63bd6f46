import { CanDeactivateFn } from '@angular/router';
import type { SummaryPageComponent } from './summary-page.component';

/** A note made from a template, in which nothing was written after all. Nobody waits until it is gone. */
export const deleteUntouchedTemplateSummaryGuard: CanDeactivateFn<SummaryPageComponent> = ({ store }) => {
  void store.deleteUntouchedTemplate();
  return true;
};
