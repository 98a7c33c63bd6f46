/*
 * Handles a studyset that failed to load: it leaves for the library and then picks one of three
 * answers by the kind of error. Being offline is left to the shared helper, a refusal is final,
 * and anything else can be retried.
 */
import { Injectable, inject } from '@angular/core';
import { isRefused } from '@/core/http/is-refused';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { NavigationService } from '@/session/navigation.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';

/** Takes whoever wanted to see a studyset that cannot be had to the library, and says why. */
@Injectable({ providedIn: 'root' })
export class UnavailableStudysetService {
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly navigationService = inject(NavigationService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly utilsService = inject(UtilsService);

  async leaveStudyset(id: number, error: unknown, selection?: StudysetDetailSelection): Promise<void> {
    // Awaited first, so that the message appears over the library and a refused studyset is
    // removed only after the navigation.
    await this.navigationService.navigateToLibrary();
    if (this.utilsService.handlePotentialOfflineError(error)) return;
    if (isRefused(error)) {
      // Removed from the store as well, since the server no longer gives it out to this user.
      this.studysetsStoreFacade.removeStudyset(id);
      return void this.customDialogService.showAlertMessage('ERROR.ERROR_STUDYSET_UNAVAILABLE');
    }
    void this.customDialogService.showSimpleDialog({
      textTranslationKey: 'ERROR.ERROR_STUDYSET_GET',
      confirmButtonTranslationKey: 'GLOBAL.RETRY',
      // Passes the selection on, so that a successful retry opens the page as first asked for.
      confirmHandler: () => void this.navigationService.navigateForwardToStudyset(id, undefined, selection),
    });
  }
}
