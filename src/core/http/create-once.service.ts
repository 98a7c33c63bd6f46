import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, defer, map, of, switchMap, tap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { Json } from '@/core/util/key-mapping';
import { BaseService } from './base.service';

interface Creation<Thing> {
  readonly path: string;
  readonly body: Json;
  /** Of the API, as in `RequestOptions`. */
  readonly version?: string;
  readonly serialize: (answer: Json) => Thing;
  /** Looks on the server for what a try since then may have made. */
  readonly find: (firstTry: Date) => Observable<Thing | undefined>;
}

/** By how much the clocks of phone and server may differ, in milliseconds. */
const CLOCK_DIFFERENCE = 120_000;

/** For dates that the server wrote. */
export function wasMadeSince(firstTry: Date, created = ''): boolean {
  return Date.parse(created) > firstTry.getTime() - CLOCK_DIFFERENCE;
}

/**
 * Makes a thing that must not come twice. Without an answer nobody knows whether the server has made it: when the user
 * then asks for the same again, it is looked for first.
 */
@Injectable({ providedIn: 'root' })
export class CreateOnceService {
  private readonly baseService = inject(BaseService);
  private readonly authStore = inject(AuthStore);
  /** When each was first tried. */
  private readonly unanswered = new Map<string, Date>();

  create<Thing>({ path, body, version, serialize, find }: Creation<Thing>): Observable<Thing> {
    return defer(() => {
      const key = JSON.stringify([this.authStore.userId, path, body]);
      const firstTry = this.unanswered.get(key);
      const start = firstTry ?? new Date();
      return (firstTry ? find(firstTry) : of(undefined)).pipe(
        switchMap((found) =>
          found ? of(found) : this.baseService.post<Json>(path, body, { version }).pipe(map(serialize)),
        ),
        tap({
          next: () => this.unanswered.delete(key),
          error: (error: unknown) => !isRefusal(error) && this.unanswered.set(key, start),
        }),
      );
    });
  }
}

function isRefusal(error: unknown): boolean {
  return error instanceof HttpErrorResponse && error.status >= 400 && error.status < 500;
}
