import { inject } from '@angular/core';
import { filter, first, map, switchMap, take } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { isVersionOlder } from '@/core/util/versions';
import { CustomDialogButtonType } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';

interface LatestVersion {
  readonly latest_version: string;
  /** The backend no longer understands older ones. */
  readonly breaking_change: boolean;
}

/** Once there is a connection: a version that no longer works with the backend can only be replaced. */
export function checkForUpdate(): void {
  const baseService = inject(BaseService);
  const customDialogService = inject(CustomDialogService);
  const { production, version } = inject(EnvironmentBase);
  const loggerService = inject(LoggerService);
  const platformService = inject(PlatformService);
  const translationService = inject(TranslationService);
  const utilsService = inject(UtilsService);

  const showUpdateDialog = () => {
    loggerService.info('### open UpdateRequired Popover');
    const messageKey = platformService.isIOS ? 'UPDATE_REQUIRED.MESSAGE_IOS' : 'UPDATE_REQUIRED.MESSAGE_ANDROID';
    return customDialogService.showCustomDialog(
      {
        heading: translationService.get('UPDATE_REQUIRED.HEADING'),
        text: translationService.get(messageKey),
        buttons: [
          {
            type: CustomDialogButtonType.PRIMARY,
            textTranslationKey: 'GLOBAL.OK',
            handler: () => utilsService.goToRespectiveAppStore(),
            preventDismiss: true,
          },
        ],
      },
      { backdropDismiss: false, isLast: true },
    );
  };

  inject(AppStoreFacade)
    .connectionInfo$.pipe(
      filter(({ isConnected }) => isConnected),
      // Asks again when the connection comes back before the answer
      switchMap(() => {
        loggerService.debug('### checking for new version');
        return baseService.get<LatestVersion>('mobile-version/', { preventAuthorization: true });
      }),
      take(1),
      map(({ latest_version: latest, breaking_change: isBreaking }) => {
        loggerService.debug('### latest Version', latest, '--- breakingChange', isBreaking);
        return production && isBreaking && isVersionOlder(version, latest);
      }),
      filter((isUpdateRequired) => isUpdateRequired),
      switchMap(() => translationService.translationsReady$.pipe(first())),
      switchMap(showUpdateDialog),
    )
    .subscribe({ error: (error: unknown) => loggerService.error('### error checking for new version', error) });
}
