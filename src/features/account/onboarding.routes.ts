import { Type } from '@angular/core';
import { Route, Routes } from '@angular/router';
import { OnboardingStepId } from './onboarding/onboarding-step-id';
import { notificationsPermissionGuard } from './pages/onboarding/notifications-permission-step/notifications-permission.guard';
import { OnboardingComponent } from './pages/onboarding/onboarding.component';
import { StepContentWrapperComponent } from './pages/onboarding/step-content-wrapper/step-content-wrapper.component';

/** The wrapper makes a page of the step's screen, which it finds in the route's data. */
function step(path: OnboardingStepId, loadScreen: () => Promise<Type<unknown>>): Route {
  return {
    path,
    component: StepContentWrapperComponent,
    data: { preventKeyboardOffset: false },
    // In a function: the store freezes what routes carry, and Angular still writes to the class
    resolve: { componentRef: () => loadScreen().then((screen) => () => screen) },
  };
}

export const routes: Routes = [
  step(OnboardingStepId.WELCOME, () =>
    import('./pages/onboarding/welcome/welcome.component').then((m) => m.WelcomeComponent),
  ),
  step(OnboardingStepId.WELCOME_BACK, () =>
    import('./pages/onboarding/welcome/welcome.component').then((m) => m.WelcomeComponent),
  ),
  step(OnboardingStepId.TRANSITION_UNIVERSITY, () =>
    import('./pages/onboarding/university-fullscreen-transition/university-fullscreen-transition.component').then(
      (m) => m.UniversityFullscreenTransitionComponent,
    ),
  ),
  step(OnboardingStepId.TRANSITION_SUBJECTS, () =>
    import('./pages/onboarding/fullscreen-transition-subjects/fullscreen-transition-subjects.component').then(
      (m) => m.FullscreenTransitionSubjectsComponent,
    ),
  ),
  step(OnboardingStepId.TEXTBOOKS, () =>
    import('./pages/onboarding/textbooks-step/textbooks-step.component').then((m) => m.TextbooksStepComponent),
  ),
  step(OnboardingStepId.COMPLETED, () =>
    import('./pages/onboarding/onboarding-completed/onboarding-completed.component').then(
      (m) => m.OnboardingCompletedComponent,
    ),
  ),
  step(OnboardingStepId.APP_TRACKING_TRANSPARENCY, () =>
    import('./pages/onboarding/tracking-transparency/tracking-transparency.component').then(
      (m) => m.TrackingTransparencyComponent,
    ),
  ),
  {
    ...step(OnboardingStepId.NOTIFICATIONS_PERMISSION, () =>
      import('./pages/onboarding/notifications-permission-step/notifications-permission-step.component').then(
        (m) => m.NotificationsPermissionStepComponent,
      ),
    ),
    canActivate: [notificationsPermissionGuard],
  },
  {
    path: '',
    component: OnboardingComponent,
    children: [
      step(OnboardingStepId.USER_GROUP, () =>
        import('./pages/onboarding/user-group-selection/user-group-selection.component').then(
          (m) => m.UserGroupSelectionComponent,
        ),
      ),
      step(OnboardingStepId.USER_GROUP_OTHER, () =>
        import('./pages/onboarding/usergroup-other-selection/usergroup-other-selection.component').then(
          (m) => m.UsergroupOtherSelectionComponent,
        ),
      ),
      step(OnboardingStepId.DEGREE, () =>
        import('./pages/onboarding/degree-selection/degree-selection.component').then(
          (m) => m.DegreeSelectionComponent,
        ),
      ),
      step(OnboardingStepId.CLASS_LEVEL, () =>
        import('./pages/onboarding/class-level-selection/class-level-selection.component').then(
          (m) => m.ClassLevelSelectionComponent,
        ),
      ),
      step(OnboardingStepId.SUBJECTS, () =>
        import('./pages/onboarding/subject-selection/subject-selection.component').then(
          (m) => m.SubjectSelectionComponent,
        ),
      ),
      step(OnboardingStepId.STUDY_FIELD, () =>
        import('./pages/onboarding/study-field-selection/study-field-selection.component').then(
          (m) => m.StudyFieldSelectionComponent,
        ),
      ),
      step(OnboardingStepId.UNIVERSITY, () =>
        import('./pages/onboarding/university-selection/university-selection.component').then(
          (m) => m.UniversitySelectionComponent,
        ),
      ),
      step(OnboardingStepId.SCHOOL_TYPE, () =>
        import('./pages/onboarding/school-type-selection/school-type-selection.component').then(
          (m) => m.SchoolTypeSelectionComponent,
        ),
      ),
      step(OnboardingStepId.EXAMS, () =>
        import('./pages/onboarding/exam-selection/exam-selection.component').then((m) => m.ExamSelectionComponent),
      ),
      step(OnboardingStepId.AP_EXAM_SUBJECTS, () =>
        import('./pages/onboarding/ap-exam-subject-selection/ap-exam-subject-selection.component').then(
          (m) => m.ApExamSubjectSelectionComponent,
        ),
      ),
      step(OnboardingStepId.START_YEAR, () =>
        import('./pages/onboarding/start-year-selection/start-year-selection.component').then(
          (m) => m.StartYearSelectionComponent,
        ),
      ),
      step(OnboardingStepId.COURSE_OF_STUDIES, () =>
        import('./pages/onboarding/course-of-studies-selection/course-of-studies-selection.component').then(
          (m) => m.CourseOfStudiesSelectionComponent,
        ),
      ),
    ],
  },
];
