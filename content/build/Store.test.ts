import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it } from 'vitest'
import type { Unit } from './kinds'
import { Store } from './Store'

const folder = mkdtempSync(join(tmpdir(), 'store-'))
const out = join(folder, 'bundles')
afterAll(() => rmSync(folder, { recursive: true }))

const unit = (name: string, bundle: string, text: string): Unit => ({
  name,
  bundle,
  inputs: text,
  make: () => ({ assets: [{ path: name, kind: 'text', bytes: text }], words: { body: text } }),
})

/** Names of the units that were made, and the index of each bundle. */
async function build(units: Unit[], tools = 'a'): Promise<{ made: string[]; texts: Record<string, string[]>; words: string }> {
  const store = new Store(out, join(folder, 'cache'))
  await store.open()
  const made: string[] = []
  for (const one of units) if (await store.take(one, tools)) made.push(one.name)
  const words = store.words().body
  await store.close(units.map(({ name }) => name))
  const texts: Record<string, string[]> = {}
  for (const bundle of Object.keys(JSON.parse(readFileSync(join(out, 'bundles.json'), 'utf8')))) {
    const { assets } = JSON.parse(readFileSync(join(out, bundle, 'index.json'), 'utf8'))
    texts[bundle] = assets.map(([, , file]: string[]) => readFileSync(join(out, bundle, file), 'utf8'))
    expect(readdirSync(join(out, bundle))).toHaveLength(assets.length + 1)
  }
  return { made, texts, words }
}

it('makes what is new, changed or lost, and drops what nobody makes any more', async () => {
  const [lamp, key, map] = [unit('lamp', 'town', '灯'), unit('key', 'town', '钥'), unit('map', 'lake', '图')]
  expect(await build([lamp, key, map])).toEqual({ made: ['lamp', 'key', 'map'], texts: { town: ['灯', '钥'], lake: ['图'] }, words: '图灯钥' })
  expect((await build([lamp, key, map])).made).toEqual([])

  const newKey = unit('key', 'town', '匙')
  expect(await build([lamp, newKey, map])).toMatchObject({ made: ['key'], texts: { town: ['灯', '匙'] }, words: '匙图灯' })

  rmSync(join(out, 'lake'), { recursive: true })
  expect((await build([lamp, newKey, map])).made).toEqual(['map'])
  expect((await build([lamp, newKey])).texts).toEqual({ town: ['灯', '匙'] })
  expect(existsSync(join(out, 'lake'))).toBe(false)
  expect((await build([lamp, newKey], 'b')).made, 'with other tools').toEqual(['lamp', 'key'])
})

it('refuses two assets of one path', async () => {
  const twice = { ...unit('lamp', 'town', '灯'), make: () => ({ assets: [0, 1].map(() => ({ path: 'a', kind: 'text' as const, bytes: '灯' })) }), inputs: 2 }
  await expect(build([twice])).rejects.toThrow('two text assets "a"')
})
