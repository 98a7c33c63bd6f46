import { LocalizedTexts, hasNameLocalized } from '@/core/i18n/localized-property';
import { mapperOf, readList } from '@/core/util/key-mapping';

/** A school subject or a field of study, under which studysets are filed. */
export interface Maintopic {
  readonly id: number;
  readonly nameLocalized?: LocalizedTexts;
  readonly colorId: number;
  readonly iconName: string;
  /** The exam that the subject belongs to. */
  readonly examId?: number;
  /** Preselected while the user has chosen no subjects. */
  readonly default: boolean;
  readonly category?: number | string;

  // Instead of localized names, for the entries that the app adds itself:

  readonly nameTranslationKey?: string;
  readonly defaultNameForEvents?: string;
}

const MaintopicMapper = mapperOf<Omit<Maintopic, 'nameTranslationKey' | 'defaultNameForEvents'>>(
  {
    id: 'id',
    nameLocalized: 'name_localized',
    colorId: 'colorId',
    iconName: 'icon_name',
    examId: 'exam',
    default: 'default',
    category: 'category',
  },
  { iconName: 'app-icon-subject-other' },
);

export const Maintopic = {
  ...MaintopicMapper,
  listFromJson: (json: unknown): Maintopic[] => readList(json, MaintopicMapper.fromJson),
};

export function getMaintopicEventName(maintopic: Maintopic | undefined): string {
  const name = hasNameLocalized(maintopic) ? maintopic.nameLocalized['en'] : maintopic?.defaultNameForEvents;
  return name ?? '';
}
