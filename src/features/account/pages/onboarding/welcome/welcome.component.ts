import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-welcome', template: '' })
export class WelcomeComponent {}
