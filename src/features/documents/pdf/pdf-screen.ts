import { NgZone, signal } from '@angular/core';
import { IPlugin, PluginRegistry, setDocumentLoaded, startLoadingDocument } from '@embedpdf/core';
import { PdfAnnotationObject } from '@embedpdf/models';
import { AnnotationPlugin } from '@embedpdf/plugin-annotation';
import { HistoryPlugin } from '@embedpdf/plugin-history';
import { PanPlugin } from '@embedpdf/plugin-pan';
import { ScrollPlugin } from '@embedpdf/plugin-scroll';
import { SearchPlugin } from '@embedpdf/plugin-search';
import { ViewportPlugin } from '@embedpdf/plugin-viewport';
import { ZoomMode, ZoomPlugin } from '@embedpdf/plugin-zoom';
import { render } from 'preact';
import { Subject } from 'rxjs';
import { PdfViewer } from '../public/pdf/pdf-viewer';
import { ViewOptions, renderDocument } from './document-view';
import { PinchGesture } from './gestures';
import { OpenFile } from './open-file';
import { PdfFile } from './pdf-file';
import { ScreenAnnotations } from './screen-annotations';
import { ShownPages } from './shown-pages';

interface ScreenOptions extends Omit<ViewOptions, 'requestStyle'> {
  readonly ngZone: NgZone;
  readonly openLink: (address: string) => void;
}

/** An open document inside an element. */
export class PdfScreen extends PdfFile implements PdfViewer {
  private readonly scroll = this.getPlugin<ScrollPlugin>('scroll').provides().forDocument(this.document.id);
  private readonly zoom = this.getPlugin<ZoomPlugin>('zoom').provides().forDocument(this.document.id);
  private readonly searching = this.getPlugin<SearchPlugin>('search').provides().forDocument(this.document.id);
  private readonly shownPages = this.getPlugin<ShownPages>('spread');
  private isLaidOut = false;
  private firstPage = 1;
  readonly currentPage = signal(1);

  readonly annotations = new ScreenAnnotations(
    this.document.id,
    this.getPlugin<AnnotationPlugin>('annotation').provides(),
    this.getPlugin<HistoryPlugin>('history').provides().forDocument(this.document.id),
    this.storedAnnotations,
    this.frame,
    this.ngZone,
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
    this.scroll.onPageChange(({ pageNumber }) => this.currentPage.set(pageNumber));
    this.getPlugin<ScrollPlugin>('scroll')
      .provides()
      .onLayoutReady(() => {
        this.isLaidOut = true;
        this.showPage(this.firstPage);
      });
    this.reportTaps();
  }

  static async show(
    host: HTMLElement,
    file: OpenFile,
    { ngZone, openLink, ...options }: ScreenOptions,
  ): Promise<PdfScreen> {
    const requestStyle = (annotation: PdfAnnotationObject) => screen.annotations.requestStyle(annotation);
    const frame = document.createElement('div');
    frame.className = 'pdf-frame';
    host.append(frame);
    const registry = await renderDocument(frame, file, { ...options, requestStyle });
    await registry.pluginsReady();
    const { id } = file.document;
    // Notes are the reader's own: what the author allows to change in the file does not matter
    const permissions = { enforceDocumentPermissions: false };
    const store = registry.getStore();
    store.dispatch(startLoadingDocument(id, undefined, undefined, undefined, undefined, undefined, permissions));
    store.dispatch(setDocumentLoaded(id, file.document));
    // Fingers move the pages, a mouse marks text
    if (navigator.maxTouchPoints > 0) registry.getPlugin<PanPlugin>('pan')?.provides().makePanDefault();
    const screen = new PdfScreen(file, registry, frame, ngZone, openLink);
    return screen;
  }

  override async importAnnotations(xfdfStrings: readonly string[]): Promise<void> {
    await this.annotations.import(this.storedAnnotations.read(xfdfStrings));
  }
  override async renderPage(...parameters: Parameters<PdfFile['renderPage']>): Promise<Blob> {
    await this.annotations.waitUntilWritten();
    return super.renderPage(...parameters);
  }
  override async save(): Promise<ArrayBuffer> {
    await this.annotations.waitUntilWritten();
    return super.save();
  }

  showPage(pageNumber: number): void {
    if (this.isLaidOut) this.scroll.scrollToPage({ pageNumber, behavior: 'instant' });
    else this.firstPage = pageNumber;
  }
  showOnlyPages(pageNumbers: readonly number[]): void {
    const shown = new Set(pageNumbers);
    this.shownPages.show(this.document.id, (pageIndex) => shown.has(pageIndex + 1));
  }
  fitTo(side: 'width' | 'page'): void {
    this.zoom.requestZoom(side === 'width' ? ZoomMode.FitWidth : ZoomMode.FitPage);
  }
  setPageFrames(colors: ReadonlyMap<number, string>): void {
    for (let page = 1; page <= this.pageCount; page++) {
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
    const match = this.searching.getState().results[index];
    const place = match?.rects[0]?.origin;
    if (match) {
      this.scroll.scrollToPage({ pageNumber: match.pageIndex + 1, pageCoordinates: place, alignY: 30 });
    }
  }
  clearSearch(): void {
    this.searching.stopSearch();
  }

  override close(): void {
    this.annotations.finish();
    render(null, this.frame);
    this.frame.remove();
    super.close();
  }

  private reportTaps(): void {
    const { selected } = this.annotations;
    let isTaken = false;
    let start: PointerEvent | undefined;
    const onPointerDown = (event: PointerEvent) => {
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
      if (isTap && !isTaken && !selected()) this.ngZone.run(() => this.tap$.next());
    });
  }

  private getPlugin<Plugin extends IPlugin>(id: string): Plugin {
    const plugin = this.registry.getPlugin<Plugin>(id);
    if (!plugin) throw new Error(`The document view lacks ${id}`);
    return plugin;
  }
}
