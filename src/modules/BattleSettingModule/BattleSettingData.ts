import type { GameModeID, RoleType } from '#common/define/Enums'

/** What the battle opens its settings with. */
export interface BattleSettingData {
  /** By element from metal to earth: 0 open, 1 not the player's, 2 his. */
  meList: readonly number[]
  /** The last two things that he has learned about it. */
  descList: readonly string[]
  roleType: RoleType
  die: number
  /** A time stamp of the server, in ms. */
  beginTime: number
  battleType: number
  battleMode: GameModeID
}
