/*
 * Offers the three scopes as tabs and passes the tapped one on. It keeps no selection of its own:
 * the parent has to hand the new scope back through currentScope before the marked tab changes.
 */
import { Component, input, output } from '@angular/core';
import { TranslateObjectPipe } from '@/core/i18n/translate-object.pipe';
import { NavigationTabsComponent } from '@/ui/widgets/navigation-tabs/navigation-tabs.component';
import { StatisticsScope } from './statistics-scope';

/** Days, weeks or months. */
@Component({
  selector: 'app-statistics-scope-selector',
  imports: [NavigationTabsComponent, TranslateObjectPipe],
  template: `
    <app-navigation-tabs
      [currentTabId]="currentScope()"
      [navigationTabs]="tabs | translateObject: 'label'"
      (tabChanged)="currentScopeChange.emit($event)"
    />
  `,
})
export class StatisticsScopeSelectorComponent {
  readonly currentScope = input<StatisticsScope>('daily');
  readonly currentScopeChange = output<StatisticsScope>();

  /**
   * The ids are the scopes themselves, so currentScope can serve directly as the current tab id.
   */
  protected readonly tabs: readonly { readonly tabId: StatisticsScope; readonly translationKey: string }[] = [
    { tabId: 'daily', translationKey: 'STATS.DAYS' },
    { tabId: 'weekly', translationKey: 'STATS.WEEKS' },
    { tabId: 'monthly', translationKey: 'STATS.MONTHS' },
  ];
}
