import { Injectable, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { pluck } from '@/core/util/functions';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { FlashcardsStoreFacade } from '@/data/store/flashcards/flashcards-store.facade';
import { FlashcardDataServiceDirectory } from '@/features/learning/public/flashcard-data/flashcard-data-service.directory';
import { CreateEditMode } from '@/models/create-edit-mode';
import { Flashcard } from '@/models/flashcard';
import { Studyset } from '@/models/studyset';
import { Tag } from '@/models/tag';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { presentForAnswer } from '@/ui/overlays/overlay-presentation';
import { ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { FlashcardTag, FlashcardTagsService } from './flashcard-tags.service';

export interface TagInputModalDelegate {
  /** Gets the whole list after every change of it. */
  setTagsFromModal(tags: readonly FlashcardTag[]): void;
  /** Ends when a typed tag is in the list, or could not be made. The modal may have closed before. */
  onAddition?(addition: Promise<void>): void;
}

export interface TagInputModalProps {
  readonly studyset: Studyset;
  /** Those that the card has. */
  readonly tags: readonly FlashcardTag[];
  /** Those that it can get. */
  readonly allParentTags: readonly Tag[];
  readonly delegate: TagInputModalDelegate;
  /** For analytics. */
  readonly mode: CreateEditMode;
}

/** Lets the user change the tags of a card. */
@Injectable({ providedIn: 'root' })
export class TagInputModalService {
  private readonly flashcardDataServiceDirectory = inject(FlashcardDataServiceDirectory);
  private readonly flashcardTagsService = inject(FlashcardTagsService);
  private readonly flashcardsStoreFacade = inject(FlashcardsStoreFacade);
  private readonly loggerService = inject(LoggerService);
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  /** Answers when the modal closes. What has changed is saved after that. */
  async showModal(
    studyset: Studyset | undefined,
    flashcard: Flashcard | undefined,
    allParentTags: readonly Tag[] | undefined,
    mode: CreateEditMode,
  ): Promise<void> {
    if (!studyset || !flashcard || !allParentTags) return;
    const tags = this.flashcardTagsService.getFlashcardTags(flashcard, allParentTags);
    let changedTags: readonly FlashcardTag[] | undefined;
    let lastAddition: Promise<void> | undefined;
    const delegate: TagInputModalDelegate = {
      setTagsFromModal: (list) => (changedTags = list),
      onAddition: (addition) => (lastAddition = addition),
    };
    await this.open({ studyset, tags, allParentTags, delegate, mode });
    const save = () => changedTags && this.save(studyset, flashcard, tags, changedTags);
    if (lastAddition) void lastAddition.then(save);
    else void save();
  }

  /** For a card that its screen saves. */
  async open(props: TagInputModalProps): Promise<void> {
    await presentForAnswer(
      await createForOneTap(async () => {
        const { TagInputModalComponent } = await import('../../tag-input-modal/tag-input-modal.component');
        return this.modalController.create({
          component: TagInputModalComponent,
          componentProps: { ...props },
          cssClass: 'move-up-modal',
          htmlAttributes: { 'aria-label': this.translationService.get('TAGS.ADD_TAG') },
        });
      }),
    );
  }

  private async save(
    studyset: Studyset,
    flashcard: Flashcard,
    previousTags: readonly FlashcardTag[],
    newTags: readonly FlashcardTag[],
  ): Promise<void> {
    // The modal knows only tags of this studyset, and none before they have loaded: the others stay on the card
    const previousIds = previousTags.map(pluck('id'));
    const unknownIds = flashcard.tagIds.filter((id) => !previousIds.includes(id));
    const tagIds = [...newTags.filter(({ isSelfApplied }) => isSelfApplied).map(pluck('id')), ...unknownIds];
    const dataService = this.flashcardDataServiceDirectory.getDataServiceForStudysetId(studyset.id);
    if (!dataService) return;
    try {
      const answer = await firstValueOrNull(dataService.updateFlashcardTags(studyset, flashcard, tagIds));
      if (answer === null) throw new Error('The tags were not saved');
    } catch (error) {
      this.loggerService.error(error);
      // The store has shown them from the start
      const changes = { tagIds: flashcard.tagIds };
      this.flashcardsStoreFacade.updateFlashcard(studyset.id, { id: flashcard.id, changes });
      void this.utilsService.showToastMessage(this.translationService.get('ERROR.ERROR_GENERIC'), ToastType.ERROR);
    }
  }
}
