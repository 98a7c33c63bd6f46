import { inject } from '@angular/core';
import { first, switchMap } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

/** An update of the app could not keep the studysets that were on the phone. */
export function tellOfPurgedData(): void {
  const customDialogService = inject(CustomDialogService);
  const { translationsReady$ } = inject(TranslationService);
  const { HEADING, MESSAGE } = {
    HEADING: 'OFFLINE_MODE.OFFLINE_DATA_PURGED.HEADING',
    MESSAGE: 'OFFLINE_MODE.OFFLINE_DATA_PURGED.MESSAGE',
  };
  inject(MessageService)
    .onOfflineDataPurged()
    .pipe(switchMap(() => translationsReady$.pipe(first())))
    .subscribe(() => void customDialogService.showAlertMessageWithHeading(HEADING, MESSAGE));
}
