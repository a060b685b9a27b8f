/** What a role can do, as tiles: a sign, a value, and a bar where the value has a cap. `showAttributeTile` selects their pages. */
import { rowsOf } from '#content/tables/rowsOf'
import { ContentError } from './ContentError'
import { iconPicture } from './iconArt'
import { glow } from './panels'
import { bare, part } from './parts'
import type { Asset } from './pictures'
import { drawing, face, loader, picture } from './pictures'
import { trackAndBar } from './standard'
import { pillFace, rowFaceWithGift, trackFace } from './surfaces'
import { box, disc } from './svg'
import { theme } from './theme'
import type { Box, Place } from './types'

/** By the names in the tables, which a role's own values and the bonuses of equipment have in common. */
const SIGNS: Record<string, string> = {
  移动速度: 'fast',
  奔跑速度: 'run',
  体力: 'regen',
  攻击伤害: 'attack',
  灯光范围: 'human',
  近身视野: 'exposed',
  救援速度: 'heal',
  开箱速度: 'unlock',
  感知范围: 'signal',
  玄关速度: 'gate',
  金光冷却缩短: 'time',
  鬼手冷却缩短: 'grasp',
  挥袖冷却缩短: 'wait',
  技能冷却缩短: 'curse',
}

/** Items that the tiles of the same package show. */
export function attributeSigns(): Record<string, Asset> {
  const words = new Set([...rowsOf('prop'), ...rowsOf('valueDesc')].map(({ desc }) => desc as string))
  return Object.fromEntries(
    [...words].map((desc) => {
      const sign = SIGNS[desc]
      if (!sign) throw new ContentError(`content/ui/kit/attributes.ts: the attribute "${desc}" has no sign`)
      return [`Sign.${desc}`, drawing(32, 32, iconPicture(sign, 32, 'main').svg, { name: `sign.${sign}` })]
    }),
  )
}

const GREY = '#7E8186'
const STATES = ['none', 'some', 'capped']

const ring = (name: string, line: string) => drawing(50, 50, disc(25, 25, 25, theme.night[1], { line, width: 2.5 }), { name: `ring.${name}` })

const barFill = pillFace('bar.cool', 8, '#CFE4F2 > #6E9FC4', 'none', 0, 1)

/**
 * `size` is that of the value. `words` places the two texts that code fills: the name, and the value below it.
 * Without a cap there is no bar, and the rest stands in the middle.
 */
export function attributeTile(w: number, size: number, words: (name: Place, value: Place) => Box[]): Box {
  const h = 118
  const left = w < 180 ? 6 : 12
  const x = left + (w < 180 ? 54 : 64)
  const lower = (y: number) => ({ y, looks: { cap: { no: { y: y + 16 } } } })
  const sign = { x: left, ...lower(16) }
  const bar = { x: 14, y: 92, w: w - 28, h: 14 }
  const [none, some, capped] = STATES.map((state) => ({ state }))
  const tile = (name: string, fill: string, line: string) =>
    face(drawing(w, h, box(0, 0, w, h, theme.radius.field, fill, { line, width: 2 }), { name: `tile.${name}.${w}` }), { show: { state: name } })
  return bare(
    w,
    h,
    { controllers: { state: STATES, cap: ['no', 'yes'] } },
    tile('none', '#171F42', '#2A3560'),
    tile('some', '#222D59 > #192147', '#46658C'),
    face(rowFaceWithGift(h), { w, show: capped }),
    glow(96, { x: left - 23, ...lower(-7), alpha: 0.3, show: capped }),
    face(ring('none', theme.state.barred), { ...sign, show: none }),
    face(ring('some', '#CFE4F2'), { ...sign, show: some }),
    face(ring('capped', theme.lamp[1]), { ...sign, show: capped }),
    loader('icoSign', {
      optional: true,
      x: left + 9,
      w: 32,
      h: 32,
      y: 25,
      looks: { cap: { no: { y: 41 } }, state: { none: { color: GREY }, some: { color: theme.paper[0] }, capped: { color: theme.lamp[0] } } },
    }),
    ...words({ x, w: w - x - 6, h: 26, ...lower(12) }, { x, w: w - x - 6, h: size + 8, ...lower(36) }),
    part(
      'barCap',
      { ...bar, as: 'progress', opaque: false, optional: true, show: { cap: 'yes', state: ['none', 'some'] } },
      face(trackFace(bar.h), { at: 'fill' }),
      picture('bar', barFill, { x: 3, y: 3, w: bar.w - 6 }),
    ),
    part('', { ...bar, opaque: false, show: capped }, ...trackAndBar(bar.w, bar.h)),
  )
}
