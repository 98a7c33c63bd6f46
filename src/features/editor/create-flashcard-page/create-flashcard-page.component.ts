/*
 * Loads the studyset named in the route, stores the cards made for it and stays open for the next
 * one. A payload goes to the server first; only a card that came back leads to the follow-up work,
 * which clears the editor, saves the pictures, tracks, counts and confirms. A failed request
 * leaves the editor filled and lets it resume. That a card was added is remembered until the page
 * is left, when the learning data of the studyset is told once for all cards together.
 */
import { Component, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { EMPTY, Observable, catchError, filter, switchMap, take, tap } from 'rxjs';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { CounterKey, CounterService } from '@/core/storage/counter.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { selectNumericParam } from '@/core/util/route-params';
import { filterDefined, firstValueOrNull, orElse } from '@/core/util/stream-operators';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { TagsProxyService } from '@/data/api/tags/tags-proxy.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { FlashcardDataServiceDirectory } from '@/features/learning/public/flashcard-data/flashcard-data-service.directory';
import { CreateEditFlashcardMode } from '@/models/create-edit-mode';
import { Flashcard } from '@/models/flashcard';
import { Studyset } from '@/models/studyset';
import { TagContentType } from '@/models/tag';
import { hasUsedWebApp } from '@/models/user-predicates';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { NoBorderToolbarDirective } from '@/ui/widgets/no-border-toolbar.directive';
import { TryWebModalService } from '@/ui/widgets/try-web-modal/try-web-modal.service';
import { CreateEditFlashcardComponent } from '../create-edit-flashcard/create-edit-flashcard.component';
import { CreateOrUpdateFlashcardPayload } from '../public/editor.types';
import { FlashcardImageService } from '../images/flashcard-image.service';
import { getCreatedFlashcardEventProperties } from './created-flashcard-event';
import { FlashcardPraiseComponent } from './flashcard-praise.component';

/** After how many cards somebody who has never used the web app is invited to it. */
const WEB_APP_INVITATION_COUNT = 3;

/** Adds flashcards to a studyset, one after another. */
@Component({
  selector: 'app-create-flashcard-page',
  imports: [
    CreateEditFlashcardComponent,
    FlashcardPraiseComponent,
    IonBackButton,
    IonButtons,
    IonHeader,
    IonTitle,
    IonToolbar,
    MirelColorDirective,
    NoBorderToolbarDirective,
    TranslatePipe,
  ],
  templateUrl: './create-flashcard-page.component.html',
  styleUrl: './flashcard-page.css',
})
export class CreateFlashcardPageComponent {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly counterService = inject(CounterService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly flashcardImageService = inject(FlashcardImageService);
  private readonly flashcardsProxyService = inject(FlashcardsProxyService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly serverIdsService = inject(ServerIdsService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly tagsProxyService = inject(TagsProxyService);
  private readonly tagsStoreFacade = inject(TagsStoreFacade);
  private readonly translationService = inject(TranslationService);
  private readonly tryWebModalService = inject(TryWebModalService);
  private readonly utilsService = inject(UtilsService);
  private readonly route = inject(ActivatedRoute);
  /**
   * Required, so reading it before the view exists throws. It is read only while a card is
   * handled, not in the constructor.
   */
  private readonly editor = viewChild.required(CreateEditFlashcardComponent);

  protected readonly mode = CreateEditFlashcardMode.CREATE;
  /**
   * Undefined until the first studyset has arrived, which is why the methods below check it. Each
   * switchMap drops the work for an earlier id when a new one comes. The catchError sits inside
   * the inner pipe, so a failed fetch ends only that attempt: further out it would end the whole
   * stream, and a later id would no longer be followed.
   */
  protected readonly studyset = toSignal(
    this.route.paramMap.pipe(
      selectNumericParam('studysetId', { onError: () => void this.navigationService.navigateToLibrary() }),
      switchMap((id) => this.serverIdsService.followStudysetId(id)),
      switchMap((id) =>
        this.studysetsService.fetchStudysetIfNecessary(id).pipe(
          switchMap(() => this.studysetsStoreFacade.studysetById(id)),
          // The service opens the library
          catchError(() => EMPTY),
        ),
      ),
    ),
  );
  private readonly user = toSignal(inject(UserStoreFacade).user$);
  /**
   * Set with each stored card and cleared on leaving, so that leaving without a new card reports
   * nothing.
   */
  private didAddFlashcard = false;

  constructor() {
    this.analyticsService.trackPageView('CreateFlashcard');
    this.analyticsService.trackEvent({ action: 'create_flashcard_open' });
    // Needs the injection context of the constructor, both for toObservable and for
    // takeUntilDestroyed. The signal changes whenever the store gives out the studyset anew;
    // take(1) keeps the tags from being looked up again each time.
    toObservable(this.studyset)
      .pipe(
        filterDefined(),
        take(1),
        switchMap((studyset) => this.loadTagsIfNecessary(studyset)),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /**
   * Ionic calls this on every leave, and a page can stay alive in the outlet and be entered again.
   * Clearing the flag makes each visit report only its own cards: three cards in one visit give
   * one call, and a second visit without any gives none.
   */
  ionViewWillLeave(): void {
    const studyset = this.studyset();
    if (!studyset || !this.didAddFlashcard) return;
    this.didAddFlashcard = false;
    this.flashcardDataServiceDirectory.getDataServiceForStudysetId(studyset.id)?.onNewFlashcardsAdded(studyset.id);
  }

  /**
   * Ends in one of three ways: a stored card goes on to onCreated, an error shows the alert and
   * resumes the editor, and null does neither, so nothing is reset or counted twice.
   */
  protected async onCreateFlashcard(payload: CreateOrUpdateFlashcardPayload): Promise<void> {
    const studyset = this.studyset();
    if (!studyset) return;
    let flashcard: Flashcard | null;
    try {
      // Turned into a promise and awaited within the try, so that a failing request lands in the
      // catch below.
      flashcard = await firstValueOrNull(
        this.loadingService.whileLoading(() => this.flashcardsProxyService.createFlashcard(studyset, payload)),
      );
    } catch (error) {
      this.loggerService.error(error);
      await this.customDialogService.showAlertMessage('ERROR.ERROR_FLASHCARDS_CREATE');
      // The return matters: it keeps a failed card away from onCreated, and it lets TypeScript see
      // that the variable is assigned after the try. The editor resumes only after the alert has
      // been awaited, and still holds what was written.
      return this.editor().resume();
    }
    // None after a second tap
    if (flashcard) this.onCreated(studyset, flashcard, payload);
  }

  /** The card is stored: whatever fails from now on must not let the user make it again. */
  private onCreated(studyset: Studyset, flashcard: Flashcard, payload: CreateOrUpdateFlashcardPayload): void {
    // Set before the steps run, so the card is reported on leaving even if one of them fails.
    this.didAddFlashcard = true;
    const { uploadedFlashcardImageInfos: uploads } = payload;
    // The order counts in one place: the counter goes up before confirm reads it, so the third
    // card is seen as 3 and not as 2. Resetting the editor first takes nothing from the later
    // steps, as they work with the payload and not with the form.
    const steps = [
      () => this.editor().reset(),
      () => void this.flashcardImageService.saveUploadedFlashcardImages(studyset.id, flashcard.id, uploads),
      () => this.track(payload),
      () => this.counterService.add(CounterKey.MANUALLY_CREATED_FLASHCARDS),
      () => this.confirm(),
    ];
    // The try is inside the loop, so an error ends one step only. If tracking throws, the card is
    // still counted and confirmed.
    for (const step of steps)
      try {
        step();
      } catch (error) {
        this.loggerService.error(error);
      }
  }

  /** Nobody has loaded them for whoever comes from elsewhere than the studyset. */
  private loadTagsIfNecessary(studyset: Studyset): Observable<unknown> {
    const contentType = TagContentType.FLASHCARDS;
    // Only the first answer of the store decides. If the tags are there already, the filter lets
    // nothing through and no request is made; otherwise the fetched tags are written to the store,
    // from where others can read them.
    return this.tagsStoreFacade.tagsLoaded(studyset.id, contentType).pipe(
      take(1),
      filter((areLoaded) => !areLoaded),
      switchMap(() => this.tagsProxyService.getTags(studyset, contentType)),
      tap((tags) => this.tagsStoreFacade.setTags(studyset.id, tags, contentType)),
      orElse<unknown>(undefined),
    );
  }

  private track(payload: CreateOrUpdateFlashcardPayload): void {
    const action = 'create_flashcard_complete';
    // A missing parameter is null here, while the event properties take undefined.
    const source = this.route.snapshot.queryParamMap.get('source') ?? undefined;
    // Only this event carries the properties; the two below send the bare action name.
    this.analyticsService.trackEvent({ action, properties: getCreatedFlashcardEventProperties(payload, source) });
    this.analyticsService.trackSingularEvent(action);
    this.analyticsService.trackFacebookEvent(action);
  }

  private confirm(): void {
    const count = this.counterService.get(CounterKey.MANUALLY_CREATED_FLASHCARDS);
    const user = this.user();
    // Strictly equal, so the invitation belongs to one card: cards 1 and 2 give the toast, card 3
    // the modal, card 4 the toast again. Somebody who knows the web app, or whose user is not
    // loaded yet at card 3, gets the toast there too.
    if (count === WEB_APP_INVITATION_COUNT && user && !hasUsedWebApp(user)) {
      // Written before the modal opens. Should the storage throw, the modal stays shut and
      // onCreated logs the error; the card itself is not affected.
      localStorage.setItem(AppStorageKey.WEBAPP_FEATURE_PROMPT_FLASHCARD, 'true');
      this.tryWebModalService.openFlashcardThemedModal().subscribe();
    } else {
      void this.utilsService.showToastMessage(this.translationService.get('CREATE_FLASHCARD.FLASHCARD_CREATED'));
    }
  }
}
