/*
 * Reads a partner's JSON into a read-only profile, renaming snake_case keys through a table typed
 * against the interface. The job count goes in as an override, since it has to be worked out from
 * the JSON and not just renamed.
 */
import { Json, KeyMapping, fromJsonWithKeyMapping } from '@/core/util/key-mapping';

export const CompanyProfileType = { COMPANY: 'Company', UNIVERSITY: 'University' } as const;
export type CompanyProfileType = (typeof CompanyProfileType)[keyof typeof CompanyProfileType];

/** How a partner presents itself. */
export interface CompanyProfile {
  readonly name: string;
  /** By which analytics know it. */
  readonly nameSlug: string;
  readonly logo: string;
  /** Open jobs, or degree programs of a university. */
  readonly jobCount: number;
  readonly profileType: CompanyProfileType;
  readonly partnerPageUrl: string;
}

const KeyMappingOfProfile: KeyMapping<CompanyProfile> = {
  name: 'name',
  nameSlug: 'name_slug',
  logo: 'logo',
  jobCount: 'company_jobs',
  profileType: 'profile_type',
  partnerPageUrl: 'partner_page_url',
};

export const CompanyProfile = {
  // The count is the length of the list under company_jobs: three entries give 3, and a null or
  // missing list gives 0.
  fromJson: (json: Json): CompanyProfile =>
    fromJsonWithKeyMapping<CompanyProfile>({
      json,
      keyMapping: KeyMappingOfProfile,
      overrides: { jobCount: ((json['company_jobs'] ?? []) as unknown[]).length },
    }),
};
