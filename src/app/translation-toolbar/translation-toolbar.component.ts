/*
 * Keeps the translators' settings and the texts they download, and offers both to the translation
 * service, with which the component registers itself as the toolbar. Each setting is stored first
 * and announced second, mostly through subjects that carry no value, so a listener reads the new
 * state back from the fields and methods here. Downloads add to one shared map by name, from which
 * the lookup takes its trees. The branch list has to arrive before a branch is preselected for the
 * download.
 */
import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Subject, debounceTime, finalize, map } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { SupportedLanguages } from '@/core/i18n/languages';
import { TranslationToolbar } from '@/core/i18n/translation-toolbar';
import { TranslationTree, mergeTrees } from '@/core/i18n/translation-tree';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { SharedStorageKey } from '@/core/storage/storage-keys';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { CheckboxComponent } from '@/ui/kit/checkbox/checkbox.component';
import { takeFocusAboveOverlays } from '@/ui/overlays/overlay-focus';
import { lengthen } from './lengthen';
import { LokaliseMaps, LokaliseService } from './lokalise.service';

const MAX_FACTOR = 99;

/** Lets translators check and replace the texts of the running app. Its own texts are for them and stay English. */
@Component({
  selector: 'app-translation-toolbar',
  imports: [ButtonComponent, CheckboxComponent],
  templateUrl: './translation-toolbar.component.html',
  styleUrl: './translation-toolbar.component.css',
})
export class TranslationToolbarComponent implements TranslationToolbar {
  private readonly loggerService = inject(LoggerService);
  private readonly lokaliseService = inject(LokaliseService);
  private readonly translationService = inject(TranslationService);

  /**
   * These three signal only that something changed. Whoever calls next() must have stored the new
   * state before, or listeners read the old one.
   */
  readonly lokaliseMapChange$ = new Subject<void>();
  readonly showKeysChange$ = new Subject<void>();
  readonly multiplyFactorChange$ = new Subject<void>();
  showTranslationKeys = false;
  /**
   * Only a stored true counts; a missing entry or any other value gives false.
   */
  isPupil = inject(BrowserStorageService).getItemLocalStorage(SharedStorageKey.IS_PUPIL) === true;

  /** Everything downloaded since the app started; a restart shows its own texts again. */
  private maps: LokaliseMaps = {};

  protected readonly multiplyFactor = signal(1);
  protected readonly factorInput$ = new Subject<HTMLInputElement>();
  protected readonly languages = SupportedLanguages;
  /**
   * Reads 'en' until the service's stream gives its first value.
   */
  protected readonly currentLanguage = toSignal(this.translationService.language$.pipe(map(({ value }) => value)), {
    initialValue: 'en',
  });
  protected readonly branches = signal<readonly string[]>([]);
  protected readonly branch = signal('');
  protected readonly downloadAllLanguages = signal(false);
  protected readonly isLoading = signal(false);
  protected readonly errorDuringDownload = signal(false);
  /** A phone has no room to begin with these settings. */
  protected readonly showDownloadConfig = signal(inject(PlatformService).getCurrentPlatform() !== 'mobile');

  constructor() {
    takeFocusAboveOverlays();
    this.translationService.registerDevToolbar(this);
    // Half a second without typing has to pass, so a quickly typed 12 is applied once and not
    // first as 1.
    this.factorInput$
      .pipe(debounceTime(500), takeUntilDestroyed())
      .subscribe((input) => this.changeMultiplyFactor(input));
    this.lokaliseService
      .getBranches()
      .pipe(takeUntilDestroyed())
      .subscribe({
        next: (branches) => {
          this.branches.set(branches);
          // The list dev, master selects master, while dev, test selects dev as the first one.
          this.branch.set(branches.includes('master') ? 'master' : (branches[0] ?? ''));
        },
        // The list and the selected branch then keep their initial values; errorDuringDownload
        // belongs to the download of texts alone.
        error: (error: unknown) => this.loggerService.error(error),
      });
  }

  getCurrentLokaliseTranslationMap(name: string, isPupil = false): TranslationTree | undefined {
    // Undefined as long as nothing was downloaded under this name, even if its pupil texts are
    // there.
    const texts = this.maps[name];
    const textsForPupils = isPupil && this.maps[`${name}-school`];
    // For de with isPupil, the trees of de and de-school are merged when both exist; otherwise the
    // plain texts are returned alone.
    return texts && textsForPupils ? mergeTrees([texts, textsForPupils]) : texts;
  }

  getMultipliedValue(text: string): string {
    // Reads the factor at each call, so texts that were lengthened earlier must be requested again
    // after a change.
    return lengthen(text, this.multiplyFactor());
  }

  protected changeShowKeys(showKeys: boolean): void {
    this.showTranslationKeys = showKeys;
    this.showKeysChange$.next();
  }

  protected changeIsPupil(isPupil: boolean): void {
    this.isPupil = isPupil;
    // No subject announces this flag. The change goes through useLanguage with the language
    // already in use, after the flag is stored.
    this.changeLanguage(this.translationService.currentLanguage);
  }

  protected changeLanguage(language: string): void {
    this.translationService.useLanguage(language);
  }

  /** Downloads the newest texts and shows them. */
  protected getUpdatedFiles(): void {
    this.isLoading.set(true);
    // Clears the failure of an earlier attempt, so that it does not show beside the new one.
    this.errorDuringDownload.set(false);
    this.lokaliseService
      .download(this.namesToDownload(), this.branch())
      // Also when a maintenance swallows the request
      .pipe(finalize(() => this.isLoading.set(false)))
      .subscribe({
        next: (maps) => {
          // A download replaces whole trees by name and keeps the others: de and de-school
          // followed by en leaves all three. It must be stored before listeners are told.
          this.maps = { ...this.maps, ...maps };
          this.lokaliseMapChange$.next();
        },
        error: (error: unknown) => {
          this.loggerService.error(error);
          this.errorDuringDownload.set(true);
        },
      });
  }

  private namesToDownload(): string[] {
    const languages = this.downloadAllLanguages() ? [...SupportedLanguages] : [this.currentLanguage()];
    // The pupil texts are a download of their own and come along whenever German does: de becomes
    // de, de-school, while en stays alone.
    return languages.includes('de') ? [...languages, 'de-school'] : languages;
  }

  private changeMultiplyFactor(input: HTMLInputElement): void {
    // An empty field gives NaN and so 1, as does 0. -3 is raised to 1, 150 is cut to 99, and 2.5
    // stays as it is.
    this.multiplyFactor.set(Math.min(Math.max(input.valueAsNumber || 1, 1), MAX_FACTOR));
    // The template writes it only when the factor is another one than before
    input.value = String(this.multiplyFactor());
    this.multiplyFactorChange$.next();
  }
}
