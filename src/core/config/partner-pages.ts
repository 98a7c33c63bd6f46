/** Overview of the partner universities on the French website. */
export const PARTNER_UNIVERSITIES_PAGE_URL = 'https://fr.quillora.example/partenaires-uni/';
