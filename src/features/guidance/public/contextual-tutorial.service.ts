import { Injectable, forwardRef, inject } from '@angular/core';
import {
  BehaviorSubject,
  buffer,
  debounceTime,
  share,
  withLatestFrom,
  NEVER,
  Observable,
  Subscription,
  catchError,
  defer,
  filter,
  firstValueFrom,
  map,
  merge,
  takeUntil,
  EMPTY,
} from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { ScreenOrientationService } from '@/core/platform/screen-orientation.service';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { AnalyticsService } from '@/session/analytics.service';
import { APP_TUTORIALS } from '../tutorials/app-tutorials';
import { ContextualTutorial } from '../tutorials/contextual-tutorial';
import { ContextualTutorialStore } from '../tutorials/contextual-tutorial.store';
import {
  ContextualTutorialErrorService,
  TutorialCoveredError,
  TutorialRouteChangedError,
} from '../tutorials/contextual-tutorial-error.service';
import { ExplanationOverlayService } from '../tutorials/explanation-overlay/explanation-overlay.service';
import { ContextualTutorialId } from './contextual-tutorial-id';

export const ContextualTutorialState = {
  PRISTINE: 'pristine',
  LISTENING: 'listening',
  CLOSED: 'closed',
} as const;
export type ContextualTutorialState = (typeof ContextualTutorialState)[keyof typeof ContextualTutorialState];

/** In ms: meanwhile the tutorial of a page that was left ends, and all have come that concern the new one. */
const TURN = 50;

/** Explains pages to newcomers when they first get there: one tutorial at a time, and each once on a device. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => ContextualTutorialMobileService) })
export abstract class ContextualTutorialService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly contextualTutorialErrorService = inject(ContextualTutorialErrorService);
  private readonly contextualTutorialStore = inject(ContextualTutorialStore);
  private readonly explanationOverlayService = inject(ExplanationOverlayService);
  private readonly loggerService = inject(LoggerService);
  private readonly routerStoreFacade = inject(RouterStoreFacade);

  /** Those that this device has seen stay away until the next start, also after a reset. */
  private readonly tutorials: readonly ContextualTutorial[] = APP_TUTORIALS.map((Tutorial) => new Tutorial()).filter(
    ({ id }) => this.contextualTutorialStore.isPending(id),
  );
  private readonly currentTutorial$ = new BehaviorSubject<ContextualTutorial | undefined>(undefined);
  private listening?: Subscription;
  private state: ContextualTutorialState = ContextualTutorialState.PRISTINE;

  constructor() {
    this.explanationOverlayService.impression$.subscribe((tutorial) => this.trackView(tutorial));
    this.explanationOverlayService.interaction$.subscribe((interaction) => this.trackInteraction(interaction));
  }

  get status(): ContextualTutorialState {
    return this.state;
  }

  /** A second call while it listens does nothing. */
  listen(): void {
    if (!this.isDeviceFeatureGroup() || this.state === ContextualTutorialState.LISTENING) return;
    this.state = ContextualTutorialState.LISTENING;
    const triggered$ = merge(...this.tutorials.map((tutorial) => this.arm(tutorial))).pipe(share());
    this.listening = triggered$
      .pipe(buffer(triggered$.pipe(debounceTime(TURN))), withLatestFrom(this.routerStoreFacade.url$))
      .subscribe(([triggered, url]) => {
        // One visit can concern several: the one that stands first is shown
        for (const tutorial of this.tutorials) if (triggered.includes(tutorial)) this.onTriggered(tutorial, url);
      });
  }
  /** Lets a tutorial that is on the screen go on. */
  close(): void {
    if (this.state !== ContextualTutorialState.LISTENING) return;
    this.listening?.unsubscribe();
    this.state = ContextualTutorialState.CLOSED;
  }
  /** Shows all of them anew, and from now on on this device: somebody has just signed up. */
  reset(): void {
    this.registerDeviceAsFeatureGroup();
    this.close();
    this.contextualTutorialStore.reset();
    this.state = ContextualTutorialState.PRISTINE;
    this.listen();
  }

  /** In place of waiting for the moment when it would be of use. */
  start(id: ContextualTutorialId): void {
    this.tutorials.find((tutorial) => tutorial.id === id)?.start();
  }
  /** When the tutorial's turn has come. A page can carry it out, and then says that it is completed. */
  on(id: ContextualTutorialId): Observable<ContextualTutorial> {
    return defer(() =>
      this.isCompleted(id)
        ? EMPTY
        : this.currentTutorial$.pipe(
            filter((tutorial) => tutorial?.id === id),
            map((tutorial) => tutorial!),
            takeUntil(this.contextualTutorialStore.onCompletion(id)),
          ),
    );
  }
  isCompleted(id: ContextualTutorialId): boolean {
    return this.contextualTutorialStore.isCompleted(id);
  }
  markCompleted(id: ContextualTutorialId): void {
    this.contextualTutorialStore.markCompleted(id);
  }

  /** Only where somebody has signed up: who logs in knows the app. */
  isDeviceFeatureGroup(): boolean {
    return !!this.browserStorageService.getItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIAL_FEATURE_GROUP);
  }
  registerDeviceAsFeatureGroup(): void {
    this.browserStorageService.setItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIAL_FEATURE_GROUP, true);
  }
  isEnabledDuringTesting(): boolean {
    return !!this.browserStorageService.getItemLocalStorage(SharedStorageKey.CONTEXTUAL_TUTORIAL_E2E);
  }

  trackView({ category }: { readonly category: string }): void {
    this.analyticsService.trackEvent({ action: 'contextual_tutorial_tooltip_view', properties: { category } });
  }
  trackInteraction({ action, category }: { readonly action: string; readonly category: string }): void {
    const properties = { action, category };
    this.analyticsService.trackEvent({ action: 'contextual_tutorial_tooltip_interact', properties });
  }
  trackCelebration({ category, type }: { readonly category: string; readonly type: string }): void {
    const properties = { category, type };
    this.analyticsService.trackEvent({ action: 'contextual_tutorial_celebration_view', properties });
  }

  protected onTutorialStart(tutorial: ContextualTutorial): void {
    this.currentTutorial$.next(tutorial);
  }
  protected onTutorialEnd(): void {
    this.currentTutorial$.next(undefined);
  }

  /** One that fails must not end the others. */
  private arm(tutorial: ContextualTutorial): Observable<ContextualTutorial> {
    return tutorial.asObservable().pipe(
      catchError((error: unknown) => {
        this.loggerService.warn(error);
        return NEVER;
      }),
    );
  }

  private onTriggered(tutorial: ContextualTutorial, url: string): void {
    const current = this.currentTutorial$.value;
    const isOnSamePage = tutorial.associatedPages.some((page) => current?.associatedPages.includes(page));
    // Studysets also change while their page is closed
    if (isOnSamePage || !tutorial.belongsTo(url)) tutorial.reset();
    else if (!current) void this.show(tutorial);
  }

  private async show(tutorial: ContextualTutorial): Promise<void> {
    this.onTutorialStart(tutorial);
    try {
      if (tutorial.explanations.length) {
        await firstValueFrom(this.explanationOverlayService.ready$);
        await this.explanationOverlayService.show(tutorial);
        this.markCompleted(tutorial.id);
      } else await this.leaveToPage(tutorial);
    } catch (error) {
      this.loggerService.warn(error);
      if (error instanceof TutorialRouteChangedError || error instanceof TutorialCoveredError) tutorial.reset();
    } finally {
      this.onTutorialEnd();
    }
  }

  private async leaveToPage(tutorial: ContextualTutorial): Promise<void> {
    const left$ = this.contextualTutorialErrorService.onUnexpectedRouteChange(tutorial);
    const error = await firstValueFrom(merge(this.contextualTutorialStore.onCompletion(tutorial.id), left$));
    if (error) throw error;
  }
}

/** Holds the screen as it is turned while a tutorial points at something. */
@Injectable({ providedIn: 'root' })
export class ContextualTutorialMobileService extends ContextualTutorialService {
  private readonly screenOrientationService = inject(ScreenOrientationService);

  protected override onTutorialStart(tutorial: ContextualTutorial): void {
    super.onTutorialStart(tutorial);
    void this.screenOrientationService.lock();
  }
  protected override onTutorialEnd(): void {
    super.onTutorialEnd();
    void this.screenOrientationService.setToDefaultBehaviour();
  }
}
