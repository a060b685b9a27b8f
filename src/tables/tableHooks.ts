import { alwaysFilled } from '#common/registrations'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { ActivityTypeData } from '#tables/readers/ActivityConfig'

/** What tables know of a role of the player. */
export interface OwnRole {
  id: number
  level: number
  hasRole: boolean
  forever?: number | boolean
}

/** What tables ask the model of the player's roles. */
export interface PlayerRoles {
  getRoleInfo(roleID: number): OwnRole | null | undefined
  getAllRoleList(): OwnRole[]
  getRoleListByType(roleType: number): OwnRole[]
  getSkinInfo(skinID: number): { forever?: number | boolean } | null | undefined
  getRoleTalentInfo(roleID: number, talentID: number): { talentLevel: number }
  /** Data that the role book keeps until the client is closed. */
  // biome-ignore lint/suspicious/noExplicitAny: each note has a shape of its own
  getCustomData(key: number | string): any
  /** Bits by chapter. */
  getRoleStoryReward(roleID: number): number | undefined
  getRolePlotVotes(roleID: number): number | undefined
}

/** What tables ask the model of the player's bag. */
export interface PlayerItems {
  getItemInfoByRid(rid: string): { itemTypeData: { subType: number; quality: number } } | undefined
  getCanItemTotalAmount(id: number): number
}

/** Functions that tables need of the floors above them. Their owners set them when they are loaded. */
export const tableHooks = alwaysFilled('tableHooks', {
  /** Reports a faulty table to the log service. */
  reportFault(_memo: Record<string, unknown>): void {},

  /** Tells the game server of a known anomaly, see `ClientBugAppearEnum`. */
  reportBug(_bug: number): void {},

  /** The rewards of a bonus record, as screens list them. */
  analysisBonus: (_bonus: object): ItemInfo[] => [],

  isActivityOver: (row: ActivityTypeData): boolean => row.hasEnded,

  /** Whether an activity has nothing left to give. */
  isActivityFinished: (_id: number): boolean => false,

  /** Bits: the strategy tips that the player has looked at in this run. */
  strategyDot: (): number | undefined => 0,

  /** Until the model is loaded, the player has no roles. */
  roles: {
    getRoleInfo: () => undefined,
    getAllRoleList: () => [],
    getRoleListByType: () => [],
    getSkinInfo: () => undefined,
    getRoleTalentInfo: () => ({ talentLevel: 0 }),
    getCustomData: () => undefined,
    getRoleStoryReward: () => 0,
    getRolePlotVotes: () => 0,
  } as PlayerRoles,

  items: { getItemInfoByRid: () => undefined, getCanItemTotalAmount: () => 0 } as PlayerItems,
})
