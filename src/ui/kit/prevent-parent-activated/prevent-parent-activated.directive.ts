import { Directive } from '@angular/core';

/** Keeps a press on a control from lighting up the card around it. Clicks travel on. */
@Directive({
  selector: '[uiPreventParentActivated]',
  host: { '(touchstart)': '$event.stopPropagation()', '(mousedown)': '$event.stopPropagation()' },
})
export class PreventParentActivatedDirective {}
