/** Who and what takes part in the two lessons, and where. */

import { TILE } from '#content/maps/layout'
import type { Vec2 } from '#platform/util/geometry'

export interface Actor {
  /** The number by which steps name the actor. The player is 1, which is also his user id in a record. */
  guideUid: number
  heroUid: number
  roleId: number
  /** 0: the ghost. */
  element: number
  name: string
}

export const tile = (x: number, y: number): Vec2 => ({ x: x * TILE, y: y * TILE })

export const [HUMAN_ROLE, GHOST_ROLE] = [105, 308]

const actor = (guideUid: number, roleId: number, element: number, name: string): Actor => ({ guideUid, heroUid: 999 + guideUid, roleId, element, name })

/** A place beyond the walls that keep the player in, for actors who aren't needed yet. */
export const offStage = ({ guideUid }: Actor): Vec2 => tile(48 + 2 * guideUid, 3)

/** Their roles look like other elements or like none: beginners learn to trust the badges alone. */
const metal = (uid: number) => actor(uid, 102, 1, '灯花')
const wood = (uid: number) => actor(uid, 106, 2, '小满')
const water = (uid: number) => actor(uid, 109, 3, '阿溪')
const fire = (uid: number) => actor(uid, 101, 4, '金铃')

export const humanLesson = {
  me: actor(1, HUMAN_ROLE, 5, ''),
  mate: wood(2),
  others: [metal(3), water(4), fire(5)],
  ghost: actor(6, 301, 0, '残灯'),
  start: tile(12, 24),
  keyBox: { boxId: 10_001, guideUid: 1, pos: tile(36, 26) },
  coffer: { boxId: 10_002, guideUid: 2, pos: tile(42, 35), color: 2 },
  itemBox: { boxId: 10_003, guideUid: 3, pos: tile(46, 29) },
  key: { uid: 20_001, cid: 800, color: 2 },
  /** The only entry of the bag that can be used in a lesson, by the client's own rules. */
  torch: { uid: 20_005, cid: 806, color: 0 },
}

export const ghostLesson = {
  me: actor(1, GHOST_ROLE, 0, ''),
  metal: metal(2),
  wood: wood(3),
  others: [water(4), fire(5), actor(6, 104, 5, '阿山')],
  start: tile(25, 24),
  coffer: { boxId: 10_002, guideUid: 2, pos: tile(42, 35), color: 4 },
}

export const Skill = { attack: 2010, kill: 2019, stealth: 308_101, appear: 308_102, dash: 308_201, blink: 308_501 } as const

export const Status = { held: 303, dazzled: 304, dashing: 105_001, unseen: 308_101 } as const
