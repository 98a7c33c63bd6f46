import { Component, booleanAttribute, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';

/** Fills a page while the user waits for something that takes its time. */
@Component({
  selector: 'ui-loading-screen',
  imports: [SpinnerComponent, TranslatePipe],
  templateUrl: './loading-screen.component.html',
  styleUrl: './loading-screen.component.css',
})
export class LoadingScreenComponent {
  readonly imageSrc = input<string>();
  readonly headline = input<string>();
  readonly loadingMessage = input<string>();
  readonly showLoadingSpinner = input(true, { transform: booleanAttribute });
}
