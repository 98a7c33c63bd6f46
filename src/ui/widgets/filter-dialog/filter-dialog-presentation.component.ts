import { AsyncPipe, NgTemplateOutlet } from '@angular/common';
import {
  Component,
  ElementRef,
  TemplateRef,
  afterRenderEffect,
  booleanAttribute,
  computed,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import type { Observable } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import type { TranslationParams } from '@/core/i18n/translation.service';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';

/**
 * The frame of a sheet with filters or settings, and of the pages that slide in over it. The screen keeps what is
 * chosen: `close` with true means "apply" or "back", without a value "leave everything as it was".
 */
@Component({
  selector: 'app-filter-dialog-presentation',
  imports: [
    AsyncPipe,
    BottomSheetTemplateComponent,
    MirelColorDirective,
    NgTemplateOutlet,
    SpinnerComponent,
    TranslatePipe,
  ],
  templateUrl: './filter-dialog-presentation.component.html',
  styleUrl: './filter-dialog-presentation.component.css',
})
export class FilterDialogPresentationComponent {
  readonly headingKey = input('SEARCH_FILTER.FILTERS');
  readonly confirmButtonKey = input('FILTER.APPLY');
  /** Parameters of the text of the confirm button. */
  readonly confirmButtonTranslationConfig = input<TranslationParams>();
  readonly resetButtonKey = input('SEARCH_FILTER.CLEAR_FILTERS');
  /** The phone's own one does the same. */
  readonly showBackButton = input(false, { transform: booleanAttribute });
  readonly showFooter = input(true, { transform: booleanAttribute });
  /** Shows the elements with the attribute `custom-footer-content` in place of the two buttons. */
  readonly showCustomFooter = input(false, { transform: booleanAttribute });
  readonly enableSubPage = input(false, { transform: booleanAttribute });
  /** Then there is nothing to reset. */
  readonly isDefaultFilter = input(false, { transform: booleanAttribute });
  /** Colour of the confirm button. */
  readonly colorId = input<number | string | null>();
  /** Slides in over the dialog while it is set. */
  readonly subPageTemplateRef = input<TemplateRef<unknown> | null>();
  readonly isApplyButtonLoading$ = input<Observable<boolean>>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- only dialog elements have such an event, and it stays there
  readonly close = output<true | undefined>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- forms inside have no reset button
  readonly reset = output();

  protected readonly isSubPageOpen = computed(() => this.enableSubPage() && !!this.subPageTemplateRef());
  /** Stays until the page has slid out. */
  protected readonly shownSubPage = linkedSignal<TemplateRef<unknown> | null | undefined, TemplateRef<unknown> | null>({
    source: this.subPageTemplateRef,
    computation: (template, previous) => template ?? previous?.value ?? null,
  });
  private readonly subPage = viewChild<ElementRef<HTMLElement>>('subPage');
  private focusedBefore?: HTMLElement | null;

  constructor() {
    goBackWithBackButton(() => {
      if (this.showBackButton()) this.close.emit(true);
      return this.showBackButton();
    });
    afterRenderEffect(() => {
      if (this.isSubPageOpen()) {
        this.focusedBefore = document.activeElement as HTMLElement | null;
        // Scrolled into view, the page would not slide
        this.subPage()?.nativeElement.focus({ preventScroll: true });
      } else {
        this.focusedBefore?.focus({ preventScroll: true });
        this.focusedBefore = undefined;
      }
    });
  }

  protected forgetClosedSubPage({ target, currentTarget }: Event): void {
    // The transitions of its buttons end here too, while it is still sliding
    if (target === currentTarget && !this.isSubPageOpen()) this.shownSubPage.set(null);
  }
}
