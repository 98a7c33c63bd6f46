/*
 * Tells the user why a studyset could not be opened, with or without going to the library first.
 * An offline error is left to the shared handler, a refusal is final and clears the store, and
 * other errors offer another try.
 */
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { isRefused } from '@/core/http/is-refused';
import { NavigationBaseService } from '@/core/navigation/navigation-base.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';

/** Takes whoever wanted to see something of a studyset that cannot be had to the library, and says why. */
@Injectable({ providedIn: 'root' })
export class UnavailableStudysetService {
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly navigationService = inject(NavigationBaseService);
  private readonly router = inject(Router);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly utilsService = inject(UtilsService);

  /**
   * The default address is read at the call, before the navigation. Read afterwards it would be
   * that of the library, and another try would lead there.
   */
  async leaveStudyset(id: number, error: unknown, address = this.router.url): Promise<void> {
    await this.navigationService.navigateToLibrary();
    await this.explain(id, error, address);
  }

  /** Another try opens the address. */
  async explain(id: number, error: unknown, address: string): Promise<void> {
    if (this.utilsService.handlePotentialOfflineError(error)) return;
    if (isRefused(error)) {
      // Otherwise the library would go on offering a studyset that the server does not give out.
      this.studysetsStoreFacade.removeStudyset(id);
      return void this.customDialogService.showAlertMessage('ERROR.ERROR_STUDYSET_UNAVAILABLE');
    }
    void this.customDialogService.showSimpleDialog({
      textTranslationKey: 'ERROR.ERROR_STUDYSET_GET',
      confirmButtonTranslationKey: 'GLOBAL.RETRY',
      // Opening the address again repeats the whole loading.
      confirmHandler: () => void this.router.navigateByUrl(address),
    });
  }
}
