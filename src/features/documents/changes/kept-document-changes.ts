import { Injectable } from '@angular/core';
import { RecordStore } from '@/core/storage/record-store';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { KeptDocumentChange } from './document-change';

/** Changes that outlive the app: an hour of drawing. */
@Injectable({ providedIn: 'root' })
export class KeptDocumentChanges extends RecordStore<KeptDocumentChange> {
  constructor() {
    super('document-changes', 'key', AppStorageKey.HAS_UNSAVED_DOCUMENT_CHANGES);
  }
}
