/*
 * Shows a row of tool buttons followed by undo and redo, and reports each press without acting on
 * it. The chosen tool and whether undo or redo is possible come in as inputs, so the parent has to
 * answer selectedToolChange with a new selectedTool before another button looks pressed. The place
 * decides which tools are on offer. The same aria-pressed attribute tells screen readers the state
 * and carries the highlight in the styles, so one cannot be dropped without the other.
 */
import { Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { AnnotationTool } from '../public/pdf/annotation-tool';
import { AnnotationToolsInstance } from './annotation-tool-options-storage';

/**
 * Shown in this order. The template tracks buttons by tool, so a tool may stand here only once.
 * The label is a translation key and the button's only name, as the icon is hidden from screen
 * readers.
 */
const buttons = [
  { tool: AnnotationTool.FREEHAND, icon: 'app-icon-freehand', label: 'DOCUMENT_VIEWER.TOOLS.FREEHAND' },
  { tool: AnnotationTool.HIGHLIGHT, icon: 'app-icon-highlight', label: 'DOCUMENT_VIEWER.TOOLS.HIGHLIGHT' },
  { tool: AnnotationTool.FREETEXT, icon: 'app-icon-text', label: 'DOCUMENT_VIEWER.TOOLS.FREETEXT' },
  { tool: AnnotationTool.RECTANGLE, icon: 'app-icon-rectangle', label: 'DOCUMENT_VIEWER.TOOLS.RECTANGLE' },
  { tool: AnnotationTool.ERASER, icon: 'app-icon-eraser', label: 'DOCUMENT_VIEWER.TOOLS.ERASER' },
];

/**
 * Decides what a sketch leaves out.
 */
const needsText = (tool: AnnotationTool) => tool === AnnotationTool.HIGHLIGHT || tool === AnnotationTool.FREETEXT;

/** Which tool draws, and the way back. */
@Component({
  selector: 'app-annotation-tools-toolbar',
  imports: [IconButtonComponent, TranslatePipe],
  template: `
    @for (button of buttons(); track button.tool) {
      <button
        uiIconButton
        type="button"
        [attr.aria-label]="button.label | translate"
        [attr.aria-pressed]="button.tool === selectedTool()"
        (click)="selectedToolChange.emit(button.tool)"
      >
        <i [class]="button.icon" aria-hidden="true"></i>
      </button>
    }
    <span class="separator"></span>
    <button
      uiIconButton
      type="button"
      [attr.aria-label]="'DOCUMENT_VIEWER.TOOLS.UNDO' | translate"
      [disabled]="!canUndo()"
      (click)="undo.emit()"
    >
      <i class="app-icon-undo" aria-hidden="true"></i>
    </button>
    <button
      uiIconButton
      type="button"
      [attr.aria-label]="'DOCUMENT_VIEWER.TOOLS.REDO' | translate"
      [disabled]="!canRedo()"
      (click)="redo.emit()"
    >
      <i class="app-icon-redo" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      width: 100%;
      max-width: var(--annotation-tools-max-width, 42rem);
      margin-inline: auto;
      padding: var(--spacer-2xs) var(--spacer-sm);
    }
    [aria-pressed='true'] {
      background: var(--clr-background-active-subtlest);
      color: var(--clr-text-active);
    }
    .separator {
      width: 1px;
      height: 2.4rem;
      background: var(--clr-border-default);
    }
  `,
  host: { role: 'toolbar' },
})
export class AnnotationToolsToolbarComponent {
  /**
   * Left undefined, it equals no tool, and no button is pressed.
   */
  readonly selectedTool = input<AnnotationTool>();
  /**
   * Both start as false, so undo and redo stay disabled until the parent says otherwise.
   */
  readonly canUndo = input(false);
  readonly canRedo = input(false);
  readonly instance = input.required<AnnotationToolsInstance>();

  /** Also of the tool that is chosen already. */
  readonly selectedToolChange = output<AnnotationTool>();
  readonly undo = output();
  readonly redo = output();

  /**
   * Inside the function, buttons without this is the constant above. A sketch keeps three of the
   * five: freehand, rectangle and eraser; the filter makes a new array, so the shared one stays
   * whole.
   */
  protected readonly buttons = computed(() =>
    this.instance() === AnnotationToolsInstance.SKETCH ? buttons.filter(({ tool }) => !needsText(tool)) : buttons,
  );
}
