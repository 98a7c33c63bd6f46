/*
 * Runs the service with the developer tools switched on and off, and triggers actions through the
 * function that it puts on `window`, as test automation does.
 */
import { TestBed } from '@angular/core/testing';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { DevtoolsService } from './devtools.service';

declare const window: { executeDevtoolsAction: (label: string) => void };

describe('DevtoolsService', () => {
  const action = vi.fn();
  const warn = vi.spyOn(console, 'warn');

  // Clears earlier calls, since both tests share the mocks, and keeps warnings off the console.
  // Injecting the service runs its constructor, which installs the `window` function.
  function start(devtoolsEnabled: boolean): DevtoolsService {
    vi.clearAllMocks();
    warn.mockReturnValue();
    TestBed.configureTestingModule({
      providers: [{ provide: EnvironmentBase, useValue: { ...environment, devtoolsEnabled } }],
    });
    return TestBed.inject(DevtoolsService);
  }

  it('runs an action by its label for as long as it is registered', () => {
    const service = start(true);
    service.registerAdditionalAction({ label: 'Jump', action });
    // Refused because the label is taken, so the first action is the one that runs below.
    service.registerAdditionalAction({ label: 'Jump', action: vi.fn() });
    window.executeDevtoolsAction('Jump');
    // An unknown label does nothing and adds no warning to the two expected.
    window.executeDevtoolsAction('Run');
    service.unregisterAdditionalAction('Jump');
    service.unregisterAdditionalAction('Jump');
    window.executeDevtoolsAction('Jump');
    expect(action).toHaveBeenCalledOnce();
    expect(warn.mock.calls.flat()).toEqual([
      'Additional Action with label Jump already registered.',
      'Additional Action with label Jump not registered.',
    ]);
  });

  it('takes and runs nothing in a build without developer tools', () => {
    start(false).registerAdditionalAction({ label: 'Jump', action });
    // The function exists here too, but finds an empty list.
    window.executeDevtoolsAction('Jump');
    expect(action).not.toHaveBeenCalled();
  });
});
