/** Builds everything in this folder into asset bundles, and only what has changed. */
import { readdirSync, readFileSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { join } from 'node:path'
import { performance } from 'node:perf_hooks'
import { setCacheFolder } from './cutFonts'
import { hash } from './hash'
import { encodeQuickly } from './image'
import type { ContentKind, Unit } from './kinds'
import { Store } from './Store'
import { wordsIn } from './words'

interface Options {
  /** Folder of the bundles. */
  out: string
  /** Folder for files that make the next build faster. It isn't part of the site. */
  cache: string
  /** For work on the game: pictures look the same, but their files are larger. */
  quick: boolean
}

const kinds = import.meta.glob<{ default: ContentKind }>('../*/content.ts', { eager: true })
const TOOLS = 'content/build'
const REPORT_INTERVAL_MS = 4000

/** If a build tool or a package has changed, everything is built again. */
function toolsKey(): string {
  const sources = readdirSync(TOOLS).filter((file) => /(?<!\.test)\.(?:ts|mjs)$/.test(file))
  return hash([...sources, ...Object.keys(kinds), '../../package-lock.json'].map((file) => readFileSync(join(TOOLS, file), 'utf8')).join(''))
}

async function allUnits(): Promise<Unit[]> {
  const found = Object.values(kinds).map((module) => module.default)
  const units = (await Promise.all(found.map((kind) => kind.units?.() ?? []))).flat()
  const others = await Promise.all(found.map((kind) => kind.unitsFromWords?.((bundles) => wordsIn(units, bundles)) ?? []))
  return [...units, ...others.flat()]
}

export async function buildContent({ out, cache, quick }: Options): Promise<void> {
  const store = new Store(out, cache, quick)
  await store.open()
  setCacheFolder(cache)
  encodeQuickly(quick)
  const units = await allUnits()
  const waiting = store.outdated(units, toolsKey())
  const [count, total] = [waiting.length, waiting.reduce((sum, { work }) => sum + work, 0)]
  let finished = 0
  const report = setInterval(() => console.log(`content: ${Math.floor((100 * finished) / total)} %`), REPORT_INTERVAL_MS)
  const worker = async () => {
    for (let job = waiting.shift(); job; job = waiting.shift()) {
      await store.make(job)
      finished += job.work
    }
  }
  // Drawing and encoding run on threads of their own: some units at a time keep them busy.
  await Promise.all(Array.from({ length: 2 * availableParallelism() }, worker))
  clearInterval(report)

  const bundles = await store.close(units.map(({ name }) => name))
  const seconds = (performance.now() / 1000).toFixed(1)
  console.log(count > 0 ? `content: ${count} of ${units.length} parts built anew, ${bundles} bundles, ${seconds} s` : `content: up to date, ${seconds} s`)
}
