import { Injectable, forwardRef } from '@angular/core';

/** Opens the feedback page over the current one. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => FeedbackModalService) })
export abstract class FeedbackModalBaseService {}

@Injectable({ providedIn: 'root' })
export class FeedbackModalService extends FeedbackModalBaseService {}
