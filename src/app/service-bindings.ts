import { Provider } from '@angular/core';
import { AnalyticsBaseService } from '@/core/analytics/analytics-base.service';
import { FeatureTimeTrackingServiceBase } from '@/core/analytics/feature-time-tracking-base.service';
import { OfflineBaseService, OfflineService } from '@/core/app-state/offline.service';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { TargetMarketProviderToken } from '@/core/config/markets';
import { SentryBaseService } from '@/core/errors/sentry-base.service';
import { SentryService } from '@/core/errors/sentry.service';
import { FeatureToggleBaseService } from '@/core/feature-toggles/feature-toggle-base.service';
import { FeatureToggleService } from '@/core/feature-toggles/feature-toggle.service';
import { AppTranslationFilePathToken, LanguagePlaceholder } from '@/core/i18n/translation-files';
import { NavigationBaseService } from '@/core/navigation/navigation-base.service';
import { OnboardingStoreToken } from '@/core/navigation/onboarding-store.token';
import { ThemingStoreBase } from '@/core/theming/theming-store.base';
import { AnalyticsService } from '@/session/analytics.service';
import { FeatureTimeTrackingService } from '@/session/feature-time-tracking.service';
import { NavigationService } from '@/session/navigation.service';
import { TargetMarketService } from '@/session/target-market.service';
import { ThemingStore } from '@/session/theming.store';
import { MaintopicsProxyService, MaintopicsServiceToken } from '@/data/api/maintopics/maintopics-proxy.service';
import { StudysetsBaseService } from '@/data/api/studysets/studysets-base.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { UserBaseService } from '@/data/api/user/user-base.service';
import { UserService } from '@/data/api/user/user.service';
import { OnboardingStatusService } from '@/features/account/public/onboarding-status.service';
import { AdsBaseService, AdsService } from '@/features/feed/public/ads.service';
import {
  USER_SEGMENTATION_EVENTS_SERVICE,
  UserSegmentationMobileEventsService,
} from '@/features/feed/public/user-segmentation-events.service';
import {
  QuizFilterModalBaseService,
  QuizFilterModalService,
} from '@/features/flashcards/public/flashcard-filter-modal.service';
import {
  ContextualTutorialMobileService,
  ContextualTutorialService,
} from '@/features/guidance/public/contextual-tutorial.service';
import {
  DeferredTutorialBaseService,
  DeferredTutorialService,
} from '@/features/guidance/public/deferred-tutorial.service';
import { FeedbackModalBaseService, FeedbackModalService } from '@/features/guidance/public/feedback-modal.service';
import { HighlightService, HighlightServiceBase } from '@/features/guidance/public/highlight.service';
import { SyncInfoService } from '@/data/device/sync-info.service';
import { SynchronizationBaseService } from '@/data/device/synchronization-base.service';
import { SynchronizationService } from '@/session/sync/synchronization.service';
import { SyncInfoBaseService } from '@/ui/widgets/offline-disclaimer/sync-info-base.service';

/**
 * Which service answers where a layer asks for an abstract base of its own. Always `useExisting`: `useClass` would make
 * a second instance beside the one that is injected by its class.
 */
export const serviceBindings: Provider[] = [
  { provide: EnvironmentBase, useValue: environment },

  { provide: AppTranslationFilePathToken, useValue: `assets/i18n/${LanguagePlaceholder}.json` },

  { provide: AnalyticsBaseService, useExisting: AnalyticsService },
  { provide: FeatureTimeTrackingServiceBase, useExisting: FeatureTimeTrackingService },
  { provide: FeatureToggleBaseService, useExisting: FeatureToggleService },
  { provide: OfflineBaseService, useExisting: OfflineService },
  { provide: SentryBaseService, useExisting: SentryService },
  { provide: NavigationBaseService, useExisting: NavigationService },
  { provide: OnboardingStoreToken, useExisting: OnboardingStatusService },
  { provide: TargetMarketProviderToken, useExisting: TargetMarketService },
  { provide: ThemingStoreBase, useExisting: ThemingStore },

  { provide: StudysetsBaseService, useExisting: StudysetsService },
  { provide: UserBaseService, useExisting: UserService },
  { provide: MaintopicsServiceToken, useExisting: MaintopicsProxyService },

  { provide: AdsBaseService, useExisting: AdsService },
  { provide: ContextualTutorialService, useExisting: ContextualTutorialMobileService },
  { provide: DeferredTutorialBaseService, useExisting: DeferredTutorialService },
  { provide: FeedbackModalBaseService, useExisting: FeedbackModalService },
  { provide: HighlightServiceBase, useExisting: HighlightService },
  { provide: QuizFilterModalBaseService, useExisting: QuizFilterModalService },
  { provide: USER_SEGMENTATION_EVENTS_SERVICE, useExisting: UserSegmentationMobileEventsService },

  { provide: SyncInfoBaseService, useExisting: SyncInfoService },
  { provide: SynchronizationBaseService, useExisting: SynchronizationService },
];
