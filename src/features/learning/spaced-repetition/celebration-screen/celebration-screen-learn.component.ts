import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Studyset } from '@/models/studyset';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';

@Component({
  selector: 'app-celebration-screen-learn-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <h1>{{ 'CELEBRATION_SCREEN.INTRO_MESSAGE' | translate: { count: flashcardsLearnedInThisSessionCount() } }}</h1>
    <button uiButton (click)="done()">{{ 'CELEBRATION_SCREEN.IM_DONE' | translate }}</button>
  `,
})
export class CelebrationScreenLearnComponent {
  readonly studyset = input<Studyset>();
  readonly totalFlashcardTime = input(0);
  readonly flashcardsLearnedInThisSessionCount = input(0);
  readonly updateErrorCount = input(0);

  private readonly platformModalService = inject(PlatformModalService);

  protected done(): void {
    void this.platformModalService.dismiss();
  }
}
