import { inject } from '@angular/core';
import { DevtoolsActionLabel, DevtoolsService } from '@/core/devtools/devtools.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey, SharedStorageKey } from '@/core/storage/storage-keys';
import { UserService } from '@/data/api/user/user.service';
import { WhatsNewId } from '@/features/guidance/public/whats-new-modal.service';
import { whatsNewModal } from './show-whats-new';

export function registerDeveloperActions(): void {
  const browserStorageService = inject(BrowserStorageService);
  const devtoolsService = inject(DevtoolsService);
  const userService = inject(UserService);
  const showWhatsNew = whatsNewModal();

  devtoolsService.registerAdditionalAction({
    label: DevtoolsActionLabel.REFETCH_USER,
    action: () => userService.fetchUser().subscribe(),
  });
  devtoolsService.registerAdditionalAction({
    label: DevtoolsActionLabel.TRIGGER_WHATS_NEW,
    action: () => {
      browserStorageService.removeItemLocalStorage(AppStorageKey.SEEN_WHATS_NEW_IDS);
      showWhatsNew([WhatsNewId.KELO]).subscribe();
      devtoolsService.toggleIsMinimized();
    },
  });
  devtoolsService.registerAdditionalAction({
    label: DevtoolsActionLabel.SET_AD_DURATION,
    action: () => {
      const seconds = prompt('Enter ad duration in seconds', '10');
      if (seconds) browserStorageService.setItemLocalStorage(SharedStorageKey.AD_DURATION_IN_SECONDS, seconds);
    },
  });
}
