import { mapperOf, readList } from '@/core/util/key-mapping';

/** A studyset of the makers' own that suits the user's subjects. */
export interface RecommendedOriginal {
  readonly id: number;
  readonly name: string;
  readonly maintopicId: number;
  readonly icon?: string;
  /** Newcomers get it without asking. */
  readonly isPreselected?: boolean;
}

const RecommendedOriginalMapper = mapperOf<RecommendedOriginal>({
  id: 'id',
  name: 'name',
  maintopicId: 'subject',
  icon: 'icon_name',
  isPreselected: 'pre_select',
});

export const RecommendedOriginal = {
  ...RecommendedOriginalMapper,
  listFromJson: (json: unknown): RecommendedOriginal[] => readList(json, RecommendedOriginalMapper.fromJson),
};
