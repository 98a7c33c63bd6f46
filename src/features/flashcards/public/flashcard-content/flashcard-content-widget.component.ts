/*
 * Previews a studyset's flashcards and lets a creator add more. What shows depends on two inputs:
 * with ids there is the carousel, with no ids but a count above zero the loading or error state,
 * and with neither the card for an empty studyset. The ids come from the parent, while the loading
 * state comes from the data service. The button for creating cards is one template, placed below
 * the carousel or inside the empty card.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, booleanAttribute, inject, input, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { GlobalElementId } from '@/core/util/element-ids';
import { FlashcardDataService } from '@/features/learning/public/flashcard-data/flashcard-data.service';
import { AiCreationModalsService } from '@/features/quiz-ai/public/ai-creation-modals.service';
import { Studyset } from '@/models/studyset';
import { ContentType } from '@/models/studyset-detail-tab';
import { Tag } from '@/models/tag';
import { CreateButtonComponent } from '@/ui/widgets/create-button/create-button.component';
import { ContentGroupComponent } from '@/ui/widgets/content-group/content-group.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { FlashcardListCarouselComponent } from './flashcard-list-carousel.component';
import { NoFlashcardsCardComponent } from './no-flashcards-card.component';

/** The first flashcards of a studyset, among its other content. */
@Component({
  selector: 'app-flashcard-content-widget',
  imports: [
    ContentGroupComponent,
    CreateButtonComponent,
    FlashcardListCarouselComponent,
    ListStateComponent,
    NgTemplateOutlet,
    NoFlashcardsCardComponent,
    TranslatePipe,
  ],
  template: `
    <app-content-group [count]="studyset().flashcardCount" [type]="type" (showAll)="showAll.emit()">
      @if (flashcardIds().length) {
        <app-flashcard-list-carousel
          [allParentTags]="allParentTags()"
          [carousel]="flashcardIds().length > 1"
          [flashcardIds]="flashcardIds()"
          [flashcardStudysetTags]="flashcardStudysetTags()"
          [studyset]="studyset()"
        />
        <ng-container [ngTemplateOutlet]="createButton" />
      } @else if (studyset().flashcardCount) {
        <!-- They are on their way, or have failed to come -->
        <app-list-state errorKey="ERROR.ERROR_FLASHCARDS_GET" [isLoading]="isLoading()" (retried)="reload()" />
      } @else {
        <app-no-flashcards-card><ng-container [ngTemplateOutlet]="createButton" /></app-no-flashcards-card>
      }
    </app-content-group>
    <ng-template #createButton>
      @if (isCreatorView()) {
        <app-create-button reducedSize [id]="createButtonId" (click)="createFlashcards()">
          <i icon class="app-icon-add" aria-hidden="true"></i>
          <span text>{{ 'FLASHCARD_OVERVIEW.ADD_FLASHCARDS' | translate }}</span>
        </app-create-button>
      }
    </ng-template>
  `,
  styles: `
    app-flashcard-list-carousel {
      /* From edge to edge of the page */
      margin: 0 var(--page-bleed);
    }
  `,
})
export class FlashcardContentWidgetComponent {
  /**
   * Its flashcardCount separates "no cards at all" from "cards not here yet". With a count of 12
   * and no ids, the list state shows instead of the empty card.
   */
  readonly studyset = input.required<Studyset>();
  /**
   * The transform lets the bare attribute count as true. Without it the button for creating cards
   * stays away in every state.
   */
  readonly isCreatorView = input(false, { transform: booleanAttribute });
  /**
   * Decides on the carousel mode too: one id shows a single card without it, two or more switch it
   * on.
   */
  readonly flashcardIds = input<readonly number[]>([]);
  readonly flashcardStudysetTags = input<readonly Tag[]>([]);
  readonly allParentTags = input<readonly Tag[]>([]);
  readonly showAll = output();

  private readonly aiCreationModalsService = inject(AiCreationModalsService);
  private readonly flashcardDataService = inject(FlashcardDataService);

  protected readonly type = ContentType.FLASHCARDS;
  /**
   * An element id has to be unique on the page. The template with the button is used twice, but in
   * branches that exclude each other, so this widget renders it at most once.
   */
  protected readonly createButtonId = GlobalElementId.CREATE_FLASHCARDS_BUTTON;
  /**
   * Starts as true, so that the widget does not look failed before the service has reported
   * anything.
   */
  protected readonly isLoading = toSignal(this.flashcardDataService.loading$.pipe(map(({ loading }) => loading)), {
    initialValue: true,
  });

  /**
   * Only starts the loading. The cards themselves appear once the parent passes new flashcardIds,
   * and the progress shows through isLoading.
   */
  protected reload(): void {
    this.flashcardDataService.forceReload().subscribe();
  }
  /**
   * Reads the studyset at the time of the click and names the place the modal was opened from.
   * What is created there is not awaited here.
   */
  protected createFlashcards(): void {
    void this.aiCreationModalsService.openCreationModeModal(this.studyset(), 'studyset_overview');
  }
}
