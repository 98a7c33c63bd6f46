/*
 * Finds the studyset and the flashcard that the route's two ids name, and writes the user's
 * changes to that card. The ids are streams that feed two signals, and saving reads both signals
 * and does nothing while either is empty. The update runs first; after it has gone through, the
 * images are dealt with, the events are sent and the page is left. When it fails, the user stays
 * on the page with a message.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { combineLatest, switchMap } from 'rxjs';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { selectNumericParam } from '@/core/util/route-params';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { FlashcardDataServiceDirectory } from '@/features/learning/public/flashcard-data/flashcard-data-service.directory';
import { CreateEditFlashcardMode } from '@/models/create-edit-mode';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { CreateEditFlashcardComponent } from '../create-edit-flashcard/create-edit-flashcard.component';
import { CreateOrUpdateFlashcardPayload } from '../public/editor.types';
import { FlashcardImageService } from '../images/flashcard-image.service';

/** Changes a flashcard that the studyset's page has loaded. */
@Component({
  selector: 'app-edit-flashcard-page',
  imports: [
    CreateEditFlashcardComponent,
    IonBackButton,
    IonButtons,
    IonHeader,
    IonTitle,
    IonToolbar,
    MirelColorDirective,
    TranslatePipe,
  ],
  templateUrl: './edit-flashcard-page.component.html',
  styleUrl: '../create-flashcard-page/flashcard-page.css',
})
export class EditFlashcardPageComponent {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly flashcardImageService = inject(FlashcardImageService);
  private readonly flashcardsStoreFacade = inject(FlashcardsStoreFacade);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly serverIdsService = inject(ServerIdsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly route = inject(ActivatedRoute);

  protected readonly mode = CreateEditFlashcardMode.EDIT;
  /**
   * Subscribed to twice, once for the studyset and once within the pair of ids below. With
   * switchMap a new route parameter drops the id followed before. Without a usable studyset id
   * there is nothing to go back to, hence the library, whereas a bad flashcard id just goes one
   * step back.
   */
  private readonly studysetId$ = this.route.paramMap.pipe(
    selectNumericParam('studysetId', { onError: () => void this.navigationService.navigateToLibrary() }),
    switchMap((id) => this.serverIdsService.followStudysetId(id)),
  );
  private readonly flashcardId$ = this.route.paramMap.pipe(
    selectNumericParam('flashcardId', { onError: () => void this.navigationService.goBack() }),
    switchMap((id) => this.serverIdsService.followFlashcardId(id)),
  );
  /**
   * Without an initial value the signal is undefined until the store first emits, so readers have
   * to expect that.
   */
  protected readonly studyset = toSignal(
    this.studysetId$.pipe(switchMap((id) => this.studysetsStoreFacade.studysetById(id))),
  );
  /**
   * combineLatest waits until both ids are known and looks the card up again when either changes.
   * The order in the array matters: the spread hands the studyset id over first, then the
   * flashcard id.
   */
  protected readonly flashcard = toSignal(
    combineLatest([this.studysetId$, this.flashcardId$]).pipe(
      switchMap((ids) => this.flashcardsStoreFacade.flashcardById(...ids)),
    ),
  );

  /**
   * Ionic calls this whenever the page has come into view, also when a kept page is returned to,
   * so an opening can be counted more than once for one instance.
   */
  ionViewDidEnter(): void {
    this.analyticsService.trackPageView('EditFlashcard');
    this.analyticsService.trackEvent({ action: 'edit_flashcard_open' });
  }

  protected async onUpdateFlashcard(payload: CreateOrUpdateFlashcardPayload): Promise<void> {
    // Read once before anything is awaited, so the update and the images concern the same card
    // even if the signals change meanwhile.
    const studyset = this.studyset();
    const flashcard = this.flashcard();
    if (!studyset || !flashcard) return;
    const dataService = this.flashcardDataServiceDirectory.getDataServiceForStudysetId(studyset.id);
    if (!dataService) return;
    try {
      // An update answers with one empty value
      const answer = await firstValueOrNull(
        this.loadingService.whileLoading(() => dataService.updateFlashcard(studyset, flashcard, payload)),
      );
      // The comparison is strict: undefined goes on to the images and the way back, while null
      // ends here with the page still open and no message.
      if (answer === null) return;
    } catch (error) {
      this.loggerService.error(error);
      // Returning here keeps the page open and skips the images and the completion events, so a
      // failed update leaves nothing half recorded.
      void this.customDialogService.showAlertMessage('ERROR.ERROR_FLASHCARD_EDIT');
      return;
    }
    const { uploadedFlashcardImageInfos, deletedFlashcardImageIds } = payload;
    // Not awaited, so the page is left while this still runs. Deleting begins once saving has
    // succeeded; if saving is rejected, the images to be deleted stay on the device.
    void this.flashcardImageService
      .saveUploadedFlashcardImages(studyset.id, flashcard.id, uploadedFlashcardImageInfos)
      .then(() => this.flashcardImageService.deleteFlashcardImagesFromDevice(studyset.id, deletedFlashcardImageIds));
    this.trackUpdate(payload);
    void this.navigationService.goBack();
  }

  /**
   * One update can send up to three events. Two tags and three answers give the event with
   * numberOfTags 2, the completion and the one for several answers; no tags and a single answer
   * give the completion alone.
   */
  private trackUpdate({ tagIds, answerFlashcardEntries }: CreateOrUpdateFlashcardPayload): void {
    if (tagIds.length)
      this.analyticsService.trackEvent({
        action: 'edit_flashcard_with_tags',
        properties: { numberOfTags: tagIds.length },
      });
    this.analyticsService.trackEvent({ action: 'edit_flashcard_complete' });
    if (answerFlashcardEntries.length > 1) this.analyticsService.trackEvent({ action: 'edit_mc_flashcard_complete' });
  }
}
