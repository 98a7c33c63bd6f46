/*
 * Backs the start page with its list of benefits, its ways to sign up or log in, and its choice of
 * language. The language runs in a circle: selectedLanguage follows TranslationService, and
 * openLanguageSelection hands a new choice back to that service, so the page keeps no copy of its
 * own to update. As on other pages with a locked orientation, the lock lasts from entering the
 * page to leaving it.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { LanguageOptions } from '@/core/i18n/language-options';
import { SupportedLanguage } from '@/core/i18n/languages';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { ScreenOrientationService } from '@/core/platform/screen-orientation.service';
import { injectLazily } from '@/core/util/inject-lazily';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { FullscreenComponent } from '@/ui/widgets/fullscreen/fullscreen.component';
import { LoggedOutRoute, loggedOutPath } from '../logged-out-route';

/** The first that anyone sees of the app. */
@Component({
  selector: 'app-get-started-page',
  imports: [ButtonComponent, ColoredIconLabelComponent, FullscreenComponent, LinkButtonComponent, TranslatePipe],
  templateUrl: './get-started-page.component.html',
  styleUrl: './get-started-page.component.css',
})
export class GetStartedPageComponent {
  /**
   * Each value is a translation key, so the list needn't change with the language.
   */
  protected readonly studyBenefits = [
    { icon: 'app-icon-hint', value: 'AUTH.LOGIN.GET_STARTED.STUDY_BENEFITS.EXPLANATIONS', colorId: 1 },
    { icon: 'app-icon-flashcards', value: 'AUTH.LOGIN.GET_STARTED.STUDY_BENEFITS.FLASHCARDS', colorId: 0 },
    { icon: 'app-icon-subject', value: 'AUTH.LOGIN.GET_STARTED.STUDY_BENEFITS.SUBJECTS', colorId: 5 },
    { icon: 'app-icon-group', value: 'AUTH.LOGIN.GET_STARTED.STUDY_BENEFITS.GROUP', colorId: 2 },
  ];

  /**
   * Has to stand before selectedLanguage, whose initializer already reads it.
   */
  private readonly translationService = inject(TranslationService);
  /**
   * The import sits in a callback, so this page doesn't pull in the selection sheet's module when
   * it loads.
   */
  private readonly selectModalService = injectLazily(() =>
    import('@/ui/overlays/select-modal/select-modal.service').then((m) => m.SelectModalService),
  );
  private readonly screenOrientationService = inject(ScreenOrientationService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly navController = inject(NavController);

  /** Nothing until the first texts are there. */
  protected readonly selectedLanguage = toSignal(
    this.translationService.language$.pipe(
      map(({ value }) => LanguageOptions.find((option) => option.value === value)),
    ),
  );

  /** Called by Ionic each time the page has become visible. */
  ionViewDidEnter(): void {
    void this.screenOrientationService.lock();
    this.analyticsService.trackPageView('Get_Started');
    this.analyticsService.trackEvent({ action: 'get_started_open' });
  }
  /** Called by Ionic. */
  ionViewWillLeave(): void {
    // Undoes the lock of ionViewDidEnter, so that it doesn't carry over to the next page.
    void this.screenOrientationService.setToDefaultBehaviour();
  }

  /**
   * Leads to '/get-started/signup'. navigateForward keeps this page in the stack, so the user can
   * come back to it.
   */
  protected signup(): void {
    void this.navController.navigateForward(loggedOutPath(LoggedOutRoute.SIGNUP));
  }
  protected login(): void {
    void this.navController.navigateForward(loggedOutPath(LoggedOutRoute.LOGIN));
  }

  protected async openLanguageSelection(selectedValue: SupportedLanguage): Promise<void> {
    try {
      const options = { options: LanguageOptions, selectedValue, cssClass: 'auto-height-modal' };
      const chosen = await this.selectModalService.showBottomSheetSelection<SupportedLanguage>(options);
      // Without a choice the current language stays. After one, selectedLanguage needs no update
      // here, since it follows language$.
      if (chosen) this.translationService.useLanguage(chosen.value);
    } catch (error) {
      // The promise doesn't reject for a sheet that fails to open: the error is logged and the
      // language stays as it was.
      this.loggerService.error(error);
    }
  }
}
