/*
 * Lets two permissions of a study group be switched, for joining and for inviting. Each toggle
 * builds an update from the group it was given and hands it to one shared path, which records the
 * event, sends the update and, once accepted, puts the same change into the store. The group input
 * is not written here.
 */
import { Component, inject, input } from '@angular/core';
import { EventPriority } from '@/core/analytics/analytics-event';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { StudygroupsProxyService } from '@/data/api/studygroups/studygroups-proxy.service';
import { Studygroup } from '@/models/studygroup';
import { StudygroupUpdateBuilder } from '@/models/studygroup-update.builder';
import { Studyset } from '@/models/studyset';
import { StudygroupsStoreFacade } from '@/data/store/studygroups/studygroups-store.facade';
import { AnalyticsService } from '@/session/analytics.service';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { UtilsService } from '@/ui/overlays/utils.service';

/** The rules that the admin of a study group sets. */
@Component({
  selector: 'app-studygroup-settings',
  imports: [BottomSheetTemplateComponent, SlideToggleComponent, TranslatePipe],
  templateUrl: './studygroup-settings.component.html',
  styleUrl: './studygroup-settings.component.css',
})
export class StudygroupSettingsComponent {
  readonly studyset = input.required<Studyset>();
  readonly studygroup = input.required<Studygroup>();

  protected readonly modalController = inject(ModalController);
  private readonly studygroupsProxyService = inject(StudygroupsProxyService);
  private readonly studygroupsStoreFacade = inject(StudygroupsStoreFacade);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly utilsService = inject(UtilsService);

  /**
   * The name is the one analytics get; the builder carries the actual change, so the two have to
   * be kept in step.
   */
  protected changeAllowJoining(value: boolean): void {
    this.change('allow_joining', value, new StudygroupUpdateBuilder(this.studygroup()).allowJoining(value));
  }
  protected changeAllowInviting(value: boolean): void {
    this.change('allow_inviting', value, new StudygroupUpdateBuilder(this.studygroup()).allowInviting(value));
  }

  /**
   * One builder serves both the request and the store, so the store receives just what was sent.
   */
  private change(setting: string, value: boolean, builder: StudygroupUpdateBuilder): void {
    // Sent before the answer is known, so changes that fail are counted as well.
    this.analyticsService.trackEvent({
      action: 'studygroup_change_setting',
      priority: EventPriority.HIGH,
      properties: { setting, value },
    });
    // The store is updated on success only; after an error it keeps the old value, and the user
    // gets an alert.
    this.studygroupsProxyService.updateStudygroup(this.studyset(), builder).subscribe({
      next: () => this.studygroupsStoreFacade.updateStudygroup(builder.partialUpdate),
      error: (error: unknown) => {
        this.loggerService.error(error);
        this.utilsService.alertAboutError(error);
      },
    });
  }
}
