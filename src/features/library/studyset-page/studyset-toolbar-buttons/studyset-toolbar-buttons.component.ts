/*
 * Backs the toolbar buttons of a studyset page: the favourite mark, the study group and the
 * context menu. The studyset itself comes from the page store, while its study group is looked up
 * by id in the study group store. Two subscriptions start with the component: one requests the
 * study group whenever the studyset's id changes, the other opens the study group modal when the
 * query parameters ask for it. The handlers take the studyset from the store at the time of the
 * call, so they follow a change of studyset without any wiring.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { distinctUntilChanged, filter, firstValueFrom, of, switchMap, take } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { GlobalElementId } from '@/core/util/element-ids';
import { selectParam } from '@/core/util/route-params';
import { filterDefined } from '@/core/util/stream-operators';
import { StudygroupsProxyService } from '@/data/api/studygroups/studygroups-proxy.service';
import { StudygroupsStoreFacade } from '@/data/store/studygroups/studygroups-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { Studyset } from '@/models/studyset';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { FavoriteIconComponent } from '@/ui/kit/favorite-icon/favorite-icon.component';
import { StudygroupModalService } from '../../studygroup/studygroup-modal.service';
import { StudysetActionsService } from '../../studyset-actions/studyset-actions.service';
import { StudysetContextMenuModalService } from '../../studyset-actions/studyset-context-menu/studyset-context-menu-modal.service';
import { SubjectCardSyncStore } from '../../studyset-actions/subject-card-sync.store';
import { StudysetPageStore } from '../studyset-page.store';

/** What can be done with the studyset of a page: its mark as a favourite or its study group, and the menu. */
@Component({
  selector: 'app-studyset-toolbar-buttons',
  imports: [FavoriteIconComponent, IconButtonComponent, TranslatePipe],
  templateUrl: './studyset-toolbar-buttons.component.html',
  styles: `
    :host {
      display: flex;
    }
    button {
      color: var(--clr-text-inverse-stable);
    }
    .group {
      display: inline-flex;
      gap: var(--spacer-xs);
      width: auto;
      min-width: var(--tap-size);
      padding: 0 var(--spacer-xs);
      font-size: var(--font-size-body-small);
      font-weight: var(--font-weight-bold);
    }
  `,
})
export class StudysetToolbarButtonsComponent {
  private readonly store = inject(StudysetPageStore);
  private readonly syncStore = inject(SubjectCardSyncStore);
  private readonly studygroupsProxyService = inject(StudygroupsProxyService);
  private readonly studygroupsStoreFacade = inject(StudygroupsStoreFacade);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly studysetActionsService = inject(StudysetActionsService);
  private readonly studysetContextMenuModalService = inject(StudysetContextMenuModalService);
  private readonly studygroupModalService = inject(StudygroupModalService);
  private readonly loggerService = inject(LoggerService);

  protected readonly favoriteButtonId = GlobalElementId.FAVOR_STUDYSET_BUTTON;
  protected readonly viewModel = this.store.viewModel;
  /**
   * toObservable replays its latest value, so a late subscriber gets the present studyset at once,
   * or waits here until there is one.
   */
  private readonly studyset$ = toObservable(this.store.studyset).pipe(filterDefined());
  /**
   * The inner computed narrows the studyset to its group id, so a changed studyset with the same
   * group does not lead to a new lookup. Without an id the signal is undefined, and switchMap
   * drops the group of the previous studyset.
   */
  protected readonly studygroup = toSignal(
    toObservable(computed(() => this.store.studyset()?.studygroupId)).pipe(
      switchMap((id) => (id ? this.studygroupsStoreFacade.studygroupById(id) : of(undefined))),
    ),
  );
  protected readonly isMoreMenuDisabled = computed(() => this.syncStore.syncViewModel().disabled);

  constructor() {
    // Comparing ids keeps a mere update of the same studyset, such as a changed name, from
    // requesting the group again.
    this.studyset$
      .pipe(
        distinctUntilChanged((a, b) => a.id === b.id),
        takeUntilDestroyed(),
      )
      .subscribe((studyset) => this.fetchStudygroup(studyset));
    // The parameter may be there before the studyset is, and onShowCollaborators does nothing
    // without one, hence the wait. With take(1) later updates of the studyset do not open the
    // modal again.
    inject(ActivatedRoute)
      .queryParamMap.pipe(
        selectParam('selection'),
        filter((selection) => selection === StudysetDetailSelection.STUDYGROUP),
        switchMap(() => this.studyset$.pipe(take(1))),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.onShowCollaborators());
  }

  protected toggleFavorite(): void {
    this.store.onToggleFavorite();
  }

  protected onShowCollaborators(): void {
    const studyset = this.store.studyset();
    if (!studyset) return;
    void this.studygroupModalService.openStudygroupModal({ studyset });
  }

  protected async showContextMenu(): Promise<void> {
    const studyset = this.store.studyset();
    if (!studyset || this.isMoreMenuDisabled()) return;
    // The studyset was read before this wait, so the chosen action applies to the one the menu was
    // opened for, even if the page has moved on meanwhile.
    const key = await this.studysetContextMenuModalService.showModal(studyset, this.syncStore);
    // The parent is read only after the choice, so that the action gets its state of that moment.
    const parent = await firstValueFrom(this.studysetsStoreFacade.studysetByIdUnfiltered(studyset.parentId));
    this.studysetActionsService.handleContextMenuAction(studyset, key, { parent, isOnStudysetPage: true });
  }

  /** Subtopics have none of their own. */
  private fetchStudygroup(studyset: Studyset): void {
    // A failed request is only logged: the buttons do not depend on its outcome.
    if (!isOwnStudyset(studyset) || !studyset.studygroupId) return;
    this.studygroupsProxyService
      .fetchStudygroup(studyset)
      .subscribe({ error: (error: unknown) => this.loggerService.warn(error) });
  }
}
