import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SlidesetAddresses } from '@/data/api/slidesets/slideset-addresses';
import { SlidesetsService } from '@/data/api/slidesets/slidesets.service';
import { SlidesetsStoreFacade } from '@/data/store/slidesets/slidesets-store.facade';
import { Slideset } from '@/models/slideset';

/** In milliseconds without a further part of the file. */
const MAX_SILENCE = 30_000;

export interface DocumentFileOptions {
  /** Gets the part that has come, from 0 to 1; nothing while the length is unknown. */
  readonly onProgress?: (part: number) => void;
  readonly signal?: AbortSignal;
}

/** Reads the files of documents from their storage, which must not see the user's login. */
@Injectable({ providedIn: 'root' })
export class DocumentFileService {
  private readonly slidesetAddresses = inject(SlidesetAddresses);
  private readonly slidesetsService = inject(SlidesetsService);
  private readonly slidesetsStoreFacade = inject(SlidesetsStoreFacade);

  async load(studysetId: number, slideset: Slideset, options: DocumentFileOptions = {}): Promise<Blob> {
    try {
      return await this.read(slideset, options);
    } catch (error) {
      if (options.signal?.aborted) throw error;
      // Addresses hold for a limited time, and the server gives a new one
      this.slidesetAddresses.forget(slideset.id);
      await firstValueFrom(this.slidesetsService.fetchSlideset(studysetId, slideset.id));
      return this.read(await firstValueFrom(this.slidesetsStoreFacade.slidesetById(slideset.id)), options);
    }
  }

  private async read(slideset: Slideset, { onProgress, signal }: DocumentFileOptions): Promise<Blob> {
    const address = this.slidesetAddresses.getSlidesetUrl(slideset);
    if (!address) throw new Error('The document has no file');
    const silence = new AbortController();
    let timer = setTimeout(() => silence.abort(), MAX_SILENCE);
    try {
      const response = await fetch(address, { signal: AbortSignal.any([silence.signal, ...(signal ? [signal] : [])]) });
      if (!response.ok || !response.body) throw new Error(`The storage answered ${response.status}`);
      const length = Number(response.headers.get('content-length'));
      const parts: Uint8Array<ArrayBuffer>[] = [];
      let loaded = 0;
      for (const reader = response.body.getReader(); ;) {
        const { value, done } = await reader.read();
        if (done) return new Blob(parts, { type: 'application/pdf' });
        clearTimeout(timer);
        timer = setTimeout(() => silence.abort(), MAX_SILENCE);
        parts.push(value);
        loaded += value.length;
        if (length) onProgress?.(Math.min(loaded / length, 1));
      }
    } finally {
      clearTimeout(timer);
    }
  }
}
