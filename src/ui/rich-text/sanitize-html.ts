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

/** For the editor, whose HTML goes back to where it came from. */
const editorPurifier = createDOMPurify(window);

/** Elements that run or load code, style the whole app, or hold text that the next parser takes for markup. */
const ActiveTag =
  /^(script|object|embed|base|meta|link|form|style|animate|animatetransform|set|no(script|embed|frames)|xmp|plaintext|ion-.*)$/;
const ActiveAttribute = /^(on|srcdoc$)/i;
/** Of the data in an address only pictures, films and sounds are harmless. */
const ActiveAddress = /^((java|vb)script:|data:(?!image|video|audio))/i;

editorPurifier.addHook('uponSanitizeElement', (_, { tagName, allowedTags }) => {
  allowedTags[tagName] = !ActiveTag.test(tagName);
});
editorPurifier.addHook('uponSanitizeAttribute', (_, attribute) => {
  const { attrName: name, attrValue: value } = attribute;
  // An element of this name would take the place of the document's own member
  const hidesMember = name === 'name' && value in document;
  // Browsers skip blanks and control characters in front of an address and within its scheme
  const isActive = ActiveAttribute.test(name) || ActiveAddress.test(value.replace(/[\0- ]/g, ''));
  attribute.forceKeepAttr = attribute.keepAttr = !hidesMember && !isActive;
});

/** Takes out only what could run, and leaves every other tag and attribute as it is stored. */
export function sanitizeHtmlForEditor(html: string): string {
  // Of nothing the purifier makes a comment
  if (!html) return '';
  return editorPurifier.sanitize(html, {
    /** Otherwise blanks and comments at the start get lost. */
    FORCE_BODY: true,
    SANITIZE_DOM: false,
  });
}
