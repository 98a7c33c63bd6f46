/*
 * Fetches the polls and posts one chosen answer, translating between the key names of the server
 * and those of the types.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { isList, mapperOf, readList } from '@/core/util/key-mapping';

export interface PollAnswerOption {
  readonly id: number;
  readonly answer: string;
}
export interface PollQuestion {
  readonly id: number;
  readonly question: string;
  readonly answers: readonly PollAnswerOption[];
}
export interface Poll {
  readonly id: number;
  readonly pollQuestions: readonly PollQuestion[];
}

/**
 * Shares its name with the interface, which TypeScript allows because one is a value and the other
 * a type.
 */
const Poll = mapperOf<Poll>({ id: 'id', pollQuestions: 'poll_questions' });

@Injectable({ providedIn: 'root' })
export class FeedPollsService {
  private readonly baseService = inject(BaseService);

  getPolls(): Observable<readonly Poll[]> {
    // An answer that is not a list counts as no polls, so callers get an array either way.
    return this.baseService.get('polls/').pipe(map((json) => (isList(json) ? readList(json, Poll.fromJson) : [])));
  }
  submitPollAnswer(questionId: number, optionId: number): Observable<unknown> {
    return this.baseService.post('polls/', { poll_question: questionId, answer_option: optionId });
  }
}
