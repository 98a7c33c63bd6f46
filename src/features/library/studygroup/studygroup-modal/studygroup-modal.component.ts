/*
 * Shows the study group of a studyset and lets people be invited, removed or given a link. The
 * group is read from the store and never kept here: each change goes to the backend first, then as
 * a partial update into the store, from where it comes back through the studygroup signal.
 * Removals pass through a confirmation before that. Making the studyset public takes a path of its
 * own, since it changes the studyset and not the group; its result is held in currentStudyset.
 */
import { Component, OnInit, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Observable, catchError, of, switchMap, take } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { AuthStore } from '@/core/auth/auth.store';
import { MessageService } from '@/core/bus/message.service';
import { HelpCenterTopic } from '@/core/config/help-center';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { createEmailPattern } from '@/core/util/email-pattern';
import { StudygroupsProxyService } from '@/data/api/studygroups/studygroups-proxy.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { StudygroupMember } from '@/models/studygroup';
import { StudygroupUpdateBuilder } from '@/models/studygroup-update.builder';
import { Studyset } from '@/models/studyset';
import { isStudysetCreator } from '@/models/studyset-predicates';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { StudygroupsStoreFacade } from '@/data/store/studygroups/studygroups-store.facade';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { ShareLocation, SharingService } from '@/session/sharing.service';
import { TargetMarketService } from '@/session/target-market.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { ErrorComponent } from '@/ui/kit/form-field/error.component';
import { FormFieldComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { PrefixComponent } from '@/ui/kit/form-field/prefix.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { UtilsService } from '@/ui/overlays/utils.service';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { EmailChipComponent } from '../email-chip/email-chip.component';
import { StudygroupModalService } from '../studygroup-modal.service';

/** Who learns a studyset together, and how others get in. */
@Component({
  selector: 'app-studygroup-modal',
  imports: [
    ButtonComponent,
    EmailChipComponent,
    ErrorComponent,
    FormFieldComponent,
    IconButtonComponent,
    InputDirective,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    LinkButtonComponent,
    ListStateComponent,
    PrefixComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './studygroup-modal.component.html',
  styleUrl: './studygroup-modal.component.css',
})
export class StudygroupModalComponent implements OnInit {
  readonly studyset = input.required<Studyset>();

  protected readonly modalController = inject(ModalController);
  protected readonly studygroupModalService = inject(StudygroupModalService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly messageService = inject(MessageService);
  private readonly sharingService = inject(SharingService);
  private readonly studygroupsProxyService = inject(StudygroupsProxyService);
  private readonly studygroupsStoreFacade = inject(StudygroupsStoreFacade);
  private readonly studysetsService = inject(StudysetsService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  /** As it is after it was made public. */
  protected readonly currentStudyset = linkedSignal(this.studyset);
  /**
   * Undefined until the store has delivered a group, so readers have to allow for that. switchMap
   * drops the group followed before when the id changes.
   */
  protected readonly studygroup = toSignal(
    toObservable(computed(() => this.studyset().studygroupId)).pipe(
      switchMap((id) => this.studygroupsStoreFacade.studygroupById(id)),
    ),
  );
  protected readonly hasFailed = signal(false);
  protected readonly userId = inject(AuthStore).userId;
  /**
   * Ids are compared, so this follows the store if the group gets another admin, while the user's
   * id is read once, on construction.
   */
  protected readonly isAdmin = computed(() => this.studygroup()?.admin === this.userId);
  /**
   * The admin may invite even when the group does not allow it to its members. Without a loaded
   * group the permission counts as not given.
   */
  protected readonly canInvite = computed(() => this.isAdmin() || !!this.studygroup()?.allowInviting);
  protected readonly isUserCreator = computed(() => isStudysetCreator(this.studyset()));
  /**
   * Read once, on construction; a later change of the market is not followed.
   */
  protected readonly hasHelp = inject(TargetMarketService).targetMarket() === 'core';

  /**
   * Being non-nullable, the control goes back to the empty string on reset, not to null, so its
   * value can be passed on as a string.
   */
  protected readonly email = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, Validators.pattern(createEmailPattern())],
  });
  protected readonly showSuggestions = signal(false);
  /**
   * Leaves out those who are in the group or already invited. Member addresses are compared in
   * lower case, so other capitals do not bring a member back as a suggestion. While no group is
   * loaded, both lists are empty and nothing is left out. The suggestions are declared further
   * down, which works because a computed first runs when it is read, after all fields are set.
   */
  protected readonly filteredSuggestedEmails = computed(() => {
    const { members = [], pendingEmails = [] } = this.studygroup() ?? {};
    const memberEmails = members.map(({ email }) => email.toLowerCase());
    return this.suggestedEmails().filter(
      (email) => !pendingEmails.includes(email) && !memberEmails.includes(email.toLowerCase()),
    );
  });
  /**
   * Suggestions are a mere extra, so a failure becomes an empty list. Without catchError, toSignal
   * would throw the error at each read, and filteredSuggestedEmails with it.
   */
  private readonly suggestedEmails = toSignal(
    this.studygroupsProxyService.getSuggestedEmails().pipe(
      catchError((error: unknown) => {
        this.loggerService.warn('No addresses to suggest:', error);
        return of([]);
      }),
    ),
    { initialValue: [] },
  );

  /**
   * The required input cannot be read in the constructor yet. Asks the store directly, as the
   * studygroup signal gets its first value only later, through an effect. take(1) lets the first
   * answer decide: a group that is there is not fetched again, and one that leaves the store later
   * does not start a request.
   */
  ngOnInit(): void {
    // It may have failed to come with the page
    this.studygroupsStoreFacade
      .studygroupById(this.studyset().studygroupId)
      .pipe(take(1))
      .subscribe((studygroup) => studygroup || this.loadStudygroup());
  }

  /**
   * Clears the failure first, so that another try does not start with the old error showing. The
   * result is not used here, as the view reads its group from the store.
   */
  protected loadStudygroup(): void {
    this.hasFailed.set(false);
    this.studygroupsProxyService.fetchStudygroup(this.studyset()).subscribe({
      error: (error: unknown) => {
        this.loggerService.warn(error);
        this.hasFailed.set(true);
      },
    });
  }

  /**
   * The validity check guards what was typed only; invite() itself sends whatever it is given.
   */
  protected inviteTyped(): void {
    if (this.email.valid) this.invite(this.email.value);
  }

  /**
   * The address becomes a pending one only after the backend has taken the request, and from then
   * on filteredSuggestedEmails leaves it out.
   */
  protected invite(email: string): void {
    this.change(
      () => this.studygroupsProxyService.sendInvite(this.studyset(), email),
      (group) => group.addPendingEmail(email),
      () => {
        // Stays in the success callback, so that after a failure the typed address is still there
        // for another try.
        this.email.reset();
        void this.utilsService.showToastMessage(this.translationService.get('STUDYGROUP.EMAIL_SENT'));
        this.track('studygroup_invite_mail');
        this.analyticsService.trackSingularEvent('friend_invite_any');
        this.analyticsService.trackFacebookEvent('friend_invite_any');
        this.messageService.sendOnStudygroupSharedOrInvited();
      },
    );
  }

  /**
   * The question names the member by address, while the request and the store update go by id.
   */
  protected removeMember({ id, email }: StudygroupMember): void {
    this.ask('STUDYGROUP.REMOVE_MEMBER', email, () =>
      this.change(
        () => this.studygroupsProxyService.removeMember(this.studyset(), id),
        (group) => group.removeMember(id),
        () => this.track('studygroup_remove_member'),
      ),
    );
  }

  /**
   * Somebody invited has no member id here, so the address itself identifies the invitation in the
   * request and in the store.
   */
  protected removeInvite(email: string): void {
    this.ask('STUDYGROUP.REMOVE_INVITE', email, () =>
      this.change(
        () => this.studygroupsProxyService.removeInvite(this.studyset(), email),
        (group) => group.removePendingEmail(email),
        () => this.track('studygroup_remove_invite'),
      ),
    );
  }

  /**
   * Needs a loaded group, as the assertion does not check for one. Event and message wait for the
   * sharing service and are left out if its promise is rejected.
   */
  protected async shareLink(): Promise<void> {
    await this.sharingService.shareStudygroup(this.studygroup()!, this.studyset());
    this.track('studygroup_share_link');
    this.messageService.sendOnStudygroupSharedOrInvited();
  }

  protected askToMakePublic(): void {
    void this.customDialogService.showSimpleDialog({
      headingTranslationKey: 'STUDYGROUP.SHARE_POPOVER_HEADING',
      textTranslationKey: 'STUDYGROUP.SHARE_POPOVER_TEXT',
      confirmHandler: () => this.makePublic(),
    });
  }

  protected openHelp(): void {
    void this.inAppBrowserService.openZendeskHelpLink(HelpCenterTopic.STUDYGROUPS_GENERAL);
  }

  /**
   * The first event is sent before the request and so counts attempts; studygroup_make_public
   * follows on success only.
   */
  private makePublic(): void {
    this.track('share_subject', { location: ShareLocation.STUDYGROUP });
    // Builds on currentStudyset, not on the input, which this component cannot write and which
    // would still hold the studyset as it was on opening.
    const builder = new StudysetUpdateBuilder(this.currentStudyset()).shared(true);
    this.loadingService
      .whileLoading(() => this.studysetsService.updateStudyset(builder))
      .subscribe({
        next: (studyset) => {
          this.currentStudyset.set(studyset);
          this.analyticsService.trackEvent({ action: 'studygroup_make_public' });
          void this.utilsService.showToastMessage(this.translationService.get('STUDYGROUP.SHARED'));
        },
        error: (error: unknown) => {
          this.loggerService.error(error);
          void this.customDialogService.showAlertMessage('ERROR.ERROR_SUBJECT_EDIT');
        },
      });
  }

  /**
   * confirmHandler does the work, so nothing is requested until the dialog calls it.
   */
  private ask(textTranslationKey: string, member: string, confirmHandler: () => void): void {
    void this.customDialogService.showSimpleDialog({
      textTranslationKey,
      textTranslationParams: { member },
      confirmHandler,
    });
  }

  /** What the backend has accepted is then changed in the store, too, on the group as it is by then. */
  private change(
    request: () => Observable<unknown>,
    update: (group: StudygroupUpdateBuilder) => StudygroupUpdateBuilder,
    onSuccess: () => void,
  ): void {
    // The request is passed as a function, which leaves it to the loading service to start it.
    this.loadingService.whileLoading(request).subscribe({
      next: () => {
        // Reading the group only now matters when two changes overlap: if A and B are being
        // removed, the second answer starts from a group that already lacks A and does not bring A
        // back.
        const { partialUpdate } = update(new StudygroupUpdateBuilder(this.studygroup()!));
        this.studygroupsStoreFacade.updateStudygroup(partialUpdate);
        onSuccess();
      },
      // The store has not been touched yet, so there is nothing to roll back.
      error: (error: unknown) => {
        this.loggerService.error(error);
        this.utilsService.alertAboutError(error);
      },
    });
  }

  private track(action: string, properties?: Readonly<Record<string, unknown>>): void {
    this.analyticsService.trackEvent({ action, priority: EventPriority.HIGH, properties });
  }
}
