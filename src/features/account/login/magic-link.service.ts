import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { BaseService } from '@/core/http/base.service';
import { switchToVoidOnce } from '@/core/util/stream-operators';

/** Logs people in without a password, by a link in an e-mail. */
@Injectable({ providedIn: 'root' })
export class MagicLinkService {
  private readonly baseService = inject(BaseService);

  /** The link opens the app. */
  sendMagicLinkToMobile(email: string): Observable<void> {
    const body = { email, source: 'mobile', target: 'mobile' };
    return this.baseService.post('send-magic-link/', body, { preventAuthorization: true }).pipe(switchToVoidOnce());
  }
}
