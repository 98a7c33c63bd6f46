/** The value of a custom property on the page body, where the theme stands; empty when it is not set. */
export function getCssVariable(name: string): string {
  return getComputedStyle(document.body).getPropertyValue(name).trim();
}

export function setCssVariable(name: string, value: string, element: HTMLElement = document.documentElement): void {
  element.style.setProperty(name, value);
}

export function removeCssVariable(name: string, element: HTMLElement = document.documentElement): void {
  element.style.removeProperty(name);
}

/** For a text that a style shows as generated content. */
export function setCssVariableString(name: string, text: string): void {
  // Escaped as CSS wants it: a quote or a line break in the text would end the value
  const escaped = text.replace(/["\\\n]/g, (char) => `\\${char.charCodeAt(0).toString(16)} `);
  setCssVariable(name, `"${escaped}"`);
}
