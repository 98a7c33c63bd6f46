/*
 * Shows one textbook with its chapters and leads on to a chapter's exercises. The id comes from
 * the route once, and the textbook is fetched from the server at the start and again with each
 * retry. The signal tells loading, failure and success apart by its value. Ionic's enter and leave
 * hooks record whether the page is in front, and opening a chapter or going back is reported to
 * analytics.
 */
import { Component, ElementRef, inject, signal, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Subject, catchError, filter, of, startWith, switchMap } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { TextbooksService } from '@/data/api/textbooks/textbooks.service';
import { TextbookChapter } from '@/models/textbook';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { AnimatedHeaderComponent } from '@/ui/widgets/animated-header/animated-header.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { ScrollIntoViewDirective } from '@/ui/widgets/scrolling/scroll-into-view.directive';
import { ListItemComponent } from '../list-item/list-item.component';
import { TextbookDescriptionComponent } from '../textbook-description/textbook-description.component';
import { TextbookFavoriteButtonComponent } from '../textbook-favorite-button/textbook-favorite-button.component';
import { TextbookInfoBarComponent } from '../textbook-info-bar/textbook-info-bar.component';
import { TextbookMetadataComponent } from '../textbook-metadata/textbook-metadata.component';

@Component({
  selector: 'app-textbook-page',
  imports: [
    AnimatedHeaderComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonToolbar,
    ListItemComponent,
    ListStateComponent,
    ScrollIntoViewDirective,
    TextbookDescriptionComponent,
    TextbookFavoriteButtonComponent,
    TextbookInfoBarComponent,
    TextbookMetadataComponent,
    TranslatePipe,
  ],
  templateUrl: './textbook-page.component.html',
  styleUrl: './textbook-page.component.css',
})
export class TextbookPageComponent {
  private readonly textbooksService = inject(TextbooksService);
  private readonly navigationService = inject(NavigationService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  /** Not a number where the address names no textbook. */
  protected readonly textbookId = Number(inject(ActivatedRoute).snapshot.paramMap.get('textbookId'));

  /**
   * Each emission starts a new fetch and drops one still running. After a failure the textbook
   * goes from null to undefined and then to the result, so the page can show that it is loading
   * again.
   */
  protected readonly retries$ = new Subject<void>();
  /** Undefined while it is on its way, null after a failure. */
  protected readonly textbook = toSignal(
    this.retries$.pipe(
      startWith(undefined),
      filter(() => !!this.textbookId),
      switchMap(() =>
        this.textbooksService.fetchTextbook(this.textbookId).pipe(
          catchError((error: unknown) => {
            // Caught inside the inner stream: an error that reached the outer one would end it,
            // and later retries would do nothing.
            this.loggerService.error(error);
            return of(null);
          }),
          startWith(undefined),
        ),
      ),
    ),
  );

  protected readonly sheet = viewChild<ElementRef<HTMLElement>>('sheet');
  /**
   * Ionic keeps a page alive while another lies on top of it, so creation and destruction do not
   * tell whether it is being seen. The hooks below do.
   */
  private readonly isActive = signal(false);
  /**
   * Emits from an effect, so several changes in a row arrive as the last value alone.
   */
  protected readonly isActive$ = toObservable(this.isActive);
  protected readonly isTitleVisible = signal(false);

  constructor() {
    // A missing parameter gives 0 and a text such as "abc" gives NaN; both are falsy. The filter
    // above then lets no request through, and this message tells the user.
    if (!this.textbookId) void inject(CustomDialogService).showAlertMessage('ERROR.ERROR_GENERIC');
  }

  /**
   * Called by Ionic by its name, also when the user comes back to a page that was kept, for which
   * the constructor does not run again.
   */
  ionViewWillEnter(): void {
    this.isActive.set(true);
  }
  ionViewWillLeave(): void {
    this.isActive.set(false);
  }

  protected onBackButtonClick(): void {
    this.analyticsService.trackEvent({ action: 'textbook_back_button_click' });
  }
  protected openChapter({ id }: TextbookChapter): void {
    // The chapter's page needs both ids, as its route names the textbook and the chapter.
    this.navigationService.navigateToTextbookChapterExercises(this.textbookId, id);
    this.analyticsService.trackEvent({ action: 'textbook_chapter_click' });
  }
}
