/*
 * Renders the survey modal with stubbed services and taps its buttons as a user would. openSurvey
 * builds the fixture and hands back the spies, so that a test can compare what was submitted with
 * what analytics got. One test runs through a choice question in both modes, the other through a
 * survey without steps.
 */
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { SurveyStep, SurveyStepResponse } from '@/core/bus/survey';
import { provideTexts } from '@/core/i18n/texts.testing';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { SurveyService } from '@/features/guidance/public/survey.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { ModalController } from '@/ui/overlays/overlay-controllers';
import { SurveyModalComponent } from './survey-modal.component';

const options = ['bus', 'home'].map((gText) => ({ gText, displayedText: gText }));
/**
 * The two texts differ, so that the test can tell which one analytics gets. The const assertion
 * keeps the type a literal, as the union of steps needs it.
 */
const question = { type: 'MULTIPLE_CHOICE', gid: 1, questionEn: 'Where?', question: 'Wo?' } as const;

function openSurvey(steps: readonly SurveyStep[]) {
  const submitSurvey = vi.fn<(id: string, responses: readonly SurveyStepResponse[]) => void>();
  const trackEvent = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTexts(),
      { provide: AnalyticsService, useValue: { trackEvent } },
      { provide: CustomDialogService, useValue: {} },
      { provide: InAppBrowserService, useValue: {} },
      { provide: ModalController, useValue: { dismiss: async () => true } },
      { provide: Platform, useValue: { backButton: { subscribeWithPriority: () => ({ unsubscribe: () => 0 }) } } },
      { provide: SurveyService, useValue: { submitSurvey, keepAnswers: async () => undefined } },
    ],
  });
  const fixture = TestBed.createComponent(SurveyModalComponent);
  // Required inputs must be set before the first detectChanges, which runs ngOnInit and reads
  // them.
  fixture.componentRef.setInput('survey', { gid: 'places', steps });
  fixture.componentRef.setInput('location', 'test');
  fixture.detectChanges();
  const element = fixture.nativeElement as HTMLElement;
  // Looked up anew on each call, so that a test sees the button as last rendered.
  const main = () => element.querySelector<HTMLButtonElement>('footer button')!;
  // Without the second step the DOM would still show the state before the tap.
  const tap = (button: HTMLElement) => {
    button.click();
    fixture.detectChanges();
  };
  return { element, main, tap, submitSurvey, trackEvent };
}

// Each row holds the mode, the expected flags of bus and home, and the properties that depend on
// the mode. With a single choice, the tap on home takes bus back.
it.each([
  [true, [false, true], { selectedOption: 'home' }],
  [false, [true, true], { bus: true, home: true }],
])('with a single choice %s, tapping both options chooses %s', (isSingleChoice, chosen, properties) => {
  const { element, main, tap, submitSurvey, trackEvent } = openSurvey([
    { ...question, choicesData: { options, isSingleChoice } },
  ]);
  const [bus, home] = element.querySelectorAll<HTMLElement>('app-survey-step-option button');
  expect(main().disabled).toBe(true);
  tap(bus!);
  expect(main().disabled).toBe(false);
  // In both modes, a second tap on the chosen option leaves no answer, so the user cannot
  // continue.
  tap(bus!);
  expect(main().disabled).toBe(true);
  tap(bus!);
  tap(home!);
  // Closes the survey on its first question: the answer must go out although nobody has tapped on
  // continue.
  tap(element.querySelector<HTMLElement>('ion-header button')!);
  const [id, responses] = submitSurvey.mock.calls[0]!;
  expect(id).toBe('places');
  expect(responses[0]?.choicesResponse?.choices.map(({ isSelected }) => isSelected)).toEqual(chosen);
  expect(trackEvent).toHaveBeenCalledWith({
    action: 'survey_response',
    properties: { location: 'test', type: 'MULTIPLE_CHOICE', question: 'Where?', ...properties },
  });
});

it('a survey without questions can only be closed', () => {
  const { element, main, tap, submitSurvey, trackEvent } = openSurvey([]);
  // With no steps, index 0 is already the closing page, so the main button closes the survey and
  // it does not count as cancelled.
  expect(element.querySelector('ion-title')?.textContent).toContain('0 / 0');
  tap(main());
  expect(submitSurvey).toHaveBeenCalledWith('places', []);
  const properties = { location: 'test', cancelled: false };
  expect(trackEvent).toHaveBeenCalledWith({ action: 'survey_finish', properties });
});
