/*
 * Tells the kit which pages to lay out, each in a row of its own. The kit finds this plugin under
 * the id "spread", listens for changes and then asks for the rows, which are worked out anew on
 * each call. One filter serves all documents.
 */
import { IPlugin, PluginPackage, PluginRegistry, createEmitter } from '@embedpdf/core';
import { PdfPageObject } from '@embedpdf/models';

/** What the kit asks for rows of several pages. Here each page has its own row, and some pages have none. */
export class ShownPages implements IPlugin {
  readonly id = 'spread';
  private readonly changes = createEmitter<{ readonly documentId: string }>();
  private isShown: (pageIndex: number) => boolean = () => true;

  constructor(private readonly registry: PluginRegistry) {}

  show(documentId: string, isShown: (pageIndex: number) => boolean): void {
    // Set before the event goes out, since a listener may ask for the rows at once.
    this.isShown = isShown;
    this.changes.emit({ documentId });
  }

  provides() {
    return {
      onSpreadChange: this.changes.on,
      forDocument: (documentId: string) => ({ getSpreadPages: () => this.getRows(documentId) }),
    };
  }

  private getRows(documentId: string): PdfPageObject[][] {
    // A document that is not in the store, or not loaded yet, has no rows.
    const pages = this.registry.getStore().getState().core.documents[documentId]?.document?.pages ?? [];
    return pages.filter(({ index }) => this.isShown(index)).map((page) => [page]);
  }
}

export const shownPagesPackage: PluginPackage<ShownPages> = {
  manifest: {
    id: 'spread',
    name: 'Shown pages',
    version: '1.0.0',
    provides: ['spread'],
    requires: [],
    optional: [],
    defaultConfig: {},
  },
  create: (registry) => new ShownPages(registry),
  reducer: (state) => state,
  initialState: {},
};
