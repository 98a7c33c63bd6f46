import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-user-group-selection', template: '' })
export class UserGroupSelectionComponent {}
