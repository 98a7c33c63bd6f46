import { Injectable, forwardRef } from '@angular/core';

export interface FeedbackModalInputs {
  /** What the feedback is about, for the staff that read it. */
  readonly subject: string;
  /** For analytics: where the user was. */
  readonly eventSource: string;
  readonly additionalFeedbackProperties?: Readonly<Record<string, unknown>>;
}

/** Opens the feedback page over the current one. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => FeedbackModalService) })
export abstract class FeedbackModalBaseService {
  abstract readonly showFeedbackModal: (inputs: FeedbackModalInputs) => Promise<void>;
}

@Injectable({ providedIn: 'root' })
export class FeedbackModalService extends FeedbackModalBaseService {
  readonly showFeedbackModal = (): Promise<void> => Promise.resolve();
}
