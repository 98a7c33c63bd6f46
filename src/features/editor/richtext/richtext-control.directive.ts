import { DestroyRef, Directive, ElementRef, NgZone, afterNextRender, inject, input } from '@angular/core';
import { ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { sanitizeHtmlForEditor } from '@/ui/rich-text/sanitize-html';
import { RichtextEditorType } from '../public/editor.types';
import { Jodit } from './jodit-kit';
import type { RichtextEditor, RichtextOptions } from '../public/richtext/richtext-editor.service';
import { OwnBlank } from './own-blank';
import { toStoredHtml, wrapBareText } from './richtext-html';

/** Makes an element the kit's editor, and binds it to the form control beside it. */
@Directive({
  selector: '[appRichtextControl]',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: RichtextControlDirective, multi: true }],
})
export class RichtextControlDirective implements ControlValueAccessor {
  /** Read once, when the editor is created. */
  readonly options = input.required<RichtextOptions>({ alias: 'appRichtextControl' });
  readonly type = input.required<RichtextEditorType>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);

  private editor?: RichtextEditor;
  /** As it was written, and as the editor gives it back unless somebody edits it. */
  private written = { stored: '', shown: '' };
  private lastValue = '';
  private isWriting = false;
  private onChange: (html: string) => void = () => undefined;
  private onTouched: () => void = () => undefined;

  constructor() {
    afterNextRender(() => this.zone.runOutsideAngular(() => this.createEditor()));
    inject(DestroyRef).onDestroy(() => {
      // It lies above the page, and would stay
      this.editor?.e.fire('hidePopup');
      this.editor?.destruct();
    });
  }

  writeValue(html: string | null): void {
    this.lastValue = html ?? '';
    this.zone.runOutsideAngular(() => this.show(this.lastValue));
  }
  registerOnChange(onChange: (html: string) => void): void {
    this.onChange = onChange;
  }
  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  private createEditor(): void {
    const editor = Jodit.make(this.host, this.options());
    this.editor = editor;
    rememberHtml(editor);
    this.show(this.lastValue);
    // Keyboards that propose words replace what they have written so far, and must find it where they left it
    let isComposing = false;
    const ownBlank = new OwnBlank();
    const settle = () => {
      this.keepBlock(editor);
      dropLineBreakAfterText();
      ownBlank.settle();
      editor.setEditorValue();
    };
    const reportWord = () => {
      ownBlank.settleOutside(getSelection()?.focusNode);
      this.report();
    };
    const endComposition = () => {
      isComposing = false;
      settle();
    };
    editor.e
      .on(editor.editor, 'beforeinput', (event: InputEvent) => ownBlank.remember(event))
      .on(editor.editor, 'compositionstart', () => (isComposing = true))
      .on(editor.editor, 'compositionend', endComposition)
      .on('beforeSetValueToEditor', (html?: string) => (isComposing && html === undefined ? false : undefined))
      .on('change', () => this.report())
      // The kit waits a moment with its own report, in which a tap on "Save" would miss the last letters
      .on('input', () => (isComposing ? reportWord() : settle()))
      .on('mousedown', () => this.zone.run(() => this.onTouched()));
  }

  /** Browsers take the last block away with its text, and the next letter would begin outside of any. */
  private keepBlock({ editor: root, o: options }: RichtextEditor): void {
    if (root.textContent || root.querySelector(':not(br)')) return;
    const block = document.createElement(options.enter);
    block.append(document.createElement('br'));
    root.replaceChildren(block);
    getSelection()?.collapse(block, 0);
  }

  private show(html: string): void {
    if (!this.editor) return;
    this.isWriting = true;
    this.editor.value = wrapBareText(sanitizeHtmlForEditor(html), this.type());
    this.isWriting = false;
    this.editor.history.clear();
    this.written = { stored: html, shown: this.editor.value };
  }

  private report(): void {
    if (this.isWriting) return;
    const { stored, shown } = this.written;
    const html = this.editor!.value;
    const value = html === shown ? stored : toStoredHtml(html);
    if (value === this.lastValue) return;
    this.lastValue = value;
    this.zone.run(() => this.onChange(value));
  }
}

/** The kit asks for the whole text several times for each key, which takes long in a long one. */
function rememberHtml(editor: RichtextEditor): void {
  const { editor: root } = editor;
  let html: string | undefined;
  const changes = new MutationObserver(() => (html = undefined));
  changes.observe(root, { attributes: true, characterData: true, childList: true, subtree: true });
  editor.getNativeEditorValue = () => {
    if (changes.takeRecords().length) html = undefined;
    return (html ??= root.innerHTML);
  };
}

/** The kit holds the caret in an empty line with an invisible letter, and leaves the line's break behind what is typed. */
function dropLineBreakAfterText(): void {
  const line = getSelection()?.anchorNode?.parentElement;
  const lastNode = line?.lastChild;
  const [held, ...others] = line?.textContent.split('\uFEFF') ?? [];
  const isHeldByKit = others.length > 0 && !!(held + others.join(''));
  if (isHeldByKit && lastNode instanceof HTMLBRElement && lastNode.previousSibling instanceof Text) lastNode.remove();
}
