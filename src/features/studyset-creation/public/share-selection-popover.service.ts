import { Injectable, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { CreateEditMode } from '@/models/create-edit-mode';
import { SharedState } from '@/models/shared-state';
import { Studyset } from '@/models/studyset';
import { PopoverController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { CenteredPopoverOptions, presentForAnswer } from '@/ui/overlays/overlay-presentation';

/** What is shared, for analytics. */
export const SharedElementType = {
  FLASHCARD: 'flashcard',
  /** A document. */
  SLIDESET: 'slideset',
  SUMMARY: 'summary',
} as const;
export type SharedElementType = (typeof SharedElementType)[keyof typeof SharedElementType];

export interface ShareSelection {
  readonly sharedElementType: SharedElementType;
  /** The one that holds it. */
  readonly studyset?: Studyset;
  /** Ticked. Several things at once have none. */
  readonly sharedState?: SharedState;
  /** For analytics. */
  readonly createEditMode?: CreateEditMode;
}

/** Asks with whom something is shared: nobody, the study group or everybody. */
@Injectable({ providedIn: 'root' })
export class ShareSelectionPopoverService {
  private readonly popoverController = inject(PopoverController);
  private readonly translationService = inject(TranslationService);

  /** Answers with nothing when the choice stays as it was. Beware: `PRIVATE` is 0. */
  async show(selection: ShareSelection): Promise<SharedState | undefined> {
    return presentForAnswer(
      await createForOneTap(async () =>
        this.popoverController.create(await this.getShareSelectionPopoverOptions(selection)),
      ),
    );
  }

  private async getShareSelectionPopoverOptions(selection: ShareSelection) {
    const { ShareSelectionPopoverComponent } =
      await import('../share-selection-popover/share-selection-popover.component');
    return {
      ...CenteredPopoverOptions,
      component: ShareSelectionPopoverComponent,
      componentProps: { ...selection },
      htmlAttributes: { role: 'dialog', 'aria-label': this.translationService.get('GLOBAL.VISIBILITY') },
    };
  }
}
