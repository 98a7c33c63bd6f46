import { Component, TemplateRef, computed, effect, inject, input, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { ElementId } from '@/core/util/element-ids';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { DeferredTutorialService } from '@/features/guidance/public/deferred-tutorial.service';
import { isContextMenuIconVisible, isFavoriteStudyset } from '@/models/studyset-predicates';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { PreventParentActivatedDirective } from '@/ui/kit/prevent-parent-activated/prevent-parent-activated.directive';
import { SyncButtonComponent } from '@/ui/kit/sync-button/sync-button.component';
import { SpacedRepetitionBadgeComponent } from '@/ui/widgets/studyset-badges/spaced-repetition-badge.component';
import { SpacedRepetitionUtilService } from '@/features/learning/public/spaced-repetition-util.service';
import { FavoriteStudysetsService } from '../../public/favorite-studysets.service';
import { StudysetCardFavoriteSectionComponent } from '../../public/studyset-card/studyset-card-favorite-section.component';
import { StudysetCardPresentationComponent } from '../../public/studyset-card/studyset-card-presentation.component';
import { StudysetActionsService } from '../../studyset-actions/studyset-actions.service';
import { StudysetContextMenuModalService } from '../../studyset-actions/studyset-context-menu/studyset-context-menu-modal.service';
import { SubjectCardSyncStore } from '../../studyset-actions/subject-card-sync.store';

/** A studyset of the library with its signs and its menu. */
@Component({
  selector: 'app-studyset-card',
  imports: [
    IconButtonComponent,
    PreventParentActivatedDirective,
    SpacedRepetitionBadgeComponent,
    StudysetCardFavoriteSectionComponent,
    StudysetCardPresentationComponent,
    SyncButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './studyset-card.component.html',
  styles: `
    :host {
      display: block;
    }
    app-studyset-card-presentation {
      height: 100%;
    }
  `,
  providers: [SubjectCardSyncStore],
})
export class StudysetCardComponent {
  readonly studysetId = input.required<number>();
  /** In place of the subject. */
  readonly maintopicTemplate = input<TemplateRef<unknown>>();

  private readonly syncStore = inject(SubjectCardSyncStore);
  private readonly favoriteStudysetsService = inject(FavoriteStudysetsService);
  private readonly studysetActionsService = inject(StudysetActionsService);
  private readonly studysetContextMenuModalService = inject(StudysetContextMenuModalService);
  private readonly deferredTutorialService = inject(DeferredTutorialService);
  private readonly navigationService = inject(NavigationService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);

  protected readonly sync = this.syncStore.syncViewModel;
  protected readonly studyset = this.syncStore.studyset;
  /** As remembered while the user is on the way: a subject that came later would move the whole list. */
  protected readonly isPupil = toSignal(inject(UserStoreFacade).isPupil$, {
    initialValue: !!inject(BrowserStorageService).getItemLocalStorage<boolean>(SharedStorageKey.IS_PUPIL),
  });
  protected readonly isFavorite = computed(() => isFavoriteStudyset(this.studyset()));
  protected readonly hasMenu = computed(() => isContextMenuIconVisible(this.studyset()));
  protected readonly isDue = computed(() => SpacedRepetitionUtilService.showReviewBadge(this.studyset()));
  protected readonly elementId = computed(() => (this.isFavorite() ? ElementId.STUDYSET_CARD_FAVORITE : undefined));

  constructor() {
    effect(() => {
      const id = this.studysetId();
      untracked(() => this.syncStore.setStudysetId(id));
    });
  }

  protected studysetCardClicked(event: Event): void {
    event.stopPropagation();
    if (this.sync().disabled) return;
    this.analyticsService.trackEvent({ action: 'subjects_open_subject' });
    void this.navigationService.navigateForwardToStudyset(this.studysetId(), 'studysets_library');
  }

  protected removeFavorite(): void {
    const studyset = this.studyset();
    if (studyset && !this.sync().disabled) this.favoriteStudysetsService.removeFavorite(studyset);
  }

  protected async moreClicked(event: Event): Promise<void> {
    event.stopPropagation();
    this.deferredTutorialService.removeAllTooltips();
    const studyset = this.studyset();
    if (!studyset || this.sync().disabled) return;
    try {
      const action = await this.studysetContextMenuModalService.showModal(studyset, this.syncStore);
      this.studysetActionsService.handleContextMenuAction(studyset, action);
    } catch (error) {
      this.loggerService.error(error);
    }
  }
}
