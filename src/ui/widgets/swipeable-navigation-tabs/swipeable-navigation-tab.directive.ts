/*
 * Hands the template of a tab and its data to the component around it, and renders nothing itself.
 */
import { Directive, TemplateRef, inject, input } from '@angular/core';
import { NavigationTab } from '../navigation-tabs/navigation-tab';

/** The body of one tab: `<ng-template appSwipeableNavigationTab [tabData]="tab">` */
@Directive({ selector: '[appSwipeableNavigationTab]' })
export class SwipeableNavigationTabDirective<TabId> {
  readonly tabData = input<NavigationTab<TabId>>();
  /**
   * Can be injected only on an ng-template; on an ordinary element the creation fails.
   */
  readonly template = inject<TemplateRef<unknown>>(TemplateRef);
}
