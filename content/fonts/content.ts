/** The fonts of the page: cut down to the characters of the first screens, to the others that the content uses, and whole. */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { charactersBySlice, cutSlice, slicesOf } from '#content/build/cutFonts'
import type { GlyphFont } from '#content/build/glyphs'
import { glyphAssets } from '#content/build/glyphs'
import { fileName } from '#content/build/hash'
import type { ContentKind, Made, NewAsset, Unit, Words } from '#content/build/kinds'
import type { FontSlices } from '#platform/engine/assets/format'

const FAMILIES: Record<string, keyof Words> = { 'Noto Sans SC': 'body', 'Noto Serif SC': 'title' }
/** Characters that players type, and that counts and texts need everywhere. */
const ALWAYS = `${String.fromCharCode(...Array.from({ length: 95 }, (_, i) => i + 32))}，。、：；！？（）《》「」“”‘’…·—～％＋－×÷`
/** The first screens wait only for the characters of these bundles. */
const FIRST_BUNDLES = ['mainLoading', 'Agreement']
const firstCode = import.meta.glob<string>(
  ['/src/{app,framework/load,modules/Agreement}/*.ts', '/server/webPages.ts', '!/src/**/*.test.ts', '!/src/**/testing.ts'],
  {
    query: '?raw',
    import: 'default',
    eager: true,
  },
)

/** "U+4e00-4e02,U+5b57" */
function rangeOf(characters: string): string {
  const codes = [...characters].map((char) => char.codePointAt(0) as number).sort((a, b) => a - b)
  const spans: [number, number][] = []
  for (const code of codes) {
    const last = spans.at(-1)
    if (last && last[1] + 1 === code) last[1] = code
    else spans.push([code, code])
  }
  return spans.map(([from, to]) => `U+${from.toString(16)}${to > from ? `-${to.toString(16)}` : ''}`).join(',')
}

/** Words that code may show: the first screens have theirs at once, with the legal texts that open over them. */
function wordsIn(code: readonly string[]): string {
  const shown = code.join('').replace(/^\s*(?:Log|console)\..*$/gm, '')
  return [...new Set(shown.match(/[\u3000-\uffef]/g))].join('')
}

/** Read from the disk, because importing every file as text takes seconds. */
function wholeCode(): string[] {
  return ['src', 'server'].flatMap((folder) => {
    const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) => /(?<!test)\.ts$/.test(file))
    return files.map((file) => readFileSync(join(folder, file), 'utf8'))
  })
}

async function make(first: Required<Words>, all: Required<Words>): Promise<Made> {
  const assets: NewAsset[] = []
  const lists: Record<'first' | 'usual' | 'whole', FontSlices> = { first: {}, usual: {}, whole: {} }
  for (const [family, kind] of Object.entries(FAMILIES)) {
    const add = (list: keyof typeof lists, files: { file: string; range: string }[]) => {
      lists[list][family] = files.map(({ file, range }, i) => {
        const bytes = readFileSync(file)
        assets.push({ path: `${family.replaceAll(' ', '')}/${list}/${i}`, kind: 'buffer', bytes, ending: 'woff2' })
        return [fileName(bytes, 'woff2'), range]
      })
    }
    const early = ALWAYS + first[kind]
    add('first', await cutOut(family, early))
    add('usual', await cutOut(family, [...all[kind]].filter((char) => !early.includes(char)).join('')))
    add('whole', slicesOf(family))
  }
  return { assets: [...Object.entries(lists).map(([path, list]): NewAsset => ({ path, kind: 'json', bytes: JSON.stringify(list) })), ...assets] }
}

async function cutOut(family: string, characters: string): Promise<{ file: string; range: string }[]> {
  // Browsers refuse a font that holds only a line break or a blank.
  const visible = characters.replace(/[^\S ]/g, '')
  const slices = charactersBySlice(family, visible)
  return Promise.all(slices.map(async ([slice, some]) => ({ file: await cutSlice(slice, some, 'woff2'), range: rangeOf(some) })))
}

/** Counts on cells and numbers over heads: white with a dark edge, to be tinted. */
const counter = {
  size: 40,
  // Cells ask for 19, which can't be read on the small ones.
  claimed: 33,
  color: '#FFFFFF',
  outline: '#060A16',
  // Cells draw it at half its size, over pictures.
  edge: 6,
  // Cells end the text at their frame.
  left: 9,
  glyphs: Object.fromEntries([...'0123456789+-×%/:.,x万亿个天时分秒级次 '].map((char) => [char, char])),
}

/** Stacks of a status, on its small icon. */
const stacks = { ...counter, size: 18, claimed: 18, edge: 2.5, left: 0, glyphs: Object.fromEntries([...'0123456789'].map((char) => [char, char])) }

function glyphFont(bundle: string, path: string, font: GlyphFont): Unit {
  return { name: `fonts/${bundle}`, bundle, inputs: font, make: async () => ({ assets: await glyphAssets(path, font) }) }
}

export default {
  units: () => [glyphFont('BMFont', 'simHei', counter), glyphFont('statusIcon', 'statusLabelAtlas', stacks)],
  unitsFromWords(wordsOf) {
    const [{ body, title }, all] = [wordsOf(FIRST_BUNDLES), wordsOf()]
    const first = { body: body + wordsIn(Object.values(firstCode)), title }
    all.body = [...new Set(all.body + wordsIn(wholeCode()))].sort().join('')
    return [{ name: 'fonts/pages', bundle: 'fonts', inputs: [first, all], work: 1_000_000, make: () => make(first, all) }]
  },
} satisfies ContentKind
