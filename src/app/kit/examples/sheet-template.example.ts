/*
 * Shows the frame of a bottom sheet inside the page, with a step number that drives its header.
 * One signal holds the step: the footer button sets it to 2, which asks for the back button, and
 * both the back and the close event return it to 1. The content is 40rem tall in a 30rem frame, so
 * there is something to scroll.
 */
import { Component, signal } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-sheet-template-example',
  imports: [ButtonComponent, BottomSheetTemplateComponent, ExampleComponent],
  template: `
    <app-example
      name="Frame of a sheet with steps"
      usage='<app-bottom-sheet-template showHistoryBackButton (historyBackButtonClicked)="step.set(1)">'
    >
      <app-bottom-sheet-template
        [showHistoryBackButton]="step() > 1"
        (historyBackButtonClicked)="step.set(1)"
        (closeButtonClicked)="step.set(1)"
      >
        <ng-container slot="header-title">Step {{ step() }}</ng-container>
        <p slot="sub-header">What it is about</p>
        <div class="long" slot="content">Only this part scrolls</div>
        <button uiButton slot="footer" type="button" (click)="step.set(2)">Next</button>
      </app-bottom-sheet-template>
    </app-example>
  `,
  styles: `
    app-bottom-sheet-template {
      width: 100%;
      height: 30rem;
      border-radius: var(--border-radius-xl);
      background: var(--clr-surface-overlay);
    }
    .long {
      height: 40rem;
    }
  `,
})
export class SheetTemplateExample {
  /**
   * At 1 the condition step() > 1 is false, so the sheet starts without a back button. Next sets 2
   * outright instead of adding one, so a second tap changes nothing.
   */
  protected readonly step = signal(1);
}
