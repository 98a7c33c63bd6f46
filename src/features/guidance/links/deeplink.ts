/** What a link of the platform is for. */
export enum DeeplinkType {
  REGISTER = 'REGISTER',
  RESET_PASSWORD = 'RESET_PASSWORD',
  MAGIC_LINK = 'MAGIC_LINK',
  EMAIL_CONFIRMATION = 'EMAIL_CONFIRMATION',
  STUDYSET_LEGACY = 'STUDYSET_LEGACY',
  FB_DEFERRED_APP_LINK = 'FB_DEFERRED_APP_LINK',
  UNI_SELECTION = 'UNI_SELECTION',
  SCHOOL_SELECTION = 'SCHOOL_SELECTION',
  JOIN_STUDYGROUP = 'JOIN_STUDYGROUP',
  CONTRIBUTE = 'CONTRIBUTE',
  OFFER = 'OFFER',
  FLASHCARD_QUIZ = 'FLASHCARD_QUIZ',
  /** Of the service that delivers e-mails: it counts the tap and leads on. */
  SENDGRID = 'SENDGRID',
  STUDYSET = 'STUDYSET',
}

export interface DeeplinkData {
  readonly deeplinkRoute?: DeeplinkType;
  readonly routeString: string;
  /** As it was received; may hold a one-time token. */
  readonly url: string;
  readonly params: ReadonlyMap<string, string>;
}

const TypeOfPath: Readonly<Record<string, DeeplinkType>> = {
  '/register': DeeplinkType.REGISTER,
  '/password-reset/confirm': DeeplinkType.RESET_PASSWORD,
  '/magic-link': DeeplinkType.MAGIC_LINK,
  '/email-confirmation': DeeplinkType.EMAIL_CONFIRMATION,
  '/course-subjects': DeeplinkType.STUDYSET_LEGACY,
  '/ad': DeeplinkType.FB_DEFERRED_APP_LINK,
  '/uni-selection': DeeplinkType.UNI_SELECTION,
  '/school-selection': DeeplinkType.SCHOOL_SELECTION,
  '/join-studygroup': DeeplinkType.JOIN_STUDYGROUP,
  '/contribute': DeeplinkType.CONTRIBUTE,
  '/offer': DeeplinkType.OFFER,
  '/quiz': DeeplinkType.FLASHCARD_QUIZ,
};

/** Nothing when it is no address at all. */
export function parseDeeplink(link: string): DeeplinkData | undefined {
  // Mail programs hand on what stood in the source of the message
  const text = link.replace(/&(amp;)+/g, '&');
  if (!URL.canParse(text)) return undefined;
  const address = new URL(text);
  const path = address.pathname.replace(/\/$/, '');
  return { deeplinkRoute: findType(path), routeString: path, url: link, params: new Map(address.searchParams) };
}

function findType(path: string): DeeplinkType | undefined {
  if (/^\/studysets\/\d/.test(path)) return DeeplinkType.STUDYSET;
  if (/uni.*click/.test(path)) return DeeplinkType.SENDGRID;
  return Object.hasOwn(TypeOfPath, path) ? TypeOfPath[path] : undefined;
}
