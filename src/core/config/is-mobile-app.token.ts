import { InjectionToken } from '@angular/core';

/** Tells code that the web app could share whether it runs in this one. */
export const IsMobileApp = new InjectionToken<boolean>('Is Mobile App', { providedIn: 'root', factory: () => true });
