import type { GameModeID, RoleType } from '#common/define/Enums'

/** What the battle opens its settings with. */
export interface BattleSettingData {
  /** What the player knows about each element, from metal to earth. 0: nothing, 1: it isn't his, 2: it is his. */
  meList: readonly number[]
  /** The last two things that he has learned about his element. */
  descList: readonly string[]
  roleType: RoleType
  die: number
  /** A time stamp of the server, in ms. */
  beginTime: number
  battleType: number
  battleMode: GameModeID
}
