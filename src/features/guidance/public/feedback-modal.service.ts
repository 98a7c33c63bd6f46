import { Injectable } from '@angular/core';

/** Opens the feedback page over the current one. */
export abstract class FeedbackModalBaseService {}

@Injectable({ providedIn: 'root' })
export class FeedbackModalService extends FeedbackModalBaseService {}
