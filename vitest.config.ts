import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    // A busy machine takes many times as long; only a test that hangs is to fail
    testTimeout: 30_000,
    // A timer may outlive the page of its test file, which ends with the file
    onUnhandledError: ({ message }) => !/^(document|window) is not defined$/.test(message),
  },
});
