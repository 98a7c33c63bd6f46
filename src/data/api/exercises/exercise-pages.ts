import { Signal, computed, inject, signal } from '@angular/core';
import { Observable, catchError, defer, finalize, of, tap } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { switchToVoidOnce } from '@/core/util/stream-operators';

/**
 * What a screen loads of a list of exercises, page after page. The store knows which one is next, since other screens
 * load pages of the same list. To be made where services can be injected.
 */
export class ExercisePages {
  private readonly loggerService = inject(LoggerService);
  private readonly requests = signal(0);
  /** The page that was asked for last, while it has not come. */
  private readonly missingPage = signal<number | undefined>(undefined);
  private readonly wantedPage = computed(() => this.missingPage() ?? this.nextPage());

  readonly isLoading = computed(() => this.requests() > 0);
  readonly hasFailed = computed(() => !!this.missingPage() && !this.isLoading());
  readonly hasMore = computed(() => !!this.wantedPage());

  constructor(
    private readonly nextPage: Signal<number | undefined>,
    private readonly load: (page: number) => Observable<unknown>,
  ) {}

  // Both emit no more than once, also after a failure

  loadFirst(): Observable<void> {
    return defer(() => this.loadPage(1));
  }
  /** Also asks again for a page that has failed. */
  loadMore(): Observable<void> {
    return defer(() => {
      const page = this.isLoading() ? undefined : this.wantedPage();
      return page ? this.loadPage(page) : of(undefined);
    });
  }

  private loadPage(page: number): Observable<void> {
    this.missingPage.set(page);
    this.requests.update((count) => count + 1);
    return this.load(page).pipe(
      tap(() => this.missingPage.set(undefined)),
      catchError((error: unknown) => {
        this.loggerService.warn('Error fetching exercises', error);
        return of(undefined);
      }),
      finalize(() => this.requests.update((count) => count - 1)),
      switchToVoidOnce(),
    );
  }
}
