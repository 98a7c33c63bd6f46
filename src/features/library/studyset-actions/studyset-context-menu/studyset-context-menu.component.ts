import { Component, ElementRef, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Studyset } from '@/models/studyset';
import {
  canAddSubtopic,
  canArchiveStudyset,
  canDeleteStudyset,
  canEditStudyset,
  canRemoveFavorite,
  canSetExamDate,
  canShareStudyset,
  canSyncStudyset,
} from '@/models/studyset-predicates';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { PlatformShareIconName } from '@/ui/overlays/overlay-presentation';
import { StudysetActionKey } from '../studyset-action-key';
import { SubjectCardSyncStore } from '../subject-card-sync.store';
import { StudysetSyncControlComponent } from './studyset-sync-control.component';

interface Action {
  readonly key: StudysetActionKey;
  readonly translationKey: string;
  readonly icon: string;
  readonly isPossible: (studyset: Studyset) => boolean;
}

const Actions: readonly Action[] = [
  {
    key: StudysetActionKey.ADD_SUBTOPIC,
    translationKey: 'SUBJECT_CARD.ADD_SUBTOPIC',
    icon: 'app-icon-add',
    isPossible: canAddSubtopic,
  },
  {
    key: StudysetActionKey.SHARE,
    translationKey: 'GLOBAL.SHARE',
    icon: PlatformShareIconName,
    isPossible: canShareStudyset,
  },
  { key: StudysetActionKey.EDIT, translationKey: 'GLOBAL.EDIT', icon: 'app-icon-edit', isPossible: canEditStudyset },
  {
    key: StudysetActionKey.EXAM_DATE,
    translationKey: 'STUDYPLAN.ADD_EXAM_DATE',
    icon: 'app-icon-calendar',
    isPossible: canSetExamDate,
  },
  {
    key: StudysetActionKey.ARCHIVE,
    translationKey: 'SUBJECT_CARD.UNARCHIVE',
    icon: 'app-icon-archive',
    isPossible: (studyset) => canArchiveStudyset(studyset) && studyset.archived,
  },
  {
    key: StudysetActionKey.ARCHIVE,
    translationKey: 'SUBJECT_CARD.ARCHIVE',
    icon: 'app-icon-archive',
    isPossible: (studyset) => canArchiveStudyset(studyset) && !studyset.archived,
  },
  {
    key: StudysetActionKey.REMOVE_FAVORITE,
    translationKey: 'SUBJECT_CARD.REMOVE_FAVORITE',
    icon: 'app-icon-unfollow',
    isPossible: canRemoveFavorite,
  },
];

/** The content of the sheet that lists what can be done with a studyset. */
@Component({
  selector: 'app-studyset-context-menu',
  imports: [StudysetSyncControlComponent, TranslatePipe],
  templateUrl: './studyset-context-menu.component.html',
  host: { class: 'ion-content-scroll-host' },
})
export class StudysetContextMenuComponent {
  readonly studyset = input.required<Studyset>();
  readonly syncStore = input<SubjectCardSyncStore>();

  private readonly customDialogService = inject(CustomDialogService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly actions = computed(() => Actions.filter(({ isPossible }) => isPossible(this.studyset())));
  protected readonly canSync = computed(() => canSyncStudyset(this.studyset()));
  protected readonly canDelete = computed(() => canDeleteStudyset(this.studyset()));
  /** Who shares a studyset with others only leaves it. */
  protected readonly deleteTextKey = computed(() => (this.studyset().shared ? 'GLOBAL.LEAVE' : 'GLOBAL.DELETE'));

  protected deleteClicked(): void {
    const { name, shared } = this.studyset();
    void this.customDialogService.showSimpleDialog({
      textTranslationKey: shared ? 'SUBJECT_CARD.LEAVE_CONFIRM' : 'SUBJECT_CARD.DELETE_CONFIRM',
      textTranslationParams: { subjectName: name },
      confirmButtonTranslationKey: this.deleteTextKey(),
      isDestructive: true,
      confirmHandler: () => this.close(StudysetActionKey.DELETE),
    });
  }

  protected close(key: StudysetActionKey): void {
    void this.host.nativeElement.closest('ion-modal')?.dismiss(key);
  }
}
