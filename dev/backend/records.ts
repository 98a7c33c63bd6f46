// The library's records as the server keeps them, with the values of new ones.
import type { Account } from './accounts.ts';
import type { Json } from './api.ts';

export const Contribution = { CONSUMER: 0, CONTRIBUTOR: 1, CREATOR: 2 } as const;
export const FeedbackState = { BAD: 0, MEDIUM: 1, GOOD: 2, HIDDEN: 3, UNRATED: -1 } as const;
export const LearningState = { RELEARNING: -1, UNLEARNED: 0, LEARNED: 1, MASTERED: 2 } as const;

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
}

export interface Flashcard extends Json {
  readonly id: number;
  state: number;
  creator: number;
  /** Its studyset and, for a card in a subtopic, the studyset above. */
  studysets: number[];
  question_html: { text: string; is_correct: boolean }[];
  answer_html: { text: string; is_correct: boolean }[];
  tags: number[];
  spaced_repetition: { sr_state: number } | null;
  creation_date: number;
}

export interface Tag {
  readonly id: number;
  readonly studysetId: number;
  readonly name: string;
  readonly colour: number;
  readonly creator: number;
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
    slideset_count: 0,
    slideset_order: [],
    summary_count: 0,
    summary_order: [],
    exercise_count: 0,
    parent_studyset_id: null,
    creator_id: account.id,
    studygroup_id: 0,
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
    next_repetition: null,
    repetition_count: 0,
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
    shared: 0,
    creator: account.id,
    priority: 0.84,
    studysets: [],
    question_html: [],
    answer_html: [],
    auto_generated_mcs: [],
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
