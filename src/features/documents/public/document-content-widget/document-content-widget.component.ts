/*
 * Shows the first slidesets of a studyset as cards inside a content group, with an upload button
 * for the creator. Which body appears depends on two inputs: cards when there are ids, a loading
 * or retry state when there are none although the studyset's count says otherwise, and an info
 * card when that count is zero. The ids belong to the parent; a reload starts a fetch without
 * using its result, so new cards appear only once the parent passes new ids.
 */
import { Component, booleanAttribute, computed, inject, input, output, signal } from '@angular/core';
import { finalize } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SlidesetsService } from '@/data/api/slidesets/slidesets.service';
import { Slideset } from '@/models/slideset';
import { Studyset } from '@/models/studyset';
import { ContentType } from '@/models/studyset-detail-tab';
import { NavigationService } from '@/session/navigation.service';
import { InfoCardComponent } from '@/ui/kit/info-card/info-card.component';
import { ContentGroupComponent } from '@/ui/widgets/content-group/content-group.component';
import { ListLayoutComponent } from '@/ui/widgets/list-layout/list-layout.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { DocumentUploadButtonComponent } from '../document-upload-button.component';
import { SlidesetCardComponent } from '../slideset-card/slideset-card.component';

/**
 * Limits the cards alone. With 14 ids, 10 cards are drawn, while the content group is still given
 * the studyset's full count.
 */
const MAX_CONTENT_COUNT = 10;

/** The first documents of a studyset, among its other content. */
@Component({
  selector: 'app-document-content-widget',
  imports: [
    ContentGroupComponent,
    DocumentUploadButtonComponent,
    InfoCardComponent,
    ListLayoutComponent,
    ListStateComponent,
    SlidesetCardComponent,
    TranslatePipe,
  ],
  template: `
    <app-content-group [count]="studyset().slidesetCount" [type]="type" (showAll)="showAll.emit()">
      @if (slidesetIds().length) {
        <app-list-layout [carousel]="slidesetIds().length > 1">
          @for (slidesetId of shownIds(); track slidesetId) {
            <app-slideset-card
              [index]="$index"
              [slidesetId]="slidesetId"
              [studyset]="studyset()"
              (slidesetClick)="openDocument($event)"
            />
          }
        </app-list-layout>
      } @else if (studyset().slidesetCount) {
        <app-list-state errorKey="ERROR.ERROR_SLIDESETS_GET" [isLoading]="isLoading()" (retried)="reload()" />
      } @else {
        <ui-info-card icon="app-icon-documents" isCenteredLayout isFlatDesign>
          <ng-container slot="header">{{ 'SUBJECT.NO_CONTENT.DOCUMENTS' | translate }}</ng-container>
          <ng-container slot="description">{{ 'SUBJECT.NO_CONTENT.DOCUMENTS_DESC' | translate }}</ng-container>
        </ui-info-card>
      }
      @if (isCreatorView()) {
        <app-document-upload-button [studyset]="studyset()" />
      }
    </app-content-group>
  `,
  styles: `
    app-list-layout {
      --list-layout-item-width: min(90%, 34rem);
      /* From edge to edge of the page */
      margin: 0 var(--page-bleed);
    }
  `,
})
export class DocumentContentWidgetComponent {
  readonly studyset = input.required<Studyset>();
  readonly isCreatorView = input(false, { transform: booleanAttribute });
  /**
   * Empty by default, which sends the template on to the studyset's count: with a count of 3 and
   * no ids it shows the list state and its retry, with a count of 0 the info card.
   */
  readonly slidesetIds = input<readonly number[]>([]);
  readonly showAll = output();

  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly slidesetsService = inject(SlidesetsService);

  protected readonly type = ContentType.SLIDESETS;
  /**
   * Starts as false because the widget fetches nothing by itself; only a retry sets it.
   */
  protected readonly isLoading = signal(false);
  /**
   * Slicing makes a new array, so the parent's list stays untouched, and a list shorter than the
   * limit is shown whole.
   */
  protected readonly shownIds = computed(() => this.slidesetIds().slice(0, MAX_CONTENT_COUNT));

  protected reload(): void {
    this.isLoading.set(true);
    // The flag is cleared in finalize, which runs after success and failure alike, so a failed
    // retry can be repeated. The error handler keeps the failure from surfacing as an unhandled
    // error.
    this.slidesetsService
      .fetchSlidesets(this.studyset())
      .pipe(finalize(() => this.isLoading.set(false)))
      .subscribe({ error: (error: unknown) => this.loggerService.warn(error) });
  }
  protected openDocument({ id }: Slideset): void {
    void this.navigationService.navigateToDocumentViewer(this.studyset().id, id);
  }
}
