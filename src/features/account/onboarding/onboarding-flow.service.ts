/*
 * Turns answers into a list of steps and a count, and drops questions that the sign-up has already
 * answered. The exclusions are state of this singleton: init sets them, and generateFlow applies
 * them to every run but a profile update. So init has to resolve before a flow is generated that
 * should respect them. Its result holds the matching answers, which the caller has to put into the
 * selection itself, since the service does not keep them.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { UniversityService } from '@/data/api/universities/university.service';
import { UserGroup } from '@/models/user-group';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { OnboardingType } from '../public/onboarding-type';
import { OnboardingFlow, OnboardingFlowOptions } from './onboarding-flow';
import { InitialOnboardingFlowFactory, ProfileUpdateFlowFactory } from './onboarding-flow.factory';
import { OnboardingStepId } from './onboarding-step-id';
import { OnboardingUserSelection, SignupParams } from './onboarding-user-selection';

/** What a sign-up parameter answers, so that nobody has to be asked. */
interface SkipInstruction {
  readonly excludedSteps: readonly OnboardingStepId[];
  readonly userSelection: Partial<OnboardingUserSelection>;
}

const NOTHING_TO_SKIP: SkipInstruction = { excludedSteps: [], userSelection: {} };
/**
 * Left out together, because a known group settles both questions.
 */
const USER_GROUP_STEPS = [OnboardingStepId.USER_GROUP, OnboardingStepId.USER_GROUP_OTHER];

/** Says which steps the answers given so far lead through. */
@Injectable({ providedIn: 'root' })
export class OnboardingFlowService {
  private readonly universityService = inject(UniversityService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly loggerService = inject(LoggerService);

  private excludedSteps: readonly OnboardingStepId[] = [];

  generateFlow(
    type: OnboardingType,
    selection: OnboardingUserSelection,
    options: OnboardingFlowOptions,
  ): OnboardingFlow {
    // Whoever updates a profile wants to see the given answers again, so exclusions do not count
    // here.
    if (type === OnboardingType.PROFILE_UPDATE) return ProfileUpdateFlowFactory.create(selection, options);
    const flow = InitialOnboardingFlowFactory.create(selection, options);
    const steps = flow.steps.filter((step) => !this.excludedSteps.includes(step));
    // Compared before the exclusions are taken out, as otherwise every excluded step would make a
    // settled flow look like an estimate. A settled flow of 7 steps with 2 excluded reports 5; an
    // estimate of 10 stays 10.
    const isEstimated = flow.stepCount > flow.steps.length;
    return { steps, stepCount: isEstimated ? flow.stepCount : steps.length };
  }

  /** Leaves out from now on what the parameters answer. Resolves to these answers. */
  async init(signupParams: SignupParams = {}): Promise<Partial<OnboardingUserSelection>> {
    const names = Object.keys(signupParams);
    // Without parameters the exclusions of an earlier call remain.
    if (!names.length) return {};
    const instructions = await Promise.all(names.map((name) => this.getSkipInstruction(name, signupParams)));
    this.excludedSteps = instructions.flatMap(({ excludedSteps }) => excludedSteps);
    // On conflicting answers the later parameter wins, in the order of the keys.
    const userSelection = Object.assign({}, ...instructions.map((instruction) => instruction.userSelection));
    // Waits for the first user the store emits, so init stays pending until there is one.
    if (!this.excludedSteps.includes(OnboardingStepId.USER_GROUP)) return userSelection;
    // That step also asks for the country
    const { countryId } = await firstValueFrom(this.userStoreFacade.user$);
    return { ...userSelection, countryId };
  }

  private async getSkipInstruction(name: string, signupParams: SignupParams): Promise<SkipInstruction> {
    const { courseOfStudiesId, isPupil, university } = signupParams;
    // A course of studies counts just together with a university; alone it is ignored.
    if (name === 'courseOfStudiesId' && university && courseOfStudiesId) {
      return { excludedSteps: [OnboardingStepId.COURSE_OF_STUDIES], userSelection: { courseOfStudiesId } };
    }
    if (name === 'isPupil' && isPupil) {
      return { excludedSteps: USER_GROUP_STEPS, userSelection: { userGroup: UserGroup.PUPIL } };
    }
    // The mere presence of the key marks a student, even if its value is empty.
    return name === 'university' ? this.getStudentInstruction(university) : NOTHING_TO_SKIP;
  }

  private async getStudentInstruction(universityId: SignupParams['university']): Promise<SkipInstruction> {
    const student: SkipInstruction = {
      excludedSteps: USER_GROUP_STEPS,
      userSelection: { userGroup: UserGroup.STUDENT },
    };
    // No id, nothing to fetch: the group is known, the university still has to be asked.
    if (!universityId) return student;
    try {
      // Rejects on an error and also when the stream ends without a value; both fall back to
      // asking for the university, so the sign-up does not break.
      const university = await firstValueFrom(this.universityService.getUniversityById(universityId));
      return {
        excludedSteps: [...student.excludedSteps, OnboardingStepId.UNIVERSITY],
        userSelection: { ...student.userSelection, university },
      };
    } catch (error) {
      this.loggerService.warn('The university of the sign-up could not be fetched:', error);
      return student;
    }
  }
}
