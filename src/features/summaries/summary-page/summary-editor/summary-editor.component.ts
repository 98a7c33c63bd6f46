/*
 * Connects a rich text editor with the SummarySaver that it gets as an input. While the component
 * is not active, its text follows the saver's summary; once active, it attaches itself to the
 * saver, and what the user changes is reported through onEdit(). Text put in by show() must not be
 * reported, so that path either sets the control silently or raises isShowing. The editor signal
 * stays undefined until the editor has been initialized, and the methods that need it allow for
 * that. The toolbar lives in an overlay of its own, whose attachment depends on both focus and
 * isActive.
 */
import {
  Component,
  DestroyRef,
  ElementRef,
  TemplateRef,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { RichtextEditorType } from '@/features/editor/public/editor.types';
import { RichtextEditorComponent } from '@/features/editor/public/richtext/richtext-editor.component';
import { RichtextEditor, RichtextEditorService } from '@/features/editor/public/richtext/richtext-editor.service';
import { RichtextToolbarComponent } from '@/features/editor/public/richtext/richtext-toolbar.component';
import { ToolbarOverlay } from '@/features/editor/public/richtext/toolbar-overlay';
import { normalizeElementText } from '@/models/summary';
import { AnalyticsService } from '@/session/analytics.service';
import { joinElements } from '../summary-elements';
import { SummarySaver, SummaryTextEditor } from '../summary-saver';
import { TextPlace, goToTextPlace } from '../text-place';
import { replaceBlocks } from './editor-blocks';
import { SummaryPictures } from './summary-pictures';

/** The text of a note to be written in, with its toolbar. */
@Component({
  selector: 'app-summary-editor',
  imports: [RichtextEditorComponent, RichtextToolbarComponent],
  template: `
    <app-richtext-editor [richtextControl]="control" [richtextOptions]="options" [type]="RichtextEditorType.SUMMARY" />
    <ng-template #toolbar>
      <app-richtext-toolbar
        [editor]="editor()"
        [type]="RichtextEditorType.SUMMARY"
        (insertImage)="pictures.insertImage()"
        (insertSketch)="pictures.sketch()"
      />
    </ng-template>
  `,
  styleUrl: './summary-editor.component.css',
  host: {
    'aria-multiline': 'true',
    'data-cy': 'summary-editor',
    role: 'textbox',
    '[attr.aria-label]': 'name()',
    '(click)': 'writeOn($event)',
    '(focusin)': 'showToolbar(true)',
    '(focusout)': 'showToolbar(false)',
  },
})
export class SummaryEditorComponent implements SummaryTextEditor {
  readonly saver = input.required<SummarySaver>();
  /** Whether it is written in, on the page on top. */
  readonly isActive = input.required<boolean>();

  readonly place = input<TextPlace>();

  protected readonly name = computed(() => this.saver().summary()?.name);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly analyticsService = inject(AnalyticsService);
  private readonly richtextEditorService = inject(RichtextEditorService);
  private readonly toolbarOverlay = new ToolbarOverlay();
  private readonly toolbar = viewChild.required<TemplateRef<unknown>>('toolbar');

  protected readonly RichtextEditorType = RichtextEditorType;
  protected readonly control = new FormControl('', { nonNullable: true });
  protected readonly editor = signal<RichtextEditor | undefined>(undefined);
  /**
   * Takes the signals and not their values: at this point there is no editor yet, and a required
   * input cannot be read during construction. The class calls inject(), which a field initializer
   * allows.
   */
  protected readonly pictures = new SummaryPictures(this.editor, this.saver);
  protected readonly options = this.richtextEditorService.getRichtextOptions({
    type: RichtextEditorType.SUMMARY,
    placeholderTranslationKey: 'SUMMARY.PLACEHOLDER',
    // Until this has run, show() only fills the control, while focus() and writeOn() return
    // without doing anything.
    onInitialized: (editor) => this.editor.set(editor),
    hasImage: (id) => this.pictures.isOwn(id),
  });
  /** A text that comes from elsewhere is no edit. */
  private isShowing = false;
  readonly canUndo = signal(false);
  readonly canRedo = signal(false);

  constructor() {
    // Stops following the saver as soon as writing begins, so a summary that changes meanwhile
    // does not replace the text under the caret. When isActive turns false, the effect runs again
    // and shows the summary as it is then.
    effect(() => {
      const summary = this.saver().summary();
      // Ready before somebody wants to write
      if (summary && !this.isActive()) this.show(joinElements(summary));
    });
    effect((onCleanup) => {
      if (!this.isActive()) return;
      // Tracked, the signals read in here could run the effect again, and its cleanup would take
      // the toolbar away while somebody is writing.
      untracked(() => this.saver().attach(this));
      onCleanup(() => this.toolbarOverlay.detach());
    });
    effect(() => {
      // Also one that is there only after the tap on "Edit"
      if (this.editor() && this.isActive()) setTimeout(() => this.focus());
    });
    // Hears the edits made in the editor. Without the test for isShowing, blocks replaced by
    // show() would come back to the saver as edits of the user.
    this.control.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => {
      if (!this.isShowing) this.saver().onEdit();
    });
    this.richtextEditorService.buttonsRefresh$.pipe(takeUntilDestroyed()).subscribe(() => this.refreshHistory());
    inject(DestroyRef).onDestroy(() => this.saver().detach(this));
  }

  read(): string {
    return this.control.value;
  }
  show(html: string): void {
    const { value } = this.control;
    // Texts that are equal once normalized leave the editor untouched, and with it the caret and
    // the history.
    if (normalizeElementText(html) === normalizeElementText(value)) return;
    const editor = this.editor();
    // With no editor or no text so far there is nothing to keep, so the whole value is set,
    // without an event. Otherwise the blocks are replaced within the editor. The flag is lowered
    // right after that call and therefore covers just the events sent during it.
    if (!editor || !value) return this.control.setValue(html, { emitEvent: false });
    this.isShowing = true;
    replaceBlocks(editor, html);
    this.isShowing = false;
  }

  /** The caret waits where somebody was reading, unless it has been in the text before. */
  focus(): void {
    const editor = this.editor();
    // The call comes from a timeout, and the editor can be gone by the time it fires.
    if (!editor || editor.isInDestruct) return;
    const block = goToTextPlace(this.host, this.place());
    if (block && !editor.s.isInsideArea) getSelection()?.collapse(block, 0);
    editor.s.focus({ preventScroll: true });
  }
  undo(): void {
    this.step('undo', 'summary_editor_history_undo');
  }
  redo(): void {
    this.step('redo', 'summary_editor_history_redo');
  }

  /** It lies above sheets and dialogs, and so only while the text has the focus. */
  protected showToolbar(hasFocus: boolean): void {
    if (hasFocus && this.isActive()) this.toolbarOverlay.attach(this.toolbar());
    else this.toolbarOverlay.detach();
  }

  /** A tap beside the text. */
  protected writeOn({ target, currentTarget }: Event): void {
    const editor = this.editor();
    // The two are the same just when the tap hit the host itself. Taps on the text bubble up with
    // another target and keep the caret that the browser has set.
    if (target !== currentTarget || !editor) return;
    // Read before the focus is set, as focusing can move the selection.
    const { focusNode } = getSelection() ?? {};
    const root = editor.editor;
    // The top-level block that holds the caret, or the last block when the selection is elsewhere.
    // The caret then goes to the end of that block, or into the root when the text has no blocks.
    const block = [...root.children].find((child) => child.contains(focusNode ?? null)) ?? root.lastElementChild;
    editor.s.focus();
    getSelection()?.selectAllChildren(block ?? root);
    getSelection()?.collapseToEnd();
  }

  private step(command: string, action: string): void {
    this.editor()?.execCommand(command);
    this.analyticsService.trackEvent({ action });
    this.refreshHistory();
  }
  private refreshHistory(): void {
    const history = this.editor()?.history;
    this.canUndo.set(!!history?.canUndo());
    this.canRedo.set(!!history?.canRedo());
  }
}
