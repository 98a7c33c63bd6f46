/*
 * Shows the exercises of one textbook chapter and leads to a single exercise. The store is
 * provided by the component, so each page has its own; it reads the ids from the route, loads the
 * exercises and hands them over as signals. The page itself adds navigation, analytics events and
 * a jump to the top when the filter changes.
 */
import { Component, computed, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { skip } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { Exercise, ExerciseTextbookReference } from '@/models/exercise';
import { LatexRendererDirective } from '@/ui/rich-text/latex-renderer.directive';
import { FeedbackStateBorderDirective } from '@/ui/widgets/feedback-state-border.directive';
import { FeedbackStateIconComponent } from '@/ui/widgets/feedback-states/feedback-state-icon.component';
import { ListEndComponent } from '@/ui/widgets/list-end/list-end.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { LongListItemDirective } from '@/ui/widgets/long-list/long-list-item.directive';
import { LongListComponent } from '@/ui/widgets/long-list/long-list.component';
import { ListItemComponent } from '../list-item/list-item.component';
import { TextbookExerciseListStore } from './textbook-exercise-list.store';

@Component({
  selector: 'app-textbook-exercise-list-page',
  imports: [
    FeedbackStateBorderDirective,
    FeedbackStateIconComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    LatexRendererDirective,
    ListEndComponent,
    ListItemComponent,
    ListStateComponent,
    LongListComponent,
    LongListItemDirective,
    TranslatePipe,
  ],
  providers: [TextbookExerciseListStore],
  templateUrl: './textbook-exercise-list-page.component.html',
  styleUrl: './textbook-exercise-list-page.component.css',
})
export class TextbookExerciseListPageComponent {
  protected readonly textbookExerciseListStore = inject(TextbookExerciseListStore);
  private readonly navigationService = inject(NavigationService);
  private readonly analyticsService = inject(AnalyticsService);
  /**
   * Both ids are taken over from the store, which has already turned the route's text into
   * numbers. They are read once and stay the same for the life of the page.
   */
  private readonly textbookId = this.textbookExerciseListStore.textbookId;
  private readonly chapterId = this.textbookExerciseListStore.chapterId;
  /**
   * Follows the store's exercises in their order, so it is computed anew when a further page
   * arrives or the filter changes the list.
   */
  protected readonly ids = computed(() => this.textbookExerciseListStore.exercises().map(({ id }) => id));
  private readonly content = viewChild.required(IonContent);

  /** Where the page leads when it was opened directly. */
  protected readonly defaultHref = `textbooks/${this.textbookId}`;

  constructor() {
    // Another filter brings another list, for which the old scroll position means nothing. The
    // first value is skipped because it is the filter the page opens with; besides, content() is a
    // required view query and throws as long as the view has not been created.
    this.textbookExerciseListStore.filter$
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => void this.content().scrollToTop());
  }

  protected openExercise({ id }: Exercise): void {
    this.navigationService.navigateToTextbookChapterExercise(this.textbookId, this.chapterId, id);
    this.analyticsService.trackEvent({ action: 'textbook_chapter_exercise_click' });
  }

  protected onBackButtonClick(): void {
    this.analyticsService.trackEvent({ action: 'textbook_chapter_back_button_click' });
  }

  /** An exercise can stand in several textbooks. */
  protected getTextbookForExercise({ textbooks }: Exercise): ExerciseTextbookReference | undefined {
    // Picks the reference that belongs to this page's textbook: on the page of textbook 12, an
    // exercise listed in 5 and 12 gives the entry of 12. Without a match the result is undefined.
    return textbooks.find(({ id }) => id === this.textbookId);
  }
}
