import { Component, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, map, switchMap } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { SyncEvent, SyncEventType } from '@/core/bus/sync-event';
import { injectLazily } from '@/core/util/inject-lazily';
import { SpacedRepetitionUtilService } from '@/features/learning/public/spaced-repetition-util.service';
import { FavoriteStudysetsService } from '@/features/library/public/favorite-studysets.service';
import { StudysetCardFavoriteSectionComponent } from '@/features/library/public/studyset-card/studyset-card-favorite-section.component';
import { StudysetCardPresentationComponent } from '@/features/library/public/studyset-card/studyset-card-presentation.component';
import { Studyset } from '@/models/studyset';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { NavigationService } from '@/session/navigation.service';
import { PreventParentActivatedDirective } from '@/ui/kit/prevent-parent-activated/prevent-parent-activated.directive';
import { SyncButtonComponent } from '@/ui/kit/sync-button/sync-button.component';
import { SyncState } from '@/ui/kit/sync-button/sync-state';
import { SpacedRepetitionBadgeComponent } from '@/ui/widgets/studyset-badges/spaced-repetition-badge.component';

/** A studyset to go on with. */
@Component({
  selector: 'app-recent-studyset-card',
  imports: [
    PreventParentActivatedDirective,
    SpacedRepetitionBadgeComponent,
    StudysetCardFavoriteSectionComponent,
    StudysetCardPresentationComponent,
    SyncButtonComponent,
  ],
  template: `
    <app-studyset-card-presentation
      [isClickable]="true"
      [isRecentlyOpenedStudyset]="true"
      [showCountsBar]="false"
      [showMaintopic]="false"
      [elapsedDurationInSeconds]="studyset().lastUsed"
      [studyset]="studyset()"
      (cardClick)="open($event)"
    >
      <ng-container header-details>
        @if (isSyncIconVisible()) {
          <ui-sync-button isDisabled uiPreventParentActivated [syncState]="SyncState.SYNCHRONIZED" />
        }
        @if (showSpacedRepetitionBadge()) {
          <ui-spaced-repetition-badge [count]="studyset().repetitionCount" />
        } @else if (!isOwnStudyset()) {
          <app-studyset-card-favorite-section [studyset]="studyset()" (isFavoriteChange)="changeFavorite($event)" />
        }
      </ng-container>
    </app-studyset-card-presentation>
  `,
  styles: `
    /* In line with the heart, which has room around it for a finger */
    :is(ui-sync-button, ui-spaced-repetition-badge):last-child {
      margin-inline-end: var(--spacer-sm);
    }
  `,
})
export class RecentStudysetCardComponent {
  readonly studyset = input.required<Studyset>();
  readonly studysetCardClicked = output<Studyset>();

  private readonly favoriteStudysetsService = inject(FavoriteStudysetsService);
  private readonly navigationService = inject(NavigationService);
  private readonly syncInfoService = injectLazily(() =>
    import('@/data/device/sync-info.service').then((m) => m.SyncInfoService),
  );

  protected readonly SyncState = SyncState;
  /** Whether it can be learned without a connection. */
  protected readonly isSyncIconVisible = signal(false);
  protected readonly isOwnStudyset = computed(() => isOwnStudyset(this.studyset()));
  protected readonly showSpacedRepetitionBadge = computed(() =>
    SpacedRepetitionUtilService.showReviewBadge(this.studyset()),
  );

  constructor() {
    toObservable(this.studyset)
      .pipe(
        map(({ id }) => id),
        distinctUntilChanged(),
        switchMap((id) => this.syncInfoService.getSyncInfoForStudyset(id).catch(() => false)),
        takeUntilDestroyed(),
      )
      .subscribe((isSynchronized) => this.isSyncIconVisible.set(isSynchronized));
    inject(MessageService)
      .onSyncEvent()
      .pipe(takeUntilDestroyed())
      .subscribe((event) => this.followSync(event));
  }

  protected open(event: Event): void {
    event.stopPropagation();
    this.studysetCardClicked.emit(this.studyset());
    void this.navigationService.navigateForwardToStudyset(this.studyset().id, 'feed_carousel');
  }

  protected changeFavorite(isFavorite: boolean): void {
    if (isFavorite) this.favoriteStudysetsService.addFavorite(this.studyset());
    else this.favoriteStudysetsService.removeFavorite(this.studyset());
  }

  private followSync({ type, data }: SyncEvent): void {
    if (data.studysetId !== this.studyset().id) return;
    if (type === SyncEventType.SYNC_DATA_REMOVED) this.isSyncIconVisible.set(false);
    if (type === SyncEventType.SYNC_IN_PROGRESS && !data.syncInProgress && data.syncSuccessful)
      this.isSyncIconVisible.set(true);
  }
}
