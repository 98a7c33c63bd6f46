import { BreakpointObserver } from '@angular/cdk/layout';
import {
  Component,
  DestroyRef,
  ElementRef,
  EventEmitter,
  Output,
  booleanAttribute,
  computed,
  inject,
  input,
  numberAttribute,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { TargetMarketLogos } from '@/core/config/logos';
import { TargetMarketProvider } from '@/core/config/markets';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { CircleBackgroundComponent } from '@/ui/kit/circle-background/circle-background.component';
import { LottieViewComponent } from '@/ui/kit/lottie-view/lottie-view.component';

/**
 * The frame of a full-screen step: a dark arc with title and picture, the step below it, its buttons at the bottom.
 * Content goes into the slots `title`, `subtitle`, `content` and `footer`, named by attributes.
 */
@Component({
  selector: 'app-fullscreen',
  imports: [CircleBackgroundComponent, IconButtonComponent, LottieViewComponent, TranslatePipe],
  templateUrl: './fullscreen.component.html',
  styleUrl: './fullscreen.component.css',
  host: {
    role: 'main',
    '[attr.branded]': "isBranded() ? '' : null",
    '[class.has-circle]': 'showHeaderCircle()',
    '[class.scrollable]': 'scrollable()',
  },
})
export class FullscreenComponent {
  readonly headerImageSource = input<string>();
  /** Address of a vector animation. */
  readonly headerAnimationSrc = input<string>();
  readonly hasSubtitle = input(true, { transform: booleanAttribute });
  readonly showHeaderCircle = input(true, { transform: booleanAttribute });
  /** Shows the logo of the brand above the title. */
  readonly isBranded = input(false, { transform: booleanAttribute });
  /** Shows a back button; the phone's own one does the same. */
  readonly canGoBack = input(false, { transform: booleanAttribute });
  readonly backButtonDataCy = input('');
  /** Lets the step grow beyond the screen. */
  readonly scrollable = input(false, { transform: booleanAttribute });
  /** Vertical centre of the circle on phones, in hundredths of the header; at 0 it covers the whole header. */
  readonly circleOffset = input(-50, { transform: numberAttribute });

  /** When nobody listens, the button goes back by itself; `output()` would not know. */
  @Output() readonly back = new EventEmitter<void>();

  private readonly navController = inject(NavController);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly narrowScreen = toSignal(inject(BreakpointObserver).observe('(max-width: 1024px)'));
  private readonly targetMarket = inject(TargetMarketProvider).targetMarket;
  protected readonly logo = computed(
    () => TargetMarketLogos[this.showHeaderCircle() ? 'white' : 'default'][this.targetMarket()],
  );
  protected readonly circleY = computed(() => (this.narrowScreen()?.matches ? this.circleOffset() : 0));
  protected readonly animation = computed(() => ({ path: this.headerAnimationSrc(), autoplay: true }));
  private isLeaving = false;

  constructor() {
    // Before Ionic's own answer, which is none where the page is the first of its stack
    const backButton = inject(Platform).backButton.subscribeWithPriority(1, (processNextHandler) => {
      const isLeft = this.host.closest('.ion-page-hidden');
      if (this.canGoBack() && !isLeft) this.goBack();
      else processNextHandler();
    });
    inject(DestroyRef).onDestroy(() => backButton.unsubscribe());
  }

  protected goBack(): void {
    if (this.back.observed) this.back.emit();
    else if (!this.isLeaving) {
      // A second tap would also close the page below, with what was typed there
      this.isLeaving = true;
      this.navController.back();
    }
  }
}
