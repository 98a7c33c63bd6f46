/*
 * Lets people draw, change and remove annotations on the shown pages, and tells listeners in terms
 * of what is stored. The kit's events pass through report(), which turns them into add, modify or
 * delete by comparing them with the ids that listeners know of. Text counts once its field is
 * left, so methods that need the present state, such as getAll() and waitUntilWritten(), first end
 * the writing. Results reach listeners inside the Angular zone.
 */
import { NgZone, signal } from '@angular/core';
import { PdfAnnotationObject, PdfAnnotationSubtype } from '@embedpdf/models';
import { AnnotationCapability, AnnotationEvent } from '@embedpdf/plugin-annotation';
import { HistoryScope } from '@embedpdf/plugin-history';
import { Subject } from 'rxjs';
import { AnnotationTool, AnnotationToolOptions } from '../public/pdf/annotation-tool';
import { PdfAnnotation, PdfAnnotationChange, PdfAnnotations } from '../public/pdf/pdf-viewer';
import { toKitStyles, toKitToolName } from './annotation-tool-adapters';
import { FingerFilter } from './gestures';
import { StoredAnnotations } from './stored-annotations';
import { TextFields, letTextGrow } from './text-tool';

/** The kit takes longer for each the more there are; in between people can read on. */
const IMPORTED_AT_ONCE = 100;

export class ScreenAnnotations implements PdfAnnotations {
  private readonly annotations = this.capability.forDocument(this.documentId);
  private readonly fingerFilter = new FingerFilter(this.frame);
  private readonly textFields = new TextFields(this.frame, () => this.deselect());
  /**
   * Kept to notice when the kit puts another object in its place, be it another annotation or a
   * changed one.
   */
  private selectedObject?: PdfAnnotationObject;
  /** What is there for those who listen to changes. */
  private readonly reported = new Set<string>();
  /**
   * True while removeAll() runs, whose deletions are not reported.
   */
  private isQuiet = false;

  readonly change$ = new Subject<PdfAnnotationChange>();
  readonly styleRequest$ = new Subject<PdfAnnotation>();
  readonly selected = signal<PdfAnnotation | undefined>(undefined);
  readonly canUndo = signal(false);
  readonly canRedo = signal(false);

  constructor(
    private readonly documentId: string,
    private readonly capability: AnnotationCapability,
    private readonly history: HistoryScope,
    private readonly storedAnnotations: StoredAnnotations,
    private readonly frame: HTMLElement,
    private readonly ngZone: NgZone,
  ) {
    letTextGrow(capability);
    this.annotations.onAnnotationEvent((event) => this.report(event));
    this.annotations.onStateChange(() => this.followSelection());
    history.onHistoryChange(() => this.followHistory());
  }

  setTool(tool: AnnotationTool | undefined, options?: AnnotationToolOptions): void {
    const name = (tool && toKitToolName(tool)) ?? null;
    // Choosing the tool that is active already, perhaps with other options, keeps the selection.
    if (name !== (this.annotations.getActiveTool()?.id ?? null)) this.deselect();
    // Set before the tool becomes active, so that it starts with these styles.
    if (name && options) this.capability.setToolDefaults(name, toKitStyles(options));
    this.annotations.setActiveTool(name);
  }
  setStylusOnly(isStylusOnly: boolean): void {
    this.fingerFilter.isStylusOnly = isStylusOnly;
    this.frame.classList.toggle('stylus-only', isStylusOnly);
  }

  /** Ends what is being written. */
  finish(): void {
    this.textFields.finish();
  }

  getAll(): PdfAnnotation[] {
    this.textFields.finish();
    // What is deleted but not yet written is still in the list and has to be left out, as are
    // kinds that describe() does not know.
    return this.annotations
      .getAnnotations()
      .filter(({ commitState }) => commitState !== 'deleted')
      .flatMap(({ object }) => this.storedAnnotations.describe(object) ?? []);
  }
  async import(annotations: readonly PdfAnnotationObject[]): Promise<void> {
    // All ids are noted before the first batch: a change to an imported annotation is then a
    // modify and not an add.
    for (const { id } of annotations) this.reported.add(id);
    // 250 annotations go in as 100, 100 and 50, with a turn for the browser after each batch. Once
    // the frame has left the page, the rest is dropped.
    for (let start = 0; start < annotations.length && this.frame.isConnected; start += IMPORTED_AT_ONCE) {
      const some = annotations.slice(start, start + IMPORTED_AT_ONCE);
      this.annotations.importAnnotations(some.map((annotation) => ({ annotation })));
      await new Promise((resolve) => setTimeout(resolve));
    }
  }
  /** The kit writes changes into the file on its own, but one batch after the other. */
  async waitUntilWritten(): Promise<void> {
    this.textFields.finish();
    // Without pending changes there might be no further state change, and the promise below would
    // stay open.
    if (!this.annotations.getState().hasPendingChanges) return;
    await new Promise<void>((resolve) => {
      const stop = this.annotations.onStateChange(({ hasPendingChanges }) => {
        if (hasPendingChanges) return;
        stop();
        resolve();
      });
    });
  }
  removeAll(): void {
    this.isQuiet = true;
    this.annotations.deleteAllAnnotations();
    this.isQuiet = false;
    // An id that comes back later counts as added again.
    this.reported.clear();
  }

  setOptions(id: string, options: AnnotationToolOptions): void {
    const annotation = this.annotations.getAnnotationById(id)?.object;
    if (annotation) this.annotations.updateAnnotation(annotation.pageIndex, id, toKitStyles(options));
  }
  deselect(): void {
    this.textFields.finish();
    this.annotations.deselectAnnotation();
  }
  requestStyle({ id }: PdfAnnotationObject): void {
    const selected = this.selected();
    // The request counts for the selected annotation alone, and hands on its stored form instead
    // of the kit's object.
    if (selected?.id === id) this.ngZone.run(() => this.styleRequest$.next(selected));
  }

  undo(): void {
    this.history.undo();
  }
  redo(): void {
    this.history.redo();
  }
  clearHistory(): void {
    this.history.purgeByMetadata(() => true);
    this.followHistory();
  }

  /** The kit tells what is done at once, and again when it is in the file; of what is imported only the latter. */
  private report(event: AnnotationEvent): void {
    if (event.type === 'loaded' || event.committed || this.isQuiet) return;
    const { id, pageIndex } = event.annotation;
    // After a deletion nothing is looked up, and the event's own copy is described below.
    const current = event.type === 'delete' ? undefined : this.annotations.getAnnotationById(id)?.object;
    const isText = current?.type === PdfAnnotationSubtype.FREETEXT;
    // Text begins as an empty frame; one that stays or becomes empty goes, once the kit is through with its own change
    const isEmpty = isText && !current.contents.trim();
    // The deletion this causes raises an event of its own. By then the id is no longer in
    // reported, so listeners hear of it once.
    if (isEmpty && event.type === 'update') queueMicrotask(() => this.annotations.deleteAnnotation(pageIndex, id));

    const wasThere = this.reported.has(id);
    const isThere = !!current && !isEmpty;
    if (isThere) this.reported.add(id);
    else this.reported.delete(id);
    // A new text frame is empty and ends here. Typing "Hi" makes it an add, more words a modify,
    // and clearing it a delete.
    if (!wasThere && !isThere) return;
    const annotation = this.storedAnnotations.describe(current ?? event.annotation);
    const action = !isThere ? 'delete' : wasThere ? 'modify' : 'add';
    if (annotation) this.ngZone.run(() => this.change$.next({ action, annotation }));
  }
  private followSelection(): void {
    const annotation = this.annotations.getSelectedAnnotations()[0]?.object;
    // The state changes for many other reasons; describing the annotation each time would write
    // its XML for nothing.
    if (annotation === this.selectedObject) return;
    this.selectedObject = annotation;
    this.selected.set(annotation && this.storedAnnotations.describe(annotation));
  }
  private followHistory(): void {
    this.canUndo.set(this.history.canUndo());
    this.canRedo.set(this.history.canRedo());
  }
}
