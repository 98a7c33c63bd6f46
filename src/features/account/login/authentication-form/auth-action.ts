/** What somebody with an e-mail address and a password wants to do. */
export const AuthAction = {
  SIGNUP: 'signup',
  LOGIN: 'login',
  FORGOT_PASSWORD: 'forgot-password',
  CHANGE_PASSWORD: 'change-password',
} as const;
export type AuthAction = (typeof AuthAction)[keyof typeof AuthAction];
