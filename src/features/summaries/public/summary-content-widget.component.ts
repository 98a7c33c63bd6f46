/*
 * Shows the first notes of a studyset as cards, or an info card if there are none, and in the
 * creator's view a button to make another. The parent hands in ids alone; the widget cuts the
 * list, and each card looks up its own note in the store. Opening and creating go through
 * services, whereas the wish to see all notes is passed up to the parent as an event.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Studyset } from '@/models/studyset';
import { getSummaryContentType } from '@/models/studyset-detail-tab';
import { Summary } from '@/models/summary';
import { SummaryTranslationKey } from '@/models/summary-translation-key';
import { NavigationService } from '@/session/navigation.service';
import { InfoCardComponent } from '@/ui/kit/info-card/info-card.component';
import { ContentGroupComponent } from '@/ui/widgets/content-group/content-group.component';
import { CreateButtonComponent } from '@/ui/widgets/create-button/create-button.component';
import { ListLayoutComponent } from '@/ui/widgets/list-layout/list-layout.component';
import { SummaryTranslationKeyPipe } from '@/ui/widgets/summary-translation-key.pipe';
import { SummaryActionsService } from './summary-actions.service';
import { SummaryCardComponent } from './summary-card/summary-card.component';

/**
 * Limits the cards, not the count: with 14 ids, the content group is told 14 while ten cards are
 * drawn.
 */
const MAX_CARDS = 10;

/** The latest notes of a studyset, among its other content. */
@Component({
  selector: 'app-summary-content-widget',
  imports: [
    ContentGroupComponent,
    CreateButtonComponent,
    InfoCardComponent,
    ListLayoutComponent,
    NgTemplateOutlet,
    SummaryCardComponent,
    SummaryTranslationKeyPipe,
    TranslatePipe,
  ],
  template: `
    <app-content-group [count]="summaryIds().length" [type]="type()" (showAll)="showAll.emit()">
      @if (summaryIds().length) {
        <app-list-layout [carousel]="summaryIds().length > 1">
          @for (summaryId of shownIds(); track summaryId) {
            <app-summary-card [studyset]="studyset()" [summaryId]="summaryId" (summaryClick)="openSummary($event)" />
          }
        </app-list-layout>
        <ng-container [ngTemplateOutlet]="createButton" />
      } @else {
        <ui-info-card icon="app-icon-summaries" isCenteredLayout isFlatDesign>
          <ng-container slot="header">{{ 'SUBJECT.NO_CONTENT.NOTES' | translate }}</ng-container>
          <ng-container slot="description">{{ 'SUBJECT.NO_CONTENT.NOTES_DESC' | translate }}</ng-container>
        </ui-info-card>
        <ng-container [ngTemplateOutlet]="createButton" />
      }
    </app-content-group>
    <ng-template #createButton>
      @if (isCreatorView()) {
        <app-create-button reducedSize data-cy="create-summary" (click)="createSummary()">
          <i icon class="app-icon-add" aria-hidden="true"></i>
          <span text>{{ SummaryTranslationKey.CREATE | summaryTranslationKey: studyset() | translate }}</span>
        </app-create-button>
      }
    </ng-template>
  `,
  styles: `
    app-list-layout {
      /* From edge to edge of the page */
      margin: 0 var(--page-bleed);
      --list-layout-item-width: min(90%, 34rem);
    }
    ui-info-card {
      margin-bottom: var(--spacer-sm);
    }
  `,
})
export class SummaryContentWidgetComponent {
  readonly studyset = input.required<Studyset>();
  /**
   * Thanks to booleanAttribute, a parent can write the bare attribute without a binding; the text
   * "false" still counts as false.
   */
  readonly isCreatorView = input(false, { transform: booleanAttribute });
  /**
   * Without a value the list is empty, so a parent that has no ids yet gets the same info card as
   * a studyset without notes.
   */
  readonly summaryIds = input<readonly number[]>([]);
  readonly showAll = output();

  private readonly navigationService = inject(NavigationService);
  private readonly summaryActionsService = inject(SummaryActionsService);

  /**
   * A template reaches only members of its class, so the imported constant needs a field.
   */
  protected readonly SummaryTranslationKey = SummaryTranslationKey;
  /**
   * Keeps the order of the input, so the latest notes appear here only if the parent puts them
   * first. A list of ten or fewer comes through whole, and slice leaves the input itself
   * unchanged.
   */
  protected readonly shownIds = computed(() => this.summaryIds().slice(0, MAX_CARDS));
  protected readonly type = computed(() => getSummaryContentType(this.studyset()));

  /**
   * The card emits the whole note, but the address needs just its id and that of the studyset.
   * `void` drops the result, as nothing here waits for the navigation.
   */
  protected openSummary({ id }: Summary): void {
    void this.navigationService.navigateToSummary(this.studyset().id, id);
  }
  protected createSummary(): void {
    void this.summaryActionsService.createSummary(this.studyset());
  }
}
