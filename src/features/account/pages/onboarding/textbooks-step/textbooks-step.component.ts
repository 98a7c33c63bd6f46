import { Component } from '@angular/core';

/** Still to be built. */
@Component({ selector: 'app-textbooks-step', template: '' })
export class TextbooksStepComponent {}
