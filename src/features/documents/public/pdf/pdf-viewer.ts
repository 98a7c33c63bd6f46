import { Signal } from '@angular/core';
import { Observable } from 'rxjs';
import { AnnotationTool, AnnotationToolOptions } from './annotation-tool';

/** What lies on a page, as other clients read it too. */
export interface PdfAnnotation {
  /** Stays the same for the life of the annotation, also after it was stored and imported again. */
  readonly id: string;
  readonly pageNumber: number;
  /** Its kind in words, for analytics. */
  readonly subject: string;
  /** The XFDF element of this one annotation. */
  readonly xfdfString: string;
  /** Undefined for kinds that cannot be restyled. */
  readonly tool?: AnnotationTool;
  readonly options: AnnotationToolOptions;
}

export interface PdfAnnotationChange {
  readonly action: 'add' | 'modify' | 'delete';
  readonly annotation: PdfAnnotation;
}

/** Asked until the document opens; nothing in return gives up. */
export type PdfPasswordRequest = (isRetry: boolean) => Promise<string | undefined>;

/** A document without a place on screen. Page numbers count from 1, here and everywhere. */
export interface PdfDocument {
  readonly pageCount: number;
  /** Gives the page as a picture that fits into the box, in pixels. */
  renderPage(pageNumber: number, box: { readonly width: number; readonly height: number }): Promise<Blob>;
  /** Puts stored annotations on the pages; one that cannot be read is left out. They count as no change. */
  importAnnotations(xfdfStrings: readonly string[]): Promise<void>;
  /** The document as a file, with all its annotations. */
  save(): Promise<ArrayBuffer>;
  close(): void;
}

/** A document on screen, to read, search and draw on. */
export interface PdfViewer extends PdfDocument {
  readonly currentPage: Signal<number>;
  showPage(pageNumber: number): void;
  /** The others leave the layout; they keep their numbers. */
  showOnlyPages(pageNumbers: readonly number[]): void;
  fitTo(side: 'width' | 'page'): void;
  /** A colour of the design system for the frame of each page, by page number; none for the others. */
  setPageFrames(colors: ReadonlyMap<number, string>): void;
  /** A single tap that neither a tool nor an annotation took. */
  readonly tap$: Observable<void>;

  /** Marks all places with the text and shows the first; gives their number. */
  search(text: string): Promise<number>;
  showMatch(index: number): void;
  clearSearch(): void;

  /** Without a tool the pages are moved. */
  setTool(tool: AnnotationTool | undefined, options?: AnnotationToolOptions): void;
  /** What is drawn next is an annotation of its own. */
  finishStroke(): void;
  /** Fingers move the pages, the pencil draws. */
  setStylusOnly(isStylusOnly: boolean): void;

  readonly annotations: Signal<readonly PdfAnnotation[]>;
  /** What the user did, one by one, also by undo and redo. */
  readonly annotationChange$: Observable<PdfAnnotationChange>;
  readonly selectedAnnotation: Signal<PdfAnnotation | undefined>;
  /** The button that lies beside a selected annotation was tapped. */
  readonly styleRequest$: Observable<PdfAnnotation>;
  setAnnotationOptions(id: string, options: AnnotationToolOptions): void;
  deselect(): void;
  /** Counts as no change either. */
  deleteAnnotations(): void;

  readonly canUndo: Signal<boolean>;
  readonly canRedo: Signal<boolean>;
  undo(): void;
  redo(): void;
  clearHistory(): void;
}
