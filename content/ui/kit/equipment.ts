/** The shapes behind equipment, in cells and in large pictures. */
import type { Picture } from './Book'
import { sheet } from './signs'
import { disc, path } from './svg'
import { theme } from './theme'

const CELL = 110
/** The item cell is this much larger on each side than its square. The rings are as large as the whole cell. */
const ROOM = 8

/** Amulets are round, seals have six sides. */
const SHAPES: Record<string, (fill: string, line: string, width: number) => string> = {
  circle: (fill, line, width) => disc(55, 55, 44 + width / 2, fill, { line, width }),
  hexagon: (fill, line, width) => path('M55 9L95 32V78L55 101L15 78V32Z', fill, { line, width, more: 'stroke-linejoin="round"' }),
}

/** The grounds by shape and level, and the rings that fill with experience. */
export function equipmentShapes(size: number): Record<string, Picture> {
  const picture = (inside: string) => sheet(size, size, `<g transform="scale(${size / CELL})">${inside}</g>`)
  const all: Record<string, Picture> = {}
  for (const [i, [shape, draw]] of Object.entries(SHAPES).entries()) {
    all[`${shape}Progress`] = sheet(CELL + 2 * ROOM, CELL + 2 * ROOM, `<g transform="translate(${ROOM} ${ROOM})">${draw('none', theme.lamp[0], 5)}</g>`)
    for (const level of [1, 2, 3, 4, 5]) all[`equip_${i + 1}_${level}`] = picture(draw('#1A2347', theme.quality[level], 3))
  }
  return all
}
