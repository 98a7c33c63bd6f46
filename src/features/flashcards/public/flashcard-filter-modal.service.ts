import { Injectable, forwardRef, inject } from '@angular/core';
import { BehaviorSubject, Observable } from 'rxjs';
import { EventProperties } from '@/core/analytics/analytics-event';
import { TranslationService } from '@/core/i18n/translation.service';
import { haveSameElements } from '@/core/util/lists';
import { FlashcardFilterSettings, FlashcardLocation, areFilterSettingsEqual } from '@/models/flashcard-filter-settings';
import { Studyset } from '@/models/studyset';
import { Tag } from '@/models/tag';
import { AnalyticsService } from '@/session/analytics.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions, presentForAnswer } from '@/ui/overlays/overlay-presentation';

export interface QuantityBounds {
  readonly minQuantity: number;
  readonly maxQuantity: number;
}

export interface FlashcardFilterModalOptions {
  /** Decides which settings there are, and how they are called. */
  readonly location: FlashcardLocation;
  readonly initialFilterSettings: FlashcardFilterSettings;
  readonly studyset: Studyset;
  /** Only for a quiz. */
  readonly quantityBounds?: QuantityBounds;
  readonly studysetTags?: readonly Tag[];
  /** Not for pupils, who have no university. */
  readonly showUniversityCreators: boolean;
  readonly untaggedItemsCount: number;
}

/** What a quiz knows about the cards that the settings select. */
export interface FilterDialogDynamicUpdate {
  readonly isLoading?: boolean;
  readonly isButtonDisabled?: boolean;
  readonly explainerTranslationKey?: string;
  readonly quantity?: number;
  readonly maxQuantity?: number;
}

/** Follows what the user does while the dialog is open. */
export interface FlashcardFilterDelegate {
  /** Only a quiz is asked. */
  readonly dynamicUpdate$?: Observable<FilterDialogDynamicUpdate>;
  setFilterSettings(settings: FlashcardFilterSettings): void;
  /** Called once, when the dialog starts to close. */
  destroy(): void;
}

/** The dialog with the filters and settings of flashcard lists, learning modes and quizzes. */
@Injectable({ providedIn: 'root' })
export class FlashcardFilterModalService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  private readonly isShown = new BehaviorSubject(false);
  /** Until the dialog has moved out, which is later than its answer. */
  readonly isShown$ = this.isShown.asObservable();

  /** Answers with the new settings when the user has changed and confirmed them; in a quiz also with unchanged ones. */
  async showModal(
    options: FlashcardFilterModalOptions,
    delegate?: FlashcardFilterDelegate,
  ): Promise<FlashcardFilterSettings | undefined> {
    const isQuiz = options.location === FlashcardLocation.QUIZ;
    if (!isQuiz) this.track('flashcards_open_filter', options);
    const modal = await this.createModal(options, delegate);
    void modal.onDidDismiss().then(() => this.isShown.next(false));
    this.isShown.next(true);
    const settings = await presentForAnswer<FlashcardFilterSettings>(modal);
    delegate?.destroy();
    if (isQuiz) return settings;
    if (!settings || areFilterSettingsEqual(settings, options.initialFilterSettings)) {
      this.track('flashcards_close_filter_unchanged', options);
      return undefined;
    }
    this.trackChange(settings, options);
    return settings;
  }

  private createModal(
    options: FlashcardFilterModalOptions,
    delegate: FlashcardFilterDelegate | undefined,
  ): Promise<HTMLIonModalElement> {
    return createForOneTap(async () => {
      const { FlashcardFilterComponent } = await import('../flashcard-filter/flashcard-filter.component');
      return this.modalController.create({
        ...AutoHeightSheetOptions,
        component: FlashcardFilterComponent,
        componentProps: { options, delegate },
        htmlAttributes: { 'aria-label': this.translationService.get('SEARCH_FILTER.FILTERS') },
      });
    });
  }

  private trackChange(settings: FlashcardFilterSettings, options: FlashcardFilterModalOptions): void {
    const { initialFilterSettings, studysetTags = [] } = options;
    const { orderMode, filterTagIds } = settings;
    if (orderMode !== initialFilterSettings.orderMode) this.track('flashcard_order_changed', options, { orderMode });
    if (filterTagIds && !haveSameElements(filterTagIds, initialFilterSettings.filterTagIds)) {
      const filterTags = studysetTags.filter(({ id }) => filterTagIds.includes(id)).map(({ name }) => name);
      this.track('flashcards_filter_by_tag', options, { filterTags });
    }
    this.track('flashcards_change_filter', options);
  }

  private track(action: string, { location }: FlashcardFilterModalOptions, properties?: EventProperties): void {
    this.analyticsService.trackEvent({ action, properties: { page: location, ...properties } });
  }
}

/** What a quiz sees of it. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => QuizFilterModalService) })
export abstract class QuizFilterModalBaseService {
  abstract readonly isShown$: Observable<boolean>;
  abstract readonly showModal: FlashcardFilterModalService['showModal'];
}

@Injectable({ providedIn: 'root' })
export class QuizFilterModalService extends QuizFilterModalBaseService {
  private readonly flashcardFilterModalService = inject(FlashcardFilterModalService);

  readonly isShown$ = this.flashcardFilterModalService.isShown$;
  readonly showModal: FlashcardFilterModalService['showModal'] = (...args) =>
    this.flashcardFilterModalService.showModal(...args);
}
