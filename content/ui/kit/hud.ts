/** The parts of the battle's HUD. They lie over the map, so words have outlines and plates are transparent. */
import type { Picture } from './Book'
import { PRESSED, tile } from './buttons'
import { surface } from './flow'
import { face, icon } from './pictures'
import type { Piece } from './Sheet'
import { buttonFaces, discFace, discShade } from './surfaces'
import { box, disc, svg } from './svg'
import { theme } from './theme'
import type { Box, Part, Place, WordStyle } from './types'
import { rich, text } from './words'

const { night, brass, line, state } = theme

/** Amber is for what is in reach, danger for the ghost's kill. */
const DISCS = {
  night: { fill: '#2C396E > #10172F', line: `${brass[0]} > ${brass[2]}`, sign: undefined },
  amber: { ...buttonFaces.primary, sign: buttonFaces.primary.label },
  danger: { ...buttonFaces.danger, sign: buttonFaces.danger.label },
  barred: { fill: '#39446B > #2B3457', line: state.barred, sign: theme.words.off },
} as const
export type DiscStyle = keyof typeof DISCS

/** The round face of a HUD button, `size` across. */
export function hudDisc(size: number, style: DiscStyle = 'night', place: Place = {}): Box {
  const drawn = discFace(`hud.disc.${style}.${size}`, size / 2, DISCS[style].fill, DISCS[style].line, size >= 72 ? 3 : line.control)
  return face(drawn, place)
}

/** A faint round place where a button may appear. */
export function hudWell(size: number, place: Place = {}): Box {
  const drawn = disc(size / 2, size / 2, size / 2, night[1], { line: night[5], width: line.hair, alpha: 0.4, lineAlpha: 0.7 })
  return face({ kind: 'picture', name: `hud.well.${size}`, svg: svg(size, size, drawn), w: size, h: size }, place)
}

/** A disc of 56 with a sign, touched on 64. `sign` "" leaves the face to the boxes. */
export function roundButton(name: string, sign: string, details: Part & { size?: number; style?: DiscStyle } = {}, ...boxes: Box[]): Box {
  const { size = 56, style = 'night' } = details
  const touch = Math.max(size, theme.touch)
  return tile(
    name,
    { w: touch, h: touch, ...details },
    face(discShade, { at: 'center', w: size, h: size }),
    hudDisc(size, style, { at: 'center', looks: { button: { down: { color: PRESSED } } } }),
    ...(sign ? [icon(sign, Math.round(size * 0.56), DISCS[style].sign, { at: 'center', looks: { button: { disabled: { alpha: 0.5 } } } })] : []),
    ...boxes,
  )
}

const plateFace: Picture = {
  kind: 'picture',
  name: 'hud.plate',
  svg: svg(36, 36, box(0, 0, 36, 36, 12, night[1], { line: brass[2], width: line.hair, alpha: 0.82, lineAlpha: 0.7 })),
  w: 36,
  h: 36,
  slice: [14, 14, 14, 14],
}

/** Dark glass with a brass edge, of any size. */
export function plate(place: Place, ...boxes: Box[]): Box {
  return surface(place, 12, boxes, 'night', (sheet, at, size, area) => {
    const [w, h] = at.at === 'fill' ? [at.w, at.h] : [size.w, size.h]
    ;(face(plateFace, { ...at, w, h }) as Piece).write(sheet, area)
  })
}

/** Words straight on the map. */
export function hudText(name: string, words = '', style: WordStyle = {}): Box {
  return text(name, words, { style: 'label', size: 18, outline: true, ...style })
}

export function hudRich(name: string, words = '', style: WordStyle = {}): Box {
  return rich(name, words, { style: 'label', size: 18, outline: true, ...style })
}

/** For objects that code places by their center. */
export const BY_CENTRE: Place = { pivot: [0.5, 0.5, 1] }
