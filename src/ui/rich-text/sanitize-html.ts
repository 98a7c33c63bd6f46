import createDOMPurify from 'dompurify';

const purifier = createDOMPurify(window);

/** Their pages and layers cover the app. */
const FrameworkClass = /^(cdk|ion|sc-ion)-/;

// What shows HTML clips it; only a fixed element could cover the app even so, with a false login for example
purifier.addHook('afterSanitizeAttributes', (element) => {
  (element as Partial<HTMLElement>).style?.removeProperty('position');
  element.classList.remove(...[...element.classList].filter((name) => FrameworkClass.test(name)));
});

const Options = {
  FORBID_TAGS: ['style', 'dialog', 'form', 'input', 'button', 'select', 'textarea'],
  /** What MathML needs beyond the defaults: isotopes, and formulas that come with their source, which is left out. */
  ADD_TAGS: ['semantics', 'mprescripts', 'none'],
  ADD_FORBID_CONTENTS: ['annotation'],
  /** Keeps ids of content apart from those of the app. */
  SANITIZE_NAMED_PROPS: true,
  /** Relative addresses, and of the absolute ones also those of pictures kept on the device. */
  ALLOWED_URI_REGEXP: /^(?:(?:https?|mailto|tel|capacitor|blob):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
};

/** Makes other people's HTML harmless: formatting, pictures and formulas stay, what runs or deceives goes. */
export function sanitizeHtml(html: string): string {
  return purifier.sanitize(html, Options);
}
