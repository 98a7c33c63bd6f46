import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import { InstructionSlide } from '../../public/spaced-repetition/instruction-screen-modal.service';

@Component({
  selector: 'app-instruction-screen-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    @for (slide of slides(); track slide) {
      <h2>{{ slide.subtitleTranslationKey | translate }}</h2>
      <p>{{ slide.textTranslationKey | translate }}</p>
    }
    <button uiButton (click)="confirm()">{{ confirmTranslationKey() ?? '' | translate }}</button>
  `,
})
export class InstructionScreenModalComponent {
  readonly slides = input<readonly InstructionSlide[]>([]);
  readonly showConfirmButton = input(false);
  readonly confirmTranslationKey = input<string>();
  readonly dismissTranslationKey = input<string>();

  private readonly platformModalService = inject(PlatformModalService);

  protected confirm(): void {
    void this.platformModalService.dismiss(true);
  }
}
