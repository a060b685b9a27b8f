import { availableParallelism } from 'node:os'
import type { Plugin } from 'vitest/config'
import { defineConfig } from 'vitest/config'
import { boundNames } from './scripts/boundNames.ts'
import { BUILT_CLIENT, importBuiltClient, wholeClientTests } from './scripts/builtClient.ts'
import { forgetPlaying } from './scripts/forgetPlaying.ts'
import { LongestFirst } from './scripts/LongestFirst.ts'

forgetPlaying()

/** `npm test` asks for it; a single file is quicker from the source. */
const onBuiltClient = process.env.BUILT_CLIENT ? wholeClientTests() : []

/** What a file pattern finds can change while the file that contains it doesn't, so its translation is never cached. */
const patternsAnew: Plugin = {
  name: 'patterns-anew',
  configureVitest({ experimental_defineCacheKeyGenerator: defineKey }) {
    defineKey(({ sourceCode }) => (sourceCode.includes('import.meta.glob') ? false : undefined))
  },
}

/** Only for what hangs: a busy machine takes many times as long as an idle one, and the waits in tests have limits of their own, on the stepped clock. */
const LIMIT_MS = 600_000
const headless = {
  setupFiles: ['scripts/skipAfterHang.ts', 'scripts/quietEnd.ts', 'scripts/bareWorld.ts', 'scripts/checkNames.ts'],
  testTimeout: LIMIT_MS,
  hookTimeout: LIMIT_MS,
}

export default defineConfig({
  test: {
    silent: 'passed-only',
    sequence: { sequencer: LongestFirst },
    projects: [
      {
        plugins: [boundNames(), patternsAnew],
        test: {
          ...headless,
          name: 'unit',
          include: ['src/**/*.test.ts', 'content/**/*.test.ts', 'server/**/*.test.ts', 'scripts/**/*.test.ts'],
          exclude: onBuiltClient,
          experimental: { fsModuleCache: true },
        },
      },
      {
        plugins: [boundNames(), importBuiltClient()],
        test: {
          ...headless,
          name: 'client',
          include: onBuiltClient,
          globalSetup: 'scripts/builtClient.ts',
          server: { deps: { external: [new RegExp(BUILT_CLIENT)] } },
        },
      },
      {
        test: {
          name: 'journeys',
          include: ['e2e/**/*.test.ts'],
          setupFiles: 'scripts/skipAfterHang.ts',
          globalSetup: 'e2e/findBrowser.ts',
          testTimeout: LIMIT_MS,
          hookTimeout: LIMIT_MS,
          expect: { poll: { timeout: 180_000 } },
          // Journeys come last, and few at a time, because a browser that draws in software uses several cores.
          sequence: { groupOrder: 1 },
          maxWorkers: Math.max(1, (3 * availableParallelism()) >> 3),
        },
      },
    ],
  },
})
