/*
 * Checks which steps the flow service leads through, and which total it reports, for many
 * combinations of answers, device and sign-up parameters. The helper turns a flow into one string,
 * the step ids followed by the count, so that a table row can state the whole expectation. Where
 * the count is higher than the number of ids before it, the flow is still an estimate. The last
 * two tests go through init first, whose exclusions stay in the service and change what later
 * calls of the helper return within the same test.
 */
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { UniversityService } from '@/data/api/universities/university.service';
import { CountryId } from '@/models/country';
import { SchoolType, SchoolTypeId } from '@/models/school';
import { UserGroup } from '@/models/user-group';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { OnboardingType } from '../public/onboarding-type';
import { OnboardingFlowOptions } from './onboarding-flow';
import { OnboardingFlowService } from './onboarding-flow.service';
import { EMPTY_USER_SELECTION, OnboardingUserSelection } from './onboarding-user-selection';

type Answers = Partial<OnboardingUserSelection>;

const { GERMANY, FRANCE, UK, USA } = CountryId;
const { ONBOARDING, PROFILE_UPDATE, PROFILE_COMPLETE } = OnboardingType;
const pupil = { userGroup: UserGroup.PUPIL };
const student = { userGroup: UserGroup.STUDENT };
/**
 * The flow goes by the id alone in these cases, so name and class levels can stay empty.
 */
const schoolType = (id: number): SchoolType => ({ id, name: '', classLevels: [] });
const highSchool = schoolType(SchoolTypeId.US_HIGH_SCHOOL);
const classLevel = (value: number) => ({ id: value, label: `${value}`, value });
const university = { id: 5, name: 'Uni', hasCourses: true };
const ios = { platform: 'ios' } as const;
/**
 * Without an argument it stands for a device whose version is not known.
 */
const android = (androidSdkVersion?: number) => ({ platform: 'android', androidSdkVersion }) as const;

describe('OnboardingFlowService', () => {
  // Shared by all tests, so a test that reaches the university sets its own return value first.
  const getUniversityById = vi.fn();

  beforeEach(() => {
    // The country of the stored user is what init adds to the answers when a parameter settles the
    // user group.
    TestBed.configureTestingModule({
      providers: [
        { provide: UniversityService, useValue: { getUniversityById } },
        { provide: UserStoreFacade, useValue: { user$: of({ countryId: GERMANY }) } },
      ],
    });
  });

  // Fills up the answers with the empty selection, so a row names just what matters to it.
  // Injecting the service again yields the same instance within a test, which is why exclusions
  // set by init are still in force here.
  function flow(type: OnboardingType, answers: Answers, options: Omit<OnboardingFlowOptions, 'type'> = {}): string {
    const selection = { ...EMPTY_USER_SELECTION, ...answers };
    const { steps, stepCount } = TestBed.inject(OnboardingFlowService).generateFlow(type, selection, {
      type,
      ...options,
    });
    return `${steps.join(' ')} ${stepCount}`;
  }

  // Runs on different devices. A pupil in the USA on Android 33 without a school type shows 6
  // steps but a count of 11: 2 for the head, up to 6 for the body and 3 at the end. Once school
  // type and exams are answered, the count equals the 10 steps listed. Android 32 and an unknown
  // version both go without the notifications step, and a completed profile ends without the
  // completed step.
  it.each<[OnboardingType, Answers, Omit<OnboardingFlowOptions, 'type'>, string]>([
    [ONBOARDING, {}, ios, 'welcome user-group user-group-other 13'],
    [
      ONBOARDING,
      { ...pupil, countryId: GERMANY, schoolType: schoolType(1) },
      ios,
      'welcome user-group school-type classlevel subjects notifications-permission app-tracking-transparency completed 8',
    ],
    [
      ONBOARDING,
      { ...pupil, countryId: USA },
      android(33),
      'welcome user-group school-type textbooks notifications-permission completed 11',
    ],
    [
      ONBOARDING,
      { ...pupil, countryId: USA, schoolType: highSchool, examIds: [1] },
      {},
      'welcome user-group school-type classlevel exams ap-exam-subjects transition-subjects subjects textbooks completed 10',
    ],
    [
      ONBOARDING,
      { ...student, countryId: GERMANY, university, courseOfStudiesId: 17 },
      android(32),
      'welcome user-group university degree course-of-studies start-year completed 7',
    ],
    [
      ONBOARDING,
      { userGroup: UserGroup.OTHER, countryId: UK },
      android(),
      'welcome user-group user-group-other subjects completed 5',
    ],
    [PROFILE_UPDATE, {}, ios, 'user-group user-group-other 8'],
    [PROFILE_UPDATE, { ...student, countryId: FRANCE }, ios, 'user-group university degree study-field start-year 5'],
    [
      PROFILE_COMPLETE,
      { ...pupil, countryId: UK, schoolType: schoolType(SchoolTypeId.UK_SIXTH_FORM) },
      ios,
      'welcome-back user-group school-type classlevel exams subjects notifications-permission app-tracking-transparency 8',
    ],
  ])('leads through a %s with %j on %j', (type, answers, options, steps) => {
    expect(flow(type, answers, options)).toBe(steps);
  });

  // Branches of the body, seen through a profile update, which adds nothing but the user group in
  // front. In the UK, class level 12 brings in the exams, unless the school type is OTHER. In the
  // USA an unanswered exam question keeps the count at 7 for 5 listed steps, and the answer -1
  // settles it at 5. A course of studies of -1 leads on to the study field, as does a university
  // without courses.
  it.each<[Answers, string]>([
    [{ ...pupil, countryId: UK }, 'school-type 5'],
    [{ ...pupil, countryId: UK, schoolType: schoolType(7) }, 'school-type classlevel subjects 4'],
    [
      { ...pupil, countryId: UK, schoolType: schoolType(7), classLevel: classLevel(12) },
      'school-type classlevel exams subjects 5',
    ],
    [
      { ...pupil, countryId: UK, schoolType: schoolType(SchoolTypeId.OTHER), classLevel: classLevel(12) },
      'school-type subjects 3',
    ],
    [{ ...pupil, countryId: USA, schoolType: highSchool }, 'school-type classlevel exams subjects 7'],
    [{ ...pupil, countryId: USA, schoolType: highSchool, examIds: [-1] }, 'school-type classlevel exams subjects 5'],
    [{ ...pupil, countryId: USA, schoolType: schoolType(9), examIds: [1] }, 'school-type classlevel subjects 4'],
    [{ ...student, countryId: GERMANY }, 'university 6'],
    [
      { ...student, countryId: GERMANY, university, courseOfStudiesId: -1 },
      'university degree course-of-studies study-field start-year 6',
    ],
    [
      { ...student, countryId: GERMANY, university: { ...university, hasCourses: false }, courseOfStudiesId: 17 },
      'university degree study-field start-year 5',
    ],
  ])('asks %j', (answers, steps) => {
    expect(flow(PROFILE_UPDATE, answers)).toBe(`user-group ${steps}`);
  });

  it('leaves out what the sign-up has told, but never in a profile update', async () => {
    // This university has no hasCourses, so the study field is asked although a course of studies
    // is known.
    getUniversityById.mockReturnValue(of({ id: 5, name: 'Uni' }));
    const answers = await TestBed.inject(OnboardingFlowService).init({ university: 5, courseOfStudiesId: 17 });
    expect(answers).toEqual({
      ...student,
      countryId: GERMANY,
      university: { id: 5, name: 'Uni' },
      courseOfStudiesId: 17,
    });
    // From 7 steps, user group and university are taken out, which leaves 5, and the count follows
    // because nothing is open.
    expect(flow(ONBOARDING, answers)).toBe('welcome degree study-field start-year completed 5');
    expect(flow(PROFILE_UPDATE, answers)).toBe('user-group university degree study-field start-year 5');

    // Empty parameters return early and leave the former exclusions in force.
    await TestBed.inject(OnboardingFlowService).init({});
    expect(flow(ONBOARDING, answers)).toBe('welcome degree study-field start-year completed 5');
    expect(await TestBed.inject(OnboardingFlowService).init({ isPupil: true })).toEqual({
      ...pupil,
      countryId: GERMANY,
    });
    // New parameters replace the old exclusions. The user group is gone from the list, but the
    // count stays at the estimate of 10, as the school type is still open.
    expect(flow(ONBOARDING, { ...pupil, countryId: USA })).toBe('welcome school-type textbooks completed 10');
    // Not being a pupil says nothing about the group, so all questions are back.
    expect(await TestBed.inject(OnboardingFlowService).init({ isPupil: false })).toEqual({});
    expect(flow(ONBOARDING, {})).toBe('welcome user-group user-group-other 13');
  });

  it('asks for the university when the one of the sign-up cannot be fetched', async () => {
    getUniversityById.mockReturnValue(throwError(() => new Error('500')));
    // The parameter alone already tells that this is a student; just the university itself remains
    // to be asked.
    const answers = await TestBed.inject(OnboardingFlowService).init({ university: 5 });
    expect(answers).toEqual({ ...student, countryId: GERMANY });
    // France replaces the stored country, because in Germany the degree does not follow before a
    // university is chosen.
    expect(flow(ONBOARDING, { ...answers, countryId: FRANCE })).toContain('welcome university degree');
  });
});
