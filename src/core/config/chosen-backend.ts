import { EnvironmentBase } from './environment.base';

/** Plain text in local storage. Whoever changes it loads the app anew. */
export const CHOSEN_BACKEND_KEY = 'devtools_environment';

/** The backend that the developer tools have switched to. A production build knows only its own. */
export function chosenBackend({ production }: EnvironmentBase): 'PROD' | 'DEV' | undefined {
  const chosen = !production && localStorage.getItem(CHOSEN_BACKEND_KEY);
  if (!chosen) return undefined;
  return chosen === 'PROD' ? 'PROD' : 'DEV';
}
