/*
 * Keeps a set of card ids for each source, so a card counts once within its source however often
 * it is handled. The counts are the sizes of these sets, which grow until reset() replaces them.
 */
import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { Flashcard } from '@/models/flashcard';
import { isStudyFlashcard } from '@/models/flashcard-type';

/**
 * These are also the keys of the result. A source not listed here is logged and counted as
 * 'unknown'.
 */
const Sources = [
  'manual',
  'unknown',
  'explain-ai',
  'onboarding',
  'studyset_flow_text_ai',
  'studyset_flow_topics_ai',
  'studyset_flow_document_ai',
] as const;

/** Counts the different cards that were learned in one session, by how they were made. Its page provides it. */
@Injectable()
export class FlashcardsAnalyticsAccumulatorService {
  private readonly loggerService = inject(LoggerService);
  private studied = createSets();

  trackFlashcardInteraction(flashcard: Flashcard, action: string): void {
    if (!isStudyFlashcard(flashcard) || action === 'hide_click') return;
    const source = flashcard.aiGeneratedSource ?? 'manual';
    const ids = this.studied.get(source);
    if (!ids) this.loggerService.warn(`Unknown generation source: ${source}`);
    (ids ?? this.studied.get('unknown'))?.add(flashcard.id);
  }

  /**
   * Sources without cards appear with 0. Three 'manual' cards and two from 'explain-ai' give a
   * total of 5.
   */
  getStudiedFlashcardsCountPerGenerationSource(): Readonly<Record<string, number>> {
    const counts = [...this.studied].map(([source, { size }]) => [source, size] as const);
    return { ...Object.fromEntries(counts), total: counts.reduce((sum, [, count]) => sum + count, 0) };
  }

  reset(): void {
    this.studied = createSets();
  }
}

function createSets(): ReadonlyMap<string, Set<number>> {
  return new Map(Sources.map((source) => [source, new Set<number>()]));
}
