import { inject } from '@angular/core';
import { PlatformService } from '@/core/platform/platform.service';

/** Without a connection a browser cannot load what tells so. A phone has everything with it. */
export function loadMessages(): unknown {
  if (inject(PlatformService).isDevice) return undefined;
  return Promise.all([
    import('@ionic/core/components/ion-popover.js'),
    import('@ionic/core/components/ion-toast.js'),
    import('@/ui/overlays/custom-dialog/custom-dialog.component'),
  ]);
}
