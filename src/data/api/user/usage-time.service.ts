/*
 * Fetches the usage time of the logged-in user from the gamification path and maps it to its
 * model.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, defer, map } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { UsageTime } from '@/models/usage-time';

@Injectable({ providedIn: 'root' })
export class UsageTimeService {
  private readonly baseService = inject(BaseService);
  private readonly authStore = inject(AuthStore);

  getUsageTime(): Observable<UsageTime> {
    // `defer` reads the user id on subscription, so a stream made before a change of login asks
    // for the later user.
    return defer(() => this.baseService.get<Json>(`users/${this.authStore.userId}/gamification/`)).pipe(
      map(UsageTime.fromJson),
    );
  }
}
