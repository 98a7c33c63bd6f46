import { NgZone, signal } from '@angular/core';
import { PdfAnnotationObject } from '@embedpdf/models';
import { AnnotationCapability, AnnotationEvent } from '@embedpdf/plugin-annotation';
import { HistoryScope } from '@embedpdf/plugin-history';
import { Subject } from 'rxjs';
import { AnnotationTool, AnnotationToolOptions } from '../public/pdf/annotation-tool';
import { PdfAnnotation, PdfAnnotationChange, PdfAnnotations } from '../public/pdf/pdf-viewer';
import { toKitStyles, toKitToolName } from './annotation-tool-adapters';
import { StoredAnnotations } from './stored-annotations';

const ACTIONS = { create: 'add', update: 'modify', delete: 'delete' } as const;

export class ScreenAnnotations implements PdfAnnotations {
  private readonly annotations = this.capability.forDocument(this.documentId);
  private selectedObject?: PdfAnnotationObject;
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
    private readonly host: HTMLElement,
    private readonly ngZone: NgZone,
  ) {
    this.annotations.onAnnotationEvent((event) => this.report(event));
    this.annotations.onStateChange(() => this.followSelection());
    history.onHistoryChange(() => this.followHistory());
  }

  setTool(tool: AnnotationTool | undefined, options?: AnnotationToolOptions): void {
    const name = (tool && toKitToolName(tool)) ?? null;
    if (name && options) this.capability.setToolDefaults(name, toKitStyles(options));
    this.annotations.setActiveTool(name);
  }
  setStylusOnly(isStylusOnly: boolean): void {
    this.host.toggleAttribute('data-stylus-only', isStylusOnly);
  }

  getAll(): PdfAnnotation[] {
    return this.annotations.getAnnotations().flatMap(({ object }) => this.storedAnnotations.describe(object) ?? []);
  }
  import(annotations: readonly PdfAnnotationObject[]): void {
    this.annotations.importAnnotations(annotations.map((annotation) => ({ annotation })));
  }
  /** The kit writes changes into the file on its own, but one batch after the other. */
  async waitUntilWritten(): Promise<void> {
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
  }

  setOptions(id: string, options: AnnotationToolOptions): void {
    const annotation = this.annotations.getAnnotationById(id)?.object;
    if (annotation) this.annotations.updateAnnotation(annotation.pageIndex, id, toKitStyles(options));
  }
  deselect(): void {
    this.annotations.deselectAnnotation();
  }
  requestStyle({ id }: PdfAnnotationObject): void {
    const selected = this.selected();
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
    const current = this.annotations.getAnnotationById(event.annotation.id)?.object ?? event.annotation;
    const annotation = this.storedAnnotations.describe(current);
    if (annotation) this.ngZone.run(() => this.change$.next({ action: ACTIONS[event.type], annotation }));
  }
  private followSelection(): void {
    const annotation = this.annotations.getSelectedAnnotations()[0]?.object;
    if (annotation === this.selectedObject) return;
    this.selectedObject = annotation;
    this.selected.set(annotation && this.storedAnnotations.describe(annotation));
  }
  private followHistory(): void {
    this.canUndo.set(this.history.canUndo());
    this.canRedo.set(this.history.canRedo());
  }
}
