import { inject } from '@angular/core';
import { ScreenOrientationService } from '@/core/platform/screen-orientation.service';
import { SocketService } from '@/core/socket/socket.service';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomTrackingEventsService } from '@/session/custom-tracking-events.service';
import { FeatureTimeTrackingService } from '@/session/feature-time-tracking.service';
import { TimeTrackingService } from '@/session/time-tracking.service';
import { StudysetLanguagesService } from '@/data/api/studysets/studyset-languages.service';
import { DatabaseService } from '@/data/device/database/database.service';
import { sendUnsavedDocumentChanges } from '@/features/documents/public/send-unsaved-document-changes';
import { FlashcardDraftsService } from '@/features/editor/public/flashcard-drafts.service';
import { SurveyModalService } from '@/features/feed/public/survey-modal.service';
import { UserSegmentationService } from '@/features/feed/public/user-segmentation.service';
import { DeeplinksService } from '@/features/guidance/public/deeplinks.service';
import { NotificationsService } from '@/features/guidance/public/notifications.service';
import { PageViewTrackingService } from '@/features/guidance/public/page-view-tracking.service';
import { StudyRemindersService } from '@/features/guidance/public/study-reminders.service';
import { SurveyService } from '@/features/guidance/public/survey.service';
import { sendUnsavedRatings } from '@/features/learning/public/send-unsaved-ratings';
import { SmartExplainPrefetchService } from '@/features/quiz-ai/public/smart-explain-prefetch.service';
import { FlashcardRecommendationsService } from '@/features/search/public/flashcard-recommendations.service';
import { PrefetchRecommendationsService } from '@/features/search/public/prefetch-recommendations.service';
import { sendUnsavedSummaries } from '@/features/summaries/public/send-unsaved-summaries';
import { sendUnsentExerciseRatings } from '@/features/summaries/public/send-unsent-exercise-ratings';
import { SynchronizationService } from '@/session/sync/synchronization.service';
import { checkForUpdate } from './check-for-update';
import { followPauses } from './follow-pauses';
import { loadMessages } from './load-messages';
import { registerDeveloperActions } from './register-developer-actions';
import { reportAppStart } from './report-app-start';
import { showWhatsNew } from './show-whats-new';
import { StartupStep, start } from './step';
import { welcomeUser } from './welcome-user';

/** Everything that the first screen does not need. It misses messages that the start itself sends only once. */
export const laterSteps: readonly StartupStep[] = [
  () => inject(DeeplinksService).setupDeeplinks(),
  start(NotificationsService),
  start(StudyRemindersService),
  () => inject(PageViewTrackingService).enableTracking(),
  followPauses,
  // Says also in a browser that the app was not updated
  () => inject(DatabaseService),
  start(TimeTrackingService),
  start(SocketService),
  welcomeUser,
  showWhatsNew,
  registerDeveloperActions,

  () => inject(AnalyticsService).initAmplitude(),
  start(FeatureTimeTrackingService),
  start(SurveyService),
  // Before what they are about gets the ids of the server
  () => inject(FlashcardDraftsService),
  start(SynchronizationService),
  sendUnsavedRatings,
  sendUnsentExerciseRatings,
  sendUnsavedSummaries,
  sendUnsavedDocumentChanges,
  start(CustomTrackingEventsService),
  start(SurveyModalService),

  () => inject(StudysetLanguagesService).prefetchAllStudysetLanguages(),
  start(PrefetchRecommendationsService),
  start(FlashcardRecommendationsService),
  start(SmartExplainPrefetchService),
  start(ScreenOrientationService),
  checkForUpdate,

  // Most go there next, and it consists of many files
  () => void import('@/features/library/library.routes'),
  reportAppStart,
  () => inject(UserSegmentationService).onAppStart(),
  loadMessages,
];
