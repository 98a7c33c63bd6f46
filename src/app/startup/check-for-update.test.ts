import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { provideTexts } from '@/core/i18n/texts.testing';
import { FakePhone } from '@/core/platform/phone.testing';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { checkForUpdate } from './check-for-update';

const showCustomDialog = vi.fn(async () => undefined);
const logError = vi.fn();

/** A start of version 1.2.3; gives the requests for the latest version. */
function start({ production = true } = {}) {
  vi.clearAllMocks();
  const connectionInfo$ = new Subject<{ isConnected: boolean }>();
  const requests: Subject<object>[] = [];
  const get = () => {
    const answer$ = new Subject<object>();
    requests.push(answer$);
    return answer$;
  };
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      { provide: AppStoreFacade, useValue: { connectionInfo$ } },
      { provide: BaseService, useValue: { get } },
      { provide: CustomDialogService, useValue: { showCustomDialog } },
      { provide: EnvironmentBase, useValue: { production, version: '1.2.3' } },
      { provide: LoggerService, useValue: { debug: vi.fn(), info: vi.fn(), error: logError } },
      new FakePhone().providers,
      provideTexts(),
      { provide: UtilsService, useValue: {} },
    ],
  });
  TestBed.runInInjectionContext(checkForUpdate);
  return { requests, connect: (isConnected: boolean) => connectionInfo$.next({ isConnected }) };
}

it.each([
  { latest: '1.10.0', isBreaking: true, isShown: true },
  { latest: '1.10.0', isBreaking: false, isShown: false },
  { latest: '1.2.3', isBreaking: true, isShown: false },
  { latest: '1.10.0', isBreaking: true, isShown: false, production: false },
])(
  'asks for an update: $isShown for $latest (breaking: $isBreaking)',
  ({ latest, isBreaking, isShown, production }) => {
    const { requests, connect } = start({ production });
    connect(true);
    requests[0]?.next({ latest_version: latest, breaking_change: isBreaking });
    expect(showCustomDialog).toHaveBeenCalledTimes(Number(isShown));
    expect(logError).not.toHaveBeenCalled();
  },
);

it('asks the backend once it can, and only until it has answered', () => {
  const { requests, connect } = start();
  connect(false);
  expect(requests).toHaveLength(0);
  connect(true);
  connect(false);
  connect(true);
  expect(requests.map(({ observed }) => observed)).toEqual([false, true]);
  requests[1]?.next({ latest_version: '1.2.3', breaking_change: false });
  connect(true);
  expect(requests).toHaveLength(2);
});

it('lets the app go on when the versions cannot be compared', () => {
  const { requests, connect } = start();
  connect(true);
  requests[0]?.next({ latest_version: '2.0', breaking_change: true });
  expect(showCustomDialog).not.toHaveBeenCalled();
  expect(logError).toHaveBeenCalledOnce();
});
