/*
 * Shows one of two outcomes, and `isSent` alone decides on the picture, the texts and the label of
 * the button. The texts share a prefix from `textKey`, to which the template adds the ending. Both
 * the close button of the sheet and the one in the footer lead to `dismiss`.
 */
import { Component, ElementRef, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Advertisement } from '@/models/advertisement';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';

/** Says whether the partner has got the address. */
@Component({
  selector: 'app-lead-gen-ad-result',
  imports: [BottomSheetTemplateComponent, ButtonComponent, TranslatePipe],
  template: `
    <app-bottom-sheet-template (closeButtonClicked)="dismiss()">
      <ng-container slot="header-title">{{ ad().companyName }}</ng-container>
      <div class="result" role="status" slot="content">
        <img
          alt=""
          [src]="'assets/advertisement/images/' + (isSent() ? 'confirmation' : 'error') + '_illustration.svg'"
        />
        <h3>{{ textKey() + 'HEADLINE' | translate: { companyName: ad().companyName } }}</h3>
        <p>{{ textKey() + 'TEXT' | translate }}</p>
      </div>
      <button actionButton size="lg" slot="footer" type="button" uiButton (click)="dismiss()">
        {{ (isSent() ? 'LEAD_GEN_ADS.DONE_BUTTON' : 'LEAD_GEN_ADS.SUBMIT_ERROR_CONFIRM_BUTTON') | translate }}
      </button>
    </app-bottom-sheet-template>
  `,
  styles: `
    .result {
      display: grid;
      justify-items: center;
      gap: var(--spacer-lg);
      padding-block: var(--spacer-xl);
      text-align: center;
    }
    img {
      width: 60%;
    }
  `,
})
export class LeadGenAdResultComponent {
  readonly ad = input.required<Advertisement>();
  /**
   * False unless given, so a caller that leaves it out shows the failure and not a success.
   */
  readonly isSent = input(false);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  /**
   * When sent, the prefix ends in `NOTICE_`, and `HEADLINE` makes it
   * `LEAD_GEN_ADS.SUBMIT_NOTICE_HEADLINE`. A new ending needs a translation for both NOTICE and
   * ERROR.
   */
  protected readonly textKey = computed(() => `LEAD_GEN_ADS.SUBMIT_${this.isSent() ? 'NOTICE' : 'ERROR'}_`);

  /**
   * Looks for the modal from the host element outwards; where there is none, nothing happens.
   */
  protected dismiss(): void {
    void this.host.nativeElement.closest('ion-modal')?.dismiss();
  }
}
