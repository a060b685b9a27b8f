/**
 * What lies in item cells. A table row names its icon by its meaning in `icons.ts`, "potion" for example; equipment
 * takes the same with "_e".
 */
import type { Picture } from '#content/ui/kit/Book'
import { cellFloor, cellFrame } from '#content/ui/kit/cells'
import { drawIcon, iconWithShade } from '#content/ui/kit/iconArt'
import { icons } from '#content/ui/kit/icons'
import { disc, path, svg } from '#content/ui/kit/svg'
import { theme } from '#content/ui/kit/theme'

const ICON = 68
const CELL = 110
const BADGE = 40
const PAPER = '#FFFDF4 > #E6D6B4'

const picture = (name: string, w: number, h: number, inside: string): Picture => ({ kind: 'picture', name, svg: svg(w, h, inside), w, h })

/** Amulets are round, seals have six sides. */
const shapes: Record<string, (color: string, width: number) => string> = {
  circle: (color, width) => disc(55, 55, 48, width ? 'none' : '#1A2347', { line: color, width: width || 4 }),
  hexagon: (color, width) =>
    path('M55 7L97 31V79L55 103L13 79V31Z', width ? 'none' : '#1A2347', { line: color, width: width || 4, more: 'stroke-linejoin="round"' }),
}

const badge = (icon: string, fill: string) =>
  picture(icon, BADGE, BADGE, disc(20, 20, 17, fill, { line: theme.night[0], width: 2 }) + drawIcon(icon, 9, 9, 22, '#FFF4E4'))

const all: Record<string, Picture> = { type_gift: badge('gift', theme.seal[0]), type_expire: badge('time', theme.state.out) }
for (const level of theme.quality.keys()) {
  all[`quality_${level}`] = cellFloor(level, CELL)
  all[`frame_${level}`] = cellFrame(level, CELL)
}
for (const [i, [shape, draw]] of Object.entries(shapes).entries()) {
  all[`${shape}Progress`] = picture(shape, CELL, CELL, draw(theme.lamp[1], 7))
  for (const level of [1, 2, 3, 4, 5]) all[`equip_${i + 1}_${level}`] = picture(shape, CELL, CELL, draw(theme.quality[level], 0))
}
for (const id of Object.keys(icons)) {
  all[id] = picture(id, ICON, ICON + 3, iconWithShade(id, 0, 0, ICON, PAPER, 3))
  all[`${id}_e`] = picture(id, 52, 55, iconWithShade(id, 0, 0, 52, PAPER, 3))
}

export default all
