/*
 * Decides whether an introduction is still due, and shows it. The ids already seen are kept as a
 * list in local storage, which shouldShowInstructionScreenModal reads and showModal extends when
 * its observable ends. Showing does not check the list, so callers have to ask first.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, defer, finalize, switchMap, throwError } from 'rxjs';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { SHOULD_RENAME_LEARN_MODES } from '@/session/learn-modes-renaming';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import type { Slide } from '@/ui/widgets/slide-carousel/slide-carousel.component';

/**
 * A new id also needs an entry in getScreens, or showModal ends in an error.
 */
export const InstructionScreenId = { SPACED_REPETITION: 'SPACED_REPETITION' } as const;
export type InstructionScreenId = (typeof InstructionScreenId)[keyof typeof InstructionScreenId];

/**
 * Its fields go into the modal as they are, so they have to match the inputs of
 * InstructionScreenModalComponent. Left out, the optional ones are missing from the data.
 */
export interface InstructionScreen {
  readonly headingTranslationKey: string;
  readonly slides: readonly Slide[];
  /** Offers to leave on the last slide, too. */
  readonly showConfirmButton?: boolean;
  readonly confirmTranslationKey?: string;
  readonly dismissTranslationKey?: string;
}

/** Full-screen introductions, each shown the first time that somebody meets what it is about on this device. */
@Injectable({ providedIn: 'root' })
export class InstructionScreenModalService {
  private readonly platformModalService = inject(PlatformModalService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly shouldRenameLearnModes = inject(SHOULD_RENAME_LEARN_MODES);

  shouldShowInstructionScreenModal(id: InstructionScreenId): boolean {
    return !this.getSeenIds().includes(id);
  }

  /** Emits true when the learner has gone through or skipped it, false when they went back. */
  showModal(id: InstructionScreenId): Observable<boolean | undefined> {
    // The record is typed by string, so the compiler does not notice an id without a screen.
    const screen = this.getScreens()[id];
    // Reaches the subscriber as an error instead of being thrown at the call. The id is not stored
    // as seen in this case.
    if (!screen) return throwError(() => new Error(`No dialog config found for ${id}`));
    // With defer, the component is loaded and the modal scheduled on subscription, not when
    // showModal is called. As finalize runs on completion, on error and on unsubscribing, the
    // introduction counts as seen even when the learner went back.
    return defer(() => import('./instruction-screen-modal.component')).pipe(
      switchMap(({ InstructionScreenModalComponent }) =>
        this.platformModalService.schedule<boolean>({
          component: InstructionScreenModalComponent,
          data: { ...screen },
          labelTranslationKey: screen.headingTranslationKey,
          isFullscreenOnMobile: true,
        }),
      ),
      finalize(() => this.addToSeenInstructionScreenIds(id)),
    );
  }

  /**
   * Writes a new list with the id at the end. An id that is already there is added again, which
   * makes no difference to the check with includes.
   */
  addToSeenInstructionScreenIds(id: InstructionScreenId): void {
    this.browserStorageService.setItemLocalStorage(SharedStorageKey.SEEN_INSTRUCTION_SCREEN, [
      ...this.getSeenIds(),
      id,
    ]);
  }

  /**
   * Nothing stored yet gives an empty list, so every introduction is still due.
   */
  private getSeenIds(): readonly string[] {
    return this.browserStorageService.getItemLocalStorage(SharedStorageKey.SEEN_INSTRUCTION_SCREEN) ?? [];
  }

  /**
   * Built anew on each call, so the texts follow the current value of shouldRenameLearnModes.
   */
  private getScreens(): Readonly<Record<string, InstructionScreen>> {
    // Only the heading and the subtitle of the second slide have a variant: the heading key
    // becomes INSTRUCTION_SCREEN.AB_HEADING or stays INSTRUCTION_SCREEN.HEADING.
    const prefix = this.shouldRenameLearnModes() ? 'AB_' : '';
    return {
      [InstructionScreenId.SPACED_REPETITION]: {
        headingTranslationKey: `INSTRUCTION_SCREEN.${prefix}HEADING`,
        slides: [
          {
            subtitleTranslationKey: 'INSTRUCTION_SCREEN.SPACED_REPETITION.SUBTITLE',
            textTranslationKey: 'INSTRUCTION_SCREEN.SPACED_REPETITION.TEXT',
            imageSrc: 'assets/new-illustrations/spacedRep_page1.svg',
          },
          {
            subtitleTranslationKey: `INSTRUCTION_SCREEN.SPACED_REPETITION_2.${prefix}SUBTITLE`,
            textTranslationKey: 'INSTRUCTION_SCREEN.SPACED_REPETITION_2.TEXT',
            imageSrc: 'assets/new-illustrations/spacedRep_page2.svg',
          },
        ],
        showConfirmButton: true,
        confirmTranslationKey: 'INSTRUCTION_SCREEN.SPACED_REPETITION.CONFIRM',
        dismissTranslationKey: 'INSTRUCTION_SCREEN.SPACED_REPETITION.DISMISS',
      },
    };
  }
}
