import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AuthStore } from '@/core/auth/auth.store';
import { ReplacedIds, ServerIdsService } from '@/core/bus/server-ids.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import type { FlashcardFormValue } from '../flashcard-form/flashcard-form';

/** Names what is being written: a new card of a studyset, or one of its cards. */
export interface DraftOwner {
  readonly studysetId: number;
  readonly flashcardId?: number;
}

export interface FlashcardDraft extends DraftOwner {
  readonly value: FlashcardFormValue;
  /** What the card said before. */
  readonly basis: string;
}

interface KeptDrafts {
  readonly userId: number;
  readonly drafts: readonly FlashcardDraft[];
}

/**
 * Cards that somebody has begun to write, at most one new card for each studyset. They outlive the app, which the phone
 * may close at any moment. Runs from the start on: what was made without a connection gets other ids then.
 */
@Injectable({ providedIn: 'root' })
export class FlashcardDraftsService {
  private readonly authStore = inject(AuthStore);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly serverIds = { studysets: new Map<number, number>(), flashcards: new Map<number, number>() };

  constructor() {
    inject(ServerIdsService)
      .replaced$.pipe(takeUntilDestroyed())
      .subscribe((ids) => this.replaceIds(ids));
  }

  find(owner: DraftOwner): FlashcardDraft | undefined {
    return this.read().find((draft) => isSame(draft, this.withServerIds(owner)));
  }
  keep(draft: FlashcardDraft): void {
    this.write([...this.readOthers(draft), this.withServerIds(draft)]);
  }
  forget(owner: DraftOwner): void {
    const others = this.readOthers(owner);
    if (others.length < this.read().length) this.write(others);
  }

  private replaceIds({ studysets, flashcards, tags }: ReplacedIds): void {
    for (const [old, id] of studysets) this.serverIds.studysets.set(old, id);
    for (const [old, id] of flashcards) this.serverIds.flashcards.set(old, id);
    const drafts = this.read();
    if (!drafts.length) return;
    this.write(
      drafts.map((draft) => {
        const tagIds = draft.value.tagIds.map((id) => tags.get(id) ?? id);
        return { ...this.withServerIds(draft), value: { ...draft.value, tagIds } };
      }),
    );
  }

  /** An open editor may hear of them a moment later. */
  private withServerIds<Owner extends DraftOwner>(owner: Owner): Owner {
    const { studysetId, flashcardId } = owner;
    const { studysets, flashcards } = this.serverIds;
    return {
      ...owner,
      studysetId: studysets.get(studysetId) ?? studysetId,
      flashcardId: flashcardId && (flashcards.get(flashcardId) ?? flashcardId),
    };
  }

  private readOthers(owner: DraftOwner): readonly FlashcardDraft[] {
    return this.read().filter((draft) => !isSame(draft, this.withServerIds(owner)));
  }
  private read(): readonly FlashcardDraft[] {
    const kept = this.browserStorageService.getItemLocalStorage<KeptDrafts>(AppStorageKey.FLASHCARD_DRAFTS);
    return kept && kept.userId === this.authStore.userId ? kept.drafts : [];
  }
  private write(drafts: readonly FlashcardDraft[]): void {
    const { userId } = this.authStore;
    // Who is logged out in the middle of a card finds it after the next login
    if (userId === undefined) return;
    const kept: KeptDrafts | undefined = drafts.length ? { userId, drafts } : undefined;
    this.browserStorageService.setItemLocalStorage(AppStorageKey.FLASHCARD_DRAFTS, kept);
  }
}

function isSame(one: DraftOwner, other: DraftOwner): boolean {
  return one.studysetId === other.studysetId && one.flashcardId === other.flashcardId;
}
