import { Injectable, forwardRef, inject } from '@angular/core';
import { createForOneTap } from '@/ui/overlays/overlay-controllers';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';

export interface FeedbackModalInputs {
  /** What the feedback is about, for the staff that read it. */
  readonly subject: string;
  /** For analytics: where the user was. */
  readonly eventSource: string;
  readonly additionalFeedbackProperties?: Readonly<Record<string, unknown>>;
  readonly shouldTriggerAppStoreRating?: boolean;
}

/** Opens the feedback page over the current one. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => FeedbackModalService) })
export abstract class FeedbackModalBaseService {
  /** Settles once the page shows. */
  abstract showFeedbackModal(inputs: FeedbackModalInputs): Promise<void>;
}

@Injectable({ providedIn: 'root' })
export class FeedbackModalService extends FeedbackModalBaseService {
  private readonly platformModalService = inject(PlatformModalService);

  async showFeedbackModal(inputs: FeedbackModalInputs): Promise<void> {
    // The page still has to load
    await createForOneTap(async () => {
      const { FeedbackPageComponent } = await import('./feedback-page/feedback-page.component');
      return this.platformModalService.create({
        component: FeedbackPageComponent,
        data: { isOpenedAsModal: true, shouldTriggerAppStoreRating: false, ...inputs },
        labelTranslationKey: 'PROFILE.GIVE_FEEDBACK',
        isFullscreenOnMobile: true,
      });
    });
  }
}
