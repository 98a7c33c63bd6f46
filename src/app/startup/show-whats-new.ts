import { inject } from '@angular/core';
import { Observable, combineLatest, filter, first, switchMap } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { OnboardingStoreToken } from '@/features/account/public/onboarding-status.service';
import { WhatsNewId, WhatsNewModalService } from '@/features/guidance/public/whats-new-modal.service';

/** After an update of the app, for each user who comes. */
export function showWhatsNew(): void {
  const whatsNewModalService = inject(WhatsNewModalService);
  const showModal = whatsNewModal();
  combineLatest([inject(MessageService).onAppHasUpdated(), inject(UserStoreFacade).userAvailable$])
    .pipe(
      switchMap(([update, user]) =>
        whatsNewModalService.getVisibleWhatsNewIds([WhatsNewId.KELO, WhatsNewId.MERGE_EXAM_AND_QUIZ], update, user),
      ),
      filter((ids) => ids.length > 0),
      switchMap(showModal),
    )
    .subscribe();
}

/** Gives a function that opens the modal as soon as nobody is in the onboarding. */
export function whatsNewModal(): (ids: readonly WhatsNewId[]) => Observable<unknown> {
  const whatsNewModalService = inject(WhatsNewModalService);
  const { isRunning$ } = inject(OnboardingStoreToken);
  const { userAvailable$ } = inject(UserStoreFacade);
  return (ids) =>
    isRunning$.pipe(
      first((isRunning) => !isRunning),
      switchMap(() => userAvailable$.pipe(first())),
      switchMap((user) => whatsNewModalService.showModal(ids, user)),
    );
}
