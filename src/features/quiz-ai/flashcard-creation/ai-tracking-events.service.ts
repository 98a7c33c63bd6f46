/*
 * Sends analytics events about creating flashcards with AI, from the submission of topics or a
 * text to the finished cards. Events that concern a studyset pass through one private method,
 * which looks up the main topic and adds its name before sending. The warning about a long text
 * has no studyset and is sent directly.
 */
import { Injectable, inject } from '@angular/core';
import { take } from 'rxjs';
import { EventProperties } from '@/core/analytics/analytics-event';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { getMaintopicEventName } from '@/models/maintopic';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';

/**
 * The names are compared to tell proposed topics from the user's own, while the counts in
 * properties go into the event unchanged.
 */
export interface TopicsSubmission {
  readonly studyset: Studyset;
  /** Names of all that the AI has proposed. */
  readonly createdTopics: readonly string[];
  readonly selectedTopics: readonly string[];
  readonly properties: {
    /** As the user was told to expect. */
    readonly generatedFlashcardCount: number;
    readonly autoSuggestedTopicsCount: number;
  };
}

/** Reports how flashcards come from the AI. */
@Injectable({ providedIn: 'root' })
export class AiTrackingEventsService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);

  trackGenerationByTopicsSubmitEvent({ studyset, createdTopics, selectedTopics, properties }: TopicsSubmission): void {
    // Whatever was not proposed counts as the user's own, by exact spelling. With A, B, C proposed
    // and A, C, X selected, X is the user's own, three are selected and two of them were
    // suggested.
    const userCreatedSelectedTopics = selectedTopics.filter((name) => !createdTopics.includes(name));
    this.track('ai_create_flashcards_studyset_flow_topics_submit', studyset, {
      ...properties,
      selectedTopicsCount: selectedTopics.length,
      selectedAutoSuggestedTopicsCount: selectedTopics.length - userCreatedSelectedTopics.length,
      selectedTopics,
      userCreatedSelectedTopics,
      subjectName: studyset.name,
    });
  }
  /**
   * Only the length of the text is reported, not the text.
   */
  trackGenerationByTextSubmitEvent(studyset: Studyset, generatedFlashcardCount: number, textLength: number): void {
    this.track('ai_create_flashcards_studyset_flow_text_submit', studyset, { generatedFlashcardCount, textLength });
  }

  /** The duration is in milliseconds. */
  trackFlashcardCreationEvent(
    studyset: Studyset,
    flashcardAiGenSource: AiGeneratedSource,
    generatedFlashcardCount: number,
    duration: number,
  ): void {
    // Rounded up to whole seconds, so 1200 ms become 2 and even a very short run counts as 1.
    this.track('ai_create_flashcards_complete', studyset, {
      flashcardAiGenSource,
      generatedFlashcardCount,
      duration: Math.ceil(duration / 1000),
    });
  }

  trackShowTextWarningEvent(): void {
    this.analyticsService.trackEvent({
      action: 'ai_create_flashcards_studyset_flow_text_warning_show',
      properties: { type: 'max_text_length' },
    });
  }

  private track(action: string, { maintopicId }: Studyset, properties: EventProperties): void {
    // The store's stream can go on emitting, and without take(1) each change of the main topic
    // would send the event again. Nothing is sent until the stream has delivered a value.
    this.maintopicsStoreFacade
      .maintopicById(maintopicId)
      .pipe(take(1))
      .subscribe((maintopic) =>
        this.analyticsService.trackEvent({
          action,
          properties: { ...properties, subjectMaintopicName: getMaintopicEventName(maintopic) },
        }),
      );
  }
}
