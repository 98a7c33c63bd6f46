/*
 * Gathers the state of the app that can be switched or read during development and writes changes
 * back to where the app looks for them. Feature toggles, experiments, test groups and additional
 * information arrive as streams, are sorted or completed here and become signals for the template.
 * The change methods take the opposite way, to a service, a store or local storage. While the
 * panel exists it also takes the hardware back button, which minimizes it just as the Escape key
 * does.
 */
import { CdkTrapFocus } from '@angular/cdk/a11y';
import { Component, DOCUMENT, DestroyRef, computed, inject, model } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Platform } from '@ionic/angular/platform';
import { Observable, combineLatest, defaultIfEmpty, map, startWith, switchMap } from 'rxjs';
import { CHOSEN_BACKEND_KEY, DevtoolsEnvironment } from '@/core/config/chosen-backend';
import { DevtoolsService } from '@/core/devtools/devtools.service';
import { FeatureToggle, FeatureToggleService } from '@/core/feature-toggles/feature-toggle.service';
import { BaseService } from '@/core/http/base.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { ColorTheme, ColorThemeOptions } from '@/core/theming/color-theme';
import { AbTestService } from '@/session/ab-test.service';
import { ExperimentFlag, TestGroup, TestGroupValue } from '@/session/experiments';
import { ThemingStore } from '@/session/theming.store';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { CheckboxComponent } from '@/ui/kit/checkbox/checkbox.component';
import { takeFocusAboveOverlays } from '@/ui/overlays/overlay-focus';
import { DevtoolsOption, DevtoolsSelectComponent } from './devtools-select.component';

/** Before Ionic's own handlers, whose overlays lie below the panel. */
const BACK_BUTTON_PRIORITY = 1000;
/**
 * Typed as plain strings so that includes() accepts a name that is not one of the flags.
 */
const KNOWN_FLAGS: readonly string[] = Object.values(ExperimentFlag);
const ENVIRONMENT_OPTIONS = Object.values(DevtoolsEnvironment).map(toOption);
const EXPERIMENT_OPTIONS = ['control', 'treatment'].map(toOption);
/**
 * Values become text because a select and local storage hold nothing else: an entry with the
 * number 1 gets the value "1".
 */
const TEST_GROUP_OPTIONS = Object.entries(TestGroupValue).map(([label, value]) => ({ label, value: `${value}` }));

/** What stands in local storage under the name takes the place of the value, from the next start on. */
interface Override {
  /**
   * The key in local storage, so it must stay complete even where the label is shortened.
   */
  readonly name: string;
  readonly label: string;
  readonly value: string;
  readonly options: readonly DevtoolsOption[];
}

/** Everything that developers and testers can switch, read and run. Its texts are for them and stay English. */
@Component({
  selector: 'app-devtools-panel',
  imports: [ButtonComponent, CdkTrapFocus, CheckboxComponent, DevtoolsSelectComponent],
  templateUrl: './devtools-panel.component.html',
  styleUrl: './devtools-panel.component.css',
  // The key would also close a sheet below
  host: { '(keydown.escape)': '$event.stopPropagation(); devtoolsService.toggleIsMinimized()' },
})
export class DevtoolsPanelComponent {
  private readonly abTestService = inject(AbTestService);
  private readonly document = inject(DOCUMENT);
  private readonly featureToggleService = inject(FeatureToggleService);
  private readonly themingStore = inject(ThemingStore);
  private readonly translationService = inject(TranslationService);
  protected readonly devtoolsService = inject(DevtoolsService);

  readonly simulateSafeAreas = model.required<boolean>();

  protected readonly backendBaseUrl = inject(BaseService).baseUrl;
  /**
   * Read once, which is enough because changing it reloads the page.
   */
  protected readonly environment = localStorage.getItem(CHOSEN_BACKEND_KEY) ?? DevtoolsEnvironment.DEV;
  protected readonly environmentOptions = ENVIRONMENT_OPTIONS;

  protected readonly featureToggles = toSignal(this.featureToggleService.allFeatureToggles$.pipe(map(sortByName)));
  /**
   * Each rows signal is undefined until its source has given a first list.
   */
  protected readonly overrides = [
    { heading: 'Amplitude Experiments', rows: toSignal(this.getExperimentValues()) },
    { heading: 'AB Tests', rows: toSignal(this.getTestGroupValues()) },
  ];

  /**
   * combineLatest gives nothing before each of its sources has a value, so every source starts
   * with an empty list and a slow one shows just its header for the time being. With no sources at
   * all it would end without a value; defaultIfEmpty turns that into an empty list. When the set
   * of sources changes, switchMap lets go of the old ones.
   */
  protected readonly information = toSignal(
    this.devtoolsService.additionalInformation$.pipe(
      switchMap((information) =>
        combineLatest(
          information.map(({ header, data$ }) =>
            data$.pipe(
              startWith([]),
              map((rows) => ({ header, rows })),
            ),
          ),
        ).pipe(defaultIfEmpty([])),
      ),
    ),
  );
  protected readonly actions = toSignal(this.devtoolsService.additionalActions$);

  protected readonly theme = this.themingStore.getCurrentTheme();
  protected readonly themeOptions = computed(() =>
    ColorThemeOptions.map(({ translationKey, value }) => ({
      label: this.translationService.get(translationKey),
      value,
    })),
  );

  constructor() {
    takeFocusAboveOverlays();
    // Ionic calls the handler with the highest priority and goes on to the next only if that one
    // asks for it. This one does not, so a press minimizes the panel and leaves the page below
    // alone.
    const backButton = inject(Platform).backButton.subscribeWithPriority(BACK_BUTTON_PRIORITY, () =>
      this.devtoolsService.toggleIsMinimized(),
    );
    // The subscription would otherwise outlive the panel, and a press with the panel closed would
    // open it again.
    inject(DestroyRef).onDestroy(() => backButton.unsubscribe());
  }

  protected changeEnvironment(environment: string): void {
    localStorage.setItem(CHOSEN_BACKEND_KEY, environment);
    // Comes after the storing, as the page starts from scratch and what was held in memory is
    // lost.
    this.document.location.reload();
  }

  /**
   * The key is a plain string because sortByName() drops the narrower type of the names.
   */
  protected setFeatureToggle(key: string, value: boolean): void {
    this.featureToggleService.setFeatureToggle(key as FeatureToggle, value, { shouldPersistInStorage: true });
  }

  protected changeTheme(theme: string): void {
    this.themingStore.enableTheming().updateCurrentTheme(theme as ColorTheme);
  }

  /**
   * Unlike the environment this does not reload, so several groups can be set before the app is
   * started anew.
   */
  protected changeTestGroup(key: string, value: string): void {
    localStorage.setItem(key, value);
  }

  /**
   * Lists experiments with the values that local storage may already have replaced. A known flag
   * offers control and treatment, any other an empty list.
   */
  private getExperimentValues(): Observable<Override[]> {
    return this.abTestService.getAllExperimentsWithLocalOverrides().pipe(
      map((experiments) =>
        sortByName(experiments).map(({ name, value }) => ({
          name,
          value,
          label: name,
          // The variants of flags that only the outside service knows are unknown here
          options: KNOWN_FLAGS.includes(name) ? EXPERIMENT_OPTIONS : [],
        })),
      ),
    );
  }

  /** Once the user is there. */
  private getTestGroupValues(): Observable<Override[]> {
    // The list appears when each test has a value and is built again when one of them changes.
    // Sorting is done on the new array from Object.values(), so the enum keeps its order. The
    // label loses five characters, "test_abc" becoming "abc", while the name keeps them as the
    // storage key.
    return combineLatest(
      Object.values(TestGroup)
        .sort()
        .map((name) =>
          this.abTestService.getBackendAbTest(name).pipe(
            // Almost all names begin with "test_"
            map((value) => ({ name, label: name.slice(5), value: String(value), options: TEST_GROUP_OPTIONS })),
          ),
        ),
    );
  }
}

function toOption(value: string): DevtoolsOption {
  return { label: value, value };
}

/**
 * Sorts by character code, so "B" comes before "a". The cast holds because each name was just
 * taken from the same object.
 */
function sortByName<Value>(values: Readonly<Record<string, Value>>): { name: string; value: Value }[] {
  return Object.keys(values)
    .sort()
    .map((name) => ({ name, value: values[name] as Value }));
}
