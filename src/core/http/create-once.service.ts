import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, defer, map, of, switchMap, tap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { Json } from '@/core/util/key-mapping';
import { BaseService } from './base.service';

interface Creation<Thing> {
  readonly path: string;
  readonly body: Json;
  readonly serialize: (answer: Json) => Thing;
  /** Looks on the server for what an earlier try has made. */
  readonly find: () => Observable<Thing | undefined>;
}

/**
 * Makes a thing that must not come twice. Without an answer nobody knows whether the server has made it: when the user
 * then asks for the same again, it is looked for first.
 */
@Injectable({ providedIn: 'root' })
export class CreateOnceService {
  private readonly baseService = inject(BaseService);
  private readonly authStore = inject(AuthStore);
  private readonly unanswered = new Set<string>();

  create<Thing>({ path, body, serialize, find }: Creation<Thing>): Observable<Thing> {
    return defer(() => {
      const key = JSON.stringify([this.authStore.userId, path, body]);
      return (this.unanswered.has(key) ? find() : of(undefined)).pipe(
        switchMap((found) => (found ? of(found) : this.baseService.post<Json>(path, body).pipe(map(serialize)))),
        tap({
          next: () => this.unanswered.delete(key),
          error: (error: unknown) => !isRefusal(error) && this.unanswered.add(key),
        }),
      );
    });
  }
}

function isRefusal(error: unknown): boolean {
  return error instanceof HttpErrorResponse && error.status >= 400 && error.status < 500;
}
