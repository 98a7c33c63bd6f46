import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-tracking-transparency', template: '' })
export class TrackingTransparencyComponent {}
