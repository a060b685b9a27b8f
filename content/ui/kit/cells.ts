/** The squares in which things lie, and the small signs on them. */
import type { Picture } from './Book'
import { holder } from './parts'
import { face, picture } from './pictures'
import { blurred, box, disc, svg } from './svg'
import { theme } from './theme'
import type { Box, Place } from './types'

const { lamp, quality, night } = theme

/** The floor of a cell: darker above, in the colour of its quality below; 0 is none. */
export function cellFloor(level: number, size = 110): Picture {
  const color = quality[level] || night[4]
  const tint = `<linearGradient id="tint" x2="0" y2="1"><stop stop-color="${color}" stop-opacity="0.06"/><stop offset="1" stop-color="${color}" stop-opacity="0.62"/></linearGradient>`
  const inside = `${box(0, 0, size, size, 14, '#1A2347')}${tint}<rect width="${size}" height="${size}" rx="14" fill="url(#tint)"/>`
  return { kind: 'picture', name: `cell.${level}.${size}`, svg: svg(size, size, inside), w: size, h: size }
}

export function cellFrame(level: number, size = 110): Picture {
  const line = box(0, 0, size, size, 14, 'none', { line: quality[level] || theme.night[5], width: 3 })
  return { kind: 'picture', name: `frame.${level}.${size}`, svg: svg(size, size, line), w: size, h: size }
}

export const CHOSEN_LINE = { line: lamp[1], width: 4 }

/** The glowing ring around the chosen cell. `shape`: name and drawing of another line. `flat`: without light, for cells that fill their list, which would cut it. */
export function chosen({ shape, flat, ...place }: Place & Box & { shape?: [name: string, line: string]; flat?: boolean }): Box {
  const { w, h } = place
  const [name, line] = shape ?? ['', box(0, 0, w, h, 18, 'none', CHOSEN_LINE)]
  const [, deviation, alpha] = theme.glow.chosen
  const light = flat ? '' : blurred(line, deviation, 0, alpha, Math.ceil((400 * deviation) / Math.min(w, h)))
  const over = 24
  return face(
    {
      kind: 'picture',
      name: `chosen.${name}${w}`,
      svg: svg(w + 2 * over, h + 2 * over, light + line, -over, -over),
      w: w + 2 * over,
      h: h + 2 * over,
      over: [over, over, over, over],
    },
    place,
  )
}

const dotPicture: Picture = {
  kind: 'picture',
  name: 'dot',
  svg: svg(24, 24, disc(12, 12, 11, '#FFF4E4') + disc(12, 12, 8.5, '#FF6A4D > #DB2E1B')),
  w: 24,
  h: 24,
}

/** The mark for something new. */
export function redDot(place: Place = {}, name = ''): Box {
  return picture(name, dotPicture, place)
}

/** A place for the mark that the client puts there. */
export function dotPlace(x: number, y: number, name = 'redDotBox'): Box {
  return holder(name, 30, 30, { x, y, touch: false })
}

export const badgeFace: Picture = {
  kind: 'picture',
  name: 'badge',
  svg: svg(32, 30, box(0, 0, 32, 30, 15, '#FFF4E4') + box(2.5, 2.5, 27, 25, 12.5, '#FF6A4D > #DB2E1B')),
  w: 32,
  h: 30,
  slice: [15, 0, 15, 0],
}

/** A round place with a brass edge: skills, signs of grades. */
export function roundSlot(size: number, place: Place = {}): Box {
  const drawn = disc(size / 2, size / 2, size / 2, '#2C396E > #10172F', { line: `${theme.brass[0]} > ${theme.brass[2]}`, width: 3 })
  return face({ kind: 'picture', name: `slot.${size}`, svg: svg(size, size, drawn), w: size, h: size }, place)
}
