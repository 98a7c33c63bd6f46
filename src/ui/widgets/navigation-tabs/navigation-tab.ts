/** One tab of a bar, before its text is translated. */
export interface NavigationTabConfig<TabId extends PropertyKey = PropertyKey> {
  readonly tabId: TabId;
  readonly translationKey: string;
  readonly iconName?: string;
  readonly elementId?: string;
}

export function mapTabsById<TabId extends PropertyKey>(
  tabs: readonly NavigationTabConfig<TabId>[],
): Readonly<Record<TabId, NavigationTabConfig<TabId>>> {
  return Object.fromEntries(tabs.map((tab) => [tab.tabId, tab])) as Record<TabId, NavigationTabConfig<TabId>>;
}
