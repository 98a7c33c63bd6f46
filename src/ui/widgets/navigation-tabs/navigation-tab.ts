/** One tab of a bar, before its text is translated. */
export interface NavigationTabConfig<TabId extends PropertyKey = PropertyKey> {
  readonly tabId: TabId;
  readonly translationKey: string;
  readonly iconName?: string;
  readonly elementId?: string;
}

/** The same with its text, as the bar shows it. */
export interface NavigationTab<TabId = unknown> {
  readonly tabId: TabId;
  readonly label: string;
  /** Shown on the selected tab only. */
  readonly iconName?: string;
  /** By which tutorials find the tab. */
  readonly elementId?: string;
}

export function mapTabsById<TabId extends PropertyKey>(
  tabs: readonly NavigationTabConfig<TabId>[],
): Readonly<Record<TabId, NavigationTabConfig<TabId>>> {
  return Object.fromEntries(tabs.map((tab) => [tab.tabId, tab])) as Record<TabId, NavigationTabConfig<TabId>>;
}
