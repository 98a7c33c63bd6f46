/*
 * Holds one SummarySaver per summary id and mirrors what the savers still have unsaved into local
 * storage, tagged with the user's id. A saver reports back through the callback it is given, and
 * the stored list is then rewritten from all savers. A regained connection, the browser's online
 * event and the pausing of the app make every saver try again. When the user changes, the savers
 * are ended and built anew from what is stored for the new one.
 */
import { EnvironmentInjector, Injectable, inject, runInInjectionContext } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, filter, fromEvent, map, merge, skip } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { PlatformService } from '@/core/platform/platform.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { SummarySaver, UnsavedSummary } from './summary-saver';

interface KeptSummary extends UnsavedSummary {
  readonly userId: number;
}

/** Keeps on the device what was written in notes until the server has it, also when the app is closed. */
@Injectable({ providedIn: 'root' })
export class UnsavedSummariesService {
  private readonly authStore = inject(AuthStore);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly injector = inject(EnvironmentInjector);
  private readonly savers = new Map<number, SummarySaver>();

  constructor() {
    const isConnected$ = inject(AppStoreFacade).connectionInfo$.pipe(map(({ isConnected }) => isConnected));
    // Repeats are dropped before the filter, so true, true, false, true triggers at the first and
    // the last value. With the filter first, the reconnection would look like a repeat.
    merge(
      isConnected$.pipe(distinctUntilChanged(), filter(Boolean)),
      // A browser counts as always connected, but says when it is so again
      fromEvent(window, 'online'),
      inject(PlatformService).paused$(),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.saveAll());
    const userId$ = this.authStore.authData$.pipe(map((data) => data?.id));
    // New data for the same id must not rebuild the savers. The first id is skipped because
    // restore() runs right below.
    userId$.pipe(distinctUntilChanged(), skip(1), takeUntilDestroyed()).subscribe(() => this.restore());
    this.restore();
  }

  /** One for each note, as long as the app runs. */
  getSaver(studysetId: number, summaryId: number): SummarySaver {
    return this.savers.get(summaryId) ?? this.createSaver({ studysetId, summaryId, versions: [] });
  }

  /** For a note that is deleted. */
  forget(summaryId: number): void {
    this.savers.get(summaryId)?.end();
    // Must come before keep(), which writes what the map still holds.
    this.savers.delete(summaryId);
    this.keep();
  }

  private saveAll(): void {
    for (const saver of this.savers.values()) void saver.save();
  }

  private restore(): void {
    for (const saver of this.savers.values()) saver.end();
    this.savers.clear();
    // Without a signed-in user the id is undefined and matches no entry, so no saver is made.
    for (const kept of this.readKept()) if (kept.userId === this.authStore.userId) this.createSaver(kept);
    this.saveAll();
  }

  private createSaver(unsaved: UnsavedSummary): SummarySaver {
    // getSaver() can run when no injection context is active, so the environment injector provides
    // one.
    const saver = runInInjectionContext(this.injector, () => new SummarySaver(unsaved, () => this.keep()));
    this.savers.set(unsaved.summaryId, saver);
    return saver;
  }

  private keep(): void {
    const { userId } = this.authStore;
    if (userId === undefined) return;
    const unsaved = [...this.savers.values()].map((saver) => saver.getUnsaved()).filter((kept) => !!kept);
    // Entries of other users are carried over: with user 7 signed in, those of user 8 stay, while
    // those of 7 are replaced by the present state of the savers.
    const others = this.readKept().filter((kept) => kept.userId !== userId);
    const kept = [...others, ...unsaved.map((summary): KeptSummary => ({ ...summary, userId }))];
    this.browserStorageService.setItemLocalStorage(AppStorageKey.UNSAVED_SUMMARIES, kept.length ? kept : undefined);
  }
  private readKept(): readonly KeptSummary[] {
    return this.browserStorageService.getItemLocalStorage<KeptSummary[]>(AppStorageKey.UNSAVED_SUMMARIES) ?? [];
  }
}
