/** Each font consists of some hundred slices. These functions cut the needed characters out of them. */
import { existsSync, mkdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { hash } from './hash'
import { renameNew } from './renameNew'
import { runInThread } from './threads'

const require = createRequire(import.meta.url)

export interface Slice {
  file: string
  /** As in the style sheet: "U+4e00-4e2d,U+5b57". */
  range: string
  spans: [from: number, to: number][]
}

/** Family as the page registers it → package, weight, and the name that the files give themselves. */
const SOURCES: Record<string, [name: string, weight: number, inside: string]> = {
  'Noto Sans SC': ['noto-sans-sc', 500, 'Noto Sans SC Thin Medium'],
  'Noto Serif SC': ['noto-serif-sc', 900, 'Noto Serif SC ExtraLight Black'],
  'Ma Shan Zheng': ['ma-shan-zheng', 400, 'Ma Shan Zheng'],
}

const read = new Map<string, Slice[]>()

export function slicesOf(family: string): Slice[] {
  const known = read.get(family)
  if (known) return known
  const [name, weight] = SOURCES[family]
  const folder = dirname(require.resolve(`@fontsource/${name}/${weight}.css`))
  const css = readFileSync(join(folder, `${weight}.css`), 'utf8')
  const slices = [...css.matchAll(/url\(\.\/(files\/[^)]+\.woff2)\)[\s\S]*?unicode-range: ([^;]+);/g)].map(([, file, range]) => ({
    file: join(folder, file),
    range,
    spans: range.split(',').map((span): [number, number] => {
      const [from, to = from] = span.replace('U+', '').split('-')
      return [Number.parseInt(from, 16), Number.parseInt(to, 16)]
    }),
  }))
  // Where two slices hold a character, pages take the later one.
  slices.reverse()
  read.set(family, slices)
  return slices
}

/** The slices that contain some of the characters, each with these characters. */
export function charactersBySlice(family: string, characters: string): [Slice, string][] {
  const found = new Map<Slice, string>()
  const slices = slicesOf(family)
  for (const char of new Set(characters)) {
    const code = char.codePointAt(0) as number
    const slice = slices.find(({ spans }) => spans.some(([from, to]) => code >= from && code <= to))
    if (slice) found.set(slice, (found.get(slice) ?? '') + char)
  }
  return [...found]
}

let folder = ''

export function setCacheFolder(cache: string): void {
  folder = join(cache, 'fonts')
  mkdirSync(folder, { recursive: true })
}

const cuts = new Map<string, Promise<void>>()

/** Makes a file with only these characters of the slice. The files are kept, because cutting is slow. */
export async function cutSlice(slice: Slice, characters: string, targetFormat: 'woff2' | 'sfnt'): Promise<string> {
  const to = join(folder, `${hash(slice.file + [...characters].sort().join(''))}.${targetFormat === 'sfnt' ? 'ttf' : 'woff2'}`)
  const cut = () => runInThread({ kind: 'cut', from: slice.file, to: `${to}.new`, characters, targetFormat }).then(() => renameNew(to))
  if (!cuts.has(to)) cuts.set(to, existsSync(to) ? Promise.resolve() : cut())
  await cuts.get(to)
  return to
}

/** Prepares a drawing with words for the rasteriser, which reads only TrueType fonts: returns the drawing, and font files with its characters. */
export async function withFonts(svg: string): Promise<{ svg: string; fontFiles: string[] }> {
  const wanted = new Map<string, string>()
  for (const [, family, words] of svg.matchAll(/<text[^>]*font-family="([^"]+)"[^>]*>([^<]*)</g)) wanted.set(family, (wanted.get(family) ?? '') + words)
  const slices = [...wanted].flatMap(([family, characters]) => charactersBySlice(family, characters))
  const fontFiles = await Promise.all(slices.map(([slice, some]) => cutSlice(slice, some, 'sfnt')))
  return { svg: svg.replace(/font-family="([^"]+)"/g, (_, family) => `font-family="${SOURCES[family][2]}"`), fontFiles }
}
