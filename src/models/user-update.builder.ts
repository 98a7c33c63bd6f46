import { ModelUpdateBuilder } from '@/core/util/model-update-builder';
import { Degree } from './degree';
import { AppUserKeyMapping, User, UserKeyMapping } from './user';
import { UserGroup } from './user-group';
import { UserSettings, UserSettingsKeyMapping } from './user-settings';

/**
 * Changes of the logged-in user. Made with the user, it also changes a copy, which is what counts without a connection.
 * What the copy lacks comes back with the backend's answer.
 */
export class UserUpdateBuilder extends ModelUpdateBuilder<User> {
  constructor(user?: User) {
    super(UserKeyMapping, user);
  }

  get user(): User | undefined {
    return this.instance;
  }

  userSetting<Name extends keyof UserSettings & string>(name: Name, value: UserSettings[Name]): this {
    this.addToBody('settings', UserSettingsKeyMapping[name], value);
    return this.user ? this.setInInstance('settings', { ...this.user.settings, [name]: value }) : this;
  }
  firstName(firstName: string): this {
    this.addToBody('appUser', AppUserKeyMapping.firstName, firstName);
    return this.user ? this.setInInstance('appUser', { ...this.user.appUser, firstName }) : this;
  }
  language(language: string): this {
    return this.setKeyInBodyAndInstance('language', language);
  }
  /** Entries such as "all subjects", whose ids lie below 0, are unknown to the backend. */
  maintopicIds(ids: readonly number[]): this {
    return this.setKeyInBodyAndInstance(
      'maintopicIds',
      ids.filter((id) => id >= 0),
    );
  }
  /** Null for a level that the backend does not know. */
  classLevel(classLevel: number | null): this {
    return this.setInBody('classLevel', classLevel).setInInstance('classLevel', classLevel ?? undefined);
  }
  betaUserStatus(status: User['betaUserStatus']): this {
    return this.setKeyInBodyAndInstance('betaUserStatus', status);
  }
  onboardingCompleted(isCompleted: boolean): this {
    return this.setKeyInBodyAndInstance('onboardingCompleted', isCompleted);
  }

  targetMarket(targetMarket: User['targetMarket']): this {
    return this.setInBody('targetMarket', targetMarket);
  }
  userGroup(userGroup: UserGroup): this {
    return this.setInBody('userGroup', userGroup);
  }
  stateId(stateId: number): this {
    return this.setInBody('stateId', stateId);
  }
  schoolTypeId(schoolTypeId: number): this {
    return this.setInBody('schoolTypeId', schoolTypeId);
  }
  countryId(countryId: number): this {
    return this.setInBody('countryId', countryId);
  }
  courseOfStudiesId(courseOfStudiesId: number): this {
    return this.setInBody('courseOfStudiesName', courseOfStudiesId);
  }
  universityId(universityId: number): this {
    return this.setInBody('universityName', universityId);
  }
  studyStartYear(year: number): this {
    return this.setInBody('studyStartYear', year);
  }
  degree(degree: Degree): this {
    return this.setInBody('degree', degree);
  }
  notificationTimeSlot(timeSlot: User['notificationTimeSlot']): this {
    return this.setInBody('notificationTimeSlot', timeSlot);
  }
  /** As the IANA names it. */
  timeZone(timeZone: string): this {
    return this.setInBody('timeZone', timeZone);
  }
  examIds(ids: readonly number[]): this {
    return this.setInBody('examIds', ids);
  }

  /** Unlike a whole field, a part of one joins those that were changed before. */
  private addToBody(field: 'settings' | 'appUser', key: string, value: unknown): void {
    const changed = this.getBackendBody()[UserKeyMapping[field]] as object | undefined;
    this.setInBody(field, { ...changed, [key]: value });
  }
}
