import { Injectable, inject } from '@angular/core';
import { map } from 'rxjs';
import { haveCommonElement } from '@/core/util/lists';
import { User } from '@/models/user';
import { UserFeatureGroup } from '@/models/user-group';
import { UserStoreFacade } from './user-store.facade';

const DEFAULT_BETA_USER_GROUPS: readonly string[] = [UserFeatureGroup.DOGFOODING, UserFeatureGroup.USER_PANEL];

/** What the groups of a user switch on. */
@Injectable({ providedIn: 'root' })
export class UserFeaturesService {
  private readonly userStoreFacade = inject(UserStoreFacade);

  readonly isDefaultBetaUser$ = this.userStoreFacade.userAvailable$.pipe(map((user) => this.isDefaultBetaUser(user)));
  readonly isDogfoodingUser$ = this.userStoreFacade.userAvailable$.pipe(
    map((user) => isInGroup(user, UserFeatureGroup.DOGFOODING)),
  );
  /** Ends as soon as the user has answered the survey. */
  readonly isNpsSurveyEnabled$ = this.userStoreFacade.user$.pipe(map((user) => this.isNpsSurveyEnabledForUser(user)));

  isDefaultBetaUser({ featureGroups }: User): boolean {
    return haveCommonElement(featureGroups, DEFAULT_BETA_USER_GROUPS);
  }
  isNpsSurveyEnabledForUser(user: User): boolean {
    return isInGroup(user, UserFeatureGroup.NPS_SURVEY);
  }
}

function isInGroup({ featureGroups = [] }: User, group: UserFeatureGroup): boolean {
  return featureGroups.includes(group);
}
