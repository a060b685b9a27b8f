import { usual } from './figureParts'
import type { Look, Pose } from './figures'
import { drawFigure, isLight } from './figures'
import { column, row, space } from './flow'
import { boundsOf } from './measure'
import { face } from './pictures'
import type { Piece } from './Sheet'
import { glowDisc, sealFace } from './surfaces'
import { svg } from './svg'
import { theme } from './theme'
import type { Box, Place } from './types'

interface Light {
  x: number
  y: number
  r: number
  color: string
  alpha: number
}

/** Stands with its feet on `x`, `y`; a lit human has a pool of light around the head, and carries a light. */
export function figure(look: Look, scale: number, place: Place = {}, pose: Pose = {}): Box {
  const isLit = pose.lit !== false && look.camp === 'hero'
  const lights: Light[] = isLit ? [{ x: 0, y: -170, r: 165, color: look.paper[0], alpha: 0.35 }] : []
  const [lampLight, lampAlone] = isLit && !pose.without?.includes('lamp') ? lampOf(look) : [null, look]
  if (lampLight) lights.push(lampLight)
  const drawn = `<g transform="scale(${scale})">${drawFigure(lampAlone, pose)}</g>`
  const [left, top, w, h] = boundsOf(drawn)
  const feet: Place = { ...place, pivot: [-left / w, -top / h, 1] }
  const boxes = lights.map(({ x, y, r, color, alpha }) => {
    const middle: Place = { ...place, x: (place.x ?? 0) + x * scale, y: (place.y ?? 0) + y * scale, pivot: [0.5, 0.5, 1] }
    return face(glowDisc, { ...middle, alpha: alpha * (place.alpha ?? 1), w: 2 * r * scale, h: 2 * r * scale }, color)
  })
  boxes.push(face({ kind: 'picture', name: 'figure', svg: svg(w, h, drawn, left, top), w, h, painted: true }, feet))
  return { w, h, place, write: (sheet, area) => sheet.write(boxes, area) } as Piece
}

/** The soft light around a lamp, and the figure without it: in the figure's picture it would take nearly as many bytes as the figure. */
function lampOf(look: Look): [Light | null, Look] {
  const { at, shapes } = usual.hero.lamp
  const [first, ...lamp] = look.parts?.lamp ?? shapes
  const [form, color, alpha = 1] = first
  if (!isLight(first) || !color.startsWith('#')) return [null, look]
  const [x, y, r] = form.split(' ').slice(1).map(Number)
  return [
    { x: at[0] + x, y: at[1] + y, r, color, alpha },
    { ...look, parts: { ...look.parts, lamp } },
  ]
}

const LAMPLIGHT = ['#FFF4DE', '#FFBE5C']
/** For defeats. */
export const MOONLIGHT = ['#C5D2FF', '#8C9CD2']

/** Brushed letters with a dark edge. `light`: their colours at the top and at the foot. */
function brushed(words: string, size: number, edge: string, [top, foot] = LAMPLIGHT): string {
  const letters = (attributes: string) => [...words].map((char, i) => letter('Ma Shan Zheng', size, size * (0.08 + i), size * 0.98, char, attributes)).join('')
  const gradient = `<linearGradient id="brushed" gradientUnits="userSpaceOnUse" x1="0" y1="${size * 0.15}" x2="0" y2="${size * 1.1}"><stop stop-color="${top}"/><stop offset="1" stop-color="${foot}"/></linearGradient>`
  return `${gradient}${letters(`fill="${edge}" stroke="${edge}" stroke-width="${size * 0.14}" stroke-linejoin="round"`)}${letters('fill="url(#brushed)"')}`
}

function letter(family: string, size: number, x: number, y: number, char: string, attributes: string): string {
  return `<text font-family="${family}" font-size="${size}" x="${x}" y="${y}" ${attributes}>${char}</text>`
}

/** Results and other great words. They are pictures, so only these few characters are needed. */
export function brush(words: string, size: number, place: Place = {}, edge = '#3A141C', light = LAMPLIGHT): Box {
  const [w, h] = [Math.ceil(size * (words.length + 0.16)), Math.ceil(size * 1.24)]
  return face({ kind: 'picture', name: `brush.${words}.${size}`, svg: svg(w, h, brushed(words, size, edge, light)), w, h }, place)
}

/** The game's name; it stands a little left of the middle, its seal beside it. */
export function logo(place: Place = {}, scale = 1): Box {
  const [w, h] = [512 * scale, 172 * scale]
  const latin = [...'WISPWOLD'].map((char, i) => letter('Noto Serif SC', 24, 123 + i * 33.5, 153, char, `text-anchor="middle" fill="${theme.brass[0]}"`))
  const drawn = `<g transform="scale(${scale})">${brushed('萤谷小镇', 116, '#2A1230')}${latin.join('')}</g>`
  const name = face({ kind: 'picture', name: `logo.${Math.round(scale * 100)}`, svg: svg(w, h, drawn), w, h, painted: true }, {})
  return row({ ...place, gap: 0, align: 'start' }, name, column({ gap: 0 }, space(1, 22 * scale), sealWord('萤', 54 * scale)))
}

/** A character in a seal. */
export function sealWord(char: string, size: number, place: Place = {}): Box {
  const word = letter('Noto Serif SC', size * 0.58, size * 0.21, size * 0.715, char, 'fill="#FFF4E0"')
  return face(sealFace(size, word, char), place)
}
