import { Injectable, inject } from '@angular/core';
import { Observable, throwError } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { Studyset } from '@/models/studyset';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

/** What the AI has explained: plain text, not HTML. */
export interface Explanation {
  readonly title: string;
  readonly content: string;
}

/** Keeps explanations as notes. No page shows an explanation yet, so nobody gets here; who does is told that it failed. */
@Injectable({ providedIn: 'root' })
export class SmartExplainGenerationService {
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);

  /** Tells the user itself whether it worked. Calls the handler when it did, and when the user opens the note. */
  fetchStudysetAndGenerateNote(request: {
    readonly studysetId: number;
    readonly summary: Explanation;
    readonly dismissModalHandler?: (result: { readonly wasMovedSuccessfully: true }) => void;
  }): void {
    this.loggerService.error('No notes can be made yet', request.studysetId);
    void this.customDialogService.showAlertMessage('SMART_EXPLAIN.ERRORS.GENERATING_NOTES_FAILED');
  }

  /** Emits once the note is there. */
  generateNote(studyset: Studyset, explanation: Explanation): Observable<void> {
    return throwError(() => new Error(`No notes yet: "${explanation.title}" for ${studyset.id}`));
  }
}
