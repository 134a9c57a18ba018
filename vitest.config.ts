import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    // The console output of passing tests isn't shown.
    silent: 'passed-only',
    projects: [
      {
        test: {
          name: 'unit',
          include: ['tests/unit/**/*.test.ts'],
          setupFiles: ['sandbox/art/world/skeleton/navigator.ts'],
          isolate: true,
          sequence: { groupOrder: 0 },
          // In some tests the player walks a long way, which takes time on a busy machine.
          testTimeout: 30_000,
        },
      },
      {
        test: {
          name: 'browser',
          include: ['tests/browser/**/*.test.ts'],
          globalSetup: ['tests/browser/serve.ts'],
          // After the unit tests: drawing without a graphics card needs all cores.
          sequence: { groupOrder: 1 },
          testTimeout: 60_000,
          // Without a graphics card, a busy machine can miss a click.
          retry: 1,
          hookTimeout: 60_000,
          fileParallelism: true,
          maxWorkers: 3,
        },
      },
    ],
  },
});
