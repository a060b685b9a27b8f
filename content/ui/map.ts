/** The town as battles show it, and its plan for the minimap. Both are drawn from its layout, so they agree with its walls. */
import * as art from '#content/maps/art'
import type { Area, Thing } from '#content/maps/layout'
import { TILE } from '#content/maps/layout'
import type { House } from '#content/maps/town'
import { houses, streets, town } from '#content/maps/town'
import type { Box } from './kit/index'
import { bare, drawing, part, picture, text, theme, uiPackage } from './kit/index'
import type { Asset } from './kit/pictures'
import { box } from './kit/svg'

const { groups, size } = town
const whole: Area = [0, 0, ...size]

function placeOf(area: Area, unit: number): Record<'x' | 'y' | 'w' | 'h', number> {
  const [x, y, w, h] = area.map((tiles) => Math.round(tiles * unit))
  return { x, y, w, h }
}

const areasOf = (things: Thing[]) => things.map(({ at }) => at)
const straightWalls = areasOf(groups.wall.filter(({ round }) => !round))
const wells = areasOf(groups.wall.filter(({ round }) => round))

// --- the map: layers of nothing but pictures. A layer's name says where battles put it.

const lay = (drawn: Asset, areas: Area[]) => areas.map((area) => picture('', drawn, placeOf(area, TILE)))
const layer = (name: string, ...pictures: Box[][]) => part(name, placeOf(whole, TILE), ...pictures.flat())

/** One for each tile, so that they sway one by one; every other row stands a little aside. */
function tuftsIn([x, y, w, h]: Area): Area[] {
  return Array.from({ length: w * h }, (_, i) => {
    const row = Math.floor(i / w)
    return [x + (i % w) - 0.25 + 0.3 * (row % 2), y + row - 0.5, 1.2, 1.5]
  })
}

const map = bare(
  size[0] * TILE,
  size[1] * TILE,
  {},
  layer('base_zero', lay(art.earth, [whole])),
  layer('back', lay(art.paving, streets), lay(art.boards, areasOf(groups.room)), lay(art.pond, areasOf(groups.waters))),
  layer('grass', lay(art.tuft, areasOf(groups.grass).flatMap(tuftsIn))),
  layer('wall', lay(art.wall, straightWalls), lay(art.well, wells), lay(art.table, areasOf(groups.table)), lay(art.fence, areasOf(groups.table_sp))),
  layer('front', lay(art.crown, areasOf(groups.lightBarrier))),
)

uiPackage(town.dir, { map }, { bundle: 'map', folder: `${town.dir}/fui` })

// --- the minimap, at twice the size at which the corner of the screen shows it

const PLAN = 440
const UNIT = PLAN / size[0]

function patches(areas: Area[], color: string, radius = 0): string {
  return areas
    .map((area) => placeOf(area, UNIT))
    .map(({ x, y, w, h }) => box(x, y, w, h, radius, color))
    .join('')
}

const plan = [
  patches([whole], theme.night[2]),
  patches(streets, theme.night[4]),
  patches(areasOf(groups.grass), theme.element.wood[2], 8),
  patches(areasOf(groups.waters), theme.element.water[2], 16),
  patches(areasOf(groups.room), theme.night[3]),
  patches(straightWalls, theme.brass[2]),
  patches(wells, theme.brass[2], PLAN),
]

/** While the poison fog spreads, a room is a shelter or it is not. */
function room({ id, at }: House): Box {
  const { w, h } = placeOf(at, UNIT)
  const tint = (page: string, color: string) => picture('', drawing(w, h, box(0, 0, w, h, 0, color, { alpha: 0.45 })), { show: { c1: page } })
  return part(
    `room_${id}`,
    { ...placeOf(at, UNIT), controllers: { c1: ['plain', 'safe', 'open'] } },
    tint('safe', theme.words.good),
    tint('open', theme.seal[0]),
  )
}

const uiSkin = bare(
  PLAN,
  PLAN,
  { controllers: { showWord: ['yes', 'no'], mapShow: ['shown', 'waiting'] } },
  picture('plan', drawing(PLAN, PLAN, plan.join('')), { show: { mapShow: 'shown' } }),
  ...houses.map(room),
  ...houses.map(({ name, at }) =>
    text('', name, { ...placeOf(at, UNIT), y: placeOf(at, UNIT).y + 26, h: 34, style: 'label', size: 24, align: 'center', show: { showWord: 'yes' } }),
  ),
)

uiPackage('townIcon', { uiSkin }, { bundle: 'map', folder: 'townIcon' })
