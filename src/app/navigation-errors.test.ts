/*
 * Checks what happens when a page cannot be opened, with a real router and the handler under test.
 * The first page loads through a mock that each test steers, while /other always fails. Two cases
 * matter: a failure before any page is open leads to the first page, and a later one offline leads
 * to a message.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter, withNavigationErrorHandler } from '@angular/router';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { handleNavigationError } from './navigation-errors';

@Component({ template: '' })
class PageComponent {}

const showAlertMessage = vi.fn(async () => undefined);
const load = vi.fn<() => Promise<typeof PageComponent>>();

function createRouter(): Router {
  // There is no wildcard route, so /nowhere matches nothing and fails in a different way from
  // /other, whose loading is rejected.
  const routes = [
    { path: '', pathMatch: 'full' as const, loadComponent: load },
    { path: 'other', loadComponent: () => Promise.reject(new Error('Failed to fetch')) },
  ];
  TestBed.configureTestingModule({
    providers: [
      provideRouter(routes, withNavigationErrorHandler(handleNavigationError)),
      { provide: CustomDialogService, useValue: { showAlertMessage } },
    ],
  });
  return TestBed.inject(Router);
}

beforeEach(() => {
  vi.useFakeTimers();
  // The mock is shared by the tests, so the call count and a rejection left by the previous one
  // must go first.
  load.mockReset().mockResolvedValue(PageComponent);
});
afterEach(() => {
  vi.useRealTimers();
  // Gives navigator.onLine its real getter back, so that later tests are not offline.
  vi.restoreAllMocks();
});

it.each(['/nowhere', '/other'])('starts with the first page where %s cannot be opened', async (address) => {
  const router = createRouter();
  await router.navigateByUrl(address);
  // The url of a fresh router is '/' already, so navigated has to prove that a page was really
  // opened.
  expect([router.url, router.navigated]).toEqual(['/', true]);
});

it('asks for the first page once a second until it arrives', async () => {
  load.mockRejectedValue(new Error('Failed to fetch'));
  const router = createRouter();
  await expect(router.navigateByUrl('/other')).rejects.toThrow('Failed to fetch');
  await vi.advanceTimersByTimeAsync(2500);
  // The first attempt and those after about 1000 and 2000 ms make three. The fourth, at about 3000
  // ms, succeeds, and the count stays at four although the clock runs on to 7500 ms.
  expect(load).toHaveBeenCalledTimes(3);
  load.mockResolvedValue(PageComponent);
  await vi.advanceTimersByTimeAsync(5000);
  expect(load).toHaveBeenCalledTimes(4);
  expect(router.navigated).toBe(true);
});

it('says why a page does not open without a connection', async () => {
  const router = createRouter();
  // Opens a page first, so that the failure below is not the one of a starting app.
  await router.navigateByUrl('/');
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  await expect(router.navigateByUrl('/other')).rejects.toThrow();
  expect(showAlertMessage).toHaveBeenCalledExactlyOnceWith('OFFLINE_MODE.ERROR.INTERNET_CONNECTION_REQUIRED');
});
