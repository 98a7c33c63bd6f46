import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    // Every test file has globals of its own without a process of its own, which takes a third of the time
    pool: 'vmForks',
    // A busy machine takes many times as long; only a test that hangs is to fail
    testTimeout: 30_000,
    // A timer may outlive the page of its test file, which ends with the file
    onUnhandledError: ({ message }) => !/^(document|window) is not defined$/.test(message),
  },
});
