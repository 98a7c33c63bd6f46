/*
 * Renders LoadingComponent, drives it through LoadingService, and checks what it does to key
 * presses and to the back button of Ionic's Platform. Back presses are imitated by sending an
 * event with a `register` function, which receives the priority and the handler of whoever wants
 * the press.
 */
import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';
import { provideTexts } from '@/core/i18n/texts.testing';
import { LoadingComponent } from './loading.component';
import { LoadingService } from './loading.service';

it('keeps keys and the back button from the page below while it covers the app', () => {
  TestBed.configureTestingModule({ providers: [provideTexts()] });
  const fixture = TestBed.createComponent(LoadingComponent);
  const loadingService = TestBed.inject(LoadingService);
  // dispatchEvent returns false once a listener has prevented the default, so false means that the
  // key was held back. Change detection runs first to let the component take up the latest loading
  // state.
  const reachesPage = () => {
    fixture.detectChanges();
    return document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }));
  };
  const priorities: number[] = [];
  const pressBack = () =>
    TestBed.inject(Platform).backButton.next({ register: (priority) => priorities.push(priority) });
  expect(reachesPage()).toBe(true);
  pressBack();
  loadingService.showLoading('Sending');
  expect(reachesPage()).toBe(false);
  pressBack();
  expect(fixture.nativeElement.textContent).toContain('Sending');
  loadingService.hideLoading();
  expect(reachesPage()).toBe(true);
  pressBack();
  // Of three presses only the one during loading registered a handler; those before and after left
  // no entry.
  expect(priorities).toEqual([1000]);
});

it('ends what can be ended by the back button', () => {
  TestBed.configureTestingModule({ providers: [provideTexts()] });
  const fixture = TestBed.createComponent(LoadingComponent);
  const cancel = vi.fn();
  TestBed.inject(LoadingService).showLoading('Sending', cancel);
  fixture.detectChanges();
  TestBed.inject(Platform).backButton.next({ register: (_, handler) => handler(() => undefined) });
  expect(cancel).toHaveBeenCalledOnce();
});
