/*
 * Leads the user through a chain of sheets, from the choice between manual and AI creation over
 * the kind of source to the input itself. Each step opens its sheet through ask, waits for the
 * answer and then calls the method of the next step, or on BACK that of the step before. No step
 * is remembered in a field: studyset, topics and slideset travel as arguments. The steps await
 * each other, so the promise of the first call settles only when the whole chain has ended.
 */
import { Injectable, Type, inject } from '@angular/core';
import { TranslationService } from '@/core/i18n/translation.service';
import { Slideset } from '@/models/slideset';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions, presentForAnswer } from '@/ui/overlays/overlay-presentation';
import { CreationModeState, CreationSheetAnswer } from '../flashcard-creation/creation-sheet-answer';

/** For what is typed: no swipe closes these by accident. */
const HighSheetOptions = { cssClass: 'move-up-modal' };

/**
 * These names and the actions below go to analytics as they are, so a change here splits the
 * recorded flow into old and new values.
 */
const ModeStep = 'select_fc_creation_type';
const TypeStep = 'select_ai_creation_type';
const DocumentStep = 'select_or_upload_file';
const PagesStep = 'select_file_pages';

/** Leads to new flashcards for a studyset: sheet after sheet, each with a way back to the one before. */
@Injectable({ providedIn: 'root' })
export class AiCreationModalsService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly modalController = inject(ModalController);
  private readonly navigationService = inject(NavigationService);
  private readonly translationService = inject(TranslationService);

  /** The source says for analytics from where. Answers when the user has left the sheets. */
  async openCreationModeModal(studyset: Studyset, source?: string): Promise<void> {
    // Without a source no opening is tracked, yet the sheets appear all the same and their steps
    // are still recorded.
    if (source)
      this.analyticsService.trackEvent({
        action: 'studyset_create_flashcards_context_menu_open',
        properties: { source },
      });
    await this.selectMode(studyset);
  }

  private async selectMode(studyset: Studyset): Promise<void> {
    const answer = await this.ask('FLASHCARD_OVERVIEW.ADD_FLASHCARDS', AutoHeightSheetOptions, {}, () =>
      import('../flashcard-creation/creation-mode-modal.component').then((m) => m.CreationModeModalComponent),
    );
    // A sheet that closes without an answer gives undefined, which no case matches, so it ends up
    // in default and counts as closed.
    switch (answer?.creationState) {
      case CreationModeState.TOPIC_SELECT:
        this.trackInteractionFlow(ModeStep, 'click_generate_ai');
        return this.selectType(studyset);
      case CreationModeState.MANUALLY:
        this.trackInteractionFlow(ModeStep, 'click_create_manually');
        // The navigation is not awaited: void drops its result, and the chain ends here while the
        // page may still be changing.
        return void this.navigationService.navigateToCreateFlashcard(studyset.id, 'flashcards-tab');
      default:
        this.trackInteractionFlow(ModeStep, 'close');
    }
  }

  private async selectType(studyset: Studyset): Promise<void> {
    const props = { studysetName: studyset.name };
    const answer = await this.ask('SMART_CREATION.GENERATE_WITH_AI', AutoHeightSheetOptions, props, () =>
      import('../flashcard-creation/creation-type-select.component').then((m) => m.CreationTypeSelectComponent),
    );
    switch (answer?.creationState) {
      case CreationModeState.BACK:
        this.trackInteractionFlow(TypeStep, 'back');
        return this.selectMode(studyset);
      case CreationModeState.GENERATE_FROM_TOPIC:
        this.trackInteractionFlow(TypeStep, 'click_topics_option');
        // The topics that came with the answer go on to the next sheet. When there are none, the
        // default parameter of enterTopics turns undefined into an empty list.
        return this.enterTopics(studyset, answer.createdTopics);
      case CreationModeState.GENERATE_FROM_TEXT:
        this.trackInteractionFlow(TypeStep, 'click_text_option');
        return this.enterText(studyset);
      case CreationModeState.GENERATE_FROM_DOCUMENT:
        this.trackInteractionFlow(TypeStep, 'click_file_option');
        return this.selectDocument(studyset);
      default:
        this.trackInteractionFlow(TypeStep, 'close');
    }
  }

  private async enterTopics(studyset: Studyset, createdTopics: readonly string[] = []): Promise<void> {
    const answer = await this.ask('SMART_CREATION.SELECT_TOPICS', HighSheetOptions, { studyset, createdTopics }, () =>
      import('../flashcard-creation/topics-input-modal.component').then((m) => m.TopicsInputModalComponent),
    );
    // Only BACK leads on from here. With any other answer, or none, the method returns and the
    // waiting steps before it finish too.
    if (answer?.creationState === CreationModeState.BACK) await this.selectType(studyset);
  }

  private async enterText(studyset: Studyset): Promise<void> {
    const answer = await this.ask('SMART_CREATION.WRITE_OR_PASTE_TEXT', HighSheetOptions, { studyset }, () =>
      import('../flashcard-creation/text-generation-modal.component').then((m) => m.TextGenerationModalComponent),
    );
    if (answer?.creationState === CreationModeState.BACK) await this.selectType(studyset);
  }

  private async selectDocument(studyset: Studyset): Promise<void> {
    const answer = await this.ask('SMART_CREATION.SELECT_OR_UPLOAD_FILE', AutoHeightSheetOptions, { studyset }, () =>
      import('../flashcard-creation/document-selection-modal.component').then((m) => m.DocumentSelectionModalComponent),
    );
    // BACK is looked at before the slideset, so an answer that carried both would still lead back
    // to the choice of the type.
    if (answer?.creationState === CreationModeState.BACK) {
      this.trackInteractionFlow(DocumentStep, 'back');
      return this.selectType(studyset);
    }
    // A chosen file is recognised by its slideset alone, whatever creationState says. For example,
    // an answer with a slideset and no state opens the pages of that slideset.
    if (answer?.slideset) {
      this.trackInteractionFlow(DocumentStep, 'select_file');
      return this.selectPages(studyset, answer.slideset);
    }
    this.trackInteractionFlow(DocumentStep, 'close');
  }

  private async selectPages(studyset: Studyset, slideset: Slideset): Promise<void> {
    const answer = await this.ask('SMART_CREATION.SELECT_PAGES', HighSheetOptions, { studyset, slideset }, () =>
      import('../flashcard-creation/document-page-selection-modal.component').then(
        (m) => m.DocumentPageSelectionModalComponent,
      ),
    );
    // Two outcomes are told apart: BACK reopens the choice of the document, and anything else,
    // undefined included, is tracked as close and ends the chain.
    const isBack = answer?.creationState === CreationModeState.BACK;
    this.trackInteractionFlow(PagesStep, isBack ? 'back' : 'close');
    if (isBack) await this.selectDocument(studyset);
  }

  /**
   * The one way by which all steps open a sheet. The component comes as a function, so its code is
   * imported when the sheet is needed and not with this service. The title is translated at that
   * moment as well and serves as the label for screen readers. The result is undefined when the
   * sheet gives no answer, and each caller has to deal with that.
   */
  private async ask(
    titleTranslationKey: string,
    options: { readonly cssClass: string },
    componentProps: Record<string, unknown>,
    load: () => Promise<Type<unknown>>,
  ): Promise<CreationSheetAnswer | undefined> {
    const modal = await createForOneTap(async () =>
      this.modalController.create({
        ...options,
        component: await load(),
        componentProps,
        htmlAttributes: { 'aria-label': this.translationService.get(titleTranslationKey) },
      }),
    );
    return presentForAnswer(modal);
  }

  private trackInteractionFlow(step: string, action: string): void {
    this.analyticsService.trackEvent({
      action: 'studyset_create_flashcards_context_menu_interact',
      properties: { action, step },
    });
  }
}
