/** What the user sends to a partner. */
export interface LeadGenFormValue {
  readonly name: string;
  readonly email: string;
  readonly phoneNumber: string;
}

/** What the partner offers, and the form for whoever is interested. */
export type LeadGenStep = 'company_details' | 'personal_info';
