import { Injectable } from '@angular/core';
import { Slideset } from '@/models/slideset';

/** Addresses there hold for a limited time, and every answer of the server brings another one. */
const MEDIA_STORAGE = 'quillora-mediafiles';
/** In milliseconds. */
const MAX_AGE = 300 * 60_000;

/** From where the file of a document is read. The same address each time lets the browser keep the file. */
@Injectable({ providedIn: 'root' })
export class SlidesetAddresses {
  private readonly kept = new Map<number, { readonly fileUrl: string; readonly timestamp: number }>();
  /** Files that were uploaded from here, until the app ends. */
  private readonly localAddresses = new Map<number, string>();

  getSlidesetUrl({ id, source }: Slideset): string | undefined {
    const local = this.localAddresses.get(id);
    if (local || !source?.includes(MEDIA_STORAGE)) return local ?? source;
    const kept = this.kept.get(id);
    if (kept && Date.now() - kept.timestamp < MAX_AGE) return kept.fileUrl;
    this.kept.set(id, { fileUrl: source, timestamp: Date.now() });
    return source;
  }

  /** For one that has failed to load. */
  forget(id: number): void {
    this.kept.delete(id);
  }

  setLocalFile(id: number, file: Blob): void {
    this.localAddresses.set(id, URL.createObjectURL(file));
  }
}
