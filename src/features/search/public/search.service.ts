import { Injectable, inject } from '@angular/core';
import { Observable, map, switchMap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { RecaptchaAction, RecaptchaService } from '@/core/recaptcha/recaptcha.service';
import { Flashcard } from '@/models/flashcard';
import { RecommendedOriginal } from './recommended-original';

const SEARCH_PAGE_SIZE = 10;

@Injectable({ providedIn: 'root' })
export class SearchService {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly recaptchaService = inject(RecaptchaService);

  /** Those that suit the given subjects, or anybody. */
  getRecommendedOriginals(maintopicIds: readonly number[] = []): Observable<RecommendedOriginal[]> {
    return this.baseService
      .get('studysets/recommended-originals/', { params: { subjects: maintopicIds } })
      .pipe(map(RecommendedOriginal.listFromJson));
  }

  /** Cards that others share, ten at a time. Without a text these are recommendations. */
  searchForFlashcards(search: string, page: number): Observable<Flashcard[]> {
    const action = RecaptchaAction.FLASHCARD_SEARCH;
    const [path, version] = search
      ? [`users/${this.authStore.userId}/search-flashcards/`, '2.2']
      : ['flashcards/flashcard_recommendations/'];
    return this.recaptchaService.getToken(action).pipe(
      switchMap((recaptcha) => {
        const params = { search, quantity: SEARCH_PAGE_SIZE, page, recaptcha, recaptcha_action: action };
        return this.baseService.get(path, { params, version });
      }),
      map(Flashcard.listFromJson),
    );
  }
}
