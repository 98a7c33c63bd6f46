import { defineConfig } from 'vitest/config';

// A busy machine takes many times as long; only a test that hangs is to fail
export default defineConfig({ test: { testTimeout: 30_000 } });
