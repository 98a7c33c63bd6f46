/*
 * Keeps the state of drawing on the open document in signals and passes it on to the viewer's
 * annotations object. While there is no viewer those calls are skipped, yet the signals, the
 * stored options and the analytics still go ahead. A tool and its stored options take one path,
 * applyTool, which runs on entering edit mode and on a switch of tool. The style of an existing
 * annotation takes another: a request from the viewer turns styling on, and a change of selection
 * turns it off.
 */
import { Injectable, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { EMPTY, switchMap } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import {
  DeferredTutorialAction,
  DeferredTutorialBaseService,
} from '@/features/guidance/public/deferred-tutorial.service';
import { AnalyticsService } from '@/session/analytics.service';
import {
  AnnotationToolOptionsStorage,
  AnnotationToolsInstance,
} from '../annotation-tools/annotation-tool-options-storage';
import { AnnotationTool, AnnotationToolOptions } from '../public/pdf/annotation-tool';
import { DocumentViewerStore } from './document-viewer.store';

/** Drawing and writing on a document, and the style of what is there. */
@Injectable()
export class EditModeStore {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly annotationToolOptionsStorage = inject(AnnotationToolOptionsStorage);
  private readonly appStoreFacade = inject(AppStoreFacade);
  private readonly deferredTutorialService = inject(DeferredTutorialBaseService);
  private readonly documentViewerStore = inject(DocumentViewerStore);

  readonly instance = AnnotationToolsInstance.DOCUMENT_VIEWER;
  readonly annotations = computed(() => this.documentViewerStore.viewer()?.annotations);
  readonly isEditMode = signal(false);
  readonly selectedTool = signal(AnnotationTool.FREEHAND);
  readonly selectedToolOptions = signal<AnnotationToolOptions | undefined>(undefined);
  readonly toolOptionsExpanded = signal(false);
  /** Fingers move the pages, and only the pencil draws. */
  readonly useApplePencil = signal(false);

  private readonly selected = computed(() => this.annotations()?.selected());
  /**
   * Taken apart from the annotation itself so that a new object with the same id, as after a
   * change of style, counts as the same selection and leaves isStyling alone.
   */
  private readonly selectedId = computed(() => this.selected()?.id);
  /** Ends with the selection. */
  private readonly isStyling = linkedSignal({ source: this.selectedId, computation: () => false });
  /**
   * Needs both a selection and a style request, so merely selecting an annotation gives undefined
   * here.
   */
  readonly styledAnnotation = computed(() => (this.isStyling() ? this.selected() : undefined));

  constructor() {
    // When the document gets another viewer, switchMap drops the request stream of the former one;
    // without a viewer there is nothing to listen to.
    toObservable(this.annotations)
      .pipe(
        switchMap((annotations) => annotations?.styleRequest$ ?? EMPTY),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        // A write to the linked signal holds until selectedId changes, which computes it as false
        // again.
        this.isStyling.set(true);
        this.track('slides_annotation_edit_click');
      });
    // A stroke that begins at the edge of the screen would go back a page
    effect((onCleanup) => {
      // Angular runs the cleanup before the effect runs again and also when the store is
      // destroyed, so the swipe gesture comes back even if the page is left in the middle of
      // drawing.
      if (!this.isEditMode()) return;
      untracked(() => this.appStoreFacade.setSwipeGestureEnabled(false));
      onCleanup(() => this.appStoreFacade.setSwipeGestureEnabled(true));
    });
  }

  /**
   * Leaving edit mode clears the tool in the viewer but keeps selectedTool, so the next entry
   * starts with the tool used last and its stored options.
   */
  toggleEditMode(): void {
    const isEditMode = !this.isEditMode();
    this.isEditMode.set(isEditMode);
    if (isEditMode) {
      this.applyTool(this.selectedTool());
    } else {
      this.toolOptionsExpanded.set(false);
      this.annotations()?.setTool(undefined);
    }
    this.track(isEditMode ? 'slides_edit_mode_enter' : 'slides_edit_mode_leave');
    this.deferredTutorialService.onActionExecuted(DeferredTutorialAction.EDIT_DOCUMENT);
    this.deferredTutorialService.removeAllTooltips();
  }

  /** The active tool again ends the drawing. */
  selectTool(tool: AnnotationTool): void {
    // Must come before applyTool, which makes the two equal. With FREEHAND selected in edit mode,
    // choosing FREEHAND again closes the options and takes the tool from the viewer.
    if (tool === this.selectedTool()) return this.toggleEditMode();
    this.applyTool(tool);
    this.analyticsService.trackEvent({ action: 'slides_switch_tool', properties: { tool } });
  }
  updateToolOptions(options: AnnotationToolOptions): void {
    this.selectedToolOptions.set(options);
    this.annotations()?.setTool(this.selectedTool(), options);
    // Saved under tool and instance, the same pair that applyTool looks up, so the options return
    // when this tool is chosen again.
    this.annotationToolOptionsStorage.saveToolOptions(this.selectedTool(), options, this.instance);
    this.track('slides_tool_options_edit');
  }
  setToolOptionsExpanded(isExpanded: boolean): void {
    this.toolOptionsExpanded.set(isExpanded);
    this.track(isExpanded ? 'slides_tool_options_open' : 'slides_tool_options_close');
  }
  setUseApplePencil(isUsed: boolean): void {
    this.useApplePencil.set(isUsed);
    this.annotations()?.setStylusOnly(isUsed);
  }

  updateAnnotationStyles(options: AnnotationToolOptions): void {
    const annotation = this.styledAnnotation();
    if (!annotation) return;
    this.annotations()?.setOptions(annotation.id, options);
    this.track('slides_edit_annotation_style');
  }
  closeAnnotationStyles(): void {
    // No flag is reset here: the selected id changes, isStyling falls back to false and
    // styledAnnotation becomes undefined.
    this.annotations()?.deselect();
  }

  undo(): void {
    this.annotations()?.undo();
    this.track('slides_history_undo');
  }
  redo(): void {
    this.annotations()?.redo();
    this.track('slides_history_redo');
  }

  private applyTool(tool: AnnotationTool): void {
    const options = this.annotationToolOptionsStorage.getToolOptions(tool, this.instance);
    this.selectedTool.set(tool);
    this.selectedToolOptions.set(options);
    this.annotations()?.setTool(tool, options);
  }
  private track(action: string): void {
    this.analyticsService.trackEvent({ action });
  }
}
