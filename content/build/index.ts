/** Builds everything in this folder into asset bundles, and only what has changed. */
import { readdirSync, readFileSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { join } from 'node:path'
import { performance } from 'node:perf_hooks'
import { setCacheFolder } from './cutFonts'
import { hash } from './hash'
import type { ContentKind, Unit } from './kinds'
import { stopThreads } from './raster'
import { Store } from './Store'

interface Options {
  /** Folder of the bundles. */
  out: string
  /** Folder for files that make the next build faster. It isn't part of the site. */
  cache: string
  log(line: string): void
}

const kinds = import.meta.glob<{ default: ContentKind }>('../*/content.ts', { eager: true })
const TOOLS = 'content/build'
const REPORT_INTERVAL_MS = 2000

/** If a build tool or a package has changed, everything is built again. */
function toolsKey(): string {
  const sources = readdirSync(TOOLS).filter((file) => !file.endsWith('.test.ts'))
  return hash([...sources, ...Object.keys(kinds), '../../package-lock.json'].map((file) => readFileSync(join(TOOLS, file), 'utf8')).join(''))
}

export async function buildContent({ out, cache, log }: Options): Promise<{ made: string[]; bundles: number }> {
  const start = performance.now()
  const store = new Store(out, cache)
  await store.open()
  setCacheFolder(cache)
  const tools = toolsKey()
  const made: string[] = []
  const order: string[] = []
  let shown = 0

  const run = async (units: Unit[]) => {
    order.push(...units.map(({ name }) => name))
    // Drawing and packing run on threads of their own: a few units at a time keep them busy.
    const waiting = store.outdated(units, tools)
    const total = waiting.reduce((sum, { size }) => sum + size, 0)
    let finished = 0
    let reportAt = performance.now() + REPORT_INTERVAL_MS
    const worker = async () => {
      for (let job = waiting.shift(); job; job = waiting.shift()) {
        await store.make(job)
        made.push(job.unit.name)
        finished += job.size
        const percent = Math.floor((100 * finished) / total)
        if (performance.now() < reportAt || percent === shown) continue
        reportAt = performance.now() + REPORT_INTERVAL_MS
        shown = percent
        log(`content: ${percent} %`)
      }
    }
    await Promise.all(Array.from({ length: 2 + availableParallelism() }, worker))
  }

  const found = Object.values(kinds).map((module) => module.default)
  await run((await Promise.all(found.map((kind) => kind.units?.() ?? []))).flat())
  await run((await Promise.all(found.map((kind) => kind.lateUnits?.((bundles) => store.words(bundles)) ?? []))).flat())

  await stopThreads()
  const bundles = await store.close(order)
  const seconds = ((performance.now() - start) / 1000).toFixed(1)
  log(made.length > 0 ? `content: ${made.length} of ${order.length} parts built anew, ${bundles} bundles, ${seconds} s` : `content: up to date, ${seconds} s`)
  return { made, bundles }
}
