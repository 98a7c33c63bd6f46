/*
 * Runs the same three steps, of which the second fails, through both runners and compares the log
 * that the steps share.
 */
import { runAllSequentially, runSequentially } from './sequential-steps';

describe('steps after one another', () => {
  const log: string[] = [];
  // The failure comes after an `await`, so it is a rejected promise that the runners have to wait
  // for.
  const step = (name: string) => async () => {
    log.push(`${name} starts`);
    await Promise.resolve();
    if (name === 'b') throw new Error('b failed');
    log.push(`${name} ends`);
  };
  const steps = [step('a'), step('b'), step('c')];
  // Emptied in place, since the steps hold on to this very array.
  beforeEach(() => (log.length = 0));

  it('stop at the first failure', async () => {
    await expect(runSequentially(steps)).rejects.toThrow('b failed');
    expect(log).toEqual(['a starts', 'a ends', 'b starts']);
  });

  it('all run where a failure may be skipped', async () => {
    const error = vi.spyOn(console, 'error').mockReturnValue();
    await runAllSequentially(steps);
    // "b ends" is missing in both tests; only here does c start after the failure.
    expect(log).toEqual(['a starts', 'a ends', 'b starts', 'c starts', 'c ends']);
    expect(error).toHaveBeenCalledOnce();
  });
});
