/**
 * A test that starts the whole client spends most of its time on importing thousands of files one by one.
 * A full run builds them once, for Node, and those tests import the result.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import type { Plugin } from 'vite'
import { build } from 'vite'
import { boundNames } from './boundNames.ts'

/** Its folder. Test runs that go on at the same time need one each. */
export const BUILT_CLIENT = process.env.BUILT_CLIENT || '.build/test'

function filesUnder(folder: string): string[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' }).flatMap((file) => (file.endsWith('.ts') ? `${folder}/${file.replaceAll('\\', '/')}` : []))
}

const isTest = (file: string) => file.endsWith('.test.ts')

/** Whether this test loads the client anew for each case, which takes minutes. */
export const loadsClientAnew = (source: string) => /vi\.resetModules|#app\/session\/testing/.test(source)

/**
 * Leaves out tests that load the client anew for each case or that replace a file's exports, because Node allows neither for modules that it has
 * imported itself.
 */
export function wholeClientTests(): string[] {
  return filesUnder('src').filter((file) => {
    const source = isTest(file) ? readFileSync(file, 'utf8') : ''
    const startsClient = /'#(?:app|battle|modules|widgets)\/(?:\w+\/)*(?:testing|tourOf)'/.test(source)
    return startsClient && !loadsClientAnew(source) && !/doMock|import \* as/.test(source)
  })
}

/** Resolves `#floor/file` to the built file. */
export function importBuiltClient(): Plugin {
  return {
    name: 'import-built-client',
    enforce: 'pre',
    resolveId(source) {
      if (!source.startsWith('#')) return null
      const file = resolve(BUILT_CLIENT, `${source.startsWith('#server/') ? '' : 'src/'}${source.slice(1)}.js`)
      return existsSync(file) ? file : null
    },
  }
}

/** Every file is an entry, since a test may import any; each floor's code lands in one chunk. */
export default async function buildClient(): Promise<void> {
  const sources = [...filesUnder('src'), ...filesUnder('server')].filter((file) => !isTest(file) && !/platform\/browser\/|app\/page\.ts/.test(file))
  const floorOf = (id: string) => /\/(?:src\/(\w+)|(server|content))\//.exec(id.slice(process.cwd().length))?.slice(1).join('')
  await build({
    configFile: false,
    logLevel: 'error',
    mode: 'test',
    publicDir: false,
    plugins: [boundNames()],
    build: {
      ssr: true,
      outDir: BUILT_CLIENT,
      sourcemap: true,
      rolldownOptions: {
        input: Object.fromEntries(sources.map((file) => [file.slice(0, -'.ts'.length), file])),
        preserveEntrySignatures: 'allow-extension',
        output: { strictExecutionOrder: true, keepNames: true, codeSplitting: { includeDependenciesRecursively: false, groups: [{ name: floorOf }] } },
      },
    },
  })
}
