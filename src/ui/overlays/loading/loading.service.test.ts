/*
 * Checks the order of what loadingInfo$ emits, with a translation service whose language arrives
 * when the test says so.
 */
import { TestBed } from '@angular/core/testing';
import { ReplaySubject } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { LoadingInfo, LoadingService } from './loading.service';

it('shows a given text at once, its own only with translations, and nothing that was hidden meanwhile', () => {
  const language$ = new ReplaySubject(1);
  TestBed.configureTestingModule({
    providers: [{ provide: TranslationService, useValue: { language$, get: () => 'Loading...' } }],
  });
  const service = TestBed.inject(LoadingService);
  const shown: (string | false | undefined)[] = [];
  // Records the text while loading is shown and false once it is hidden.
  service.loadingInfo$.subscribe(({ showLoading, loadingText }: LoadingInfo) => shown.push(showLoading && loadingText));
  service.showLoading('Uploading');
  service.showLoading();
  service.hideLoading();
  language$.next('en');
  // The call without a text was still waiting for the language when hideLoading came, so it left
  // no entry.
  expect(shown).toEqual(['Uploading', false]);
  service.showLoading();
  service.showLoading();
  service.hideLoading();
  expect(shown.slice(2)).toEqual(['Loading...', 'Loading...', false]);
});
