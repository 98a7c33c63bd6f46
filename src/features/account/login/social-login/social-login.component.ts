/*
 * Tells the parent which account a person wants to sign in with and leaves the sign-in itself to
 * it; choose() emits the provider on a device and drops the choice elsewhere.
 */
import { Component, inject, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { PlatformService } from '@/core/platform/platform.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { SocialLoginProvider } from '../social-login-provider';

/** The accounts that people may already have. */
@Component({
  selector: 'app-social-login',
  imports: [ButtonComponent, TranslatePipe],
  templateUrl: './social-login.component.html',
  styleUrl: './social-login.component.css',
})
export class SocialLoginComponent {
  /** Never in a browser, which has no such dialogs. */
  readonly socialLogin = output<SocialLoginProvider>();

  /**
   * A template sees the members of its class, not the imports of the file.
   */
  protected readonly SocialLoginProvider = SocialLoginProvider;
  protected readonly platformService = inject(PlatformService);

  protected choose(provider: SocialLoginProvider): void {
    if (this.platformService.isDevice) this.socialLogin.emit(provider);
  }
}
