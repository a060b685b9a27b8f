/** Surfaces with boxes on them, and the small signs that tell one screen from another. */
import type { Picture } from './Book'
import { surface } from './flow'
import { drawIcon, iconBody } from './iconArt'
import { textWidth } from './measure'
import { pop } from './motion'
import { boundingSize, buildComponent, componentPiece } from './parts'
import { face, picture } from './pictures'
import type { Area, Piece, Sheet } from './Sheet'
import { placeBox } from './Sheet'
import type { Surface, tagFills } from './surfaces'
import {
  glowDisc,
  ownRowFace,
  panelFace,
  panelShade,
  paperFace,
  paperGlow,
  pillFace,
  plainFace,
  rowFace,
  rowFaceWithGift,
  sealFace,
  slipFace,
  stainFace,
  tagFace,
  wellFace,
} from './surfaces'
import { disc, svg } from './svg'
import { theme } from './theme'
import type { Box, Ground, Part, Place } from './types'
import { text } from './words'

/** Draws the faces as large as the surface, whatever is given of its place. */
function surfaceOf(...faces: (Picture | Surface)[]) {
  return (sheet: Sheet, place: Place, size: Box, area: Area) => {
    const { h: height } = placeBox(place, size, area)
    const [w, h] = place.at === 'fill' ? [place.w, place.h] : [size.w, size.h]
    const drawn = faces.map((one) => face(typeof one === 'function' ? one(height) : one, { ...place, w, h }))
    sheet.write(drawn, area)
  }
}

const PADDING = theme.space[3]

/** The brass-edged tray. On paper its shadow would only look like dirt. */
export function panel(place: Place, ...boxes: Box[]): Box {
  return surface(place, PADDING, boxes, 'night', (sheet, ...at) => surfaceOf(...(sheet.ground === 'paper' ? [] : [panelShade]), panelFace)(sheet, ...at))
}

/** A sunken place on night: chat strips, tab bars, empty cells. */
export function well(place: Place, ...boxes: Box[]): Box {
  return surface(place, 12, boxes, 'night', surfaceOf(wellFace))
}

/** For reading and deciding. */
export function paper(place: Place, ...boxes: Box[]): Box {
  return surface(place, PADDING, boxes, 'paper', surfaceOf(paperGlow, paperFace))
}

/** A small sheet without inner line: tooltips, open lists. */
export function slip(place: Place, ...boxes: Box[]): Box {
  return surface(place, 20, boxes, 'paper', surfaceOf(panelShade, slipFace))
}

/** A quieter place on paper. */
export function stain(place: Place, ...boxes: Box[]): Box {
  return surface(place, 16, boxes, 'paper', surfaceOf(stainFace))
}

const rowFaces = { row: rowFace, gift: rowFaceWithGift, own: ownRowFace }

/** A row of a list; `face` other than "row" is for what can be taken, and for the player's own row on paper. */
export function listRow(w: number, h: number, details: Part & { face?: keyof typeof rowFaces }, ...boxes: Box[]): Box {
  const surfaceBoxes = details.on === 'paper' && !details.face ? [] : [face(rowFaces[details.face ?? 'row'](h), { at: 'fill' })]
  return componentPiece('', details, { w, h }, (book, path, ground) => buildComponent(book, path, details, { w, h }, [...surfaceBoxes, ...boxes], ground))
}

/** The sign of a screen or dialog. */
export function seal(id: string, size = 48, place: Place = {}): Box {
  return {
    w: size,
    h: size,
    place,
    write(sheet, area) {
      if (!iconBody(id)) sheet.fail(`unknown icon "${id}"`)
      const inner = size * 0.62
      const at = (size - inner) / 2
      sheet.write([face(sealFace(size, drawIcon(id, at, at, inner, '#FFF4E0'), id), place)], area)
    },
  } as Piece
}

const TAG_WORDS = { news: '#FFF4E4', time: theme.inkOnLamp, done: '#FFF4E4', plain: '#FFF4E4' }

export function tag(name: string, words: string, kind: keyof typeof tagFills = 'news', place: Place = {}): Box {
  const size = { w: place.w ?? textWidth(words, 18) + 18, h: 28 }
  return surface(
    { ...place, ...size },
    0,
    [text(name, words, { style: 'label', size: 18, color: TAG_WORDS[kind], at: 'center', w: size.w - 8, align: 'center' })],
    'night',
    surfaceOf(tagFace(kind)),
  )
}

/** A colour over everything below: veils, and scenery in another mood. */
export function veil(color: string, alpha: number, place: Place = {}): Box {
  return face(plainFace, { at: 'fill', ...place, alpha }, color)
}

/** Makes the usual backdrop of a window as dark as `alpha`. */
export function deeperVeil(alpha: number): Box {
  const [color, usual] = theme.veil
  return veil(color, 1 - (1 - alpha) / (1 - usual))
}

/** Lamp light behind what matters. */
export function glow(size: number, place: Place = {}, color: string = theme.lamp[1], name = ''): Box {
  return picture(name, glowDisc, { alpha: 0.5, ...place, w: size, h: place.h ?? size, color })
}

/**
 * A window on paper. The frame with title and close button is the common one: it replaces the child "$windowFrame"
 * when the window opens. Boxes are placed on the whole sheet; content begins at y 118.
 */
export function dialog(title: string, details: Part & { icon?: string; close?: boolean }, ...boxes: Box[]): Box {
  const least = boundingSize(boxes)
  const size = { w: details.w ?? Math.max(600, least.w + 40), h: details.h ?? Math.max(344, least.h + 40) }
  const frame = componentPiece('$windowFrame', { at: 'fill', data: JSON.stringify({ title, showClose: details.close ?? true }) }, size, (book, path, ground) =>
    buildComponent(book, path, {}, size, [], ground),
  )
  const sign = details.icon ? [seal(details.icon, 48, { x: 36, y: 30 })] : []
  const ground: Ground = 'paper'
  return componentPiece('', details, size, (book, path) =>
    buildComponent(book, path, { ...details, on: ground }, size, [frame, ...sign, ...boxes], ground, {
      transitions: { show: pop('in'), hide: pop('out') },
      pivot: [0.5, 0.5],
    }),
  )
}

/** Full at both ends; a solid one lies over everything, like a toast. */
export function pill(place: Place & Box & { solid?: boolean }, ...boxes: Box[]): Box {
  const { h, solid } = place
  const drawn = solid
    ? pillFace('toast', h, `${theme.night[3]} > ${theme.night[2]}`, `${theme.brass[0]} > ${theme.brass[2]}`, theme.line.panel, 0.97)
    : pillFace('capsule', h, theme.night[1], theme.brass[3], theme.line.panel, 0.72)
  return surface(place, 0, boxes, 'night', surfaceOf(drawn))
}

/** A round spot of colour: the state of a server or a friend. */
export function stone(size: number, color: string, place: Place = {}): Box {
  return face({ kind: 'picture', name: `stone.${size}`, svg: svg(size, size, disc(size / 2, size / 2, size / 2, '#FFFFFF')), w: size, h: size }, place, color)
}
