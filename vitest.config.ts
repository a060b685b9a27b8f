import { availableParallelism } from 'node:os'
import { defineConfig } from 'vitest/config'
import { boundNames } from './scripts/boundNames.ts'

export default defineConfig({
  test: {
    silent: 'passed-only',
    projects: [
      {
        plugins: [boundNames()],
        test: {
          name: 'unit',
          setupFiles: 'scripts/checkNames.ts',
          include: ['src/**/*.test.ts', 'content/**/*.test.ts', 'server/**/*.test.ts', 'scripts/**/*.test.ts'],
          // The whole client is translated from its source when a test starts it.
          testTimeout: 60_000,
          hookTimeout: 120_000,
        },
      },
      {
        test: {
          name: 'journeys',
          include: ['e2e/**/*.test.ts'],
          globalSetup: 'e2e/findBrowser.ts',
          testTimeout: 120_000,
          hookTimeout: 300_000,
          // After the others, and few at a time: a browser that draws in software keeps several cores busy.
          sequence: { groupOrder: 1 },
          maxWorkers: Math.max(1, availableParallelism() >> 2),
        },
      },
    ],
  },
})
