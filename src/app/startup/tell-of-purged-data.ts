/*
 * Shows an alert when the message service reports purged offline data, but waits for the
 * translations first, since the alert is given translation keys and not finished texts.
 */
import { inject } from '@angular/core';
import { first, switchMap } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

/** An update of the app could not keep the studysets that were on the phone. */
export function tellOfPurgedData(): void {
  const customDialogService = inject(CustomDialogService);
  const { translationsReady$ } = inject(TranslationService);
  // A new report replaces one that still waits for the translations, because `switchMap` drops the
  // older wait.
  inject(MessageService)
    .onOfflineDataPurged()
    .pipe(
      switchMap(() => translationsReady$.pipe(first())),
      switchMap(() =>
        customDialogService.showAlertMessageWithHeading(
          'OFFLINE_MODE.OFFLINE_DATA_PURGED.HEADING',
          'OFFLINE_MODE.OFFLINE_DATA_PURGED.MESSAGE',
        ),
      ),
    )
    .subscribe();
}
