import { Injectable } from '@angular/core';
import { Observable, throwError } from 'rxjs';
import { Studyset } from '@/models/studyset';

/** What the AI has explained: plain text, not HTML. */
export interface Explanation {
  readonly title: string;
  readonly content: string;
}

/** Keeps explanations as notes. No page shows an explanation yet, so nobody gets here; who does is told that it failed. */
@Injectable({ providedIn: 'root' })
export class SmartExplainGenerationService {
  /** Emits once the note is there. */
  generateNote(studyset: Studyset, explanation: Explanation): Observable<void> {
    return throwError(() => new Error(`No notes yet: "${explanation.title}" for ${studyset.id}`));
  }
}
