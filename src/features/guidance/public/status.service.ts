/*
 * Fetches the current notice, decides whether it suits the moment and the user, and opens it as a
 * dialog. checkStatus applies the tests in turn: the flag for before or after signup, the target
 * group, and whether the id has been handled already. Handled ids live in memory and in local
 * storage, so a notice without showAlways stays away after a restart too. Failures of the request
 * or the dialog are logged and go no further.
 */
import { Injectable, inject } from '@angular/core';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { LocalizedTexts } from '@/core/i18n/localized-property';
import { TranslationService } from '@/core/i18n/translation.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { Json, mapperOf } from '@/core/util/key-mapping';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { CustomDialogButtonType } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';

const StatusTargetGroup = { PUPIL: 0, STUDENT: 1, ALL: 2 } as const;
type StatusTargetGroup = (typeof StatusTargetGroup)[keyof typeof StatusTargetGroup];

/** Something that the makers want everybody, or one group, to know. */
interface StatusInfo {
  readonly id: number;
  readonly titleLocalized?: LocalizedTexts;
  readonly subtitleLocalized?: LocalizedTexts;
  readonly imageSource?: string;
  readonly showPreSignup?: boolean;
  readonly showPostSignup?: boolean;
  /** At every check, not only once. */
  readonly showAlways?: boolean;
  readonly targetGroup?: StatusTargetGroup;
}

const StatusInfo = mapperOf<Required<StatusInfo>>({
  id: 'id',
  titleLocalized: 'title_localized',
  subtitleLocalized: 'subtitle_localized',
  imageSource: 'image_source',
  showPreSignup: 'show_pre_signup',
  showPostSignup: 'show_post_signup',
  showAlways: 'show_always',
  targetGroup: 'target_group',
});

/** Shows the notice that the backend has published, if there is one. */
@Injectable({ providedIn: 'root' })
export class StatusService {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly translationService = inject(TranslationService);

  /**
   * Read once, when the service is created; afterwards show keeps this list and the stored one in
   * step. Nothing stored means an empty list.
   */
  private handledIds = this.browserStorageService.getItemLocalStorage<number[]>(AppStorageKey.HANDLED_STATUS_IDS) ?? [];
  private isPupil = false;

  /**
   * Until the stream has given a value, isPupil is false and the user counts as a student.
   */
  constructor() {
    inject(UserStoreFacade).isPupil$.subscribe((isPupil) => (this.isPupil = isPupil));
  }

  checkStatus(isBeforeSignup: boolean): void {
    this.baseService.get<Json | null>('status/', { preventAuthorization: true }).subscribe({
      next: (answer) => {
        // An empty object, like null, means that there is no notice.
        if (!answer || !Object.keys(answer).length) return;
        const status = StatusInfo.fromJson(answer);
        const fitsMoment = isBeforeSignup ? status.showPreSignup : status.showPostSignup;
        if (fitsMoment && this.isMeantForUser(status) && this.isDue(status)) this.show(status);
      },
      error: (error: unknown) => this.loggerService.error('The status could not be fetched:', error),
    });
  }

  private isMeantForUser({ showPreSignup, targetGroup }: StatusInfo): boolean {
    // With showPreSignup neither the group nor the login matters, even when the check is made
    // after signup: a notice for students that has both flags is shown to pupils as well.
    if (showPreSignup || targetGroup === StatusTargetGroup.ALL) return true;
    const ownGroup = this.isPupil ? StatusTargetGroup.PUPIL : StatusTargetGroup.STUDENT;
    return this.authStore.isUserLoggedIn && targetGroup === ownGroup;
  }

  private isDue({ id, showAlways }: StatusInfo): boolean {
    return !!showAlways || !this.handledIds.includes(id);
  }

  private show(status: StatusInfo): void {
    this.customDialogService
      .showCustomDialog({
        imageSource: status.imageSource,
        heading: this.translationService.getLocalizedProperty(status, 'title'),
        text: this.translationService.getLocalizedProperty(status, 'subtitle'),
        buttons: [{ type: CustomDialogButtonType.PRIMARY, textTranslationKey: 'GLOBAL.OK' }],
      })
      .catch((error: unknown) => this.loggerService.error('The status could not be shown:', error));
    // A notice with showAlways leaves no id behind, so if it later loses that flag, it is due once
    // more for those who saw it.
    if (status.showAlways) return;
    // The id is recorded without waiting for the dialog to close, so a second check in the same
    // run already finds it.
    this.handledIds = [...this.handledIds, status.id];
    this.browserStorageService.setItemLocalStorage(AppStorageKey.HANDLED_STATUS_IDS, this.handledIds);
  }
}
