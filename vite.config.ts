import { readdirSync, readFileSync } from 'node:fs'
import type { Plugin } from 'vite'
import { defineConfig } from 'vite'
import type { LocalServer } from '#server/index'
import { lastingImports } from './scripts/lastingImports.ts'
import { declarationsOnDemand, enumValues, usedPartsOnly } from './scripts/leanSite.ts'
import { strictPage } from './scripts/strictPage.ts'
import { ownNames } from './server/ownNames.ts'

/** Seconds. A line that has died is noticed after two to three heartbeats; with shorter ones, each packet that a slow line loses would count as its end. */
const HEARTBEAT = 3

/** For the pages of `npm start` only. */
const pageScript = (name: string) => ({ tag: 'script', attrs: { type: 'module', src: `/scripts/${name}.ts` } })

/** The game server of the development page runs in the same process, and ends before it does. */
function localServer(): Plugin {
  let server: LocalServer | undefined
  return {
    name: 'local-game-server',
    apply: 'serve',
    closeServer: () => server?.close(),
    transformIndexHtml: { order: 'pre', handler: () => [pageScript('keepGuest')] },
    async configureServer(vite) {
      if (process.env.VITEST) return
      const { startLocalServer } = (await vite.ssrLoadModule('/server/index.ts')) as typeof import('#server/index')
      const { guestKindOf } = (await vite.ssrLoadModule('/server/guestKinds.ts')) as typeof import('#server/guestKinds')
      const host = vite.config.server.host === true ? '0.0.0.0' : 'localhost'
      server = await startLocalServer({ host, heartbeat: HEARTBEAT, guest: guestKindOf(process.env.WISPWOLD_GUEST) })
    },
  }
}

/** Vite would open any file in an editor on this computer, for whoever asks. */
function noEditor(): Plugin {
  return {
    name: 'no-editor',
    apply: 'serve',
    configureServer: ({ middlewares }) => void middlewares.use('/__open-in-editor', (_request, answer) => void answer.writeHead(404).end()),
  }
}

/** Keeps live reload from loading the page anew whenever a player's line breaks. */
function lastingReload(): Plugin {
  return {
    name: 'lasting-reload',
    apply: 'serve',
    configureServer({ config, middlewares }) {
      middlewares.use('/running', ({ url }, answer) => void answer.end(String(url === `/${config.webSocketToken}`)))
    },
    transformIndexHtml: { order: 'pre', handler: () => [pageScript('lastingReload')] },
  }
}

const enumFiles = readdirSync('src/common/define', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.ts'))

/** Log lines, reports, pools and the facade use the names of classes. */
const keepNames = { class: true, function: false }
const FLOORS = /src\/(?:platform|common|tables|net|framework|session|models|widgets|services)\//
/** Smaller in one piece, but it starts the game, which the page with the UI packages must not do. That one isn't built. */
const FLOORS_AND_GAME = /src\/(?:app|platform|common|tables|net|framework|session|models|widgets|services)\//
/** What the page needs before it can show anything. The rest of these folders comes with whoever imports it. */
const AT_START = ['$initial' as const]

export default defineConfig(({ command }) => ({
  base: './',
  publicDir: '.build/public',
  plugins: [
    localServer(),
    noEditor(),
    lastingReload(),
    declarationsOnDemand('src/app/client.ts'),
    enumValues(enumFiles.map((file) => readFileSync(`src/common/define/${file}`, 'utf8'))),
    usedPartsOnly('pixi.js'),
    strictPage(),
    lastingImports(),
  ],
  // Bundled, because loading a thousand single files keeps the page dark for seconds. A new folder shows after a restart.
  experimental: { bundledDev: true },
  server: { host: 'localhost', port: 5173, allowedHosts: ownNames() },
  build: {
    outDir: 'dist',
    // Vite leaves out a file that imports nothing new, but `lastingImports` has to know of it, too.
    modulePreload: { resolveDependencies: (file, files, { hostType }) => (hostType === 'js' && files.length === 0 ? [file] : files) },
    emptyOutDir: true,
    target: 'es2022',
    chunkSizeWarningLimit: 2000,
    rolldownOptions: {
      input: command === 'serve' ? ['index.html', 'ui/index.html'] : 'index.html',
      output: {
        minify: { mangle: { keepNames }, compress: { keepNames } },
        codeSplitting: {
          groups: [
            { name: 'libraries', test: /node_modules/, tags: AT_START },
            { name: 'base', test: command === 'serve' ? FLOORS : FLOORS_AND_GAME, tags: AT_START },
          ],
        },
      },
    },
  },
}))
