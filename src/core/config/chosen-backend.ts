import { EnvironmentBase } from './environment.base';

/** The backends that the developer tools can switch to. */
export const DevtoolsEnvironment = { DEV: 'DEV', PROD: 'PROD' } as const;
export type DevtoolsEnvironment = (typeof DevtoolsEnvironment)[keyof typeof DevtoolsEnvironment];

/** Plain text in local storage. Whoever changes it loads the app anew. */
export const CHOSEN_BACKEND_KEY = 'devtools_environment';

/** The backend that the developer tools have switched to. A production build knows only its own. */
export function chosenBackend({ production }: EnvironmentBase): DevtoolsEnvironment | undefined {
  const chosen = !production && localStorage.getItem(CHOSEN_BACKEND_KEY);
  if (!chosen) return undefined;
  return chosen === DevtoolsEnvironment.PROD ? chosen : DevtoolsEnvironment.DEV;
}
