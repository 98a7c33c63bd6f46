import { Injectable, inject } from '@angular/core';
import type { InitializeOptions } from '@capgo/capacitor-social-login';
import { EnvironmentBase } from '@/core/config/environment.base';
import { SocialLoginProvider } from './social-login-provider';

/** The dialogs in which a phone signs people in with an account that they have elsewhere. Only on a device. */
@Injectable({ providedIn: 'root' })
export class NativeSignInService {
  private readonly environment = inject(EnvironmentBase);

  /** Answers with the provider's token for the backend, or with nothing when the user gave up. */
  async signIn(provider: SocialLoginProvider): Promise<string | undefined> {
    try {
      return await this.requestToken(provider);
    } catch (error) {
      if ((error as { code?: unknown } | undefined)?.code === 'USER_CANCELLED') return undefined;
      throw error;
    }
  }

  /** Lets the next sign-in ask again which account to use. Apple does so anyway. */
  async signOut(provider: SocialLoginProvider): Promise<void> {
    if (provider === SocialLoginProvider.APPLE) return;
    const { SocialLogin } = await import('@capgo/capacitor-social-login');
    await SocialLogin.initialize(this.settingsOf(provider));
    await SocialLogin.logout({ provider: provider === SocialLoginProvider.FACEBOOK ? 'facebook' : 'google' });
  }

  private async requestToken(provider: SocialLoginProvider): Promise<string | undefined> {
    const { SocialLogin } = await import('@capgo/capacitor-social-login');
    await SocialLogin.initialize(this.settingsOf(provider));
    switch (provider) {
      case SocialLoginProvider.APPLE: {
        const { result } = await SocialLogin.login({ provider: 'apple', options: { scopes: ['email', 'name'] } });
        return result.idToken ?? undefined;
      }
      case SocialLoginProvider.FACEBOOK: {
        const options = { permissions: ['public_profile', 'email'] };
        const { result } = await SocialLogin.login({ provider: 'facebook', options });
        // An iPhone on which tracking is not allowed: signed in, but without a token that the backend could use
        if (result.isLimitedLogin) throw new Error('Facebook gave no access token');
        return result.accessToken?.token;
      }
      case SocialLoginProvider.GOOGLE: {
        const { result } = await SocialLogin.login({ provider: 'google', options: {} });
        if (!('accessToken' in result) || !result.accessToken) throw new Error('Google gave no access token');
        return result.accessToken.token;
      }
    }
  }

  /** Only of the one provider: the plug-in refuses all when one of them lacks an id on this platform. */
  private settingsOf(provider: SocialLoginProvider): InitializeOptions {
    const { FACEBOOK_APP_ID, FACEBOOK_CLIENT_TOKEN, GOOGLE_IOS_CLIENT_ID, GOOGLE_WEB_CLIENT_ID } = this.environment;
    switch (provider) {
      case SocialLoginProvider.APPLE:
        return { apple: { clientId: '', redirectUrl: '' } };
      case SocialLoginProvider.FACEBOOK:
        return { facebook: { appId: FACEBOOK_APP_ID, clientToken: FACEBOOK_CLIENT_TOKEN } };
      case SocialLoginProvider.GOOGLE:
        return { google: { iOSClientId: GOOGLE_IOS_CLIENT_ID, webClientId: GOOGLE_WEB_CLIENT_ID } };
    }
  }
}
