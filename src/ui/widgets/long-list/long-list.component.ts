import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  DestroyRef,
  ElementRef,
  NgZone,
  afterNextRender,
  computed,
  contentChild,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { ownFrame } from '@/core/util/own-frame';
import { matchScreenSize } from '@/ui/kit/grid/screen-size';
import { LongListItemDirective } from './long-list-item.directive';
import { findVisibleRows } from './visible-rows';

/** In heights of the screen: items exist so far above and below it. */
const REACH = 1;
/** In heights of the screen: shorter ways change nothing. */
const STEP = 0.25;
/** In px per ms. Nobody reads what flies by faster. */
const READABLE_SPEED = 1;
const BUILT_AT_ONCE = 4;
/** Shorter lists stay whole, for screen readers and whoever searches the page. */
const MIN_LENGTH = 30;
/** In px, until items have been measured. */
const TYPICAL_HEIGHT = 150;

const COLUMNS = [
  { screenSize: 'mobile', columns: 1 },
  { screenSize: 'from_tablet_small', columns: 2 },
  { screenSize: 'from_tablet_large', isLandscape: true, columns: 3 },
];

/** What the screen showed when it was last looked at, in px and ms. */
interface Sight {
  readonly time: number;
  /** The height of the screen: to ask for it while something changes would lay out the page. */
  readonly screen: number;
  readonly top: number;
  readonly width: number;
  readonly columns: number;
  /** Index of the first item that could be seen, and its top. */
  readonly item: number;
  readonly itemTop: number;
}

/**
 * Cards without end, side by side on a tablet. Only those near the screen exist, and one is built in a frame, so that
 * thousands scroll like ten:
 *
 * `<app-long-list [ids]="ids()"><app-card *appLongListItem="let id; index as index" [cardId]="id" /></app-long-list>`
 */
@Component({
  selector: 'app-long-list',
  imports: [NgTemplateOutlet],
  templateUrl: './long-list.component.html',
  styleUrl: './long-list.component.css',
  host: { '[style.--columns]': 'columns()' },
})
export class LongListComponent {
  readonly ids = input.required<readonly number[]>();

  protected readonly itemTemplate = contentChild.required(LongListItemDirective);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private readonly zone = inject(NgZone);

  private readonly layout = matchScreenSize(signal(COLUMNS));
  protected readonly columns = computed(() => this.layout()?.columns ?? 1);
  /** Where in the list the screen begins, in px. */
  private readonly place = signal(0);
  /** By id, as last seen. */
  private readonly heights = new Map<number, number>();
  private typicalHeight = TYPICAL_HEIGHT;
  private isPlanned = false;
  private scroller?: HTMLElement;
  private last: Sight = { time: 0, screen: innerHeight, top: 0, width: 0, columns: 1, item: 0, itemTop: 0 };

  protected readonly range = computed(() => {
    const ids = this.ids();
    const columns = this.columns();
    const heights: number[] = [];
    for (let index = 0; index < ids.length; index += columns) heights.push(this.heightOf(ids[index]!));
    if (ids.length <= MIN_LENGTH) return { first: 0, last: heights.length, above: 0, below: 0 };
    const place = this.place();
    const { screen } = this.last;
    return findVisibleRows(heights, place - REACH * screen, place + (1 + REACH) * screen);
  });
  private readonly idsInRange = computed(() => {
    const { first, last } = this.range();
    return this.ids().slice(first * this.columns(), last * this.columns());
  });
  private readonly builtIds = linkedSignal<readonly number[], ReadonlySet<number>>({
    source: this.idsInRange,
    computation: (ids, previous) => {
      const built = ids.filter((id) => previous?.value.has(id));
      return new Set(built.length ? built : ids.slice(0, BUILT_AT_ONCE));
    },
  });
  protected readonly items = computed(() => {
    const start = this.range().first * this.columns();
    return this.idsInRange().map((id, offset) => ({
      id,
      index: start + offset,
      isBuilt: this.builtIds().has(id),
      height: this.heightOf(id),
    }));
  });

  constructor() {
    afterNextRender(() => void this.watch());
    effect(() => {
      this.items();
      this.plan();
    });
  }

  private async watch(): Promise<void> {
    this.scroller = await this.host.closest('ion-content')?.getScrollElement();
    this.zone.runOutsideAngular(() => {
      const plan = () => this.plan();
      this.scroller?.addEventListener('scroll', plan, { passive: true });
      // Also when a page comes back that was covered
      const size = new ResizeObserver(plan);
      size.observe(this.host);
      this.destroyRef.onDestroy(() => {
        this.scroller?.removeEventListener('scroll', plan);
        size.disconnect();
      });
    });
  }

  private plan(): void {
    if (this.isPlanned) return;
    this.isPlanned = true;
    this.zone.runOutsideAngular(() => void ownFrame().then(() => this.follow()));
  }

  private follow(): void {
    this.isPlanned = false;
    const { top, width } = this.host.getBoundingClientRect();
    // A page that is covered has no size
    if (!width) return;
    // What has changed is not rendered yet
    if (this.host.children.length !== this.items().length + 2) return this.plan();
    const isTurned = this.last.width !== width || this.last.columns !== this.columns();
    if (this.last.width && isTurned) this.returnToLastItem();
    const { last } = this;
    this.look();
    const speed = Math.abs(this.last.top - last.top) / (this.last.time - last.time);
    if (Math.abs(this.place() + top) > STEP * innerHeight) this.zone.run(() => this.place.set(-top));
    else if (speed < READABLE_SPEED) return this.buildNext();
    this.plan();
  }

  private look(): void {
    const { top, width } = this.host.getBoundingClientRect();
    const items = this.items();
    const boxes = items.map((_, index) => this.host.children[index + 1]!.getBoundingClientRect());
    items.forEach(({ id, isBuilt }, index) => isBuilt && this.heights.set(id, boxes[index]!.height));
    if (this.typicalHeight === TYPICAL_HEIGHT && this.heights.size)
      this.typicalHeight = [...this.heights.values()].reduce((sum, height) => sum + height) / this.heights.size;
    const first = Math.max(
      0,
      boxes.findIndex(({ bottom }) => bottom > 0),
    );
    const [item, itemTop] = [items[first]?.index ?? 0, boxes[first]?.top ?? 0];
    this.last = { time: performance.now(), screen: innerHeight, top, width, columns: this.columns(), item, itemTop };
  }

  /** After the phone was turned, which gives the list other rows of another height. */
  private returnToLastItem(): void {
    const { item, itemTop } = this.last;
    this.heights.clear();
    this.zone.run(() => this.place.set(Math.floor(item / this.columns()) * this.typicalHeight - itemTop));
    const place = this.items().findIndex(({ index }) => index === item);
    const element = this.host.children[place + 1];
    if (element) this.scroller?.scrollBy(0, element.getBoundingClientRect().top - itemTop);
  }

  /** The one that is nearest to the middle of the screen, at most half a screen away from it. */
  private buildNext(): void {
    let next: number | undefined;
    let distance = this.ids().length > MIN_LENGTH ? 2 * innerHeight : Infinity;
    this.items().forEach(({ id, isBuilt }, index) => {
      if (isBuilt) return;
      const { top, bottom } = this.host.children[index + 1]!.getBoundingClientRect();
      const own = Math.abs(top + bottom - innerHeight);
      if (own < distance) [next, distance] = [id, own];
    });
    const id = next;
    if (id !== undefined) this.zone.run(() => this.builtIds.update((ids) => new Set(ids).add(id)));
  }

  private heightOf(id: number): number {
    return this.heights.get(id) ?? this.typicalHeight;
  }
}
