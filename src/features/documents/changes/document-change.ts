import { FeedbackState } from '@/models/feedback-state';

/** Where a document is found. */
export interface DocumentAddress {
  readonly studysetId: number;
  readonly slidesetId: number;
}

/** How an annotation is to look. */
export interface AnnotationChange extends DocumentAddress {
  readonly kind: 'annotation';
  readonly tronID: string;
  readonly pageNumber: number;
  /** Undefined when it was deleted. */
  readonly xfdfString?: string;
}

export interface RatingChange extends DocumentAddress {
  readonly kind: 'rating';
  readonly slideId: number;
  readonly state: FeedbackState;
}

/** Where somebody is in a document. */
export interface ReadingChange extends DocumentAddress {
  readonly kind: 'reading';
  readonly lastUsed?: string;
  readonly currentSlide?: number;
}

/** What the server has yet to hear of one thing: a newer change of it takes the place of an older one. */
export type DocumentChange = AnnotationChange | RatingChange | ReadingChange;

export interface KeptDocumentChange {
  /** Names the thing. */
  readonly key: string;
  readonly userId: number;
  /** In milliseconds. */
  readonly changedAt: number;
  readonly change: DocumentChange;
}

export function keyOf(change: DocumentChange): string {
  const id = { annotation: 'tronID', rating: 'slideId', reading: 'slidesetId' }[change.kind];
  return `${change.kind} ${(change as unknown as Record<string, unknown>)[id]}`;
}
