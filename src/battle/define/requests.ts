/** Records with which controls and scripts request something from the battle's server. Places are in scene units, angles in radians. */
import type { ClientData } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { BattleBarrageType, BattleChatChannel, MovePathType } from '#common/define/Enums'
import type { Vec2 } from '#platform/util/geometry'

/** The place and direction at which a skill or an item is aimed. Scripts add fields of their own, which are sent to the server as they are. */
interface Aim {
  radian?: number
  pos?: Vec2
  clientData?: ClientData
  [field: string]: unknown
}

/** A move that the player's role asks for. */
export interface MoveRequest {
  /** The role's present place. */
  pos: Vec2
  target: Vec2
  rad: number
  movePathType: MovePathType
  cornerPos?: Vec2 | null
  /** false: it continues the last move round a corner. */
  isNewMove?: boolean
  /** Whether the server has corrected the role's place or target since the last move. */
  afterAdjust?: boolean
  walkByWall?: boolean
}

export interface CastRequest extends Aim {
  skillId: number
  targetHeroUid?: Id
  effectUid?: Id
  /** The look that a disguise takes. */
  skinId?: number
}

export interface UseItemRequest extends Aim {
  /** The item's row. */
  id?: number
  /** The bag entry's uid; the link fills it in. */
  itemId?: number
  doorId?: string
}

export interface OpenBoxRequest {
  radian: number
  boxId: Id
}

export interface OpenBoxByItemRequest {
  radian: number
  itemUid: Id
}

export interface RescueRequest {
  radian: number
  targetHeroUid: Id
}

export interface ChatRequest {
  channel: BattleChatChannel
  type?: BattleChatChannel
  barrageType?: BattleBarrageType
  userID: Id
  desc: string
  /** The text again, when the player has typed it. */
  logChat?: string
}

/** A mark that a player sets on the minimap for the own camp. */
export interface MinimapSignal extends Vec2 {
  index: number
  type: number
  camp: number
}

/** What the signal indicator last showed, for the record of the battle. */
export interface PingRecord {
  ping: number
  frameID: number
  color: number
}
