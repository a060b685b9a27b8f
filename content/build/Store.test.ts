/*
 * Tests the store that builds bundles, with real files in a temporary folder. `build` plays a
 * whole build: it opens a new store, makes the outdated units, closes with the names of all units,
 * and reads the bundles back through their indexes. The builds share one folder, also across
 * tests, so each starts from what the last one left there. The tests damage or delete parts of it
 * between builds and compare what was made and what is found.
 */
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, truncateSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it } from 'vitest'
import type { BundleIndex } from '#platform/engine/assets/format'
import type { Made, Unit } from './kinds'
import { Store } from './Store'

const folder = mkdtempSync(join(tmpdir(), 'store-'))
const out = join(folder, 'bundles')
// The retries help on Windows, where a file that is still held open for a moment cannot be
// removed.
afterAll(() => rmSync(folder, { recursive: true, maxRetries: 5 }))

const unit = (name: string, bundle: string, inputs: unknown, assets: Made['assets']): Unit => ({
  name,
  bundle,
  inputs,
  make: () => ({ assets }),
})
const text = (name: string, bundle: string, words: string) => unit(name, bundle, words, [{ path: name, kind: 'text', bytes: words }])
/**
 * One repeated byte is enough to recognise a picture later: 20,000 bytes of 3 read back as "20000
 * of 3".
 */
const picture = (name: string, bundle: string, size: number, fill = 1) =>
  unit(name, bundle, [size, fill], [{ path: name, kind: 'image', bytes: new Uint8Array(size).fill(fill) }])

/** Names of the units that were made, and what stands in each bundle: texts, or the bytes of a picture as "size of fill". */
async function build(
  units: Unit[],
  { tools = 'a', quick = false } = {},
): Promise<{ made: string[]; found: Record<string, string[]>; files: Record<string, number> }> {
  const store = new Store(out, join(folder, 'cache'), quick)
  await store.open()
  const made: string[] = []
  for (const job of store.outdated(units, tools)) {
    await store.make(job)
    made.push(job.unit.name)
  }
  // Gets the names of all units, not just of those made now, because a unit that is not named
  // counts as gone.
  await store.close(units.map(({ name }) => name))
  const found: Record<string, string[]> = {}
  const files: Record<string, number> = {}
  for (const bundle of Object.keys(JSON.parse(readFileSync(join(out, 'bundles.json'), 'utf8')))) {
    const { assets, packs = [] }: BundleIndex = JSON.parse(readFileSync(join(out, bundle, 'index.json'), 'utf8'))
    const contents = new Map<string, Buffer>()
    for (const [pack, members] of packs) {
      let rest = readFileSync(join(out, bundle, pack))
      // A pack is its members' bytes one after another, in the order of the index: sizes of 100
      // and 200 are bytes 0 to 99 and 100 to 299. Nothing may be left over at the end.
      for (const [file, size] of members) {
        contents.set(file, rest.subarray(0, size))
        rest = rest.subarray(size)
      }
      expect(rest).toHaveLength(0)
    }
    const describe = (bytes: Buffer) => `${bytes.length} of ${bytes[0]}`
    // An asset is looked for in three places: its text in the index itself, its bytes in a pack,
    // or a file of its own.
    found[bundle] = assets.map(([, , file, extra]) => String(extra?.text ?? describe(contents.get(file) ?? readFileSync(join(out, bundle, file)))))
    // One less, for `index.json`, so this counts packs and single files.
    files[bundle] = readdirSync(join(out, bundle)).length - 1
  }
  return { made, found, files }
}

it('refuses a function as an input, because no change of what it makes would be noticed', async () => {
  await expect(build([unit('film', 'town', { frames: [() => '灯'] }, [])])).rejects.toThrow('function')
})

it('builds what is new, changed or missing, and removes files that no unit makes any more', async () => {
  const [lamp, key, map] = [text('lamp', 'town', '灯'), text('key', 'town', '钥'), text('map', 'lake', '图')]
  expect(await build([lamp, key, map])).toMatchObject({ made: ['lamp', 'key', 'map'], found: { town: ['灯', '钥'], lake: ['图'] } })
  expect((await build([lamp, key, map])).made).toEqual([])

  const newKey = text('key', 'town', '匙')
  expect(await build([lamp, newKey, map])).toMatchObject({ made: ['key'], found: { town: ['灯', '匙'] } })
  // Leaving out the one unit of "lake" must remove the whole bundle, its folder included.
  expect((await build([lamp, newKey])).found).toEqual({ town: ['灯', '匙'] })
  expect(existsSync(join(out, 'lake'))).toBe(false)
  expect((await build([lamp, newKey], { tools: 'b' })).made, 'with other tools').toEqual(['lamp', 'key'])
})

it('packs small pictures together but not large ones, and restores missing bundles from the cache', async () => {
  const small = Array.from({ length: 24 }, (_, i) => picture(`p${i}`, 'town', 20_000, i))
  const large = picture('large', 'town', 300_000, 99)
  // The 24 small pictures, 480,000 bytes together, take two files and the large one a third. One
  // small picture beside the large one makes two.
  const [all, two] = [{ town: 3 }, { town: 2 }]
  const first = await build([...small, large])
  expect([first.files, first.found.town]).toEqual([all, [...small.map((_, i) => `20000 of ${i}`), '300000 of 99']])

  // The cache is still whole, so the bundle comes back without any unit being made.
  rmSync(join(out, 'town'), { recursive: true, maxRetries: 5 })
  expect(await build([...small, large])).toEqual({ ...first, made: [] })
  const changed = await build([picture('p0', 'town', 100, 7), ...small.slice(1, 5)])
  expect([changed.made, changed.files, changed.found.town[0]]).toEqual([['p0'], { town: 1 }, '100 of 7'])
  // Now the cached bytes go while the list of units stays, so a build must not rely on that list
  // alone.
  rmSync(join(folder, 'cache', 'files'), { recursive: true, maxRetries: 5 })
  expect(await build([...small, large])).toMatchObject({ files: all, found: first.found })
  expect((await build([small[0], large])).files).toEqual(two)
})

it('makes quickly encoded pictures again for the site, and then keeps those', async () => {
  const units = [text('lamp', 'town', '灯'), picture('p', 'town', 100)]
  await build(units, { tools: 'c', quick: true })
  const made = []
  // The first quick build finds its own results. The next, for the site, makes the picture again
  // but not the text, and a later quick build is content with the better picture.
  for (const quick of [true, false, false, true]) made.push((await build(units, { tools: 'c', quick })).made)
  expect(made).toEqual([[], ['p'], [], []])
})

it('mends what a build that was stopped has left half written', async () => {
  // The sizes bring about both cases: a large picture with a file of its own and two small ones in
  // a pack.
  const units = [picture('large', 'town', 300_000, 5), picture('p', 'town', 100, 6), picture('q', 'town', 100, 7)]
  const whole = await build(units)
  const cutOff = (where: string) => {
    for (const file of readdirSync(where)) if (!file.endsWith('.json')) truncateSync(join(where, file), 50)
  }
  cutOff(join(out, 'town'))
  // With just the bundles damaged, the cache is enough and nothing is made.
  expect(await build(units)).toEqual({ ...whole, made: [] })
  cutOff(join(folder, 'cache', 'files'))
  cutOff(join(out, 'town'))
  // With both copies cut, the units must be made again, so `made` has to equal that of the first
  // build too.
  expect(await build(units)).toEqual(whole)
  truncateSync(join(folder, 'cache', 'units.json'), 50)
  expect(await build(units)).toEqual(whole)
})

it('refuses two assets of one path', async () => {
  const lamp = { path: 'a', kind: 'text' as const, bytes: '灯' }
  await expect(build([unit('lamp', 'town', 2, [lamp, lamp])])).rejects.toThrow('two text assets "a"')
})
