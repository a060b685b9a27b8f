/** The tasks behind `npm start`, `npm test` and the other commands. */

import { spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, readFileSync, statSync, watch } from 'node:fs'
import { createRequire } from 'node:module'
import { availableParallelism, networkInterfaces } from 'node:os'
import { basename, dirname, join, resolve } from 'node:path'
import type { Rolldown } from 'vite'
import { build, createServer, loadEnv } from 'vite'
import { BUILT_CLIENT } from './builtClient'
import { forgetPlaying } from './forgetPlaying'
import { settingsFault } from './settingsFault'

const BUNDLES = '.build/public/bundles'
const CACHE = '.build/cache'
const BENCH = '.build/bench'
/** Windows gives hardly more to a program whose window was closed. */
const MAX_END_MS = 4000

/** Says by itself what to do, so it is printed without a stack. */
class Advice extends Error {}

/** Settings of the process that encodes the pictures. */
const ENCODING = {
  // Node encodes on threads of its own, usually four.
  UV_THREADPOOL_SIZE: String(Math.max(4, availableParallelism())),
  // On Linux, threads that share their memory ask the system for new one less often, which saves a tenth of the time.
  MALLOC_ARENA_MAX: '1',
}

interface ContentOptions {
  /** For the site: pictures get the smallest files. Otherwise they are encoded in a fraction of the time. */
  small?: boolean
  silent?: boolean
}

/** In a process of its own, because it takes a lot of memory. */
async function buildContent({ small = false, silent = false }: ContentOptions = {}): Promise<void> {
  if (!silent && !existsSync(CACHE)) console.log('content: everything is built for the first time')
  const code = await bundleOfContent()
  const options = JSON.stringify({ out: BUNDLES, cache: CACHE, quick: !small })
  const node = spawn(process.execPath, ['--input-type=module', '-', options], {
    stdio: ['pipe', silent ? 'ignore' : 'inherit', 'inherit'],
    env: { ...process.env, ...ENCODING },
  })
  node.stdin?.end(code)
  const [status] = await once(node, 'exit')
  if (status !== 0) throw new Advice('The content could not be built.')
}

/** Through Vite's loader, the many small files of the content would take several times as long. */
async function bundleOfContent(): Promise<string> {
  const { NODE_ENV } = process.env
  const bundle = await build({ configFile: false, logLevel: 'error', publicDir: false, build: { ssr: 'content/build/main.ts', write: false } })
  // Vite has entered "production" there, and its development server would take that over.
  if (NODE_ENV === undefined) delete process.env.NODE_ENV
  return (bundle as Rolldown.RolldownOutput).output[0].code
}

/** Runs a package's script. Windows starts neither `npx` nor the commands of packages without a shell, which would cut arguments at their blanks. */
function runTool(script: string, ...args: string[]): void {
  const { status, error } = spawnSync(process.execPath, [`node_modules/${script}`, ...args], { stdio: 'inherit' })
  if (error) throw error
  if (status !== 0) process.exit(status ?? 1)
}

/** The addresses of this machine for other devices, with the names of their adapters: nobody can tell a VPN's or a virtual machine's from the one of the house. */
function networkAddresses(): [address: string, adapter: string][] {
  const all = Object.entries(networkInterfaces()).flatMap(([adapter, own = []]) => own.map((one) => ({ ...one, adapter })))
  return all.filter(({ family, internal }) => family === 'IPv4' && !internal).map(({ address, adapter }) => [address, adapter])
}

/** Changes when any file of the content does. */
function contentVersions(): string {
  return readFileSync(`${BUNDLES}/bundles.json`, 'utf8')
}

/** Whether a watched file has changed since then. Windows also reports what was only read, and macOS keeps hidden files in folders that were looked at. */
function hasChanged(folder: string, file: string | null, since: number): boolean {
  // Without a name there were too many changes to tell.
  if (!file) return true
  if (basename(file).startsWith('.')) return false
  try {
    // A copy may keep the first time of its original, but not the second.
    const { mtimeMs, ctimeMs } = statSync(join(folder, file))
    return Math.max(mtimeMs, ctimeMs) > since
  } catch {
    return true
  }
}

async function start(args: string[]): Promise<void> {
  // Some versions of npm take the flag for one of their own in PowerShell.
  const isShared = args.includes('--host') || process.env.npm_config_host === 'true'
  const networks = isShared ? networkAddresses() : []
  if (isShared && networks.length === 0) throw new Advice('--host needs a network, and this machine is in none.')
  // The page finds the local server where it comes from itself: a phone knows another "localhost".
  const define: Record<string, string> = {}
  if (!process.env.VITE_GATE_HOST) define['import.meta.env.VITE_GATE_HOST'] = "globalThis.location?.hostname ?? 'localhost'"
  await buildContent()
  const server = await createServer({ define, server: isShared ? { host: true } : {} })
  await server.listen()
  // Ctrl-C, and the end of the terminal. Vite does the same for SIGTERM. npm may pass on a Ctrl-C that has come here already, so a second one ends nothing.
  for (const signal of ['SIGINT', 'SIGHUP'] as const) {
    process.on(signal, () => {
      setTimeout(() => process.exit(1), MAX_END_MS).unref()
      void server.close().finally(() => process.exit())
    })
  }
  // The socket of Vite's live reload fails on messages that it doesn't expect. Whoever sends one would end all matches.
  process.on('uncaughtException', (error) => console.error(error))
  const { port } = new URL(server.resolvedUrls?.local[0] ?? '')
  const address = `http://localhost:${port}/`
  const forPhones = networks.map(([host, adapter]) => `\n  For phones in the network of ${adapter}: http://${host}:${port}/`)
  console.log(`\n  Wispwold is open at ${address}${forPhones.join('')}\n  Every UI package, page by page: ${address}ui/\n`)

  const startedAt = Date.now()
  let timer: NodeJS.Timeout | undefined
  // One after another: a build removes files that it doesn't know.
  let latest = Promise.resolve()
  const watchContent = () => {
    const since = Date.now()
    return watch('content', { recursive: true }, (_event, file) => {
      if (!hasChanged('content', file, since)) return
      clearTimeout(timer)
      timer = setTimeout(() => {
        latest = latest.then(rebuild)
      }, 100)
    })
  }
  let watcher = watchContent()
  const rebuild = async () => {
    try {
      // Anew for each build: on Linux, Node loses sight of a file that an editor has replaced.
      watcher.close()
      watcher = watchContent()
      const before = contentVersions()
      await buildContent()
      // Nobody loses his match because an editor has left a file of its own.
      if (contentVersions() !== before) server.ws.send({ type: 'full-reload' })
    } catch (error) {
      console.error(error instanceof Error ? error.message : error)
    }
  }

  let isServerOld = false
  for (const folder of ['server', 'content/tables']) {
    watch(folder, { recursive: true }, (_event, file) => {
      if (isServerOld || !hasChanged(folder, file, startedAt)) return
      console.log('The game server read its code and the tables when it started: run npm start again to play by the new ones.')
      isServerOld = true
    })
  }
}

async function buildSite(): Promise<void> {
  const fault = settingsFault(loadEnv('production', '.'))
  if (fault) throw new Advice(fault)
  await buildContent({ small: true })
  await build({ logLevel: 'warn' })
}

/** Bundled first, as the site is: through Vite's loader every call across files costs a look-up that no player pays for. */
async function bench([wanted]: string[]): Promise<void> {
  forgetPlaying()
  const common = { configFile: false, logLevel: 'error' } as const
  await build({ ...common, build: { ssr: 'bench/index.ts', outDir: `${BENCH}/node` } })
  // Matches of bots need neither pages nor bundles.
  if (wanted !== 'balance') {
    await buildContent({ small: true, silent: true })
    await build({ logLevel: 'error' })
    await build({
      ...common,
      publicDir: dirname(BUNDLES),
      build: { outDir: `${BENCH}/site`, minify: false, rolldownOptions: { input: 'bench/page/index.html' } },
    })
  }
  const { runBenches } = createRequire(import.meta.url)(resolve(BENCH, 'node/index.js')) as typeof import('../bench/index')
  await runBenches(`${BENCH}/site`, wanted, `${BENCH}/client.log`)
}

const tasks: Record<string, (args: string[]) => Promise<void>> = {
  start,
  content: () => buildContent(),
  build: buildSite,
  async test(args) {
    forgetPlaying()
    runTool('typescript/bin/tsc', '--noEmit')
    runTool('@biomejs/biome/bin/biome', 'ci', '--error-on-warnings', '.')
    await buildSite()
    process.env.BUILT_CLIENT = BUILT_CLIENT
    runTool('vitest/vitest.mjs', 'run', ...args)
  },
  bench,
}

/** The stack helps with our own mistakes, but not with a taken port, a damaged file of players or a full disk. */
function explained(error: unknown): unknown {
  const { message, cause, code = '', syscall } = error as NodeJS.ErrnoException
  if (code === 'EACCES' && syscall === 'listen') {
    return `${message}\nWindows may have reserved this port: \`netsh int ipv4 show excludedportrange tcp\` lists such ports.`
  }
  return error instanceof Advice || cause || /^E[A-Z]+$/.test(code) ? message : error
}

export async function run(name: string, args: string[]): Promise<void> {
  // Windows' `set WISPWOLD_GUEST=human && npm start` leaves a blank behind the value.
  for (const [variable, value = ''] of Object.entries(process.env)) if (value.endsWith(' ')) process.env[variable] = value.trimEnd()
  try {
    await tasks[name](args)
  } catch (error) {
    console.error(explained(error))
    process.exit(1)
  }
}
