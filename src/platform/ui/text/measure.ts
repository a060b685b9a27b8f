import { ports } from '#platform/engine/current'
import type { TextStyle } from '#platform/engine/render/text'

interface FontCache {
  widths: Map<string, number>
  metrics: { ascent: number; descent: number; lineHeight: number }
}

/** Measured widths by font, size and weight. Colours and outlines don't matter. */
let fonts = new Map<string, Map<number, FontCache>>()
/** The cache is emptied at this size, because countdowns and chats bring new texts all the time. */
const MOST_WIDTHS = 2000
let isListening = false
/** The last font used: texts that change together mostly have the same one. */
let last: { family: string; key: number; cache: FontCache } | null = null

function cacheOf(family: string, style: TextStyle): FontCache {
  const key = style.bold ? -style.size : style.size
  if (last !== null && last.key === key && last.family === family) return last.cache
  if (!isListening) listenForFonts()
  let sizes = fonts.get(family)
  if (!sizes) {
    sizes = new Map()
    fonts.set(family, sizes)
  }
  let cache = sizes.get(key)
  if (!cache) {
    cache = { widths: new Map(), metrics: ports().text.metrics(style) }
    sizes.set(key, cache)
  }
  last = { family, key, cache }
  return cache
}

export function measureText(text: string, style: TextStyle): number {
  // Bitmap fonts know their widths, and may change their scale at any time.
  if (typeof style.font !== 'string') return style.font.measure(text, style.size)
  const { widths } = cacheOf(style.font, style)
  let width = widths.get(text)
  if (width === undefined) {
    if (widths.size >= MOST_WIDTHS) widths.clear()
    width = ports().text.measure(text, style)
    widths.set(text, width)
  }
  return width
}

export function lineMetrics(style: TextStyle): FontCache['metrics'] {
  return typeof style.font === 'string' ? cacheOf(style.font, style).metrics : style.font.metrics(style.size)
}

interface MeasuredText {
  readonly isDisposed: boolean
  fuiRefresh(): void
}

/** Weak references, because many texts are dropped without being disposed. */
let texts: WeakRef<MeasuredText>[] = []
let tidyAt = 1000

/** Lays out the text again whenever measured widths turn out to be wrong. */
export function keepMeasured(text: MeasuredText): void {
  texts.push(new WeakRef(text))
  if (texts.length < tidyAt) return
  texts = texts.filter((ref) => ref.deref()?.isDisposed === false)
  tidyAt = Math.max(1000, texts.length * 2)
}

/** Fonts are loaded in parts, when a rare character is first measured. Until then its width is a guess. */
function listenForFonts(): void {
  isListening = true
  ports().text.onFonts(() => {
    fonts = new Map()
    last = null
    for (const ref of [...texts]) ref.deref()?.fuiRefresh()
  })
}
