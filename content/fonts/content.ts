/** The fonts of the page, cut down to the characters that the content uses, and the whole ones for names and chats. */
import { readFileSync } from 'node:fs'
import { charactersBySlice, cut, slicesOf } from '#content/build/cutFonts'
import { glyphAssets } from '#content/build/glyphs'
import { fileName } from '#content/build/hash'
import type { ContentKind, Made, NewAsset, Words } from '#content/build/kinds'
import type { FontSlices } from '#platform/engine/assets/format'

const FAMILIES: Record<string, keyof Words> = { 'Noto Sans SC': 'body', 'Noto Serif SC': 'title' }
/** Typed and counted everywhere. */
const ALWAYS = `${String.fromCharCode(...Array.from({ length: 95 }, (_, i) => i + 32))}，。、：；！？（）《》「」“”‘’…·—～％＋－×÷`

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

async function make(words: Required<Words>): Promise<Made> {
  const assets: NewAsset[] = []
  const slices: FontSlices = {}
  const add = (list: FontSlices[string], path: string, file: string, range: string) => {
    const bytes = readFileSync(file)
    assets.push({ path, kind: 'buffer', bytes, ending: 'woff2' })
    list.push([fileName(bytes, 'woff2'), range])
  }
  for (const [family, kind] of Object.entries(FAMILIES)) {
    const folder = family.replaceAll(' ', '')
    slices[family] = []
    slices[`${family}*`] = []
    for (const [i, [slice, characters]] of charactersBySlice(family, ALWAYS + words[kind]).entries()) {
      add(slices[family], `${folder}/${i}`, await cut(slice, characters, 'woff2'), rangeOf(characters))
    }
    for (const [i, { file, range }] of slicesOf(family).entries()) add(slices[`${family}*`], `${folder}/whole/${i}`, file, range)
  }
  assets.unshift({ path: 'slices', kind: 'json', bytes: JSON.stringify(slices) })
  return { assets }
}

/** Counts on cells and numbers over heads: white with a dark edge, to be tinted. */
const counter = {
  size: 40,
  color: '#FFFFFF',
  outline: '#060A16',
  glyphs: Object.fromEntries([...'0123456789+-×%/:.,x万亿个天时分秒级次 '].map((char) => [char, char])),
}

export default {
  units: () => [{ name: 'fonts/BMFont', bundle: 'BMFont', inputs: counter, make: async () => ({ assets: await glyphAssets('simHei', counter) }) }],
  closing: (words) => [{ name: 'fonts/pages', bundle: 'fonts', inputs: words, make: () => make(words) }],
} satisfies ContentKind
