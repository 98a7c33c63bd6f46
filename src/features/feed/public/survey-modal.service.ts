import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, Subscription, catchError, mergeMap } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { OpenSurveyMessage } from '@/core/bus/survey';
import { LoggerService } from '@/core/errors/logger.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { presentModalAsObservable } from '@/ui/overlays/overlay-presentation';

/** Opens the surveys that other parts of the app ask for. */
@Injectable({ providedIn: 'root' })
export class SurveyModalService {
  private readonly loggerService = inject(LoggerService);
  private readonly messageService = inject(MessageService);
  private readonly modalController = inject(ModalController);
  private subscription?: Subscription;

  init(): void {
    this.subscription ??= this.messageService
      .onOpenSurveyModal()
      .pipe(mergeMap((message) => this.open(message)))
      .subscribe();
  }

  private open(message: OpenSurveyMessage): Observable<unknown> {
    return presentModalAsObservable(() => createForOneTap(() => this.createModal(message))).pipe(
      catchError((error: unknown) => {
        this.loggerService.error('The survey did not open:', error);
        return EMPTY;
      }),
    );
  }

  private async createModal({ survey, options }: OpenSurveyMessage): Promise<HTMLIonModalElement> {
    const { SurveyModalComponent } = await import('../surveys/survey-modal.component');
    const { location, hasRecruitmentPrompt = false } = options;
    return this.modalController.create({
      component: SurveyModalComponent,
      componentProps: { survey, location, hasRecruitmentPrompt },
      cssClass: 'fullscreen-modal',
      // It closes itself, once it has sent the answers
      backdropDismiss: false,
      htmlAttributes: { 'aria-label': survey.steps[0]?.question },
    });
  }
}
