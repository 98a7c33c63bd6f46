import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-usergroup-other-selection', template: '' })
export class UsergroupOtherSelectionComponent {}
