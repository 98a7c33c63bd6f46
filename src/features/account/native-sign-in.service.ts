import { Injectable } from '@angular/core';
import { SocialLoginProvider } from './public/social-login-provider';

/** The phone's own sign-in with an account that people have elsewhere. */
@Injectable({ providedIn: 'root' })
export class NativeSignInService {
  /** Apple knows no signing out. */
  async signOut(provider: SocialLoginProvider): Promise<void> {
    if (provider === SocialLoginProvider.APPLE) return;
    const { SocialLogin } = await import('@capgo/capacitor-social-login');
    await SocialLogin.logout({ provider: provider === SocialLoginProvider.FACEBOOK ? 'facebook' : 'google' });
  }
}
