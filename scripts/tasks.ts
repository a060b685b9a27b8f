/** What `npm start`, `npm test` and their like do. */
import { spawnSync } from 'node:child_process'
import { watch } from 'node:fs'
import { build, createServer, runnerImport } from 'vite'

const BUNDLES = '.build/public/bundles'
const CACHE = '.build/cache'

type BuildContent = typeof import('#content/build/index')

/** Loaded anew each time, so that a running server sees changed packages. */
async function buildContent(): Promise<void> {
  const { module } = await runnerImport<BuildContent>('./content/build/index.ts', { configFile: false, logLevel: 'error' })
  await module.buildContent({ out: BUNDLES, cache: CACHE, log: (line) => console.log(line) })
}

function command(name: string, ...args: string[]): void {
  const { status } = spawnSync('npx', ['--no-install', name, ...args], { stdio: 'inherit' })
  if (status !== 0) process.exit(status ?? 1)
}

async function start(): Promise<void> {
  await buildContent()
  const server = await createServer()
  await server.listen()
  console.log(`\n  Wispwold is open at ${server.resolvedUrls?.local[0]}\n  Every UI package, page by page: ${server.resolvedUrls?.local[0]}ui/\n`)

  let timer: NodeJS.Timeout | undefined
  watch('content', { recursive: true }, () => {
    clearTimeout(timer)
    timer = setTimeout(async () => {
      try {
        await buildContent()
        server.ws.send({ type: 'full-reload' })
      } catch (error) {
        console.error(error instanceof Error ? error.message : error)
      }
    }, 100)
  })
}

async function buildSite(): Promise<void> {
  await buildContent()
  await build({ logLevel: 'warn' })
}

const tasks: Record<string, (args: string[]) => Promise<void>> = {
  start,
  content: buildContent,
  build: buildSite,
  async test(args) {
    command('tsc', '--noEmit')
    command('biome', 'ci', '--error-on-warnings', '.')
    await buildSite()
    command('vitest', 'run', ...args)
  },
  async bench() {
    await buildContent()
    const { module } = await runnerImport<{ runBenches(): Promise<void> }>('./bench/index.ts', { configFile: false, logLevel: 'error' })
    await module.runBenches()
  },
}

export async function run(name: string, args: string[]): Promise<void> {
  try {
    await tasks[name](args)
  } catch (error) {
    // Errors of the content build name file and item; a stack adds nothing to them.
    console.error(error instanceof Error && error.name === 'ContentError' ? error.message : error)
    process.exit(1)
  }
}
