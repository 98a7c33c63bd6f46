import { DestroyRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Subscription } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { htmlToText } from '@/core/util/html';
import { Flashcard } from '@/models/flashcard';
import { CreateFlashcardFormService } from '../flashcard-form/create-flashcard-form.service';
import { FlashcardForm } from '../flashcard-form/flashcard-form';
import { DraftOwner, FlashcardDraftsService } from '../public/flashcard-drafts.service';

/** Keeps the card in a form on the device until it is saved, or its page is left. */
export class DraftKeeper {
  private readonly draftsService = inject(FlashcardDraftsService);
  private readonly formService = inject(CreateFlashcardFormService);
  private readonly maintenance = toSignal(inject(AppStoreFacade).systemMaintenanceInfo$);
  private owner?: DraftOwner;
  private basis = '';
  /** The form without anything written into it. */
  private untouched = '';
  private changes?: Subscription;

  constructor(private readonly form: FlashcardForm) {
    inject(DestroyRef).onDestroy(() => {
      this.changes?.unsubscribe();
      // A maintenance closes the page without being asked
      if (this.owner && !this.maintenance()?.isMaintenanceOngoing) this.draftsService.forget(this.owner);
    });
  }

  /** Puts back what the app has been closed with, unless the card says something else by now. */
  start(studysetId: number, flashcard?: Flashcard): void {
    this.owner = { studysetId, flashcardId: flashcard?.id };
    this.basis = flashcard ? toText(flashcard) : '';
    this.untouched = this.readForm();
    const draft = this.draftsService.find(this.owner);
    if (draft?.basis === this.basis) this.formService.restore(this.form, draft.value);
    this.changes = this.form.valueChanges.subscribe(() => this.keep());
  }

  /** After a card has been saved, for the next one. */
  startAnew(): void {
    this.untouched = this.readForm();
    this.keep();
  }

  private keep(): void {
    const { owner, basis } = this;
    if (!owner) return;
    if (this.readForm() === this.untouched) this.draftsService.forget(owner);
    else this.draftsService.keep({ ...owner, basis, value: this.form.getRawValue() });
  }

  private readForm(): string {
    // How it is shared is nothing that was written
    return JSON.stringify({ ...this.form.getRawValue(), sharingMode: undefined });
  }
}

function toText({ questionFlashcardEntry, answerFlashcardEntries, hints, solution }: Flashcard): string {
  const entries = [questionFlashcardEntry, ...answerFlashcardEntries];
  // The server leaves out what a card has not got
  const texts = [...entries.map(({ text }) => text), ...(hints ?? []), solution ?? ''];
  return texts.map(htmlToText).join('\n');
}
