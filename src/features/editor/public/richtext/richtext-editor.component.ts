import { Component, ElementRef, ViewEncapsulation, inject, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { RichtextEditorType } from '../editor.types';
import { RichtextControlDirective } from '../../richtext/richtext-control.directive';
import type { RichtextOptions } from './richtext-editor.service';

/** An editor for formatted text. Disabling its control does not keep anybody from typing. */
@Component({
  selector: 'app-richtext-editor',
  imports: [ReactiveFormsModule, RichtextControlDirective],
  template: `
    <div
      class="editor {{ type() }}-editor"
      [appRichtextControl]="richtextOptions()"
      [formControl]="richtextControl()"
      [type]="type()"
    ></div>
  `,
  styleUrl: './richtext-editor.component.css',
  encapsulation: ViewEncapsulation.None,
})
export class RichtextEditorComponent {
  /** From `getRichtextOptions`; read once. */
  readonly richtextOptions = input.required<RichtextOptions>();
  readonly richtextControl = input.required<FormControl<string>>();
  readonly type = input.required<RichtextEditorType>();

  constructor() {
    // An open dialog takes the focus back before the kit hears of it. The kit would then restore its selection, and with
    // it the focus, and so on without end
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener(
      'focus',
      (event) => {
        if (document.activeElement !== event.target) event.stopPropagation();
      },
      { capture: true },
    );
  }
}
