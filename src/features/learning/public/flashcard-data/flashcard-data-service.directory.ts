import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import type { FlashcardDataService } from './flashcard-data.service';

/**
 * Where the screens and dialogs of a studyset find the data service that its page has made. The same studyset may be
 * open twice, when a notification or a link leads to it again: the newest page answers.
 */
@Injectable({ providedIn: 'root' })
export class FlashcardDataServiceDirectory {
  private readonly loggerService = inject(LoggerService);
  private readonly dataServices = new Map<number, readonly FlashcardDataService[]>();

  registerDataService(studysetId: number, dataService: FlashcardDataService): void {
    this.dataServices.set(studysetId, [...this.getOthers(studysetId, dataService), dataService]);
  }

  /** None when no page of the studyset is open. */
  getDataServiceForStudysetId(studysetId: number): FlashcardDataService | undefined {
    const dataService = this.dataServices.get(studysetId)?.at(-1);
    if (!dataService) this.loggerService.error(`No registered Flashcard Data Service for studysetId ${studysetId}`);
    return dataService;
  }

  /** Whether no other page shows the studyset, so that its cards can go. */
  onServiceDestroyed(studysetId: number, dataService: FlashcardDataService): boolean {
    const others = this.getOthers(studysetId, dataService);
    if (others.length) this.dataServices.set(studysetId, others);
    else this.dataServices.delete(studysetId);
    return !others.length;
  }

  private getOthers(studysetId: number, dataService: FlashcardDataService): readonly FlashcardDataService[] {
    return (this.dataServices.get(studysetId) ?? []).filter((other) => other !== dataService);
  }
}
