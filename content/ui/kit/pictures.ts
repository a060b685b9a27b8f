import type { FontDraft, Movie, Picture, SoundDraft } from './Book'
import { iconBody, iconPicture } from './iconArt'
import type { Growth, Piece, Sheet } from './Sheet'
import { plainFace } from './surfaces'
import { disc, svg } from './svg'
import { theme } from './theme'
import type { Anchor, Box, Place } from './types'

export interface Asset {
  readonly asset: true
}
export type PictureAsset = Asset & Picture & Box

/** A drawing that code doesn't know. `color` tints a white one. */
export function face(drawn: Picture, place: Place = {}, color?: string): Box {
  return drawnOn('', drawn, place, { color })
}

interface PictureStyle {
  fill?: 'radial' | 'horizontal' | 'vertical'
  /** Tints a white drawing. */
  color?: string
}

/** A picture that code knows by its name: a drawing, or an image item of this package or "package/Item". */
export function picture(name: string, shown: string | Picture, { fill, color, ...place }: Place & PictureStyle = {}): Box {
  return typeof shown === 'string' ? placed('image', name, shown, place, fill && { fill: [fill, 0] }) : drawnOn(name, shown, place, { fill, color })
}

function drawnOn(name: string, drawn: Picture, place: Place, { fill, color }: PictureStyle): Box {
  const [l, t, r, b] = drawn.over ?? [0, 0, 0, 0]
  const size = { w: place.w ?? drawn.w - l - r, h: place.h ?? drawn.h - t - b }
  const [left, top, right, bottom] = drawn.slice ?? [0, 0, 0, 0]
  const cut: [Growth, Growth] = [left + right > 0 ? 'size' : 'middle', top + bottom > 0 ? 'size' : 'start']
  return {
    ...size,
    place,
    write(sheet, area) {
      const item = sheet.book.picture(drawn)
      const set = fill && { fill: [fill, 0] }
      sheet.add(place, size, area, { is: 'image', name, item, set, color: color && sheet.color(color), cut }, drawn.over)
    },
  } as Piece
}

/** A picture of one's own, at single size when it is as large as the screen. */
export function drawing(w: number, h: number, markup: string, options: Partial<Picture> = {}): PictureAsset {
  const source = markup.startsWith('<svg') ? markup : svg(w, h, markup)
  return { asset: true, kind: 'picture', name: 'drawing', svg: source, w, h, density: w * h > 640 * 480 ? 1 : 2, ...options }
}

export function movie(fps: number, ...frames: Asset[]): Asset & Movie {
  return { asset: true, kind: 'movie', interval: 1 / fps, frames: frames as PictureAsset[] }
}

/** "0123", or character → what it shows. */
export function font(glyphs: string | Record<string, string>, size: number, color: string, outline = ''): Asset & FontDraft {
  const shown = typeof glyphs === 'string' ? themselves(glyphs) : glyphs
  return { asset: true, kind: 'letters', family: 'Noto Sans SC', glyphs: { size, color, outline, glyphs: shown } }
}

const themselves = (characters: string) => Object.fromEntries([...characters].map((char) => [char, char]))

/** Digits, and what other characters stand for: `{ l: 'Lv.' }`. */
export function numberFont(others: Record<string, string>, size: number, color: string = theme.words.main, outline?: string): Asset & FontDraft {
  return font({ ...themselves('0123456789'), ...others }, size, color, outline)
}

/** A font of the page under a name of this package: for texts whose characters nobody knows beforehand. */
export function pageFont(family: 'Noto Sans SC' | 'Noto Serif SC'): Asset & FontDraft {
  return { asset: true, kind: 'letters', family }
}

/** A clip of the folder "sounds". */
export function sound(clip: string): Asset & SoundDraft {
  return { asset: true, kind: 'clip', clip }
}

/** Small icons have one colour; from 30 units up they shine like brass. "#a > #b" is a gradient from top to bottom. */
export function icon(id: string, size = 24, color?: string, place: Place = {}): Box {
  return {
    w: size,
    h: size,
    place,
    write(sheet: Sheet, area) {
      if (!iconBody(id)) sheet.fail(`unknown icon "${id}"`)
      const { svg: source, tinted, h } = iconPicture(id, size, color)
      const item = sheet.book.picture({ kind: 'picture', name: `icon.${id}.${size}`, svg: source, w: size, h })
      const tint = tinted ? sheet.color(color ?? 'main') : undefined
      sheet.add(place, { w: size, h: size }, area, { is: 'image', name: '', item, color: tint }, [0, 0, 0, h - size])
    },
  } as Piece
}

export function ring(size: number, place: Place = {}): Box {
  const width = Math.max(2.5, size / 24)
  const drawn = disc(size / 2, size / 2, size / 2, 'none', { line: theme.lamp[1], width })
  return face({ kind: 'picture', name: `circle.${size}`, svg: svg(size, size, drawn), w: size, h: size }, place)
}

export function clip(name: string, item: string, place: Place = {}): Box {
  return placed('movieClip', name, item, place)
}

/** An object made from an item that is named; it takes the item's size when it has none. */
function placed(is: 'image' | 'movieClip', name: string, item: string, place: Place, set?: Record<string, unknown>): Box {
  return {
    w: place.w ?? 0,
    h: place.h ?? 0,
    place,
    write(sheet, area) {
      const found = sheet.book.find(item) ?? sheet.fail(`unknown item "${item}"`, name)
      sheet.add(place, { w: place.w ?? found.w, h: place.h ?? found.h }, area, { is, name, item: item.includes('/') ? `ui://${item}` : item, set })
    },
  } as Piece
}

const SIDES: Record<Anchor, ['left' | 'center' | 'right', 'top' | 'middle' | 'bottom']> = {
  'top-left': ['left', 'top'],
  top: ['center', 'top'],
  'top-right': ['right', 'top'],
  left: ['left', 'middle'],
  center: ['center', 'middle'],
  right: ['right', 'middle'],
  'bottom-left': ['left', 'bottom'],
  bottom: ['center', 'bottom'],
  'bottom-right': ['right', 'bottom'],
  fill: ['center', 'middle'],
}

/** Shows whatever code asks for. */
export function loader(name: string, place: Place & { url?: string; fit?: 'contain' | 'cover' | 'stretch'; align?: Anchor } = {}): Box {
  const size = { w: place.w ?? 0, h: place.h ?? 0 }
  return {
    ...size,
    place,
    write(sheet, area) {
      if (place.url && !sheet.book.find(place.url)) sheet.fail(`unknown item "${place.url}"`, name)
      const [align, verticalAlign] = SIDES[place.align ?? 'center']
      const url = place.url && sheet.url(place.url)
      sheet.add(place, size, area, {
        is: 'loader',
        name,
        set: { align, verticalAlign, fit: place.fit, url },
        cut: place.fit === 'stretch' ? ['size', 'size'] : ['start', 'start'],
      })
    },
  } as Piece
}

/** Invisible, takes touches. */
export function area(name: string, place: Place): Box {
  const size = { w: place.w ?? 0, h: place.h ?? 0 }
  return {
    ...size,
    place,
    write: (sheet, around) => void sheet.add(place, size, around, { is: 'graph', name }),
  } as Piece
}

/** A thin line between subjects. */
export function rule(w: number, place: Place = {}, name = ''): Box {
  return picture(name, plainFace, { alpha: 0.4, ...place, w, h: place.h ?? 2, color: theme.brass[2] })
}
