import { Component, ElementRef, inject, input, linkedSignal } from '@angular/core';
import { take } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { Studyset } from '@/models/studyset';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { DateInputComponent } from '@/ui/widgets/date-time-input/date-input.component';

@Component({
  selector: 'app-exam-date-popover',
  imports: [ButtonComponent, DateInputComponent, IconButtonComponent, TranslatePipe],
  templateUrl: './exam-date-popover.component.html',
  styleUrl: './exam-date-popover.component.css',
})
export class ExamDatePopoverComponent {
  readonly studyset = input.required<Studyset>();

  private readonly studysetsService = inject(StudysetsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loadingService = inject(LoadingService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  /** Empty without an exam. */
  protected readonly examDateString = linkedSignal(() => this.studyset().examDate ?? '');

  protected save(): void {
    const examDate = this.examDateString();
    this.loadingService
      .whileLoading(() =>
        this.studysetsService.updateStudyset(new StudysetUpdateBuilder(this.studyset()).examDate(examDate)),
      )
      .pipe(take(1))
      .subscribe({
        next: () => {
          if (examDate) this.analyticsService.trackEvent({ action: 'exam_date_popover_save' });
          this.close();
        },
        error: () => void this.customDialogService.showAlertMessage('ERROR.ERROR_SUBJECT_EDIT'),
      });
  }

  protected close(): void {
    void this.host.nativeElement.closest('ion-popover')?.dismiss();
  }
}
