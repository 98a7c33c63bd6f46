import { UserGroup } from '@/data/models/user-group';

/** A user group as a tile shows it. */
export interface UserGroupItem {
  readonly type: UserGroup;
  readonly labelTranslationKey: string;
  readonly icon: string;
  readonly colorId: number;
}
