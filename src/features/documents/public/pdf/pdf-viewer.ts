import { Signal } from '@angular/core';
import { Observable } from 'rxjs';
import { AnnotationTool, AnnotationToolOptions } from './annotation-tool';

/** Asked until the document opens; nothing in return gives up. */
export type PdfPasswordRequest = (isRetry: boolean) => Promise<string | undefined>;

/** A document without a place on screen. Page numbers count from 1, here and everywhere. */
export interface PdfDocument {
  readonly pageCount: number;
  /** Gives the page as a PNG picture that fits into the box, in pixels. */
  renderPage(pageNumber: number, box: { readonly width: number; readonly height: number }): Promise<Blob>;
  /** Puts stored annotations on the pages; one that cannot be read is left out. They count as no change. */
  importAnnotations(xfdfStrings: readonly string[]): Promise<void>;
  /** The document as a file, with all its annotations. */
  save(): Promise<ArrayBuffer>;
  /** Frees what it needs, which is much. Nothing may be asked of it from then on. */
  close(): void;
}

/** A document on screen, to read, search and draw on. */
export interface PdfViewer extends PdfDocument {
  readonly annotations: PdfAnnotations;
  readonly currentPage: Signal<number>;
  showPage(pageNumber: number): void;
  /** In pixels, downwards; where the document begins it stays. For bars above it that come and go. */
  scrollBy(distance: number): void;
  /** The others leave the layout; they keep their numbers. */
  showOnlyPages(pageNumbers: readonly number[]): void;
  /** Also after the element was hidden, since it had no width then. */
  fitTo(side: 'width' | 'page'): void;
  /** The frame of each page by its number, as `var(--clr-...)`; none for the others. */
  setPageFrames(colors: ReadonlyMap<number, string>): void;
  /** A tap beside all annotations, with every tool. */
  readonly tap$: Observable<void>;

  /** Marks all places with the text and shows the first; gives their number. */
  search(text: string): Promise<number>;
  /** Counts from 0. */
  showMatch(index: number): void;
  clearSearch(): void;
}

/** What was drawn and written on a document, and the tools for more of it. */
export interface PdfAnnotations {
  /** Without a tool the pages are moved, and annotations selected. */
  setTool(tool: AnnotationTool | undefined, options?: AnnotationToolOptions): void;
  /** Fingers move the pages, the pencil draws. */
  setStylusOnly(isStylusOnly: boolean): void;

  getAll(): readonly PdfAnnotation[];
  /** Counts as no change. */
  removeAll(): void;
  /** What the user did, one by one and in the same moment, also by undo and redo. */
  readonly change$: Observable<PdfAnnotationChange>;

  readonly selected: Signal<PdfAnnotation | undefined>;
  /** The button beside the selected annotation that changes its style was tapped. */
  readonly styleRequest$: Observable<PdfAnnotation>;
  setOptions(id: string, options: AnnotationToolOptions): void;
  deselect(): void;

  readonly canUndo: Signal<boolean>;
  readonly canRedo: Signal<boolean>;
  undo(): void;
  redo(): void;
  clearHistory(): void;
}

export interface PdfAnnotation {
  /** Stays the same for the life of the annotation, also after it was stored and imported again. */
  readonly id: string;
  readonly pageNumber: number;
  /** Its kind in words, for analytics. */
  readonly subject: string;
  /** Undefined for kinds that cannot be restyled. */
  readonly tool?: AnnotationTool;
  readonly options: AnnotationToolOptions;
  /** The XFDF element of this one annotation, which other clients read too. */
  readonly xfdfString: string;
  /** Where it begins and ends, in points from the top of the page. */
  readonly top: number;
  readonly bottom: number;
}

export interface PdfAnnotationChange {
  readonly action: 'add' | 'modify' | 'delete';
  readonly annotation: PdfAnnotation;
}
