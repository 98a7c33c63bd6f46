/*
 * Builds one editor with toolbar and HTML field for each value of RichtextEditorType. A form
 * control per type is the link between them: the editor is bound to it, its changes are mirrored
 * into a signal for the textarea, and edits in the textarea are set on the control again.
 */
import { Component, inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { RichtextEditorType } from '@/features/editor/public/editor.types';
import { RichtextEditorComponent } from '@/features/editor/public/richtext/richtext-editor.component';
import { RichtextEditor, RichtextEditorService } from '@/features/editor/public/richtext/richtext-editor.service';
import { RichtextToolbarComponent } from '@/features/editor/public/richtext/richtext-toolbar.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-richtext-editor-example',
  imports: [ExampleComponent, RichtextEditorComponent, RichtextToolbarComponent],
  template: `
    @for (editor of editors; track editor.type) {
      <app-example
        name="Editor of a {{ editor.type }}"
        usage='<app-richtext-editor [richtextOptions]="options" [richtextControl]="control" [type]="type" />'
      >
        <app-richtext-editor
          [attr.data-cy]="editor.type + '-editor'"
          [richtextControl]="editor.control"
          [richtextOptions]="editor.options"
          [type]="editor.type"
        />
        <app-richtext-toolbar
          [attr.data-cy]="editor.type + '-toolbar'"
          [editor]="editor.editor()"
          [type]="editor.type"
        />
        <label>
          As it is stored
          <textarea
            rows="4"
            [attr.data-cy]="editor.type + '-html'"
            [value]="editor.html()"
            (change)="editor.control.setValue($any($event.target).value)"
          ></textarea>
        </label>
      </app-example>
    }
  `,
  styles: `
    app-richtext-editor,
    app-richtext-toolbar,
    label,
    textarea {
      width: 100%;
    }
  `,
})
export class RichtextEditorExample {
  /**
   * Has to stand above editors, whose initializer already uses it; fields are initialized in the
   * order they are written.
   */
  private readonly richtextEditorService = inject(RichtextEditorService);

  protected readonly editors = Object.values(RichtextEditorType).map((type) => {
    const control = new FormControl('', { nonNullable: true });
    const html = signal('');
    // valueChanges does not emit the initial value, so html starts with the same empty string as
    // the control. A setValue from the textarea also passes through here; it comes on the change
    // event, when the edit is committed, not on each key.
    control.valueChanges.subscribe((value) => html.set(value));
    const editor = signal<RichtextEditor | undefined>(undefined);
    const options = this.richtextEditorService.getRichtextOptions({
      type,
      placeholderTranslationKey: 'FLASHCARD_CREATION.CREATE.QUESTION_PLACEHOLDER',
      // Until this callback runs, the signal holds undefined, and that is what the toolbar
      // receives as its editor.
      onInitialized: (instance) => editor.set(instance),
    });
    return { type, control, html, editor, options };
  });
}
