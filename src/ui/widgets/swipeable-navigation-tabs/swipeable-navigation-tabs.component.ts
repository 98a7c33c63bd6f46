import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  DestroyRef,
  ElementRef,
  NgZone,
  afterRenderEffect,
  booleanAttribute,
  computed,
  contentChildren,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { outputFromObservable, takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Subject, interval, merge, startWith, switchMap, take } from 'rxjs';
import Swiper from 'swiper';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { MessageService } from '@/core/bus/message.service';
import { NavigationTab } from '../navigation-tabs/navigation-tab';
import { NavigationTabsComponent } from '../navigation-tabs/navigation-tabs.component';
import { SwipeableNavigationTabDirective } from './swipeable-navigation-tab.directive';

/** In px: a touch that moves less is a tap. */
const TOUCH_THRESHOLD = 5;
/** In px from the left: there Ionic takes a swipe for the way back. */
const BACK_SWIPE_EDGE = 50;

/**
 * Tabs that are changed by a tap on their bar or by a swipe. All bodies stay built, and the highest one makes the
 * height: the screen limits those that do not show.
 */
@Component({
  selector: 'app-swipeable-navigation-tabs',
  imports: [NavigationTabsComponent, NgTemplateOutlet],
  templateUrl: './swipeable-navigation-tabs.component.html',
  styleUrl: './swipeable-navigation-tabs.component.css',
})
export class SwipeableNavigationTabsComponent<TabId> {
  readonly showTabs = input(true);
  readonly noSwiping = input(false, { transform: booleanAttribute });
  /** Keeps the bar below the toolbar, whose height the page gives in `--studyset-header-toolbar-height`. */
  readonly isNavigationSticky = input(false);

  protected readonly tabs = contentChildren<SwipeableNavigationTabDirective<TabId>>(SwipeableNavigationTabDirective);
  private readonly carousel = viewChild.required<ElementRef<HTMLElement>>('carousel');
  private readonly navigationWrapper = viewChild<ElementRef<HTMLElement>>('navigationWrapper');

  /** The tab that shows now, whether a tap, a swipe or the page has chosen it. */
  readonly tabChange = output<TabId>();
  readonly sameTabClick = output();
  readonly touchStart = output();
  readonly slideTransitionEnd = output();
  /** The element around the bar; nothing while there is no bar. */
  readonly navigationWrapperRefAvailable = outputFromObservable(toObservable(this.navigationWrapper));

  protected readonly currentTabId = signal<TabId | undefined>(undefined);
  protected readonly navigationTabs = computed(() =>
    this.tabs().map(({ tabData }, index): NavigationTab => tabData() ?? { tabId: index, label: `Tab ${index + 1}` }),
  );
  private readonly tabIds = computed(() =>
    this.tabs().flatMap(({ tabData }) => {
      const tab = tabData();
      return tab ? [tab.tabId] : [];
    }),
  );
  private readonly layoutRequests$ = new Subject<void>();
  private readonly routerOutlet = inject(IonRouterOutlet, { optional: true });
  private readonly zone = inject(NgZone);
  private swiper?: Swiper;
  private shownTabIds: readonly TabId[] = [];

  constructor() {
    afterRenderEffect(() => {
      const tabIds = this.tabIds();
      untracked(() => this.followTabs(tabIds));
    });
    merge(this.layoutRequests$, inject(AppStoreFacade).screenOrientation$, inject(MessageService).onUpdateSwipers())
      .pipe(
        // The page takes its size by and by
        switchMap(() => interval(500).pipe(startWith(0), take(3))),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.layOut());
    inject(DestroyRef).onDestroy(() => this.swiper?.destroy());
  }

  /** May come before there is such a tab. */
  setCurrentTab(tabId: TabId): void {
    this.currentTabId.set(tabId);
    if (this.isVisible()) this.swiper?.slideTo(this.tabIds().indexOf(tabId));
    this.updateLayout();
  }

  /** For a page whose size or tabs have changed. */
  updateLayout(): void {
    this.layoutRequests$.next();
  }

  protected onTabTapped(tabId: unknown): void {
    if (tabId === this.currentTabId()) this.sameTabClick.emit();
    this.setCurrentTab(tabId as TabId);
  }

  private followTabs(tabIds: readonly TabId[]): void {
    const wasShown = this.shownTabIds.includes(this.currentTabId()!);
    this.shownTabIds = tabIds;
    if (this.currentTabId() === undefined) this.currentTabId.set(tabIds[0]);
    this.swiper ??= this.createSwiper();
    this.layOut();
    if (wasShown && !tabIds.includes(this.currentTabId()!)) this.onSlideChange(this.swiper);
  }

  private createSwiper(): Swiper {
    return this.zone.runOutsideAngular(
      () =>
        new Swiper(this.carousel().nativeElement, {
          initialSlide: Math.max(this.tabIds().indexOf(this.currentTabId()!), 0),
          threshold: TOUCH_THRESHOLD,
          on: {
            slideChange: (swiper) => this.zone.run(() => this.onSlideChange(swiper)),
            touchStart: (swiper) => {
              swiper.allowTouchMove = this.canSwipeFrom(swiper.touches.startX);
              this.zone.run(() => this.touchStart.emit());
            },
            slideChangeTransitionEnd: () => this.zone.run(() => this.slideTransitionEnd.emit()),
            resize: () => this.layOut(),
          },
        }),
    );
  }

  private canSwipeFrom(x: number): boolean {
    const leadsToPageBefore = x <= BACK_SWIPE_EDGE && !!this.routerOutlet?.canGoBack();
    return this.tabs().length > 1 && !this.noSwiping() && !leadsToPageBefore;
  }

  private onSlideChange({ activeIndex }: Swiper): void {
    const tabId = this.tabIds()[activeIndex];
    if (tabId === undefined) return;
    this.currentTabId.set(tabId);
    this.tabChange.emit(tabId);
    this.updateLayout();
  }

  /** Does nothing when nothing has changed, so that it never takes a slide out of the user's fingers. */
  private layOut(): void {
    const { swiper } = this;
    if (!swiper || !this.isVisible()) return;
    const hasChanged =
      swiper.width !== this.carousel().nativeElement.clientWidth || swiper.slides.length !== this.tabs().length;
    if (hasChanged) swiper.update();
    const index = this.tabIds().indexOf(this.currentTabId()!);
    if (index >= 0 && index !== swiper.activeIndex) swiper.slideTo(index, 0, false);
  }

  /** A page in the background has no size by which to slide. */
  private isVisible(): boolean {
    return this.carousel().nativeElement.clientWidth > 0;
  }
}
