/*
 * Turns the ids of the onboarding steps into routes. step() builds each of them in the same way:
 * one common wrapper as the component, and a resolver that imports the step's screen when the
 * router gets there, so that a screen costs no download before it is needed. Some steps stand at
 * the top level; the others are children of OnboardingComponent, under an empty path. The step for
 * notifications takes what step() gives and adds a guard to it.
 */
import { Type } from '@angular/core';
import { Route, Routes } from '@angular/router';
import { OnboardingStepId } from './onboarding/onboarding-step-id';
import { notificationsPermissionGuard } from './onboarding/steps/notifications-permission-step/notifications-permission.guard';
import { OnboardingComponent } from './onboarding/steps/onboarding.component';
import { StepContentWrapperComponent } from './onboarding/steps/step-content-wrapper/step-content-wrapper.component';

/** The wrapper makes a page of the step's screen, which it finds in the route's data. */
function step(path: OnboardingStepId, loadScreen: () => Promise<Type<unknown>>): Route {
  // The router runs the resolver after the guards have let the navigation through, and waits for
  // the import; when the import fails, so does the navigation. Of the two arrows after then(), the
  // outer one receives the screen and the inner one is the resolved value. Whoever reads
  // componentRef from the route's data therefore gets a function and has to call it for the class:
  // for the welcome step, componentRef() gives WelcomeComponent. The resolved value lands in the
  // same data object as preventKeyboardOffset, so a further resolver needs a name of its own.
  return {
    path,
    component: StepContentWrapperComponent,
    data: { preventKeyboardOffset: false },
    // In a function: the store freezes what routes carry, and Angular still writes to the class
    resolve: { componentRef: () => loadScreen().then((screen) => () => screen) },
  };
}

/**
 * The router takes the first route that matches, so an id belongs in one place, either at the top
 * level or among the children. The empty path adds nothing to the address: a step keeps its
 * address when it moves into or out of OnboardingComponent. WELCOME and WELCOME_BACK load the same
 * screen, and a change to it shows on both. Where a guard is added, it stands beside the spread
 * and not inside step(); when it refuses, the resolver does not run and the screen is not loaded.
 */
export const routes: Routes = [
  step(OnboardingStepId.WELCOME, () =>
    import('./onboarding/steps/welcome/welcome.component').then((m) => m.WelcomeComponent),
  ),
  step(OnboardingStepId.WELCOME_BACK, () =>
    import('./onboarding/steps/welcome/welcome.component').then((m) => m.WelcomeComponent),
  ),
  step(OnboardingStepId.TRANSITION_UNIVERSITY, () =>
    import('./onboarding/steps/university-fullscreen-transition/university-fullscreen-transition.component').then(
      (m) => m.UniversityFullscreenTransitionComponent,
    ),
  ),
  step(OnboardingStepId.TRANSITION_SUBJECTS, () =>
    import('./onboarding/steps/fullscreen-transition-subjects/fullscreen-transition-subjects.component').then(
      (m) => m.FullscreenTransitionSubjectsComponent,
    ),
  ),
  step(OnboardingStepId.TEXTBOOKS, () =>
    import('./onboarding/steps/textbooks-step/textbooks-step.component').then((m) => m.TextbooksStepComponent),
  ),
  step(OnboardingStepId.COMPLETED, () =>
    import('./onboarding/steps/onboarding-completed/onboarding-completed.component').then(
      (m) => m.OnboardingCompletedComponent,
    ),
  ),
  step(OnboardingStepId.APP_TRACKING_TRANSPARENCY, () =>
    import('./onboarding/steps/tracking-transparency/tracking-transparency.component').then(
      (m) => m.TrackingTransparencyComponent,
    ),
  ),
  {
    ...step(OnboardingStepId.NOTIFICATIONS_PERMISSION, () =>
      import('./onboarding/steps/notifications-permission-step/notifications-permission-step.component').then(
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
        import('./onboarding/steps/user-group-selection/user-group-selection.component').then(
          (m) => m.UserGroupSelectionComponent,
        ),
      ),
      step(OnboardingStepId.USER_GROUP_OTHER, () =>
        import('./onboarding/steps/usergroup-other-selection/usergroup-other-selection.component').then(
          (m) => m.UsergroupOtherSelectionComponent,
        ),
      ),
      step(OnboardingStepId.DEGREE, () =>
        import('./onboarding/steps/degree-selection/degree-selection.component').then(
          (m) => m.DegreeSelectionComponent,
        ),
      ),
      step(OnboardingStepId.CLASS_LEVEL, () =>
        import('./onboarding/steps/class-level-selection/class-level-selection.component').then(
          (m) => m.ClassLevelSelectionComponent,
        ),
      ),
      step(OnboardingStepId.SUBJECTS, () =>
        import('./onboarding/steps/subject-selection/subject-selection.component').then(
          (m) => m.SubjectSelectionComponent,
        ),
      ),
      step(OnboardingStepId.STUDY_FIELD, () =>
        import('./onboarding/steps/study-field-selection/study-field-selection.component').then(
          (m) => m.StudyFieldSelectionComponent,
        ),
      ),
      step(OnboardingStepId.UNIVERSITY, () =>
        import('./onboarding/steps/university-selection/university-selection.component').then(
          (m) => m.UniversitySelectionComponent,
        ),
      ),
      step(OnboardingStepId.SCHOOL_TYPE, () =>
        import('./onboarding/steps/school-type-selection/school-type-selection.component').then(
          (m) => m.SchoolTypeSelectionComponent,
        ),
      ),
      step(OnboardingStepId.EXAMS, () =>
        import('./onboarding/steps/exam-selection/exam-selection.component').then((m) => m.ExamSelectionComponent),
      ),
      step(OnboardingStepId.AP_EXAM_SUBJECTS, () =>
        import('./onboarding/steps/ap-exam-subject-selection/ap-exam-subject-selection.component').then(
          (m) => m.ApExamSubjectSelectionComponent,
        ),
      ),
      step(OnboardingStepId.START_YEAR, () =>
        import('./onboarding/steps/start-year-selection/start-year-selection.component').then(
          (m) => m.StartYearSelectionComponent,
        ),
      ),
      step(OnboardingStepId.COURSE_OF_STUDIES, () =>
        import('./onboarding/steps/course-of-studies-selection/course-of-studies-selection.component').then(
          (m) => m.CourseOfStudiesSelectionComponent,
        ),
      ),
    ],
  },
];
