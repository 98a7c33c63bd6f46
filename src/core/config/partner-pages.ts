/** Overviews of the partner universities, by the country of the user. */
export const DEFAULT_PARTNER_UNIVERSITIES_PAGE_URL = 'https://quillora.example/partner-uni/';
export const UK_PARTNER_UNIVERSITIES_PAGE_URL = 'https://uk.quillora.example/partner-uni/';
export const PARTNER_UNIVERSITIES_PAGE_URL = 'https://fr.quillora.example/partenaires-uni/';
/** Overview of the partner companies, for users without an address of their own. */
export const PARTNER_COMPANIES_PAGE_URL = 'https://quillora.example/partners/';
