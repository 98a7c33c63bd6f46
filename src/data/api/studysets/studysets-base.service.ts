import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { Observable, finalize, map, switchMap, take, tap, withLatestFrom } from 'rxjs';
import { AnalyticsBaseService } from '@/core/analytics/analytics-base.service';
import { StudysetMessageService } from '@/core/bus/studyset-message.service';
import { NavigationBaseService } from '@/core/navigation/navigation-base.service';
import { injectLazily } from '@/core/util/inject-lazily';
import { switchToVoidOnce, voidOnce$ } from '@/core/util/stream-operators';
import { ProxyService } from '@/data/api/proxy.service';
import { Studyset } from '@/models/studyset';
import { getStudysetEventProperties } from '@/models/studyset-event-properties';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';

export interface FavoriteChange {
  readonly isFavorite: boolean;
  /** The screen, for analytics. */
  readonly location: string;
  /** Takes a studyset that is no favourite any more out of the store. */
  readonly removeStudyset?: boolean;
}

/** What screens do with a studyset, wherever it comes from. */
export abstract class StudysetsBaseService extends ProxyService {
  protected readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  protected readonly analyticsService = inject(AnalyticsBaseService);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly navigationService = inject(NavigationBaseService);
  private readonly router = inject(Router);
  private readonly unavailableStudysetService = injectLazily(() =>
    import('./unavailable-studyset.service').then((m) => m.UnavailableStudysetService),
  );
  private readonly studysetMessageService = inject(StudysetMessageService);
  /** By studyset, until the server has answered them. */
  private readonly latestFavoriteChanges = new Map<number, StudysetUpdateBuilder>();

  /** Emits the studyset once it is in the store. */
  abstract getStudyset(id: number, options?: { readonly shouldFetchOnline?: boolean }): Observable<Studyset>;
  /** Emits the studyset as it is afterwards, once it is in the store. */
  abstract updateStudyset(builder: StudysetUpdateBuilder): Observable<Studyset>;

  /**
   * Emits once the studyset is in the store. A page without its studyset is of no use: a failure opens the library
   * and is told there.
   */
  fetchStudysetIfNecessary(id: number): Observable<void> {
    return this.studysetsStoreFacade.studysetByIdUnfiltered(id).pipe(
      take(1),
      switchMap((studyset) => (studyset ? voidOnce$ : this.getStudyset(id))),
      switchToVoidOnce(),
      tap({
        error: (error: unknown) => {
          this.loggerService.warn('The studyset could not be fetched:', error);
          this.leaveStudyset(id, error).catch((failure: unknown) => this.loggerService.warn(failure));
        },
      }),
    );
  }

  refetchStudyset(id: number): Observable<void> {
    return this.getStudyset(id, { shouldFetchOnline: true }).pipe(switchToVoidOnce());
  }

  /** Shows at once, and is taken back when it fails. Of several taps the last one counts. */
  markStudysetAsFavorite(
    studyset: Studyset,
    { isFavorite, location, removeStudyset }: FavoriteChange,
  ): Observable<Studyset> {
    const { id } = studyset;
    const change = new StudysetUpdateBuilder(studyset).isFavorite(isFavorite);
    const latestChange = () => this.latestFavoriteChanges.get(id) ?? change;
    return this.studysetsStoreFacade.studysetByIdUnfiltered(id).pipe(
      take(1),
      switchMap((stored) => {
        this.analyticsService.trackEvent({
          action: isFavorite ? 'favorize_subject' : 'unfavorize_subject',
          properties: { location, ...getStudysetEventProperties(studyset) },
        });
        if (isFavorite && !stored) this.studysetsStoreFacade.setStudyset(change.studyset);
        this.showAsFavorite(id, isFavorite);
        this.latestFavoriteChanges.set(id, change);
        return this.updateStudyset(change);
      }),
      withLatestFrom(this.maintopicsStoreFacade.currentMaintopicId$),
      map(([updated, currentMaintopicId]) => {
        if (latestChange() !== change) this.studysetsStoreFacade.updateStudyset(latestChange().partialUpdate);
        else if (removeStudyset && !updated.isFavorite) this.studysetsStoreFacade.removeStudyset(id);
        // The library would not show it under the subject that the user looks at
        else if (currentMaintopicId > 0 && updated.maintopicId && updated.maintopicId !== currentMaintopicId)
          this.maintopicsStoreFacade.setCurrentMaintopicId(updated.maintopicId);
        return updated;
      }),
      tap({
        error: (error: unknown) => {
          this.loggerService.error('The favourite could not be changed:', error);
          if (latestChange() === change) this.showAsFavorite(id, !isFavorite);
        },
      }),
      finalize(() => latestChange() === change && this.latestFavoriteChanges.delete(id)),
    );
  }

  protected hasPendingFavoriteChange(id: number): boolean {
    return this.latestFavoriteChanges.has(id);
  }

  private showAsFavorite(studysetId: number, isFavorite: boolean): void {
    this.studysetsStoreFacade.updateStudyset({ id: studysetId, changes: { isFavorite } });
    this.studysetMessageService.sendOnFavoriteStateChangedForStudysetWithId({ studysetId, isFavorite });
  }

  private async leaveStudyset(id: number, error: unknown): Promise<void> {
    const address = this.router.url;
    await this.navigationService.navigateToLibrary();
    await this.unavailableStudysetService.explain(id, error, address);
  }
}
