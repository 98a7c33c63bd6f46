import { Injectable } from '@angular/core';

/** Tooltips that wait until the user has done something. */
export abstract class DeferredTutorialBaseService {}

@Injectable({ providedIn: 'root' })
export class DeferredTutorialService extends DeferredTutorialBaseService {}
