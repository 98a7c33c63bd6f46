import { Injectable, computed, inject, signal } from '@angular/core';
import {
  MonoTypeOperatorFunction,
  Subject,
  catchError,
  filter,
  of,
  startWith,
  switchMap,
  tap,
  throwIfEmpty,
} from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';

/** What a step offers to choose from, where that has to load. Each step provides its own, and shows `app-list-retry`. */
@Injectable()
export class OfferedListsService {
  private readonly loggerService = inject(LoggerService);
  private readonly retries$ = new Subject<void>();
  /** Whether they are on their way again. */
  private readonly missing = signal<ReadonlyMap<object, boolean>>(new Map());

  readonly areMissing = computed(() => this.missing().size > 0);
  readonly areLoading = computed(() => [...this.missing().values()].includes(true));

  /** The fallback stands in for a list that does not load, until the user has tried again with success. Never ends. */
  orRetry<List>(fallback: List): MonoTypeOperatorFunction<List> {
    const key = {};
    return (list$) =>
      this.retries$.pipe(
        filter(() => this.missing().has(key)),
        startWith(undefined),
        switchMap(() =>
          list$.pipe(
            throwIfEmpty(),
            tap(() => this.missing.update((missing) => new Map([...missing].filter(([other]) => other !== key)))),
            catchError((error: unknown) => {
              this.loggerService.error('What a step offers could not be fetched:', error);
              this.missing.update((missing) => new Map(missing).set(key, false));
              return of(fallback);
            }),
          ),
        ),
      );
  }

  retry(): void {
    this.missing.update((missing) => new Map([...missing.keys()].map((key) => [key, true])));
    this.retries$.next();
  }
}
