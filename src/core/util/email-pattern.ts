const WORD = String.raw`[^<>()[\]\\.,;:\s@"]+`;
const LOCAL_PART = String.raw`${WORD}(?:\.${WORD})*|".+"`;
const DOMAIN = String.raw`\[\d{1,3}(?:\.\d{1,3}){3}\]|(?:[a-zA-Z\d-]+\.)+[a-zA-Z]{2,}`;

/** Matches a whole e-mail address. Anchored itself: `Validators.pattern` anchors texts, but no expressions. */
export function createEmailPattern(): RegExp {
  return new RegExp(`^(?:${LOCAL_PART})@(?:${DOMAIN})$`);
}
