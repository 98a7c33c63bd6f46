/*
 * Collects changes of a study group through chained setters. The switches for inviting and joining
 * go to the request body and to the local instance, while members and pending emails change in the
 * instance only. List setters build a new array and leave the old one as it was.
 */
import { ModelUpdateBuilder } from '@/core/util/model-update-builder';
import { Studygroup, StudygroupKeyMapping } from './studygroup';

/** Changes of one study group. The backend changes the people in it by requests of their own. */
export class StudygroupUpdateBuilder extends ModelUpdateBuilder<Studygroup> {
  constructor(studygroup: Studygroup) {
    super(StudygroupKeyMapping, studygroup, ({ id }) => id);
  }

  get studygroup(): Studygroup {
    return this.instance as Studygroup;
  }
  /**
   * The assertion only narrows the type; nothing checks at run time that an update exists.
   */
  get partialUpdate() {
    return this.update as NonNullable<typeof this.update>;
  }

  allowInviting(allowInviting: boolean): this {
    return this.setKeyInBodyAndInstance('allowInviting', allowInviting);
  }
  allowJoining(allowJoining: boolean): this {
    return this.setKeyInBodyAndInstance('allowJoining', allowJoining);
  }
  removeMember(memberId: number): this {
    const { members } = this.studygroup;
    return this.setInInstance(
      'members',
      members.filter(({ id }) => id !== memberId),
    );
  }
  /**
   * Doesn't look for duplicates: an address added twice is listed twice, and `removePendingEmail`
   * then drops both.
   */
  addPendingEmail(email: string): this {
    return this.setInInstance('pendingEmails', [...this.studygroup.pendingEmails, email]);
  }
  removePendingEmail(email: string): this {
    const { pendingEmails } = this.studygroup;
    return this.setInInstance(
      'pendingEmails',
      pendingEmails.filter((pending) => pending !== email),
    );
  }
}
