import { Injectable, inject } from '@angular/core';
import { Observable, defer, map, of, tap } from 'rxjs';
import { ContentDestinationSelectionMode } from '@/core/analytics/tracking-source';
import { LoggerService } from '@/core/errors/logger.service';
import { OfflineErrorType } from '@/core/errors/offline-mode.error';
import { TranslationService } from '@/core/i18n/translation.service';
import { NetworkService } from '@/core/platform/network.service';
import { pluck } from '@/core/util/functions';
import { Explanation } from '@/features/quiz-ai/public/smart-explain-generation.service';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { Studyset } from '@/models/studyset';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions, presentModalAsObservable } from '@/ui/overlays/overlay-presentation';
import { UtilsService } from '@/ui/overlays/utils.service';
import type { ContentDestinationClosing } from '../content-destination/content-destination.service';
import { ContentDestination } from './studyset-creation.types';

export interface ContentDestinationRequest {
  readonly mode: ContentDestinationSelectionMode;
  readonly selectionInfos: readonly FlashcardSelectionInfo[];
  /** Where all of them are now. */
  readonly sourceStudyset?: Studyset;
  readonly summary?: Explanation;
  readonly trackingSource?: string;
}

export interface ContentDestinationSelectionResult {
  /** False for an exam, and for a studyset that was made for this: look whether there is a destination. */
  readonly wasMovedSuccessfully: boolean;
  readonly destination?: ContentDestination;
  readonly flashcardIds?: readonly number[];
}

const OfflineErrors: Readonly<Partial<Record<ContentDestinationSelectionMode, OfflineErrorType>>> = {
  [ContentDestinationSelectionMode.MOVE]: OfflineErrorType.FLASHCARD_MOVING_UNSUPPORTED,
  [ContentDestinationSelectionMode.ADD]: OfflineErrorType.FLASHCARD_ADDING_UNSUPPORTED,
  [ContentDestinationSelectionMode.ADD_AI_FLASHCARD]: OfflineErrorType.FLASHCARD_ADDING_UNSUPPORTED,
};

/** Lets the user choose a studyset for something that comes from elsewhere, and brings it there. */
@Injectable({ providedIn: 'root' })
export class FlashcardsDestinationSelectionModalService {
  private readonly loggerService = inject(LoggerService);
  private readonly modalController = inject(ModalController);
  private readonly networkService = inject(NetworkService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  /** Opens at each subscription, and emits once. */
  showModal(request: ContentDestinationRequest): Observable<ContentDestinationSelectionResult> {
    return defer(() => {
      if (!this.networkService.isConnected()) {
        const error = OfflineErrors[request.mode];
        if (error) this.utilsService.showOfflineErrorAlert(error);
        return of({ wasMovedSuccessfully: false });
      }
      return this.open(request).pipe(
        map((closing) => {
          if (!closing) return { wasMovedSuccessfully: false };
          const wasMovedSuccessfully = !closing.wasCancelled && !!closing.wasMovedSuccessfully;
          const flashcardIds = request.selectionInfos.map(pluck('flashcardId'));
          return { wasMovedSuccessfully, destination: closing.destination, flashcardIds };
        }),
      );
    });
  }

  /** For an explanation that becomes a note. */
  showNoteDestinationSelectionModal(
    request: Pick<ContentDestinationRequest, 'mode' | 'summary'>,
  ): Observable<ContentDestinationClosing | undefined> {
    return defer(() => {
      if (this.networkService.isConnected()) return this.open(request);
      this.utilsService.showOfflineErrorAlert(OfflineErrorType.INTERNET_CONNECTION_REQUIRED);
      return of({ wasMovedSuccessfully: false });
    }).pipe(
      tap((closing) => {
        if (closing?.wasCancelled) this.loggerService.warn('Cancelled the note destination selection modal');
        else if (closing?.wasMovedSuccessfully)
          this.loggerService.info('Successfully selected a destination for the note:', closing.destination);
      }),
    );
  }

  private open({
    mode,
    selectionInfos = [],
    sourceStudyset,
    summary,
    trackingSource,
  }: Partial<ContentDestinationRequest>): Observable<ContentDestinationClosing | undefined> {
    return presentModalAsObservable<ContentDestinationClosing>(() =>
      createForOneTap(async () => {
        const { FlashcardsDestinationSelectionModalComponent } =
          await import('../content-destination/content-destination-selection-modal/content-destination-selection-modal.component');
        return this.modalController.create({
          ...AutoHeightSheetOptions,
          component: FlashcardsDestinationSelectionModalComponent,
          componentProps: { mode, selectionInfos, sourceStudyset, summary, trackingSource },
          htmlAttributes: { 'aria-label': this.translationService.get('FLASHCARDS_ADD.ADD_TO_OWN_SET') },
        });
      }),
    );
  }
}
