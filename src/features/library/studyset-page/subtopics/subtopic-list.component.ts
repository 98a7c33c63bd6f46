/*
 * Renders a studyset's subtopics as cards from a list of ids, cut to a maximum if one is given.
 * The ids decide which cards exist and in what order, and the studysets for them are read live
 * from the store. A click is tracked first and then leads to the subtopic.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, map, of, switchMap } from 'rxjs';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ListLayoutComponent } from '@/ui/widgets/list-layout/list-layout.component';
import { SubtopicCardComponent } from './subtopic-card.component';

@Component({
  selector: 'app-subtopic-list',
  imports: [ListLayoutComponent, SubtopicCardComponent],
  template: `
    <app-list-layout>
      @for (id of shownIds(); track id) {
        <app-subtopic-card [showCounts]="false" [studyset]="subtopics()[id]" (studysetClick)="openSubtopic($event)" />
      }
    </app-list-layout>
  `,
  styles: `
    app-list-layout {
      --list-layout-gap: var(--spacer-sm);
      --list-layout-padding: 0;
    }
  `,
})
export class SubtopicListComponent {
  /** That above the subtopics. */
  readonly studyset = input.required<Studyset>();
  readonly subtopicIds = input<readonly number[]>([]);
  /** All without it. */
  readonly maxItemsCount = input<number>();

  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly navigationService = inject(NavigationService);

  /**
   * An undefined maximum makes slice run to the end. With the ids 4, 7, 9, 12 and a maximum of 3,
   * the cards are 4, 7 and 9.
   */
  protected readonly shownIds = computed(() => this.subtopicIds().slice(0, this.maxItemsCount()));
  /**
   * combineLatest emits only once each id has delivered, and with an empty array it completes
   * without a value, so of([]) is needed to clear the record. Keyed by id, the record gives
   * undefined for a studyset that is not there yet, and its card shows up without one.
   */
  protected readonly subtopics = toSignal(
    toObservable(this.shownIds).pipe(
      switchMap((ids) =>
        ids.length ? combineLatest(ids.map((id) => this.studysetsStoreFacade.studysetByIdUnfiltered(id))) : of([]),
      ),
      map((subtopics): Readonly<Record<number, Studyset | undefined>> =>
        Object.fromEntries(subtopics.map((subtopic) => [subtopic?.id, subtopic])),
      ),
    ),
    { initialValue: {} as Readonly<Record<number, Studyset | undefined>> },
  );

  protected openSubtopic(id: number): void {
    // The group reported is that of the studyset above, not of the subtopic clicked.
    const { contributionGroup } = this.studyset();
    this.analyticsService.trackEvent({ action: 'consumer_subtopic_click', properties: { contributionGroup } });
    void this.navigationService.navigateForwardToStudyset(id, 'subsets_list');
  }
}
