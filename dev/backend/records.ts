// The library's records as the server keeps them, with the values of new ones.
import type { Account } from './accounts.ts';
import type { Json } from './api.ts';

export const Contribution = { CONSUMER: 0, CONTRIBUTOR: 1, CREATOR: 2 } as const;
export const FeedbackState = { BAD: 0, MEDIUM: 1, GOOD: 2, HIDDEN: 3, UNRATED: -1 } as const;
export const LearningState = { RELEARNING: -1, UNLEARNED: 0, LEARNED: 1, MASTERED: 2 } as const;
export const SharedState = { PRIVATE: 0, STUDYGROUP: 1, PUBLIC: 2 } as const;

export const daysFromNow = (days: number): string => new Date(Date.now() + days * 86_400_000).toISOString();

export interface Studyset extends Json {
  readonly id: number;
  name: string;
  parent_studyset_id: number | null;
  flashcard_ratings_counter: number;
  contribution_group: number;
  is_favorite: boolean;
  archived: boolean;
  spaced_repetition: boolean;
  subject: number | null;
  last_used: string;
}

export interface Entry {
  readonly text: string;
  readonly is_correct: boolean;
}

/** A picture in a card's texts: they name it by its `localID`. */
export interface FlashcardImage extends Json {
  readonly id: number;
  readonly localID: number;
  /** Name of the file, from which its address is made. */
  readonly file: string;
}

export interface Repetition {
  readonly difficulty: number;
  /** In days. */
  readonly interval: number;
  /** When the card is due; none before it has been learned. */
  readonly next_repetition: string | null;
  readonly repetitions: number;
  readonly sr_state: number;
  /** Days until the next repetition, by the answer given now. */
  readonly state_intervals: { readonly easy: number; readonly good: number; readonly hard: number };
  readonly updated: string;
}

export interface Flashcard extends Json {
  readonly id: number;
  state: number;
  creator: number;
  /** Its studyset and, for a card in a subtopic, the studyset above; the same for each studyset that it is linked to. */
  studysets: number[];
  /** The studyset that it was made in, without subtopics; none once it has left that one. */
  original_studyset_id: number | null;
  question_html: Entry[];
  answer_html: Entry[];
  flashcard_images: FlashcardImage[];
  hint_html: string[];
  solution_html: string;
  tags: number[];
  community_applied_tag_ids: number[];
  weighted_avg_state: number;
  last_flashcard_ratings_counter: number;
  spaced_repetition: Repetition | null;
  creation_date: number;
}

export interface Tag {
  readonly id: number;
  readonly studysetId: number;
  readonly name: string;
  readonly colour: number;
  readonly creator: number;
}

export interface Summary extends Json {
  readonly id: number;
  readonly studysets: readonly number[];
  readonly is_creator: boolean;
  summary_elements: readonly { readonly id: number; readonly text: string }[];
  updated: string;
}

export interface Slideset extends Json {
  readonly id: number;
  readonly studysets: readonly number[];
  /** Name of the PDF, without its ending. */
  file: string;
  status: string;
  slides_count: number;
  /** Of the file, as the app has counted it. */
  readonly md5?: unknown;
}

export function newStudyset(account: Account, values: Json): Studyset {
  return {
    id: 0,
    name: '',
    colorId: 0,
    shared: false,
    last_used: daysFromNow(0),
    exam_date: null,
    is_favorite: false,
    archived: false,
    archived_at: null,
    language: 'en',
    subject: null,
    flashcard_ratings_counter: 0,
    fixed_flashcard_order: null,
    slideset_order: [],
    summary_order: [],
    exercise_count: 0,
    parent_studyset_id: null,
    creator_id: account.id,
    partner_studyset: false,
    partner: '',
    partner_logo: '',
    partner_logo_white: '',
    permission: { modify: true, share_flashcards: true, share_studyset: true },
    contribution_group: Contribution.CREATOR,
    university_name: '',
    university_logo: '',
    course_of_studies_name: '',
    state_name: '',
    icon: '',
    consumer_count: 0,
    created: daysFromNow(0),
    level: 0,
    countries: [],
    spaced_repetition: false,
    last_repetition_session: null,
    subject_suggestions: {},
    subject_suggestion: 0,
    creator_country_id: account.user['country'],
    target_groups: [],
    published_at: null,
    ...values,
  };
}

export function newFlashcard(account: Account, values: Json): Flashcard {
  return {
    id: 0,
    state: FeedbackState.UNRATED,
    shared: SharedState.PRIVATE,
    creator: account.id,
    priority: 0.84,
    studysets: [],
    question_html: [],
    answer_html: [],
    auto_generated_mcs: [],
    weighted_avg_state: 1,
    last_flashcard_ratings_counter: 0,
    flashcard_images: [],
    tags: [],
    community_applied_tag_ids: [],
    hint_html: [],
    solution_html: '',
    partner_logo: '',
    original_studyset_id: null,
    is_type_answer: false,
    is_reference: false,
    spaced_repetition: null,
    time_to_answer: 0,
    originally_from_qlo: false,
    original_studyset_name: '',
    original_studyset_subject_id: null,
    ai_generated: null,
    slideset_id: 0,
    slideset_name: '',
    original_studyset_consumer_count: 0,
    original_studyset_flashcard_count: 0,
    slideset_studyset_id: null,
    creation_date: Date.now(),
    ...values,
  };
}

let elements = 0;

export function newSummary(values: Json, texts: readonly string[]): Summary {
  return {
    id: 0,
    studysets: [],
    is_creator: true,
    created: daysFromNow(0),
    updated: daysFromNow(0),
    shared: SharedState.PRIVATE,
    template: '',
    ai_generated: null,
    summary_elements: texts.map((text) => ({ id: ++elements, text })),
    ...values,
  };
}

export function newSlideset(values: Json): Slideset {
  return {
    id: 0,
    studysets: [],
    file: '',
    user_count: 1,
    password: '',
    file_size: 48,
    slides_count: 1,
    current_slide: 1,
    flashcards: 0,
    shared: SharedState.PRIVATE,
    last_used: daysFromNow(0),
    status: 'SUCCESS',
    is_converted: true,
    is_reuploaded: false,
    ...values,
  };
}
