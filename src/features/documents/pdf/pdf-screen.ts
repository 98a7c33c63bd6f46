/*
 * Shows an open document in an element and lets it be moved, zoomed, searched and written on.
 * show() builds the frame, waits for the kit's plugins, puts the document into the kit's store and
 * then creates the screen, whose fields look the plugins up at once, so that order has to stay.
 * Moves go through moveTo(), which keeps the current page and the last target for the listeners on
 * scroll and zoom. Importing, drawing and saving go by way of the annotations on the screen, so
 * that file and view agree.
 */
import { NgZone, signal } from '@angular/core';
import { IPlugin, PluginRegistry, setDocumentLoaded, startLoadingDocument } from '@embedpdf/core';
import { PdfAnnotationObject } from '@embedpdf/models';
import { AnnotationPlugin } from '@embedpdf/plugin-annotation';
import { HistoryPlugin } from '@embedpdf/plugin-history';
import { PanPlugin } from '@embedpdf/plugin-pan';
import { ScrollPlugin, ScrollToPageOptions } from '@embedpdf/plugin-scroll';
import { SearchPlugin } from '@embedpdf/plugin-search';
import { ViewportPlugin } from '@embedpdf/plugin-viewport';
import { ZoomMode, ZoomPlugin } from '@embedpdf/plugin-zoom';
import { render } from 'preact';
import { Subject } from 'rxjs';
import { PdfViewer } from '../public/pdf/pdf-viewer';
import { ViewOptions, renderDocument } from './document-view';
import { PinchGesture } from './gestures';
import { OpenFile } from './open-file';
import { outsideAngular } from './outside-angular';
import { PdfFile } from './pdf-file';
import { ScreenAnnotations } from './screen-annotations';
import { ShownPages } from './shown-pages';

interface ScreenOptions extends Omit<ViewOptions, 'requestStyle'> {
  readonly ngZone: NgZone;
  readonly openLink: (address: string) => void;
}

/** In milliseconds. */
const MOVE_TIME = 1000;

/** An open document inside an element. */
export class PdfScreen extends PdfFile implements PdfViewer {
  /**
   * These run right after super() and the parameter properties, before the rest of the
   * constructor, so the registry is there already and a plugin that is missing ends the
   * construction with an error.
   */
  private readonly scroll = this.getPlugin<ScrollPlugin>('scroll').provides().forDocument(this.document.id);
  private readonly zoom = this.getPlugin<ZoomPlugin>('zoom').provides().forDocument(this.document.id);
  private readonly searching = this.getPlugin<SearchPlugin>('search').provides().forDocument(this.document.id);
  private readonly shownPages = this.getPlugin<ShownPages>('spread');
  readonly currentPage = signal(1);
  private isLaidOut = false;
  private lastMove?: { readonly place: ScrollToPageOptions; readonly time: number };
  private readonly layout = new Promise<void>((resolve) => {
    this.getPlugin<ScrollPlugin>('scroll')
      .provides()
      .onLayoutReady(() => {
        // Has to be set before showPage(), or moveTo() would return early. A page asked for before
        // the layout was kept in currentPage and is gone to now; a place within that page was not
        // kept.
        this.isLaidOut = true;
        this.showPage(this.currentPage());
        resolve();
      });
  });

  /**
   * Shares storedAnnotations with the base class, so that an annotation that was read finds its
   * stored element again when it is described after a change.
   */
  readonly annotations = outsideAngular(
    this.ngZone,
    new ScreenAnnotations(
      this.document.id,
      this.getPlugin<AnnotationPlugin>('annotation').provides(),
      this.getPlugin<HistoryPlugin>('history').provides().forDocument(this.document.id),
      this.storedAnnotations,
      this.frame,
      this.ngZone,
    ),
  );
  readonly tap$ = new Subject<void>();

  private constructor(
    file: OpenFile,
    private readonly registry: PluginRegistry,
    private readonly frame: HTMLElement,
    private readonly ngZone: NgZone,
    private readonly openLink: (address: string) => void,
  ) {
    super(file);
    new PinchGesture(
      frame,
      this.zoom,
      this.getPlugin<ViewportPlugin>('viewport').provides().forDocument(this.document.id),
    );
    this.scroll.onPageChange(({ pageNumber }) => {
      // moveTo() has set the page already. For a second after that, what the kit tells may be the
      // page it went back to, and would overwrite the right one.
      if (!this.getMove()) this.currentPage.set(pageNumber);
    });
    this.zoom.onZoomChange(({ level }) => {
      const place = this.getMove();
      // A level that is not a number is a mode such as FitWidth. Fitting changes the size of the
      // pages, so the last target is gone to again; a zoom to a number leaves the place alone.
      if (place && typeof level !== 'number') this.scroll.scrollToPage(place);
    });
    // Once the reader takes over, page changes count again and no zoom pulls the pages back.
    // Capturing lets this run even if something inside the frame stops the event.
    const endMove = () => (this.lastMove = undefined);
    frame.addEventListener('pointerdown', endMove, { capture: true });
    frame.addEventListener('wheel', endMove, { capture: true, passive: true });
    this.reportTaps();
  }

  static async show(
    host: HTMLElement,
    file: OpenFile,
    { ngZone, openLink, ...options }: ScreenOptions,
  ): Promise<PdfScreen> {
    // The screen is created further down, so this may run only after that; a call before it would
    // throw.
    const requestStyle = (annotation: PdfAnnotationObject) => screen.annotations.requestStyle(annotation);
    const frame = document.createElement('div');
    frame.className = 'pdf-frame';
    host.append(frame);
    const registry = await renderDocument(frame, file, { ...options, requestStyle });
    await registry.pluginsReady();
    const { id } = file.document;
    // Notes are the reader's own: what the author allows to change in the file does not matter
    const permissions = { enforceDocumentPermissions: false };
    // The file is open already, so its document goes straight into the store, first as loading and
    // then as loaded, before the screen asks the plugins for this id.
    const store = registry.getStore();
    store.dispatch(startLoadingDocument(id, undefined, undefined, undefined, undefined, undefined, permissions));
    store.dispatch(setDocumentLoaded(id, file.document));
    // Fingers move the pages, a mouse marks text
    if (navigator.maxTouchPoints > 0) registry.getPlugin<PanPlugin>('pan')?.provides().makePanDefault();
    const screen = new PdfScreen(file, registry, frame, ngZone, openLink);
    // An element that is hidden still has no width, and no pages
    if (frame.clientWidth > 0) await screen.waitForPages();
    return outsideAngular(ngZone, screen);
  }

  override async importAnnotations(xfdfStrings: readonly string[]): Promise<void> {
    // Goes through the plugin on the screen instead of the engine, so that the view knows the
    // annotations, too.
    await this.annotations.import(this.storedAnnotations.read(xfdfStrings));
  }
  override async renderPage(...parameters: Parameters<PdfFile['renderPage']>): Promise<Blob> {
    // The engine draws what is in the document, so changes still on their way have to arrive
    // first. The same holds for save().
    await this.annotations.waitUntilWritten();
    return super.renderPage(...parameters);
  }
  override async save(): Promise<ArrayBuffer> {
    await this.annotations.waitUntilWritten();
    return super.save();
  }

  showPage(pageNumber: number): void {
    this.moveTo({ pageNumber });
  }
  scrollBy(distance: number): void {
    const scroller = this.frame.querySelector('.pdf-pages')?.parentElement;
    // At the very top, where scrollTop is 0, nothing moves.
    if (scroller?.scrollTop) scroller.scrollTop += distance;
  }
  showOnlyPages(pageNumbers: readonly number[]): void {
    const shown = new Set(pageNumbers);
    // Read before the pages change, since that can make the kit report another page.
    const current = this.currentPage();
    this.shownPages.show(this.document.id, (pageIndex) => shown.has(pageIndex + 1));
    // Takes the first page from the current one on, else the last, else stays. With 2, 5 and 9
    // shown, page 6 leads to 9, and so does page 12. The numbers have to ascend for this to be the
    // nearest one ahead.
    this.showPage(pageNumbers.find((pageNumber) => pageNumber >= current) ?? pageNumbers.at(-1) ?? current);
  }
  fitTo(side: 'width' | 'page'): void {
    this.zoom.requestZoom(side === 'width' ? ZoomMode.FitWidth : ZoomMode.FitPage);
  }
  setPageFrames(colors: ReadonlyMap<number, string>): void {
    for (let page = 1; page <= this.pageCount; page++) {
      // Null removes the property, so pages without a colour in the map lose the one they had.
      this.frame.style.setProperty(`--page-frame-${page}`, colors.get(page) ?? null);
    }
  }

  async search(text: string): Promise<number> {
    this.searching.startSearch();
    // A new search ends the one before, which then has found nothing
    const found = await this.searching
      .searchAllPages(text)
      .toPromise()
      .catch(() => undefined);
    if (found?.total) this.showMatch(0);
    return found?.total ?? 0;
  }
  showMatch(index: number): void {
    this.searching.goToResult(index);
    // An index without a result gives undefined here, and the pages stay where they are.
    const match = this.searching.getState().results[index];
    const place = match?.rects[0]?.origin;
    if (match) {
      this.moveTo({ pageNumber: match.pageIndex + 1, pageCoordinates: place, alignY: 30 });
    }
  }
  clearSearch(): void {
    this.searching.stopSearch();
  }

  override close(): void {
    // Text being written has to end while its field is still there. The view is taken down before
    // the engine, and removing the frame also stops an import that is still running.
    this.annotations.finish();
    render(null, this.frame);
    this.frame.remove();
    super.close();
  }

  private moveTo(place: ScrollToPageOptions): void {
    this.currentPage.set(place.pageNumber);
    if (!this.isLaidOut) return;
    this.lastMove = { place: { ...place, behavior: 'instant' }, time: Date.now() };
    this.scroll.scrollToPage(this.lastMove.place);
  }
  /**
   * Where the pages were last told to go. Until all around them has its size, the kit may go back to where they were
   * before, and tell of the page there.
   */
  private getMove(): ScrollToPageOptions | undefined {
    // A move at 0 ms still counts at 999 ms, but no longer at 1000 ms.
    return this.lastMove && Date.now() - this.lastMove.time < MOVE_TIME ? this.lastMove.place : undefined;
  }

  /** They take strokes one picture after the layout. */
  private async waitForPages(): Promise<void> {
    await this.layout;
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  }

  private reportTaps(): void {
    const { selected } = this.annotations;
    let isTaken = false;
    let start: PointerEvent | undefined;
    const onPointerDown = (event: PointerEvent) => {
      // Noted while the event is captured, before the kit reacts to it: a press that merely ends a
      // selection is not a tap.
      isTaken = !!selected();
      start = event;
    };
    this.frame.addEventListener('pointerdown', onPointerDown, { capture: true });
    this.getPlugin<AnnotationPlugin>('annotation')
      .provides()
      .onNavigate(({ result }) => {
        isTaken = true;
        if (result.outcome === 'uri') this.ngZone.run(() => this.openLink(result.uri));
      });
    this.frame.addEventListener('click', ({ x, y }) => {
      // A stroke of the pencil ends with a click, too
      const isTap = start && Math.hypot(x - start.x, y - start.y) < 10;
      // Moving from (100, 100) to (106, 106) is about 8.5 pixels and still a tap. Links set
      // isTaken, and what the tap itself has selected shows in selected().
      if (isTap && !isTaken && !selected()) this.ngZone.run(() => this.tap$.next());
    });
  }

  private getPlugin<Plugin extends IPlugin>(id: string): Plugin {
    // The type is the caller's word alone; nothing checks that the id belongs to it.
    const plugin = this.registry.getPlugin<Plugin>(id);
    if (!plugin) throw new Error(`The document view lacks ${id}`);
    return plugin;
  }
}
