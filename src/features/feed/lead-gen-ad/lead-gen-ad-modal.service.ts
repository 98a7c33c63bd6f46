/*
 * Opens the form, sends what it returns and opens the result. A form that is closed without a
 * value ends the matter; a value goes on to `submit`. There it is kept in `unsent` before the
 * request and dropped after an answer, so that a failed attempt fills the next form.
 * `trackingSource` is set at each opening and goes into the events that follow, including the
 * steps that the form reports through `trackStepOpen`.
 */
import { Injectable, Type, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { firstValueFrom, toArray } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AdTrackingSource } from '@/models/ad-location';
import { Advertisement } from '@/models/advertisement';
import { AnalyticsService } from '@/session/analytics.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { presentModalAsObservable } from '@/ui/overlays/overlay-presentation';
import { LeadGenFormValue, LeadGenStep } from './lead-gen-ad';

/** Lets the user leave an address with a partner who asks for one. */
@Injectable({ providedIn: 'root' })
export class LeadGenAdModalService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly loggerService = inject(LoggerService);
  private readonly modalController = inject(ModalController);
  private readonly user = toSignal(inject(UserStoreFacade).userUnfiltered$);
  private trackingSource?: AdTrackingSource;
  /** What did not reach the server stands in the next form of the same user. */
  private unsent?: { readonly userId?: number; readonly value: LeadGenFormValue };

  async openLeadGenAdModal(ad: Advertisement, trackingSource?: AdTrackingSource): Promise<void> {
    this.trackingSource = trackingSource;
    // The component imports this service itself, so a static import would make a circle; the
    // dynamic one also loads the form just when it is needed.
    const value = await this.open<LeadGenFormValue>(
      () => import('./lead-gen-ad-modal.component').then((m) => m.LeadGenAdModalComponent),
      { ad, initialValue: this.getInitialValue() },
    );
    if (value) await this.submit(ad, value);
  }

  trackStepOpen(ad: Advertisement, step: LeadGenStep): void {
    this.track('leadgen_form_open', ad, { step });
  }

  private async submit(ad: Advertisement, value: LeadGenFormValue): Promise<void> {
    // Read once, so that the request and `unsent` name the same user even if the session changes
    // meanwhile.
    const { userId } = this.authStore;
    this.track('leadgen_form_submit', ad);
    this.unsent = { userId, value };
    try {
      // `toArray` turns a stream that ends without a value into an empty list. `firstValueFrom`
      // alone would reject there, and the user would be told of a failure.
      const answers = await firstValueFrom(
        this.baseService
          .post(`users/${userId}/joboffers/${ad.id}/lead-gen-ad-data/`, {
            email: value.email,
            name: value.name,
            phone_number: value.phoneNumber,
          })
          .pipe(toArray()),
      );
      // Held back in a maintenance
      if (!answers.length) return;
      this.loggerService.info('A partner got an address', answers);
      this.unsent = undefined;
      this.track('leadgen_form_success', ad, {}, EventPriority.MEDIUM);
      await this.showResult(ad, true);
    } catch (error) {
      this.loggerService.warn('A partner did not get an address', error);
      await this.showResult(ad, false);
    }
  }
  private async showResult(ad: Advertisement, isSent: boolean): Promise<void> {
    await this.open(() => import('./lead-gen-ad-result.component').then((m) => m.LeadGenAdResultComponent), {
      ad,
      isSent,
    });
  }

  private getInitialValue(): LeadGenFormValue {
    // The ids have to agree, so that the next user on the same device does not find the address of
    // the one before.
    if (this.unsent && this.unsent.userId === this.authStore.userId) return this.unsent.value;
    // Until the store has given a user, the fields begin empty.
    const { email = '', firstName = '' } = this.user()?.appUser ?? {};
    return { name: firstName, email, phoneNumber: '' };
  }

  /** Above whatever is open: a queue would keep it waiting behind the offer that it belongs to. */
  private open<Data>(
    load: () => Promise<Type<unknown>>,
    componentProps: { readonly ad: Advertisement } & Readonly<Record<string, unknown>>,
  ): Promise<Data | undefined> {
    // With `backdropDismiss` off, a tap beside the modal does not throw away what was typed. The
    // form and its result share this path and the same modal id.
    return firstValueFrom(
      presentModalAsObservable<Data>(() =>
        createForOneTap(async () =>
          this.modalController.create({
            component: await load(),
            componentProps,
            id: 'lead-gen-ad-modal',
            cssClass: 'move-up-modal',
            backdropDismiss: false,
            htmlAttributes: { 'aria-label': componentProps.ad.companyName ?? '' },
          }),
        ),
      ),
    );
  }

  private track(action: string, ad: Advertisement, details = {}, priority: EventPriority = EventPriority.HIGH): void {
    const { companyName, campaignName } = ad;
    // `source` stands last, so `details` cannot replace it, though they could replace the two
    // names.
    const properties = { companyName, campaignName, ...details, source: this.trackingSource };
    this.analyticsService.trackEvent({ action, priority, properties });
  }
}
