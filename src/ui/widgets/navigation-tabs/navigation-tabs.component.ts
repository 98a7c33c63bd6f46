import {
  Component,
  DestroyRef,
  ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { first, merge } from 'rxjs';
import { fromResizeObserver } from '@/core/util/dom-streams';
import { isElementHorizontallyInside } from '@/core/util/element-geometry';
import { NavigationTab } from './navigation-tab';

/** More of them do not fit side by side. */
const MAX_TABS_WITHOUT_SCROLLING = 3;
/** In px, between the underline's end and that of its tab. */
const UNDERLINE_INSET = 8;
/** The share of a tab that must show, or nobody scrolls to it. */
const MIN_VISIBLE_SHARE = 0.2;

/** A row of tabs with a line that slides below the selected one. What a tap does is up to the screen. */
@Component({
  selector: 'app-navigation-tabs',
  templateUrl: './navigation-tabs.component.html',
  styleUrl: './navigation-tabs.component.css',
})
export class NavigationTabsComponent<TabId> {
  readonly navigationTabs = input<readonly NavigationTab<TabId>[]>([]);
  readonly currentTabId = input<TabId>();
  /** Also for the selected tab. */
  readonly tabChanged = output<TabId>();

  protected readonly isScrollable = computed(() => this.navigationTabs().length > MAX_TABS_WITHOUT_SCROLLING);
  protected readonly areTabsNarrow = signal(false);
  protected readonly underline = signal<{ readonly left: number; readonly width: number } | undefined>(undefined);

  private readonly destroyRef = inject(DestroyRef);
  private readonly bar = viewChild.required<ElementRef<HTMLElement>>('bar');
  private readonly tabElements = viewChildren<ElementRef<HTMLElement>>('tabElement');

  constructor() {
    afterRenderEffect((onCleanup) => {
      const index = this.navigationTabs().findIndex(({ tabId }) => tabId === this.currentTabId());
      const tab = this.tabElements()[index]?.nativeElement;
      if (!tab) return;
      this.scrollIntoBar(tab);
      // A wider bar moves tabs that keep their size
      const underlining = merge(fromResizeObserver(tab), fromResizeObserver(this.bar().nativeElement)).subscribe(() =>
        this.underlineTab(tab),
      );
      onCleanup(() => underlining.unsubscribe());
    });
    this.narrowTabsOnceTheirNumberGrows();
  }

  private scrollIntoBar(tab: HTMLElement): void {
    const bar = this.bar().nativeElement;
    if (isElementHorizontallyInside(tab, bar)) return;
    const [inner, outer] = [tab.getBoundingClientRect(), bar.getBoundingClientRect()];
    bar.scrollLeft += inner.left < outer.left ? inner.left - outer.left : inner.right - outer.right;
  }

  private underlineTab({ offsetLeft, offsetWidth }: HTMLElement): void {
    // A page in the background has no sizes
    if (offsetWidth)
      this.underline.set({ left: offsetLeft + UNDERLINE_INSET, width: offsetWidth - 2 * UNDERLINE_INSET });
  }

  private narrowTabsOnceTheirNumberGrows(): void {
    let isFirstRendering = true;
    const check = afterRenderEffect(() => {
      const tab = this.tabElements()[MAX_TABS_WITHOUT_SCROLLING]?.nativeElement;
      const hasGrown = !isFirstRendering && !!tab;
      isFirstRendering = false;
      if (!hasGrown) return;
      check.destroy();
      fromResizeObserver(tab)
        .pipe(
          first(() => tab.offsetWidth > 0),
          takeUntilDestroyed(this.destroyRef),
        )
        .subscribe(() => {
          const { scrollLeft, clientWidth } = this.bar().nativeElement;
          const visibleWidth = scrollLeft + clientWidth - tab.offsetLeft;
          this.areTabsNarrow.set(visibleWidth < MIN_VISIBLE_SHARE * tab.offsetWidth);
        });
    });
  }
}
