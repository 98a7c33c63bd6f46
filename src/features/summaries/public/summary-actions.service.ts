/*
 * Carries out what users do with summaries: creating, renaming, sharing, deleting and reporting
 * them. The methods that change a summary, except createSummaryWithContent(), go through
 * whileLoading(), which shows the loading state, reports a failure and then gives null instead of
 * throwing. Their promises therefore resolve after a failure too, and do not tell a caller whether
 * the change went through. The context menu ends in the same methods, with a dialog or popover
 * before them.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, defer, map, switchMap } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { CounterKey, CounterService } from '@/core/storage/counter.service';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { ReportActionsService } from '@/features/flashcards/public/report-actions.service';
import { ReportContentType } from '@/features/guidance/public/feedback.service';
import {
  ShareSelectionPopoverService,
  SharedElementType,
} from '@/features/studyset-creation/public/share-selection-popover.service';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { CreateEditMode } from '@/models/create-edit-mode';
import { Studyset } from '@/models/studyset';
import { Summary, SummaryUpdateBuilder } from '@/models/summary';
import { SummaryTemplateItem } from '@/models/summary-template';
import { SummaryTranslationKey, getSummaryTranslationKey } from '@/models/summary-translation-key';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ContextMenuOption } from '@/ui/overlays/context-menu/context-menu.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';

interface SummaryContent {
  readonly studyset: Studyset;
  readonly title: string;
  /** HTML that fits into one paragraph. */
  readonly content: string;
  readonly aiGeneratedSource: AiGeneratedSource;
}

export const SummaryContextMenuKey = { CHANGE_PRIVACY: 'change_privacy', EDIT: 'edit', DELETE: 'delete' } as const;
/**
 * Derived from the constant above, as 'change_privacy', 'edit' or 'delete', so a new entry there
 * extends the type as well.
 */
export type SummaryContextMenuKey = (typeof SummaryContextMenuKey)[keyof typeof SummaryContextMenuKey];

/** Of the user's own notes. */
export const SummaryContextMenuOptions: readonly ContextMenuOption<SummaryContextMenuKey>[] = [
  {
    key: SummaryContextMenuKey.CHANGE_PRIVACY,
    translationKey: 'GLOBAL.CHANGE_PRIVACY',
    iconClass: 'app-icon-lock',
  },
  { key: SummaryContextMenuKey.EDIT, translationKey: 'GLOBAL.EDIT', iconClass: 'app-icon-edit' },
  {
    key: SummaryContextMenuKey.DELETE,
    translationKey: 'GLOBAL.DELETE',
    iconClass: 'app-icon-trash',
    isDestructive: true,
  },
];

/** What the user can do with notes in more than one place. */
@Injectable({ providedIn: 'root' })
export class SummaryActionsService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly counterService = inject(CounterService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly reportActionsService = inject(ReportActionsService);
  private readonly shareSelectionPopoverService = inject(ShareSelectionPopoverService);
  private readonly summaryService = inject(SummaryService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  async handleContextMenuAction(
    studyset: Studyset,
    summary: Summary,
    key: SummaryContextMenuKey | undefined,
  ): Promise<void> {
    // Without a key none of the three cases applies and nothing happens.
    if (key === SummaryContextMenuKey.CHANGE_PRIVACY) return this.shareSummary(studyset, summary);
    if (key === SummaryContextMenuKey.EDIT) return this.askForName(studyset, summary);
    if (key === SummaryContextMenuKey.DELETE) return this.askToDelete(studyset, summary);
  }

  /** And opens it. */
  async createSummary(studyset: Studyset, templateItem?: SummaryTemplateItem): Promise<void> {
    const { translationKey, template } = templateItem ?? {};
    const defaultNameKey = getSummaryTranslationKey(SummaryTranslationKey.DEFAULT_NAME, studyset);
    // A template brings its own name; otherwise the default name that fits the studyset is used.
    const name = this.translationService.get(translationKey ?? defaultNameKey);
    const summary = await this.whileLoading(() => this.summaryService.createSummary(studyset, name, template));
    // Null after a failure, which the user has been told of. Nothing is then counted, tracked or
    // opened.
    if (!summary) return;
    this.counterService.add(CounterKey.CREATE_SUMMARY);
    this.analyticsService.trackEvent({
      action: 'create_note',
      priority: EventPriority.MEDIUM,
      properties: { from_template: template },
    });
    void this.navigationService.navigateToSummary(studyset.id, summary.id);
  }

  /**
   * Unlike createSummary() this neither shows a loading state nor handles errors: both are left to
   * the subscriber, and without a subscription the text is not written. The text is saved in a
   * second request after the note is made, so a failure there leaves a note without it. The
   * summary emitted is the one from the first request and does not reflect the text.
   */
  createSummaryWithContent({ studyset, title, content, aiGeneratedSource }: SummaryContent): Observable<Summary> {
    return this.summaryService
      .createSummary(studyset, title, null, aiGeneratedSource)
      .pipe(switchMap((summary) => this.fill(summary, studyset.id, content).pipe(map(() => summary))));
  }

  async editSummary(
    studyset: Studyset,
    { summary, newTitle }: { readonly summary: Summary; readonly newTitle: string },
  ): Promise<void> {
    await this.update(studyset, new SummaryUpdateBuilder(summary).name(newTitle));
  }

  async deleteSummary(studyset: Studyset, { id }: Summary): Promise<void> {
    await this.whileLoading(() => this.summaryService.deleteSummary(studyset, id));
  }

  /** Asks with whom. */
  async shareSummary(studyset: Studyset, summary: Summary): Promise<void> {
    try {
      const sharedState = await this.shareSelectionPopoverService.show({
        sharedElementType: SharedElementType.SUMMARY,
        studyset,
        sharedState: summary.sharedState,
        createEditMode: CreateEditMode.EDIT,
      });
      // Undefined means that nothing was chosen. An unchanged choice needs no request either.
      if (sharedState === undefined || sharedState === summary.sharedState) return;
      await this.update(studyset, new SummaryUpdateBuilder(summary).sharedState(sharedState));
    } catch (error) {
      // Meant for the popover and the building of the update, as update() reports a failed request
      // itself and does not throw.
      this.tellOf(error);
    }
  }

  /** Offers it in a menu, for the notes of others. */
  async reportSummary(studyset: Studyset, { id }: Summary): Promise<void> {
    await this.reportActionsService.showReportMenu({
      reportedContentId: id,
      contentType: ReportContentType.NOTE_EXPLANATIONS,
      studysetId: studyset.id,
    });
  }

  private askForName(studyset: Studyset, summary: Summary): Promise<void> {
    return this.customDialogService.showSimpleDialog({
      headingTranslationKey: 'EDIT_SUMMARY.EDIT_TEXT',
      text: summary.name,
      input: { placeholderTranslationKey: 'EDIT_DOCUMENT.EDIT_TITLE_PLACEHOLDER', value: summary.name },
      confirmButtonTranslationKey: 'GLOBAL.SAVE',
      confirmHandler: (newTitle) => {
        // An empty name is ignored, so the summary keeps its old one.
        if (newTitle) void this.editSummary(studyset, { summary, newTitle });
      },
    });
  }

  private askToDelete(studyset: Studyset, summary: Summary): Promise<void> {
    return this.customDialogService.showSimpleDialog({
      textTranslationKey: 'DOCUMENT_OVERVIEW.DELETE_CONFIRM',
      textTranslationParams: { documentName: summary.name },
      confirmButtonTranslationKey: 'GLOBAL.DELETE',
      isDestructive: true,
      // With void the handler returns nothing, so the dialog gets no promise to wait for. The
      // deletion reports its own failure.
      confirmHandler: () => void this.deleteSummary(studyset, summary),
    });
  }

  private async update(studyset: Studyset, builder: SummaryUpdateBuilder): Promise<void> {
    await this.whileLoading(() => this.summaryService.updateSummary(studyset.id, builder));
  }

  /** Gives nothing after a failure, of which the user then knows. */
  private async whileLoading<Result>(work: () => Observable<Result>): Promise<Result | null> {
    try {
      // With defer the work starts only on subscription, and an error thrown while it is being set
      // up becomes an error of the stream.
      return await firstValueOrNull(this.loadingService.whileLoading(() => defer(work)));
    } catch (error) {
      this.tellOf(error);
      return null;
    }
  }
  /**
   * Both whileLoading() and shareSummary() end here, so that a failure is logged as well as shown.
   */
  private tellOf(error: unknown): void {
    this.loggerService.error(error);
    this.utilsService.alertAboutError(error);
  }

  private fill({ id: summaryId, summaryElements, summaryElementsOrder }: Summary, studysetId: number, content: string) {
    // One that an earlier try has made comes without its elements
    const id = summaryElements[0]?.id ?? summaryElementsOrder[0];
    // Compared with undefined, so that an id of 0 would still count. Thrown inside switchMap, the
    // error reaches the subscriber of createSummaryWithContent().
    if (id === undefined) throw new Error(`The new note ${summaryId} has no room for a text`);
    // The content is placed in the paragraph as it is, without escaping, so it has to be HTML
    // already and must not hold block elements, which would end the paragraph early.
    const summaryElement = { id, text: `<p>${content}</p>` };
    return this.summaryService.bulkUpdateSummaryElements({
      studysetId,
      summaryId,
      summaryElementDiffs: [{ summaryElement, hasChanged: true }],
    });
  }
}
