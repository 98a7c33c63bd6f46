/*
 * Lays out a title bar, a scrolling section and a footer, which the parent fills through four
 * named slots; content without one of these names is not shown. The buttons only emit, so the
 * parent has to listen and decide whether to go back a step or to close.
 */
import { Component, booleanAttribute, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';

/**
 * The frame of a sheet or dialog with several steps: its header and footer stay while the content between them scrolls.
 * It closes nothing by itself.
 */
@Component({
  selector: 'app-bottom-sheet-template, ui-dialog-template',
  imports: [IconButtonComponent, TranslatePipe],
  template: `
    <header>
      @if (showHistoryBackButton()) {
        <button
          size="sm"
          type="button"
          uiIconButton
          [attr.aria-label]="'GLOBAL.BACK' | translate"
          (click)="historyBackButtonClicked.emit()"
        >
          <i class="app-icon-chevron-back" aria-hidden="true"></i>
        </button>
      }
      <h4 aria-level="2"><ng-content select="[slot=header-title]" /></h4>
      <button
        class="close"
        size="sm"
        type="button"
        uiIconButton
        [attr.aria-label]="'GLOBAL.CLOSE' | translate"
        (click)="closeButtonClicked.emit()"
      >
        <i class="app-icon-close" aria-hidden="true"></i>
      </button>
      <div class="sub-header"><ng-content select="[slot=sub-header]" /></div>
    </header>
    <section class="ion-content-scroll-host"><ng-content select="[slot=content]" /></section>
    <footer><ng-content select="[slot=footer]" /></footer>
  `,
  styleUrl: './bottom-sheet-template.component.css',
  host: { '[class.has-back-button]': 'showHistoryBackButton()' },
})
export class BottomSheetTemplateComponent {
  /**
   * The bare attribute counts as true, since booleanAttribute turns an empty string into true and
   * only null, undefined, false and the text "false" into false.
   */
  readonly showHistoryBackButton = input(false, { transform: booleanAttribute });
  /**
   * Fires only while showHistoryBackButton is true, as the button is not rendered otherwise.
   */
  readonly historyBackButtonClicked = output();
  readonly closeButtonClicked = output();
}
