/** As the backend calls them in addresses; also stored, so that a logout can sign out there, too. */
export const SocialLoginProvider = { FACEBOOK: 'facebook', GOOGLE: 'google-oauth2', APPLE: 'apple-id' } as const;
export type SocialLoginProvider = (typeof SocialLoginProvider)[keyof typeof SocialLoginProvider];
