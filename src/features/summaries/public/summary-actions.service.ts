import { Injectable, inject } from '@angular/core';
import { Observable, map, switchMap } from 'rxjs';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { Studyset } from '@/models/studyset';
import { Summary } from '@/models/summary';

interface SummaryContent {
  readonly studyset: Studyset;
  readonly title: string;
  /** HTML that fits into one paragraph. */
  readonly content: string;
  readonly aiGeneratedSource: AiGeneratedSource;
}

/** What the user can do with notes in more than one place. */
@Injectable({ providedIn: 'root' })
export class SummaryActionsService {
  private readonly summaryService = inject(SummaryService);

  createSummaryWithContent({ studyset, title, content, aiGeneratedSource }: SummaryContent): Observable<Summary> {
    return this.summaryService
      .createSummary(studyset, title, null, aiGeneratedSource)
      .pipe(switchMap((summary) => this.fill(summary, studyset.id, content).pipe(map(() => summary))));
  }

  private fill({ id: summaryId, summaryElements, summaryElementsOrder }: Summary, studysetId: number, content: string) {
    // One that an earlier try has made comes without its elements
    const id = summaryElements[0]?.id ?? summaryElementsOrder[0];
    if (id === undefined) throw new Error(`The new note ${summaryId} has no room for a text`);
    const summaryElement = { id, text: `<p>${content}</p>` };
    return this.summaryService.bulkUpdateSummaryElements({
      studysetId,
      summaryId,
      summaryElementDiffs: [{ summaryElement, hasChanged: true }],
    });
  }
}
