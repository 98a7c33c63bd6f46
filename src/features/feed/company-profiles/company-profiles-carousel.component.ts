/*
 * Shows up to five partner profiles in a row that can be swiped, keeps track of those in view, and
 * opens partner pages with an analytics event for each opening. A scroll position becomes a slide
 * index, the index picks the `visible` profiles, and these are emitted one by one. The same
 * profiles can be read at any time through a getter, which also covers the time before the first
 * swipe.
 */
import { Component, ElementRef, computed, inject, input, linkedSignal, output } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, fromEvent, map } from 'rxjs';
import {
  DEFAULT_PARTNER_UNIVERSITIES_PAGE_URL,
  PARTNER_COMPANIES_PAGE_URL,
  PARTNER_UNIVERSITIES_PAGE_URL,
  UK_PARTNER_UNIVERSITIES_PAGE_URL,
} from '@/core/config/partner-pages';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { CompanyProfile, CompanyProfileType } from '@/models/company-profile';
import { User } from '@/models/user';
import { isFrenchUser, isUkUser } from '@/models/user-predicates';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { ListLayoutComponent } from '@/ui/widgets/list-layout/list-layout.component';

const MAX_PROFILES = 5;

/** Companies or universities that work with the makers of the app. */
@Component({
  selector: 'app-company-profiles-carousel',
  imports: [ButtonComponent, ListLayoutComponent, TranslatePipe],
  templateUrl: './company-profiles-carousel.component.html',
  styleUrl: './company-profiles-carousel.component.css',
})
export class CompanyProfilesCarouselComponent {
  readonly companyProfileType = input.required<CompanyProfileType>();
  readonly companyProfiles = input.required<readonly CompanyProfile[]>();
  /** Those that a swipe has brought into view, one by one, also when they had been there before. */
  readonly carouselCompanyProfileIsVisible = output<CompanyProfile>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly user = toSignal(inject(UserStoreFacade).user$);

  /** Its place on the screen says whether anybody sees the profiles. */
  readonly trackedElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly profiles = computed(() => this.companyProfiles().slice(0, MAX_PROFILES));
  /**
   * Set by swipes, but falls back to the first two whenever `profiles` changes.
   */
  private readonly visible = linkedSignal(() => this.profiles().slice(0, 2));
  /**
   * Undefined until the user is known. For companies the user's own address goes first, and `||`
   * lets an empty one fall through to the general page as well.
   */
  protected readonly partnersPageHomeUrl = computed(() => {
    const user = this.user();
    return (
      user && (this.isUniversity ? universitiesPageOf(user) : user.partnerPageHomeUrl || PARTNER_COMPANIES_PAGE_URL)
    );
  });

  /**
   * Scroll events of an element do not bubble, but in the capture phase they pass the host on
   * their way down. One swipe fires many of them, and `distinctUntilChanged` lets through only a
   * change of index. The very first event gets through in any case, even at index 0.
   */
  constructor() {
    // Only the row itself tells that it is scrolled
    fromEvent(this.trackedElement, 'scroll', { capture: true, passive: true })
      .pipe(
        map(({ target }) => firstVisibleIndex(target as Element)),
        distinctUntilChanged(),
        takeUntilDestroyed(),
      )
      .subscribe((index) => this.onSwiped(index));
  }

  get isUniversity(): boolean {
    return this.companyProfileType() === CompanyProfileType.UNIVERSITY;
  }
  /**
   * Together with `trackedElement` this gives the component the shape that
   * `CompanyProfileImpressionsService.check` takes.
   */
  get visibleCompanyProfiles(): readonly CompanyProfile[] {
    return this.visible();
  }

  protected openAll(source: 'show_all' | 'show_more'): void {
    this.inAppBrowserService.openLinkExternal(this.partnersPageHomeUrl() ?? '');
    this.track('open_all', { source });
  }
  protected openOne({ partnerPageUrl, name, nameSlug }: CompanyProfile): void {
    this.inAppBrowserService.openLinkExternal(partnerPageUrl);
    this.track('open_one', { name: nameSlug, companyName: name });
  }

  /**
   * Two profiles count as being in view: of five, index 1 gives the second and third. `Infinity`
   * gives the fifth alone. The signal is set first, so listeners that read the getter already find
   * the new pair.
   */
  private onSwiped(index: number): void {
    const profiles = this.profiles();
    this.visible.set(index === Infinity ? profiles.slice(-1) : profiles.slice(index, index + 2));
    for (const profile of this.visible()) this.carouselCompanyProfileIsVisible.emit(profile);
  }

  /**
   * The action name is put together from the type and the event, as in
   * `university_profiles_open_all`. Renaming either part changes what arrives in analytics.
   */
  private track(event: string, properties: Readonly<Record<string, string>>): void {
    const kind = this.isUniversity ? 'university' : 'company';
    this.analyticsService.trackEvent({ action: `${kind}_profiles_${event}`, properties });
  }
}

/** Of the slides in a row; infinite at its end, where the last profile stands beside the way to all of them. */
function firstVisibleIndex({ children, clientWidth, scrollLeft, scrollWidth }: Element): number {
  // One pixel of slack, because `scrollLeft` can be a fraction while the widths are whole numbers.
  // With 360 visible of 1200, the end is reached at 839.
  if (scrollLeft + clientWidth >= scrollWidth - 1) return Infinity;
  const [first, second] = children;
  // A single slide leaves no distance to measure.
  if (!first || !second) return 0;
  // Measured from left edge to left edge, so the gap between slides is included. With 200 between
  // them, 290 gives 1.45 and so index 1, while 310 gives 1.55 and so index 2.
  return Math.round(scrollLeft / (second.getBoundingClientRect().left - first.getBoundingClientRect().left));
}

function universitiesPageOf(user: User): string {
  if (isUkUser(user)) return UK_PARTNER_UNIVERSITIES_PAGE_URL;
  return isFrenchUser(user) ? PARTNER_UNIVERSITIES_PAGE_URL : DEFAULT_PARTNER_UNIVERSITIES_PAGE_URL;
}
