/*
 * Shows one note, looked up by its id, and offers a menu of actions on it. The id goes through the
 * store to the current note, from which the picture is derived; the connection state feeds a
 * separate flag for the template. The menu splits on whether the note belongs to its creator:
 * anybody else goes straight to a report, the creator picks an action that the actions service
 * carries out.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SummariesStoreFacade } from '@/data/store/summaries/summaries-store.facade';
import { Studyset } from '@/models/studyset';
import { Summary } from '@/models/summary';
import { SummaryTemplateItem, SummaryTemplateItems } from '@/models/summary-template';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ContextMenuService } from '@/ui/overlays/context-menu/context-menu.service';
import { ShareSelectionComponent } from '@/ui/widgets/share-selection/share-selection.component';
import { SummaryActionsService, SummaryContextMenuOptions } from '../summary-actions.service';
import { SummaryPresentationComponent } from './summary-presentation.component';

/** A note in a list. It follows the store, so that a new name shows at once. */
@Component({
  selector: 'app-summary-card',
  imports: [IconButtonComponent, ShareSelectionComponent, SummaryPresentationComponent, TranslatePipe],
  templateUrl: './summary-card.component.html',
  styleUrl: './summary-card.component.css',
  host: { class: 'paper-card', 'data-cy': 'summary-card', '[attr.id]': 'elementId()' },
})
export class SummaryCardComponent {
  readonly summaryId = input.required<number>();
  readonly studyset = input.required<Studyset>();
  /** By which tutorials find it. */
  readonly elementId = input<string>();
  readonly summaryClick = output<Summary>();

  private readonly contextMenuService = inject(ContextMenuService);
  private readonly summariesStoreFacade = inject(SummariesStoreFacade);
  protected readonly summaryActionsService = inject(SummaryActionsService);

  /**
   * Undefined until the store has emitted, hence the `?.` below. With another id, switchMap drops
   * the former note's stream, so a late change of that note can't overwrite the new one.
   */
  protected readonly summary = toSignal(
    toObservable(this.summaryId).pipe(switchMap((id) => this.summariesStoreFacade.summaryById(id))),
  );
  private readonly connectionInfo = toSignal(inject(AppStoreFacade).connectionInfo$);
  /**
   * While the state is still unknown, `undefined === false` gives false, so the card doesn't start
   * out as offline.
   */
  protected readonly isOffline = computed(() => this.connectionInfo()?.isConnected === false);
  protected readonly thumbnail = computed(() => {
    // Widened to any string as key, because a note may have no template or one that the table
    // lacks; both end at the default picture.
    const items: Readonly<Partial<Record<string, SummaryTemplateItem>>> = SummaryTemplateItems;
    return items[this.summary()?.template ?? '']?.icon ?? 'assets/svgs/note_thumbnail.svg';
  });

  protected async showMenu(summary: Summary): Promise<void> {
    // Read before the menu opens: the input could change during the wait, and the action belongs
    // to the studyset for which the menu was opened.
    const studyset = this.studyset();
    if (!summary.isCreator) return this.summaryActionsService.reportSummary(studyset, summary);
    const key = await this.contextMenuService.showContextMenu(SummaryContextMenuOptions);
    return this.summaryActionsService.handleContextMenuAction(studyset, summary, key);
  }
}
