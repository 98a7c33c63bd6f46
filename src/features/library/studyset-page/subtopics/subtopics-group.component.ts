/*
 * Lays out the subtopics section of a studyset: heading with count, list, placeholders or error,
 * and a toggle between few and all. The parent loads the ids and passes in how the loading stands;
 * this component derives from that what to show and emits when the user wants another try. Ids
 * that are present win over both the error and the placeholders, so a reload does not take away a
 * list already on screen. The only state of its own is whether all subtopics are shown.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { rangeArray } from '@/core/util/lists';
import { Studyset } from '@/models/studyset';
import { ContentType } from '@/models/studyset-detail-tab';
import { canAddSubtopic } from '@/models/studyset-predicates';
import { AnalyticsService } from '@/session/analytics.service';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { ContentGroupComponent } from '@/ui/widgets/content-group/content-group.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { StudysetActionsService } from '../../studyset-actions/studyset-actions.service';
import { SubtopicCardComponent } from './subtopic-card.component';
import { SubtopicListComponent } from './subtopic-list.component';

/**
 * Limits the collapsed list as well as the placeholders, and the toggle appears only above this
 * number.
 */
const verticallyStackedSubsetsDefaultCount = 3;

/** The subtopics of a studyset, few at first. */
@Component({
  selector: 'app-subtopics-group',
  imports: [
    ContentGroupComponent,
    LinkButtonComponent,
    ListStateComponent,
    SubtopicCardComponent,
    SubtopicListComponent,
    TranslatePipe,
  ],
  template: `
    <app-content-group [type]="type" [count]="count()" [displayShowAllButton]="false">
      @if (canAdd()) {
        <button content-end accent size="sm" type="button" uiLinkButton (click)="addSubtopic()">
          {{ 'SUBJECT_CARD.ADD_SUBTOPIC' | translate }}
        </button>
      }
      @if (subtopicIds().length) {
        <app-subtopic-list [studyset]="studyset()" [subtopicIds]="subtopicIds()" [maxItemsCount]="maxItemsCount()" />
      }
      @if (hasFailed() && !subtopicIds().length) {
        <app-list-state errorKey="ERROR.ERROR_SUBTOPICS_GET" (retried)="retried.emit()" />
      } @else if (isWaiting()) {
        <div class="waiting">
          @for (place of places(); track place) {
            <app-subtopic-card />
          }
        </div>
      }
      @if (subtopicIds().length > defaultCount) {
        <button class="toggle" accent size="sm" type="button" uiLinkButton (click)="toggleShowAllSubsets()">
          {{ (showAllSubsets() ? 'CONSUMER_SUBJECT.SHOW_LESS' : 'CONSUMER_SUBJECT.SHOW_ALL') | translate }}
        </button>
      }
    </app-content-group>
  `,
  styles: `
    [content-end] {
      text-align: end;
    }
    .waiting {
      display: grid;
      gap: var(--spacer-sm);
    }
    .toggle {
      display: flex;
      margin: 0 auto;
    }
  `,
})
export class SubtopicsGroupComponent {
  readonly studyset = input.required<Studyset>();
  readonly subtopicIds = input<readonly number[]>([]);
  /** Keeps the place of subtopics that are on their way, so that nothing below them jumps. */
  readonly isLoading = input(false);
  /**
   * Shows the error only while there are no ids, and then takes precedence over the placeholders.
   */
  readonly hasFailed = input(false);
  readonly retried = output();

  private readonly studysetActionsService = inject(StudysetActionsService);
  private readonly analyticsService = inject(AnalyticsService);

  protected readonly type = ContentType.SUBTOPICS;
  protected readonly defaultCount = verticallyStackedSubsetsDefaultCount;
  /**
   * True only for a first load: once there are ids, loading again leaves the list in place.
   */
  protected readonly isWaiting = computed(() => this.isLoading() && !this.subtopicIds().length);
  /**
   * Until the ids are here, the number comes from the studyset itself, so the heading need not
   * start at zero. For a studyset with a subtopicCount of 8 it says 8 while waiting and then the
   * number of ids received.
   */
  protected readonly count = computed(() =>
    this.isWaiting() || this.hasFailed() ? this.studyset().subtopicCount : this.subtopicIds().length,
  );
  /**
   * Never more placeholders than the collapsed list has cards: a count of 8 gives three, a count
   * of 2 gives two.
   */
  protected readonly places = computed(() => rangeArray(Math.min(this.count(), this.defaultCount)));
  protected readonly canAdd = computed(() => canAddSubtopic(this.studyset()));
  protected readonly showAllSubsets = signal(false);
  /**
   * Undefined lifts the limit in the list component, whose slice then runs to the end.
   */
  protected readonly maxItemsCount = computed(() => (this.showAllSubsets() ? undefined : this.defaultCount));

  protected toggleShowAllSubsets(): void {
    this.showAllSubsets.update((isShown) => !isShown);
  }

  protected addSubtopic(): void {
    // The event is sent from the callback, which gets the name of the new subtopic, and not on the
    // click itself.
    this.studysetActionsService.addSubtopic(this.studyset(), (name) =>
      this.analyticsService.trackEvent({
        action: 'create_subset_complete',
        properties: { name, source: 'studyset_cta_button' },
      }),
    );
  }
}
