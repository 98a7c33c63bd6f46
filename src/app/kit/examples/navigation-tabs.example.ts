/*
 * Shows two kinds of tab bars, which keep separate state. The plain one is controlled from here:
 * the current id goes in, and the id it reports is written back to the signal. The swipeable one
 * gets no current tab from here; it is built from templates in a loop, reports its changes into a
 * text log, and loses a tab when the button in that tab's content is clicked.
 */
import { Component, signal } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { NavigationTab } from '@/ui/widgets/navigation-tabs/navigation-tab';
import { NavigationTabsComponent } from '@/ui/widgets/navigation-tabs/navigation-tabs.component';
import { SwipeableNavigationTabDirective } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tab.directive';
import { SwipeableNavigationTabsComponent } from '@/ui/widgets/swipeable-navigation-tabs/swipeable-navigation-tabs.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-navigation-tabs-example',
  imports: [
    ButtonComponent,
    ExampleComponent,
    NavigationTabsComponent,
    SwipeableNavigationTabDirective,
    SwipeableNavigationTabsComponent,
  ],
  template: `
    <app-example
      name="Tabs"
      usage='<app-navigation-tabs [navigationTabs]="tabs" [currentTabId]="tabId()" (tabChanged)="tabId.set($event)" />'
    >
      <app-navigation-tabs
        data-cy="tabs"
        [navigationTabs]="tabsWithIcons"
        [currentTabId]="tabId()"
        (tabChanged)="tabId.set($event)"
      />
    </app-example>
    <app-example
      name="Tabs to swipe"
      usage='<app-swipeable-navigation-tabs><ng-template appSwipeableNavigationTab [tabData]="tab">…'
    >
      <app-swipeable-navigation-tabs data-cy="swipeable-tabs" (tabChange)="changes.set(changes() + ' ' + $event)">
        @for (tab of tabs(); track tab.tabId) {
          <ng-template appSwipeableNavigationTab [tabData]="tab">
            <p>
              {{ tab.label }}
              <button uiButton secondary size="sm" type="button" (click)="remove(tab)">Remove</button>
            </p>
          </ng-template>
        }
      </app-swipeable-navigation-tabs>
      <output data-cy="tab-changes">{{ changes() }}</output>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
    app-navigation-tabs,
    app-swipeable-navigation-tabs {
      width: 100%;
    }
    p {
      min-height: 12rem;
      padding: var(--spacer-lg);
      background: var(--clr-surface-sunken);
    }
  `,
})
export class NavigationTabsExample {
  protected readonly tabsWithIcons: readonly NavigationTab<string>[] = [
    { tabId: 'cards', label: 'Karteikarten', iconName: 'app-icon-flashcards' },
    { tabId: 'documents', label: 'Dokumente', iconName: 'app-icon-documents' },
    { tabId: 'notes', label: 'Notizen', iconName: 'app-icon-summaries' },
  ];
  /**
   * Has to equal the tabId of an entry in tabsWithIcons, here the first one.
   */
  protected readonly tabId = signal('cards');
  /**
   * The id is the label in lower case, so 'Flashcards' becomes { tabId: 'flashcards', label:
   * 'Flashcards' }. The loop tracks by tabId, so two labels must not differ in case alone.
   */
  protected readonly tabs = signal<readonly NavigationTab<string>[]>(
    ['All', 'Flashcards', 'Documents', 'Notes', 'Exercises'].map((label) => ({ tabId: label.toLowerCase(), label })),
  );
  /**
   * Grows by a space and the reported value with each tabChange, so the order of the events stays
   * readable.
   */
  protected readonly changes = signal('');

  /**
   * Compares by reference, which works because the template passes the very object it got from
   * tabs(). A copy with the same fields would remove nothing. The filter builds a new array, which
   * the signal needs in order to see a change; once the last tab is gone, the loop renders no
   * templates.
   */
  protected remove(tab: NavigationTab<string>): void {
    this.tabs.update((tabs) => tabs.filter((other) => other !== tab));
  }
}
