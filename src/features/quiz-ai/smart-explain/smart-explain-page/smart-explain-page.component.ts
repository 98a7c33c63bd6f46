/*
 * Shows the explanations as pages of a horizontal carousel and keeps the page in view and the
 * store's current index in step, in both directions. A swipe that has come to rest writes the
 * index to the store, and a changed index scrolls the carousel unless that page is already in
 * view, which keeps the two from chasing each other. Scrolling inside a page hides or shows the
 * customization bar. The buttons pass the title, and where needed the text, of an explanation on
 * to services that open sheets, modals and menus. Leaving the page drops the explanations from the
 * store.
 */
import {
  Component,
  DestroyRef,
  ElementRef,
  afterRenderEffect,
  effect,
  inject,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Observable, merge } from 'rxjs';
import { ContentDestinationSelectionMode } from '@/core/analytics/tracking-source';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { scrollDirection } from '@/core/util/dom-streams';
import { FlashcardsDestinationSelectionModalService } from '@/features/studyset-creation/public/flashcards-destination-selection-modal.service';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ColoredChipComponent } from '@/ui/kit/colored-chip/colored-chip.component';
import { LoadingScreenComponent } from '@/ui/kit/loading-screen/loading-screen.component';
import { UtilsService } from '@/ui/overlays/utils.service';
import { SmartExplainCustomizationType, actionButtons } from '../../public/smart-explain-customization';
import { SmartExplainStore, SmartExplanation } from '../../public/smart-explain.store';
import { SmartExplainContextMenuService } from '../smart-explain-context-menu.service';
import { SmartExplainCustomizeService } from '../smart-explain-customize.service';

/** In milliseconds without a move, after which the carousel has come to rest. */
const REST = 100;

/** What the AI has explained, one page for each style, and what can be done with it. */
@Component({
  selector: 'app-smart-explain-page',
  imports: [
    ButtonComponent,
    ColoredChipComponent,
    IconButtonComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    LoadingScreenComponent,
    TranslatePipe,
  ],
  templateUrl: './smart-explain-page.component.html',
  styleUrl: './smart-explain-page.component.css',
})
export class SmartExplainPageComponent {
  protected readonly smartExplainStore = inject(SmartExplainStore);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly destinationSelectionModalService = inject(FlashcardsDestinationSelectionModalService);
  private readonly smartExplainContextMenuService = inject(SmartExplainContextMenuService);
  private readonly smartExplainCustomizeService = inject(SmartExplainCustomizeService);
  private readonly utilsService = inject(UtilsService);

  protected readonly actionButtons = actionButtons;
  /** Who reads on needs the room. */
  protected readonly isCustomizationBarHidden = signal(false);

  private readonly carousel = viewChild<ElementRef<HTMLElement>>('carousel');
  private readonly pages = viewChildren<ElementRef<HTMLElement>>('page');
  /**
   * Kept so that a new move or the end of the component can cancel the wait.
   */
  private restTimer?: ReturnType<typeof setTimeout>;

  constructor() {
    this.followCurrentPage();
    this.hideBarWhileReading();
    inject(DestroyRef).onDestroy(() => {
      // Otherwise a swipe just before leaving could still set an index in the store after its
      // explanations were dropped.
      clearTimeout(this.restTimer);
      // Nobody waits for it any more, and the search shows again what is there
      this.smartExplainStore.dropExplanations();
    });
  }

  /**
   * Each call starts the wait again, so the index is written once, REST milliseconds after the
   * last call, and not for pages that merely pass by.
   */
  protected onSlideChange(): void {
    clearTimeout(this.restTimer);
    this.restTimer = setTimeout(() => {
      const carousel = this.carousel()?.nativeElement;
      // Covers a carousel that is gone by now as well as one without a layout: at a width of 0 no
      // page could count as being in view.
      if (!carousel?.clientWidth) return;
      const index = this.pages().findIndex(({ nativeElement }) => isInView(nativeElement, carousel));
      // The index is -1 when no page is near enough, and the store then keeps the one it has.
      if (index >= 0) this.smartExplainStore.setCurrentExplanationIndex(index);
    }, REST);
  }

  protected onCustomizeClick(type: SmartExplainCustomizationType, { title }: SmartExplanation): void {
    this.smartExplainCustomizeService.customize(type, title);
  }
  protected onMoreCustomizationsClick({ title }: SmartExplanation): void {
    this.analyticsService.trackEvent({ action: 'smart_explain_customize_cta' });
    void this.smartExplainCustomizeService.openCustomizeModal(title);
  }
  protected onOpenMenuClick(): void {
    this.analyticsService.trackEvent({ action: 'smart_explain_open_menu' });
    void this.smartExplainContextMenuService.openMenu();
  }

  protected onSaveNoteClick({ title, response: content }: SmartExplanation): void {
    const mode = ContentDestinationSelectionMode.ADD_NOTE;
    this.open(
      this.destinationSelectionModalService.showNoteDestinationSelectionModal({ mode, summary: { title, content } }),
    );
  }
  protected onGenerateFlashcardsClick({ title, response: content }: SmartExplanation): void {
    const mode = ContentDestinationSelectionMode.ADD_AI_FLASHCARD;
    // There are no existing cards to hand over, only the text to make them from, hence the empty
    // list.
    this.open(
      this.destinationSelectionModalService.showModal({ mode, selectionInfos: [], summary: { title, content } }),
    );
  }

  /** The sheet itself sees to what was chosen. Without a connection a browser may not get as far as the sheet. */
  private open(sheet$: Observable<unknown>): void {
    sheet$.subscribe({ error: (error: unknown) => this.utilsService.alertAboutError(error) });
  }

  private followCurrentPage(): void {
    // The first scroll jumps, so that the page does not open with a ride through the carousel. It
    // turns smooth only once a scroll was needed: runs that return early leave it as it is.
    let behavior: ScrollBehavior = 'instant';
    afterRenderEffect(() => {
      // Runs after rendering, when positions can be measured, and again when the pages or the
      // index change. An index whose page is not rendered yet gives undefined, and the scroll is
      // made up for when the page arrives.
      const page = this.pages()[this.smartExplainStore.currentExplanationIndex()]?.nativeElement;
      const carousel = this.carousel()?.nativeElement;
      // After a swipe the page is in view already, and scrolling here would interfere with the
      // user's own movement.
      if (!page || !carousel || isInView(page, carousel)) return;
      // Both offsets count from the same ancestor, so their difference is the place within the
      // carousel: with the carousel at 16 and the third page at 736, it scrolls to 720.
      carousel.scrollTo({ left: page.offsetLeft - carousel.offsetLeft, behavior });
      behavior = 'smooth';
    });
  }

  private hideBarWhileReading(): void {
    effect((onCleanup) => {
      const directions = this.pages().map(({ nativeElement }) => scrollDirection(nativeElement));
      const subscription = merge(...directions).subscribe((direction) =>
        this.isCustomizationBarHidden.set(direction === 'down'),
      );
      // When the set of pages changes, the effect runs again, and the old pages must not go on
      // moving the bar.
      onCleanup(() => subscription.unsubscribe());
    });
    effect(() => {
      // Read only to make the effect depend on it: another page starts with the bar visible, even
      // if the previous one was left while reading down.
      this.smartExplainStore.currentExplanationIndex();
      untracked(() => this.isCustomizationBarHidden.set(false));
    });
  }
}

/**
 * Compares positions on the screen, so the present scroll position is included. With a carousel
 * 360 wide, a page 170 off its left edge is in view and one 180 off is not. Exactly halfway
 * between two pages of full width, neither is.
 */
function isInView(page: HTMLElement, carousel: HTMLElement): boolean {
  const distance = page.getBoundingClientRect().left - carousel.getBoundingClientRect().left;
  return Math.abs(distance) < carousel.clientWidth / 2;
}
