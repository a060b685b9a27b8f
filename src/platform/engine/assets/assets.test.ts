/*
 * Loads real files from a temporary folder through the headless ports and checks what bundles,
 * batches and assets answer. The bundles are written while the module is evaluated, before the app
 * boots and the first test runs. The tests share that one app and the bundles it holds, so their
 * order matters: a test finds `lake` or `town` as an earlier one left it, and some release or
 * remove them first. Answers come by callback while the clock of the ports runs; `answerOf` drives
 * that clock and turns the callback into a promise.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path/posix'
import { afterAll, expect, test, vi } from 'vitest'
import { app } from '#platform/engine/App'
import type { Asset, AssetType } from '#platform/engine/assets/Asset'
import { AudioClip } from '#platform/engine/assets/AudioClip'
import { assets } from '#platform/engine/assets/assets'
import { BitmapFont, LabelAtlas } from '#platform/engine/assets/BitmapFont'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
import type { Bundle } from '#platform/engine/assets/Bundle'
import type { AssetRow, PackRow } from '#platform/engine/assets/format'
import { JsonAsset } from '#platform/engine/assets/JsonAsset'
import { Prefab, registerPrefab } from '#platform/engine/assets/Prefab'
import { TextAsset } from '#platform/engine/assets/TextAsset'
import { TextFont } from '#platform/engine/assets/TextFont'
import { Material } from '#platform/engine/render/Material'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { countTextures, Texture } from '#platform/engine/render/Texture'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { finishRealWork } from '#platform/headless/activity'
import { headlessPorts } from '#platform/headless/index'

const folder = mkdtempSync(join(tmpdir(), 'bundles-'))
afterAll(() => rmSync(folder, { recursive: true, maxRetries: 5 }))

/** The head of a PNG file is all that is read of it here. */
function png(width: number, height: number): Buffer {
  // In a PNG, 8 bytes of signature and 8 for the first chunk's length and type come before the
  // width at byte 16 and the height at byte 20, both big-endian. The bytes not written here stay
  // 0.
  const head = Buffer.alloc(24)
  head.writeUInt32BE(0x89504e47)
  head.writeUInt32BE(width, 16)
  head.writeUInt32BE(height, 20)
  return head
}

/**
 * Grows with each `writeBundle` and goes into `bundles.json` as a whole, so a bundle stays listed
 * there even when its folder is deleted.
 */
const versions: Record<string, string> = {}

function writeBundle(name: string, rows: AssetRow[], files: Record<string, string | Buffer | object> = {}, packs?: PackRow[]): void {
  versions[name] = '1'
  mkdirSync(join(folder, name), { recursive: true })
  // `files` is spread last, so a test bundle can replace the regular `index.json` with one of its
  // own.
  const all = { 'index.json': { name, version: '1', assets: rows, packs }, ...files }
  for (const [file, content] of Object.entries(all)) {
    // Strings and buffers are written as they are, which allows broken JSON; other objects are
    // turned into JSON, where `packs` vanishes if it is undefined.
    writeFileSync(join(folder, name, file), typeof content === 'string' || Buffer.isBuffer(content) ? content : JSON.stringify(content))
  }
  writeFileSync(join(folder, 'bundles.json'), JSON.stringify(versions))
}

// `broken` has a file that is no complete JSON, while `missing` and the film are listed without
// any file being written. The two rows named `Fog` share a path and are told apart by type alone.
writeBundle(
  'town',
  [
    ['fui/town', 'buffer', 'a.bin'],
    ['fui/town_atlas0', 'image', 'b.png', { size: [200, 100], scale: 2 }],
    ['fui/coin', 'frame', '', { page: 'fui/town_atlas0', rect: [10, 0, 32, 40], size: [40, 40], offset: [0, 0] }],
    ['config/rules', 'json', 'c.json'],
    ['config/note', 'text', 'd.txt'],
    ['click', 'audio', 'e.wav', { duration: 0.12 }],
    ['1001', 'buffer', 'film.mp4', { stream: true }],
    ['digits', 'font', 'f.json'],
    ['statusLabelAtlas', 'font', 'g.json'],
    ['simhei', 'font', '', { family: 'Noto Sans SC' }],
    ['Fog', 'material', 'h.json'],
    ['Fog', 'shader', 'h.txt'],
    ['broken', 'json', 'i.json'],
    ['missing', 'text', 'nowhere.txt'],
  ],
  {
    'a.bin': Buffer.from([1, 2, 3]),
    'b.png': png(200, 100),
    'c.json': { rounds: [1, 2] },
    'd.txt': '灯',
    'e.wav': 'RIFF',
    'f.json': { size: 32, lineHeight: 36, page: 'b.png', chars: { '7': [0, 0, 16, 30, 0, 2, 18], 个: [16, 0, 30, 30, 1, 2, 32] } },
    'g.json': { page: 'b.png', cell: [10, 25], first: '0' },
    'h.json': { vertex: 'sprite', fragment: 'Fog' },
    'h.txt': 'vec4 shade()',
    'i.json': '{ "a": ',
  },
)
writeBundle('lake', [['map', 'json', 'map.json']], { 'map.json': {} })
// The pack holds its files without gaps and in the listed order: `c.bin` is bytes 0 to 4, the word
// "click", and `b.png` the 24 bytes from 5 on. Rows with an empty file name carry their content in
// the index.
writeBundle(
  'packed',
  [
    ['badge', 'image', 'b.png'],
    ['note', 'text', '', { text: '灯' }],
    ['rules', 'buffer', '', { text: '灯' }],
    ['click', 'buffer', 'c.bin'],
    ['digits', 'font', '', { text: JSON.stringify({ page: 'b.png', cell: [10, 25], first: '0' }) }],
  ],
  { 'all.pack': Buffer.concat([Buffer.from('click'), png(200, 100)]) },
  [
    [
      'all.pack',
      [
        ['c.bin', 5],
        ['b.png', 24],
      ],
    ],
  ],
)
writeBundle('garbled', [], { 'index.json': '<!doctype html>' })
writeBundle('listless', [], { 'index.json': { name: 'listless' } })
// The file exists, but its name has a slash and begins with a dot, so the constructor of `Bundle`
// throws and the whole bundle fails.
writeBundle('outside', [['secret', 'text', '../town/d.txt']])
const renewed = { name: 'renewed', version: '1', assets: [['new', 'text', '', { text: '' }]] }
// `bundles.json` says version 1 while the index in the folder says "old" and lists nothing.
writeBundle('renewed', [], { 'index.json': { ...renewed, version: 'old', assets: [] } })
writeBundle('gone', [])
// Leaves `gone` listed in `bundles.json` without a folder, until a test writes it again.
rmSync(join(folder, 'gone'), { recursive: true, maxRetries: 5 })

/**
 * Gathers script errors over all tests; the last test expects that there were none.
 */
const errors: unknown[] = []
registerScene('empty', () => {})
const ports = headlessPorts({ bundles: folder })
app.onScriptError = (_file, _line, _message, error) => errors.push(error)
app.boot(ports, 'empty')

type Answer<T> = { error: Error | null; result: T | null }

/**
 * Also checks the contract of every callback it is used for: no answer before the asking call has
 * returned, and no second one within a further 100 on the clock.
 */
async function answerOf<T>(ask: (done: (error: Error | null, result: T | null) => void) => void): Promise<Answer<T>> {
  const answers: Answer<T>[] = []
  ask((error, result) => answers.push({ error, result }))
  expect(answers, 'never inside the call').toEqual([])
  await ports.clock.until(() => answers.length > 0)
  ports.clock.advance(100)
  expect(answers.length, 'once').toBe(1)
  return answers[0]
}

/**
 * The cast hides a failed load, which gives null here; use it for bundles that are expected to
 * load.
 */
async function bundle(name: string): Promise<Bundle> {
  const { result } = await answerOf<Bundle>((done) => assets.loadBundle(name, null, done))
  return result as Bundle
}

/**
 * Rejects with the error that was answered, so a test that expects failure has to use `answerOf`
 * instead.
 */
async function load<A extends Asset>(from: Bundle, path: string, type: AssetType<A>): Promise<A> {
  const { error, result } = await answerOf<A>((done) => from.load(path, type, done))
  if (!result) throw error
  return result
}

test('a bundle is read once for all who ask, and they are answered in order', async () => {
  const read = vi.spyOn(ports.assets, 'readText')
  const log: string[] = []
  assets.loadBundle('lake', null, (_, lake) => log.push(`first ${lake?.name}`))
  // The address ends in the same name and so means the same bundle as the plain `lake` asked for
  // just before, whose reading is still under way.
  assets.loadBundle('https://cdn.example/copies/lake/', (_, lake) => log.push(`second ${lake?.name}`))
  const unknown = await answerOf((done) => assets.loadBundle('nowhere', null, done))
  await ports.clock.until(() => log.length === 2)
  expect(log).toEqual(['first lake', 'second lake'])
  expect(unknown.error?.message).toContain('nowhere')
  // Counts just the addresses with `lake` in them, since the other request may read files too.
  expect(read.mock.calls.filter(([url]) => url.includes('lake')).length).toBe(1)
  read.mockRestore()
})

test('a bundle that cannot be read is an error, and may be tried again', async () => {
  // Every plain object inherits a member called `constructor`, so a careless lookup among the
  // versions would take it for a listed bundle. After each failure `getBundle` must still give
  // null.
  for (const name of ['garbled', 'listless', 'outside', 'gone', 'constructor', '..', '']) {
    const { error, result } = await answerOf<Bundle>((done) => assets.loadBundle(name, null, done))
    expect([name, error instanceof Error, result, assets.getBundle(name)]).toEqual([name, true, null, null])
  }
  // With the folder back, the same name loads, which shows that the earlier failure isn't
  // remembered.
  writeBundle('gone', [])
  expect((await bundle('gone')).name).toBe('gone')
})

test('an index of another version, kept by the browser while a release was uploaded, is asked for anew', async () => {
  // Stands in for a fresh download: when the engine distrusts the index, the file is overwritten
  // with one whose version matches. Only that one lists `new`, so finding it proves a second
  // reading.
  ports.assets.distrust = (url) => writeFileSync(url, JSON.stringify(renewed))
  expect((await bundle('renewed')).has('new', TextAsset)).toBe(true)
  ports.assets.distrust = undefined
})

test('the code of a bundle registers before each of its loads is answered', async () => {
  const log: string[] = []
  assets.registerCode('lake', async () => ({ register: () => log.push('lake') }))
  // No folder was written for `codeOnly`; having registered code is enough for it to load as a
  // bundle.
  assets.registerCode('codeOnly', async () => ({ register: () => log.push('codeOnly') }))
  assets.registerCode('brokenCode', () => Promise.reject(new Error('chunk is gone')))
  for (const name of ['lake', 'lake', 'codeOnly']) {
    const old = assets.getBundle(name)
    // A bundle that is still there has to go first, so that `lake` is loaded anew in each round
    // and its code registers twice.
    if (old) assets.removeBundle(old)
    log.push(`${(await bundle(name)).name} is there`)
  }
  expect(log).toEqual(['lake', 'lake is there', 'lake', 'lake is there', 'codeOnly', 'codeOnly is there'])
  expect((await answerOf((done) => assets.loadBundle('brokenCode', null, done))).error?.message).toBe('chunk is gone')
  expect(assets.getBundle('brokenCode')).toBeNull()
})

test('every kind of file becomes its asset', async () => {
  const town = await bundle('town')
  expect(town.get('config/rules', JsonAsset)).toBeNull()
  const rules = await load(town, 'config/rules', JsonAsset)
  expect([rules.name, rules.json]).toEqual(['rules', { rounds: [1, 2] }])
  // The loader freezes records deeply during development, so even the nested array refuses the
  // push.
  expect(() => (rules.json as { rounds: number[] }).rounds.push(3)).toThrow()
  expect(town.get('config/rules', JsonAsset)).toBe(rules)
  expect((await load(town, 'config/note', TextAsset)).text).toBe('灯')
  expect([...(await load(town, 'fui/town', BufferAsset)).bytes]).toEqual([1, 2, 3])
  expect((await load(town, 'click', AudioClip)).duration).toBe(0.12)
  expect((await load(town, 'simhei', TextFont)).family).toBe('Noto Sans SC')
  expect(await load(town, 'Fog', Material)).toMatchObject({ name: 'Fog', shader: { source: 'vec4 shade()' } })
  const film = await load(town, '1001', BufferAsset)
  // The row is marked as a stream: its address is known, but nothing is read, which is why the
  // load succeeds without a file on disk.
  expect([film.nativeUrl, film.bytes.length]).toEqual([join(folder, 'town', 'film.mp4'), 0])

  const page = await load(town, 'fui/town_atlas0', Texture)
  // The picture has 200 by 100 pixels, and its row gives a scale of 2, so the texture measures 100
  // by 50.
  expect([page.width, page.height]).toEqual([100, 50])
  expect((await load(town, 'fui/town_atlas0', SpriteFrame)).texture).toBe(page)
  expect((await load(town, 'fui/coin', SpriteFrame)).texture).toBe(page)

  const digits = await load(town, 'digits', BitmapFont)
  // 18 for the first glyph, nothing for the question mark, which has none, and 32 for the last
  // make 50. The font size of 16 has no effect yet.
  expect([digits.texture === page, digits.measure('7?个', 16)]).toEqual([true, 50])
  digits.scaleWithSize = true
  // The glyphs were drawn at size 32, so size 16 halves everything: 50 becomes 25, and the line
  // height 36 becomes 18.
  expect([digits.measure('7个', 16), digits.metrics(16).lineHeight]).toEqual([25, 18])
  const grid = await load(town, 'statusLabelAtlas', LabelAtlas)
  // Cells of 10 by 25 cut the 100 by 50 texture into two rows of ten. The colon comes ten codes
  // after "0", so it is the first cell of the second row.
  expect(grid.glyphs.get(':')).toMatchObject({ x: 0, y: 25, width: 10, height: 25 })
  expect(town.get('statusLabelAtlas', BitmapFont)).toBe(grid)
})

test('files of packs and texts in the index are found under their paths', async () => {
  const packed = await bundle('packed')
  const [note, rules, click] = [await load(packed, 'note', TextAsset), await load(packed, 'rules', BufferAsset), await load(packed, 'click', BufferAsset)]
  expect([note.text, new TextDecoder().decode(rules.bytes), new TextDecoder().decode(click.bytes)]).toEqual(['灯', '灯', 'click'])
  const badge = await load(packed, 'badge', Texture)
  // This row gives no scale, so the size is that of the file. The font names its page by file,
  // `b.png`, and gets the picture that is listed as `badge`.
  expect([badge.width, badge.height, (await load(packed, 'digits', BitmapFont)).texture]).toEqual([200, 100, badge])
})

test('what is prepared is read once, and its failure is told to the next who asks', async () => {
  const town = await bundle('town')
  // Earlier tests have loaded the note; without this it would not be read again and the counts
  // below would be too low.
  town.releaseAll()
  const read = vi.spyOn(ports.assets, 'readText')
  const paths = ['config/note', 'missing']
  // The bundle `elsewhere` isn't loaded; preparing something from it must do no harm.
  assets.prepare([...paths.map((path) => ({ bundle: 'town', path })), { bundle: 'elsewhere', path: 'x' }])
  const ask = async () =>
    (
      await answerOf<(Asset | null)[]>((done) =>
        assets.loadMany(
          paths.map((path) => ({ bundle: 'town', path })),
          null,
          done,
        ),
      )
    ).result
  expect(await ask()).toEqual([town.get('config/note', TextAsset), null])
  // One reading for each of the two paths: the batch took over what was prepared, the failure
  // included.
  expect(read).toHaveBeenCalledTimes(2)
  await ask()
  // The note is loaded by now, but the failure was handed out once and is forgotten, so `missing`
  // is read a third time.
  expect(read).toHaveBeenCalledTimes(3)
  // Much later the host may have it.
  assets.prepare([{ bundle: 'town', path: 'missing' }])
  await finishRealWork()
  ports.clock.advance(5000)
  await ask()
  // Preparing `missing` was the fourth reading. By the time of the asking that failure is too old
  // to be handed out, which makes a fifth.
  expect(read).toHaveBeenCalledTimes(5)
  read.mockRestore()

  // Given back before anybody asked: what still arrives is given back as well.
  town.releaseAll()
  assets.prepare([{ bundle: 'town', path: 'fui/town_atlas0', type: Texture }])
  town.releaseAll()
  const textures = countTextures()
  // Serves to let time pass, in which the picture given back above can arrive. It must neither
  // raise the count of textures nor show up in the bundle.
  await load(town, 'config/rules', JsonAsset)
  expect([countTextures(), town.get('fui/town_atlas0', Texture)]).toEqual([textures, null])
})

test('what cannot be loaded is an error to the one who asked', async () => {
  const town = await bundle('town')
  for (const [path, type] of [
    ['broken', JsonAsset],
    ['missing', TextAsset],
    ['nothing', TextAsset],
    ['../lake/map', JsonAsset],
    ['click', JsonAsset],
    ['digits', LabelAtlas],
  ] as const) {
    // The cases fail at different stages: `broken` while parsing, `missing` while reading, the
    // next three because no entry of a fitting type has that path. `digits` is found and loaded,
    // since the types are related, but turns out to be no `LabelAtlas`.
    const { error, result } = await answerOf<Asset>((done) => town.load(path, type as AssetType, done))
    expect([path, error?.message.includes(path), result]).toEqual([path, true, null])
  }
  expect((await answerOf((done) => town.loadDir('nothing', null, done))).error?.message).toContain('nothing')
})

test('a bundle lists what lies below a folder, pictures as both of their classes', async () => {
  const town = await bundle('town')
  const paths = (dir: string, type?: AssetType) => town.list(dir, type).map((item) => `${item.path} ${item.type.name}`)
  expect(paths('fui')).toEqual(['fui/town BufferAsset', 'fui/town_atlas0 Texture', 'fui/town_atlas0 SpriteFrame', 'fui/coin SpriteFrame'])
  expect(paths('./config/')).toEqual(['config/rules JsonAsset', 'config/note TextAsset'])
  expect(paths('', JsonAsset)).toEqual(['config/rules JsonAsset', 'broken JsonAsset'])
  // The folder is compared with its closing slash, so `conf` doesn't match `config/rules`.
  expect(paths('conf')).toEqual([])
  // The index has 14 rows, and the picture counts twice, as texture and as frame.
  expect(paths('./').length).toBe(15)
  expect([town.has('missing', TextAsset), town.has('missing', JsonAsset)]).toEqual([true, false])
})

test('a prefab is loaded like a file, but not listed', async () => {
  registerPrefab('lake', 'panels/boat', () => new SceneNode('boat'))
  const lake = await bundle('lake')
  const prefab = await load(lake, 'panels/boat', Prefab)
  // Each call builds a new tree, so two instances never share nodes.
  expect(prefab.instantiate()).not.toBe(prefab.instantiate())
  expect([prefab.instantiate().name, lake.get('panels/boat', Prefab), lake.list('panels')]).toEqual(['boat', prefab, []])
})

test('a batch goes on after a failure and counts to its end', async () => {
  const town = await bundle('town')
  const counts: string[] = []
  const requests = ['config/note', 'missing', 'config/rules'].map((path) => ({ bundle: 'town', path }))
  const { error, result } = await answerOf<(Asset | null)[]>((done) =>
    assets.loadMany(requests, (finished, total) => counts.push(`${finished}/${total}`), done),
  )
  expect(error?.message).toContain('missing')
  // Results keep the places of their requests, with null where one failed, though the batch as a
  // whole reports an error.
  expect(result).toEqual([town.get('config/note', TextAsset), null, town.get('config/rules', JsonAsset)])
  // Each of the three requests counts as two steps, and the one that fails is counted to its end
  // as well.
  expect(counts).toEqual(['1/6', '2/6', '3/6', '4/6', '5/6', '6/6'])
  expect(await answerOf((done) => assets.loadMany([], null, done))).toEqual({ error: null, result: [] })
})

test('a batch asks the loader that the game has put in front for bundles that are not there yet', async () => {
  await bundle('town')
  const lake = assets.getBundle('lake')
  if (lake) assets.removeBundle(lake)
  const original = assets.loadBundle
  const asked: string[] = []
  // The batch has to look up `assets.loadBundle` at the moment it needs a bundle; a reference kept
  // from earlier would bypass this wrapper. `town` is already there and so isn't asked for.
  assets.loadBundle = (name, options, done) => {
    asked.push(name)
    original(name, options, done)
  }
  const picture = `data:image/png;base64,${png(64, 32).toString('base64')}`
  const { error, result } = await answerOf<(Asset | null)[]>((done) =>
    assets.loadMany([{ bundle: 'lake', dir: '' }, { bundle: 'town', path: 'config/note' }, { url: picture }], null, done),
  )
  assets.loadBundle = original
  expect([error, asked, result?.map((asset) => asset?.constructor.name)]).toEqual([null, ['lake'], ['JsonAsset', 'TextAsset', 'Texture']])
  // The same address gives the texture that the batch has already loaded.
  expect((await answerOf<Texture>((done) => assets.loadRemoteImage(picture, done))).result).toBe(result?.[2])
})

test('frames live on without their copies, and are made anew when their page was released', async () => {
  const town = await bundle('town')
  const coin = await load(town, 'fui/coin', SpriteFrame)
  // Destroying a copy must leave both the original frame and the page they share alive.
  coin.clone().destroy()
  expect([coin.isValid, coin.texture.isValid, town.get('fui/coin', SpriteFrame)]).toEqual([true, true, coin])

  assets.release(coin.texture)
  // The frame can't outlive its page, so the bundle no longer hands it out, and the next load
  // makes a frame with a new page.
  expect(town.get('fui/coin', SpriteFrame)).toBeNull()
  const fresh = await load(town, 'fui/coin', SpriteFrame)
  expect(fresh.texture.isValid).toBe(true)

  assets.removeBundle(town)
  // Removing a bundle only makes it unknown to `assets`. What it loaded stays valid until the
  // bundle itself is told to release it.
  expect([fresh.isValid, assets.getBundle('town')]).toEqual([true, null])
  town.releaseAll()
  expect([fresh.isValid, fresh.texture.isValid]).toEqual([false, false])
})

test('nothing is answered after the run has ended', async () => {
  const lake = await bundle('lake')
  let answers = 0
  lake.load('map', JsonAsset, () => answers++)
  assets.loadBundle('town', null, () => answers++)
  // Ends the run while both requests are still waiting for their answers. Tests that need the
  // running app belong before this one.
  app.restart()
  await ports.clock.until(() => true)
  for (let i = 0; i < 20; i++) {
    ports.clock.advance(100)
    // Reading files takes real time, while answers wait for the clock of the ports, so both are
    // moved on by turns to give a late answer every chance to show.
    await new Promise((resolve) => setTimeout(resolve, 2))
  }
  expect([answers, errors]).toEqual([0, []])
})
