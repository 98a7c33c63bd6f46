/*
 * Asks the backend how much content there is for the given main topics and turns the answer into
 * items for display.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, defer, map } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { AvailableContent, AvailableContentItem } from './available-content';

@Injectable({ providedIn: 'root' })
export class AvailableContentService {
  private readonly baseService = inject(BaseService);
  private readonly authStore = inject(AuthStore);

  getAvailableContentItems(maintopicIds: readonly number[]): Observable<readonly AvailableContentItem[]> {
    // Deferred, so that the user id is read at each subscription and not when the method is
    // called. The ids [3, 7] go out as "3,7".
    return defer(() =>
      this.baseService.get<Json>(`users/${this.authStore.userId}/available-content/`, {
        params: { subjects: maintopicIds.join() },
      }),
    ).pipe(map(AvailableContent.fromJson));
  }
}
