import { mapperOf } from '@/core/util/key-mapping';

export const CountryId = {
  GERMANY: 227,
  FRANCE: 238,
  CANADA: 265,
  AUSTRIA: 318,
  SWITZERLAND: 340,
  SPAIN: 350,
  UK: 381,
  USA: 382,
} as const;

export const GERMAN_SPEAKING_COUNTRY_IDS: readonly number[] = [
  CountryId.GERMANY,
  CountryId.AUSTRIA,
  CountryId.SWITZERLAND,
];

export interface Country {
  readonly id: number;
  /** By language code. */
  readonly nameLocalized: Readonly<Record<string, string>>;
  readonly logo?: string;
  readonly languages?: readonly string[];
}

export const Country = mapperOf<Country>({
  id: 'id',
  nameLocalized: 'name_localized',
  logo: 'logo',
  languages: 'languages',
});

/** A region of a country that has schools of its own kind. */
export interface CountryState {
  readonly id: number;
  /** The same in every language. */
  readonly name: string;
  readonly logo?: string;
  readonly countryId: number;
}

export const CountryState = mapperOf<CountryState>({ id: 'id', name: 'name', logo: 'logo', countryId: 'country' });
