import { hideSecrets } from '@/core/errors/hide-secrets';

type Step = () => Promise<unknown>;

/** Starts each step when the one before it has succeeded. The first failure ends it. */
export async function runSequentially(steps: readonly Step[]): Promise<void> {
  for (const step of steps) await step();
}

/** Starts each step when the one before it has ended. Never fails: what does is logged. */
export async function runAllSequentially(steps: readonly Step[]): Promise<void> {
  for (const step of steps) {
    try {
      await step();
    } catch (error) {
      console.error(hideSecrets(error));
    }
  }
}
