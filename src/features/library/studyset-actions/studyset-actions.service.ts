/*
 * Maps a chosen menu key to its work: some keys are passed on to other services, the rest is done
 * here. Adding and renaming subtopics share a name dialog that comes back after a failure. Saving,
 * deleting and archiving all run through orAlert, which takes the first result as success and
 * otherwise logs and shows an alert. Navigation and toasts wait for that success.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, take } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { calendarDaysBetween, millisecondsSince, DurationMs } from '@/core/util/dates';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { Studyset } from '@/models/studyset';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ShareLocation, SharingService } from '@/session/sharing.service';
import { CustomDialogInput } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { ExamDatePopoverService } from '../public/exam-date-popover/exam-date-popover.service';
import { FavoriteStudysetsService } from '../public/favorite-studysets.service';
import { StudysetActionKey } from './studyset-action-key';

interface StudysetActionOptions {
  /** Of a subtopic, which then only gets another name. */
  readonly parent?: Studyset;
  /** In place of a card of the library. */
  readonly isOnStudysetPage?: boolean;
}

/**
 * What tells adding from renaming in the shared dialog. A failed save leads to the same question
 * again with the typed name filled in, so save may run several times, onSaved once at most.
 */
interface NameQuestion {
  readonly textTranslationKey: string;
  readonly confirmButtonTranslationKey?: string;
  readonly name?: string;
  readonly save: (name: string) => Observable<unknown>;
  readonly onSaved: (name: string) => void;
}

/** Carries out what somebody has chosen in the menu of a studyset. */
@Injectable({ providedIn: 'root' })
export class StudysetActionsService {
  private readonly studysetsService = inject(StudysetsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly favoriteStudysetsService = inject(FavoriteStudysetsService);
  private readonly examDatePopoverService = inject(ExamDatePopoverService);
  private readonly loadingService = inject(LoadingService);
  private readonly utilsService = inject(UtilsService);
  private readonly translationService = inject(TranslationService);
  private readonly navigationService = inject(NavigationService);
  private readonly sharingService = inject(SharingService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);

  /**
   * An undefined key, as when nothing was chosen, matches no case and does nothing. Work that
   * returns a promise is marked void: the caller neither waits for it nor learns its outcome.
   */
  handleContextMenuAction(
    studyset: Studyset,
    key: StudysetActionKey | undefined,
    { parent, isOnStudysetPage = false }: StudysetActionOptions = {},
  ): void {
    switch (key) {
      case StudysetActionKey.ADD_SUBTOPIC:
        return this.addSubtopic(studyset);
      case StudysetActionKey.EDIT:
        // The presence of a parent decides, not the studyset's parentId, so callers have to pass
        // it for a subtopic to get the name dialog instead of the edit page.
        if (parent) return this.renameSubtopic(studyset);
        // Turns false into undefined, so the argument is either true or left out.
        return void this.navigationService.navigateToEditStudyset(studyset.id, isOnStudysetPage || undefined);
      case StudysetActionKey.DELETE:
        return this.delete(studyset, isOnStudysetPage);
      case StudysetActionKey.SHARE:
        return void this.sharingService.shareStudyset(studyset, {
          location: isOnStudysetPage ? ShareLocation.STUDYSET_DETAIL : ShareLocation.STUDYSETS,
        });
      case StudysetActionKey.ARCHIVE:
        return this.toggleArchived(studyset);
      case StudysetActionKey.EXAM_DATE:
        return void this.examDatePopoverService.showPopover(studyset);
      case StudysetActionKey.REMOVE_FAVORITE:
        return this.favoriteStudysetsService.removeFavorite(studyset);
    }
  }

  /** Asks for the name, which the callback gets once the subtopic exists. */
  addSubtopic(studyset: Studyset, onCreated?: (name: string) => void): void {
    this.askForName({
      textTranslationKey: 'SUBJECT_CARD.NEW_SUBTOPIC',
      // The loading indicator belongs to the save, not to the dialog, so it does not cover the
      // time of typing.
      save: (name) => this.loadingService.whileLoading(() => this.studysetsService.createSubtopic(studyset.id, name)),
      onSaved: (name) => {
        onCreated?.(name);
        this.analyticsService.trackEvent({ action: 'subjects_create_subtopic' });
      },
    });
  }

  private renameSubtopic(studyset: Studyset): void {
    this.askForName({
      textTranslationKey: 'SUBJECT_CARD.EDIT_SUBTOPIC',
      confirmButtonTranslationKey: 'GLOBAL.SAVE',
      name: studyset.name,
      // The builder starts from the studyset as it was when the menu action was handled.
      save: (name) => this.studysetsService.updateStudyset(new StudysetUpdateBuilder(studyset).name(name)),
      onSaved: () => this.analyticsService.trackEvent({ action: 'subjects_edit_subtopic' }),
    });
  }

  /**
   * Runs at once, without a question of its own.
   */
  private delete(studyset: Studyset, isOnStudysetPage: boolean): void {
    this.orAlert(
      this.loadingService.whileLoading(() => this.studysetsService.deleteStudyset(studyset)),
      () => {
        const kind = studyset.parentId ? 'subtopic' : 'subject';
        this.analyticsService.trackEvent({ action: `subjects_delete_${kind}` });
        // Three outcomes: a studyset without a parent leads to the library, a subtopic deleted on
        // its own page leads to its parent, and one deleted from a card leaves the user where they
        // are. The toast follows in each case.
        if (!studyset.parentId) void this.navigationService.navigateToLibrary();
        // Its page has nothing to show any more
        else if (isOnStudysetPage) void this.navigationService.navigateBackToStudyset(studyset.parentId);
        this.showToast('STUDYSETS.DELETED_SUCCESSFULLY');
      },
    );
  }

  /**
   * Both the event and the request go by the state before the change. The event is sent first and
   * so counts attempts. Dates that may be missing give undefined instead of a number of days.
   */
  private toggleArchived(studyset: Studyset): void {
    const { id, archived, archivedAt, examDate, created } = studyset;
    this.analyticsService.trackEvent(
      archived
        ? {
            action: 'unarchive_studyset',
            properties: { time_after_archiving: archivedAt ? roundedDaysSince(archivedAt) : undefined },
          }
        : {
            action: 'archive_studyset',
            properties: {
              studysetId: id,
              delta_exam_date: examDate ? calendarDaysBetween(examDate) : undefined,
              time_after_adding: roundedDaysSince(created),
            },
          },
    );
    this.orAlert(this.studysetsService.updateStudyset(new StudysetUpdateBuilder(studyset).archived(!archived)), () => {
      void this.navigationService.navigateToLibrary();
      // archived is still the old value here: true means that the studyset has just been taken out
      // of the archive.
      this.showToast(archived ? 'STUDYSETS.UNARCHIVED_SUCCESSFULLY' : 'STUDYSETS.ARCHIVED_SUCCESSFULLY');
    });
  }

  /** Asks again after a failure, with the name that was typed. */
  private askForName(question: NameQuestion): void {
    const { textTranslationKey, confirmButtonTranslationKey, save, onSaved } = question;
    // The handler reads the name back from this very object, so the dialog has to get the object
    // itself; with a copy, the handler would see only the initial value.
    const input: CustomDialogInput = {
      value: question.name,
      placeholderTranslationKey: 'SUBJECT_CARD.SUBTOPIC_PLACEHOLDER',
    };
    void this.customDialogService.showSimpleDialog({
      textTranslationKey,
      confirmButtonTranslationKey,
      input,
      confirmHandler: () => {
        const name = input.value;
        // An empty name ends it quietly: nothing is saved, and the question is not asked again.
        if (!name) return;
        // If saving "Chapter 1" fails, the alert comes first, and then the dialog opens anew with
        // "Chapter 1" in it. The rest of the question is carried over unchanged.
        this.orAlert(
          save(name),
          () => onSaved(name),
          () => this.askForName({ ...question, name }),
        );
      },
    });
  }

  /**
   * take(1) makes onSuccess run once at most, even if the source keeps emitting, and ends the
   * subscription. A source that completes without a value calls neither callback.
   */
  private orAlert(work$: Observable<unknown>, onSuccess?: () => void, afterAlert?: () => void): void {
    work$.pipe(take(1)).subscribe({
      next: onSuccess,
      // Waits for the alert's promise, so that what follows, such as the reopened name dialog,
      // does not start before it settles.
      error: async (error: unknown) => {
        this.loggerService.warn(error);
        await this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
        afterAlert?.();
      },
    });
  }

  private showToast(textKey: string): void {
    void this.utilsService.showToastMessage(this.translationService.get(textKey));
  }
}

/**
 * Rounds to the nearest day and does not count calendar days: 11 hours give 0, 36 hours give 2.
 */
function roundedDaysSince(date: string): number {
  return Math.round(millisecondsSince(date) / DurationMs.DAY);
}
