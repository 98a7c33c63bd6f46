/** The app's own page in the store of each system. */
export const AppStoreLinks = {
  IOS: 'https://apps.apple.com/app/quillora/id0000000000',
  ANDROID: 'https://play.google.com/store/apps/details?id=com.quillora.app',
} as const;
