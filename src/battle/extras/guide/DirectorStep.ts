import type { CofferGuidePoint, GuideComp } from '#battle/comps/GuideComp'
import type { MoveState } from '#battle/define/BattleEnums'
import type { Id } from '#battle/define/snapshot'
import type { EntityKind } from '#battle/extras/guide/actors'
import type { ScriptRef } from '#tables/ScriptRef'

/** The value of `add`, `remove`, `status_type` and a script's `type` that means yes. */
export const ON = 1

/**
 * The parameters of a step of `BattleGuideMgr`. Each operation reads a few of them. In the tables some steps name their role by `guideUid` and others by
 * `guideId`. Parameters of type `unknown` are switches: only their presence counts.
 */
export interface DirectorStep extends EntityKind {
  guideUid?: Id
  guideId?: Id
  /** Guide uids, skill ids or actions. */
  list?: readonly Id[]
  id?: Id
  color?: number

  // --- places
  posX?: number
  posY?: number
  x?: number
  y?: number
  width?: number
  height?: number
  /** Squared. */
  distance?: number
  /** Degrees. */
  angle?: number
  /** The area in which a trap has to be put. */
  data?: GuideComp['trapData']
  coffer?: readonly CofferGuidePoint[]

  // --- walks
  speed?: number
  moveState?: MoveState
  /** Whether a downed role is left where it is. */
  floor?: unknown
  /** From now on, snapshots don't change the role's place. */
  reconnectPos?: unknown
  /** The role vanishes on arrival. */
  guideHide?: unknown
  collision?: unknown

  // --- states
  hide?: unknown
  disenable?: unknown
  /** `ON`: the status is added; anything else: it is removed. */
  add?: number
  status_type?: number
  remove?: number
  statusId?: number
  hp?: number
  skillId?: number
  /** What a skill sends, wherever the player aims. */
  param?: Record<string, unknown>
  desc?: string
  script?: ScriptRef
}
