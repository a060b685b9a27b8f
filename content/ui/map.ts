/** The town as battles show it, and its plan for the minimap. Both are drawn from its layout, so they agree with its walls. */
import type { Area, Thing } from '#content/maps/layout'
import { TILE } from '#content/maps/layout'
import { scenery } from '#content/maps/scenery'
import type { House } from '#content/maps/town'
import { bridge, houses, square, streets, town } from '#content/maps/town'
import type { Box } from './kit/index'
import { bare, drawing, face, part, picture, text, theme, uiPackage } from './kit/index'
import { box } from './kit/svg'

const { groups, size } = town
const whole: Area = [0, 0, ...size]

/** All edges are rounded, so that neighbours meet. */
function placeOf([left, top, w, h]: Area, unit: number): Record<'x' | 'y' | 'w' | 'h', number> {
  const [x, y, right, bottom] = [left, top, left + w, top + h].map((tiles) => Math.round(tiles * unit))
  return { x, y, w: right - x, h: bottom - y }
}

const areasOf = (things: Thing[]) => things.map(({ at }) => at)
const wallsNamed = (name: string) => areasOf(groups.wall.filter((wall) => wall.name === name))

// --- the map: layers of nothing but pictures

const layers = Object.entries(scenery).map(([name, laid]) => part(name, { w: 0, h: 0 }, ...laid.map(([drawn, area]) => face(drawn, placeOf(area, TILE)))))
const map = bare(size[0] * TILE, size[1] * TILE, {}, ...layers)

uiPackage(town.dir, { map }, { bundle: 'map', folder: `${town.dir}/fui` })

// --- the minimap, at twice the size at which the corner of the screen shows it

export const PLAN = 440
const UNIT = PLAN / size[0]

function patches(areas: Area[], color: string, radius = 0): string {
  return areas
    .map((area) => placeOf(area, UNIT))
    .map(({ x, y, w, h }) => box(x, y, w, h, radius, color))
    .join('')
}

export const plan = [
  patches([whole], theme.night[2]),
  patches([...streets, square, bridge], '#303B68'),
  patches(areasOf(groups.grass), '#1F5A45', 8),
  // Darker and greener than the shelters.
  patches(areasOf(groups.waters), '#1A4559', 10),
  patches(areasOf(groups.room), theme.night[3]),
  patches(wallsNamed('house'), theme.night[5], 3),
  patches(wallsNamed('wall'), theme.words.off),
  patches(wallsNamed('well'), theme.words.off, PLAN),
]

/** While the poison fog spreads, a room is a shelter or it is not. The texts call the shelters blue. */
function room({ id, at }: House): Box {
  const { w, h } = placeOf(at, UNIT)
  const tint = (page: string, color: string) => face(drawing(w, h, box(0, 0, w, h, 0, color, { alpha: 0.45 })), { show: { c1: page } })
  return part(
    `room_${id}`,
    { ...placeOf(at, UNIT), controllers: { c1: ['plain', 'safe', 'open'] } },
    tint('safe', theme.element.water[1]),
    tint('open', theme.seal[0]),
  )
}

const uiSkin = bare(
  PLAN,
  PLAN,
  { controllers: { showWord: ['yes', 'no'], mapShow: ['shown', 'waiting'], duwu: ['clear', 'fog'] } },
  picture('plan', drawing(PLAN, PLAN, plan.join('')), { show: { mapShow: 'shown' } }),
  picture('fog', drawing(8, 8, box(0, 0, 8, 8, 0, theme.element.earth[2], { alpha: 0.5 })), { w: PLAN, h: PLAN, show: { duwu: 'fog' } }),
  ...houses.map(room),
  ...houses.map(({ name, at }) =>
    text('', name, {
      ...placeOf(at, UNIT),
      x: placeOf(at, UNIT).x - 10,
      w: placeOf(at, UNIT).w + 20,
      // Above the house, because coffers and other marks lie inside.
      y: placeOf(at, UNIT).y - 29,
      h: 30,
      style: 'label',
      size: 20,
      align: 'center',
      show: { showWord: 'yes' },
    }),
  ),
)

uiPackage('townIcon', { uiSkin }, { bundle: 'map', folder: 'townIcon' })
