/*
 * Puts a blank page into a PDF viewer, lets the user draw on it, and turns the result into XFDF
 * strokes and a PNG picture. start() runs after the first render and sets `viewer`, from which the
 * annotations and the selection are derived. An effect empties the page when the viewer, `show` or
 * `xfdfString` changes, so one viewer serves many drawings. Tool options are read from the storage
 * and, unless `save` is false, written back.
 */
import {
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { PlatformService } from '@/core/platform/platform.service';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { AnnotationToolOptionsComponent } from '../annotation-tools/annotation-tool-options.component';
import {
  AnnotationToolOptionsStorage,
  AnnotationToolsInstance,
} from '../annotation-tools/annotation-tool-options-storage';
import { AnnotationToolsToolbarComponent } from '../annotation-tools/annotation-tools-toolbar.component';
import { joinXfdf } from '../pdf/xfdf';
import { AnnotationTool, AnnotationToolOptions } from '../public/pdf/annotation-tool';
import { PdfKitService } from '../public/pdf/pdf-kit.service';
import { PdfAnnotation, PdfViewer } from '../public/pdf/pdf-viewer';
import { SketchResult } from '../public/sketch-modal.service';
import { PAGE, blankPage } from './blank-page';

/** Pixels of the picture for each point of the page. */
const SHARPNESS = 2;

/** A sheet of paper with its tools. */
@Component({
  selector: 'app-sketch',
  imports: [AnnotationToolOptionsComponent, AnnotationToolsToolbarComponent, ListStateComponent],
  templateUrl: './sketch.component.html',
  styleUrl: './sketch.component.css',
})
export class SketchComponent {
  readonly show = input(false);
  readonly xfdfString = input<string>();

  private readonly annotationToolOptionsStorage = inject(AnnotationToolOptionsStorage);
  private readonly loggerService = inject(LoggerService);
  private readonly pdfKitService = inject(PdfKitService);
  private readonly platformService = inject(PlatformService);
  private readonly canvas = viewChild.required<ElementRef<HTMLElement>>('canvas');

  protected readonly AnnotationTool = AnnotationTool;
  protected readonly instance = AnnotationToolsInstance.SKETCH;
  protected readonly hasFailed = signal(false);
  /** Undefined until it can be drawn. */
  readonly viewer = signal<PdfViewer | undefined>(undefined);
  protected readonly annotations = computed(() => this.viewer()?.annotations);

  protected readonly selectedTool = signal(AnnotationTool.FREEHAND);
  protected readonly selectedToolOptions = signal<AnnotationToolOptions | undefined>(undefined);
  protected readonly toolOptionsExpanded = signal(false);
  /**
   * The id and not the annotation itself: a new object for the same annotation gives an equal
   * string, so restyling does not end the styling.
   */
  private readonly selectedId = computed(() => this.annotations()?.selected()?.id);
  /** Whether the style of the selected annotation is changed. Ends with the selection. */
  private readonly isStyling = linkedSignal({ source: this.selectedId, computation: () => false });
  protected readonly styledAnnotation = computed(() => (this.isStyling() ? this.annotations()?.selected() : undefined));

  /**
   * Set by the change stream and cleared by begin(); the modal asks it before it closes.
   */
  readonly annotationsDidChange = signal(false);

  constructor() {
    // The canvas element can be queried only once the view is rendered.
    afterNextRender(() => void this.start());
    // Reads the signal when the component goes, since the viewer arrives later than this line. If
    // the element goes while the viewer is still loading, PdfKitService closes it instead.
    inject(DestroyRef).onDestroy(() => this.viewer()?.close());
    effect(() => {
      // These three reads are the only triggers. begin() runs untracked, because a signal read
      // inside it could otherwise start it again and wipe the drawing.
      const [viewer, isShown, xfdfString] = [this.viewer(), this.show(), this.xfdfString()];
      // Hiding empties the page, and showing fills it. The change of `show` is enough for that, so
      // two new sketches in a row, both without `xfdfString`, each begin blank.
      if (viewer) untracked(() => this.begin(viewer, isShown ? xfdfString : undefined));
    });
  }

  /** Never rejects. */
  async getBlobAndAnnotations(): Promise<SketchResult> {
    try {
      const viewer = this.viewer();
      // Caught below, and so handed to the caller as the error of the result.
      if (!viewer) throw new Error('There is nothing to draw on');
      // One list serves the strokes, the count and the crop, so the three agree even if something
      // changes while the picture is made.
      const annotations = viewer.annotations.getAll();
      const xfdfString = joinXfdf(annotations.map((annotation) => annotation.xfdfString));
      const blob = await this.takePicture(viewer, annotations);
      return { xfdfString, annotationCount: annotations.length, blob };
    } catch (error) {
      return { error };
    }
  }

  /**
   * start() passes false for `save`, as options that were just read need no storing.
   */
  protected selectTool(tool: AnnotationTool, save = true): void {
    this.selectedTool.set(tool);
    // The eraser has no style: the panel keeps the last one
    if (tool === AnnotationTool.ERASER) this.annotations()?.setTool(tool);
    else this.updateToolOptions(this.annotationToolOptionsStorage.getToolOptions(tool, this.instance), save);
  }
  protected updateToolOptions(options: AnnotationToolOptions, save = true): void {
    this.selectedToolOptions.set(options);
    // Applies to the tool selected at this moment, so selectTool() must set `selectedTool` before
    // it calls this method.
    this.annotations()?.setTool(this.selectedTool(), options);
    if (save) this.annotationToolOptionsStorage.saveToolOptions(this.selectedTool(), options, this.instance);
  }

  protected updateAnnotationStyles(options: AnnotationToolOptions): void {
    // Undefined once the selection has ended; then nothing is changed. The stored options of the
    // tool stay as they are in either case.
    const annotation = this.styledAnnotation();
    if (annotation) this.annotations()?.setOptions(annotation.id, options);
  }

  protected async start(): Promise<void> {
    this.hasFailed.set(false);
    try {
      const host = this.canvas().nativeElement;
      // The blank page has no password, so the request gives nothing.
      const viewer = await this.pdfKitService.show(host, blankPage, () => Promise.resolve(undefined));
      // The element has gone meanwhile, which is no failure and shows no error.
      if (!viewer) return;
      viewer.fitTo(this.platformService.isAndroid ? 'width' : 'page');
      viewer.annotations.change$.subscribe(() => this.annotationsDidChange.set(true));
      viewer.annotations.styleRequest$.subscribe(() => this.isStyling.set(true));
      // Must come before selectTool(), which reaches the annotations through this signal; the
      // other way round the tool would be set on nothing.
      this.viewer.set(viewer);
      this.selectTool(AnnotationTool.FREEHAND, false);
    } catch (error) {
      this.loggerService.error('There is nothing to draw on', error);
      this.hasFailed.set(true);
    }
  }

  /** Each drawing starts on a sheet of its own. */
  private begin(viewer: PdfViewer, xfdfString: string | undefined): void {
    viewer.annotations.removeAll();
    // After the removal, so that undo cannot bring back strokes of the former drawing.
    viewer.annotations.clearHistory();
    // Not waited for: an import counts as no change, so the flag below stays false even when it
    // ends later.
    if (xfdfString) void viewer.importAnnotations([xfdfString]);
    this.annotationsDidChange.set(false);
    this.toolOptionsExpanded.set(false);
  }

  /** As wide as the page, and as high as what is on it. */
  private async takePicture(viewer: PdfViewer, annotations: readonly PdfAnnotation[]): Promise<Blob> {
    // 595 by 842 points become 1190 by 1684 pixels, the same proportions as the page, so the
    // picture fills the box.
    const size = { width: PAGE.width * SHARPNESS, height: PAGE.height * SHARPNESS };
    const page = await viewer.renderPage(1, size);
    // Never above the page. With annotations from 100.2 to 300.4 points, top is 200.4, rounded to
    // 200, and bottom 600.8; the height becomes 601 - 200 = 401 pixels.
    const top = Math.round(Math.max(0, Math.min(...annotations.map((annotation) => annotation.top))) * SHARPNESS);
    const bottom = Math.max(...annotations.map((annotation) => annotation.bottom)) * SHARPNESS;
    // Cut off at the end of the page. Without annotations, Math.min() gives Infinity and
    // Math.max() -Infinity, so the height is -Infinity and the whole page is returned.
    const height = Math.round(Math.min(bottom, size.height)) - top;
    // Also true without annotations
    if (!(height > 0)) return page;
    // Cuts out the strip over the full width, which then lands at the top of a canvas of just that
    // size.
    const picture = await createImageBitmap(page, 0, top, size.width, height);
    const canvas = new OffscreenCanvas(size.width, height);
    canvas.getContext('2d')?.drawImage(picture, 0, 0);
    return canvas.convertToBlob({ type: 'image/png' });
  }
}
