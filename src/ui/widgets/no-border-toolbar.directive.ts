import { Directive } from '@angular/core';

/** Takes the line below an `ion-toolbar` away. */
@Directive({ selector: '[appNoBorderToolbar]', host: { '[style.--border-width]': '0' } })
export class NoBorderToolbarDirective {}
