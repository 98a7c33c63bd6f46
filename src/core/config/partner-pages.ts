/** Overview of the partner universities on the French website. */
export const PARTNER_UNIVERSITIES_PAGE_URL = 'https://fr.quillora.example/partenaires-uni/';
/** Overview of the partner companies, for users without an address of their own. */
export const PARTNER_COMPANIES_PAGE_URL = 'https://quillora.example/partners/';
