/*
 * Turns what the user does in the tab into events for the parent, requests to the store and
 * analytics. The search text comes in as an input and is not changed here: a chosen topic is
 * emitted, and the parent decides what becomes of it. Topics and their loading state live in the
 * store, so refreshing only asks it to load them again.
 */
import { Component, inject, input, output, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { finalize } from 'rxjs';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { SearchBreadcrumbsStore } from '@/features/search/public/search-breadcrumbs.store';
import { SearchTab } from '@/features/search/public/search-tab';
import { Maintopic } from '@/models/maintopic';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { SmartExplainStore } from '../smart-explain.store';
import { SmartExplainPreviewComponent } from './smart-explain-preview.component';
import { TopicBadgeComponent } from './topic-badge.component';

/** The tab of the search in which the AI explains what is searched for, and proposes what else it can explain. */
@Component({
  selector: 'app-smart-explain-tab-page',
  imports: [
    ButtonComponent,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    ListStateComponent,
    MirelColorDirective,
    SmartExplainPreviewComponent,
    TopicBadgeComponent,
    TranslatePipe,
  ],
  templateUrl: './smart-explain-tab-page.component.html',
  styleUrl: './smart-explain-tab-page.component.css',
})
export class SmartExplainTabPageComponent {
  /**
   * Empty when nothing is searched for; the topics then count as recommended, otherwise as
   * related.
   */
  readonly searchText = input('');
  /** A topic to search for. */
  readonly searchTextChange = output<string>();
  readonly switchTabTrigger = output<SearchTab>();

  protected readonly smartExplainStore = inject(SmartExplainStore);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly searchBreadcrumbsStore = inject(SearchBreadcrumbsStore);
  private readonly translationService = inject(TranslationService);
  /**
   * A required query throws if it is read before the view exists, so read it in handlers and not
   * in the constructor.
   */
  private readonly content = viewChild.required(IonContent);

  protected onTopicClicked(topic: string): void {
    // Read before the topic is emitted, because the parent may answer by changing the input. The
    // event must tell where the user came from: after a search for 'osmosis' the type is
    // 'related', with an empty text 'recommended'.
    const searchText = this.searchText();
    // The scrolling takes 200 milliseconds and is not waited for.
    void this.content().scrollToTop(200);
    this.analyticsService.trackEvent({
      action: 'explain_ai_topic_click',
      properties: { topic, type: searchText ? 'related' : 'recommended', searchText },
    });
    this.searchTextChange.emit(topic);
    this.searchBreadcrumbsStore.addBreadcrumb({ text: topic });
  }

  /**
   * The refresher is optional, so that a reload can also be started without pulling the list down.
   */
  protected onRefresh(refresher?: HTMLIonRefresherElement): void {
    // Tracked before the loading starts, so that `hasError` describes the topics that the user
    // wanted to replace.
    this.analyticsService.trackEvent({
      action: 'explain_ai_refresh_topics',
      properties: { searchText: this.searchText(), hasError: this.smartExplainStore.hasErrorLoadingTopics() },
    });
    // Asks for the keyword of the topics on display, not for the input, and skips the cache to get
    // new ones. `finalize` also runs when the stream ends without a value or with an error, so the
    // refresher does not keep spinning.
    this.smartExplainStore
      .loadSmartTopics({ searchText: this.smartExplainStore.topicsKeyword(), shouldSkipCache: true })
      .pipe(finalize(() => void refresher?.complete()))
      .subscribe();
  }

  /**
   * The subject is used for the analytics event only; the parent learns just which tab to open.
   */
  protected onGoToStudysetsTabClick(subject: Maintopic): void {
    const subjectName = this.translationService.getLocalizedProperty(subject, LocalizedPropertyName.NAME);
    this.analyticsService.trackEvent({
      action: 'explain_ai_go_to_studysets_cta_click',
      properties: { subjectId: subject.id, subjectName },
    });
    this.switchTabTrigger.emit(SearchTab.STUDYSETS);
  }
}
