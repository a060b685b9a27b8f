/** What the server says about a battle, as far as it decides what is loaded. */
import type { RoleType } from '#common/define/Enums'
import type { BattleKind } from '#session/battle/battleRecords'
import type { Customizations } from '#tables/readers/EffectSuffixConfig'

/** An item or a box, by its row. */
interface Thing {
  cid: number
}

export interface SnapshotUser {
  userID: string
  camp: number
  roleType?: RoleType
  roleId?: number
  itemList?: (Thing | null)[]
  keyList?: (Thing | null)[]
  useCustomize?: Customizations
  useRoleInfo?: { skinId?: number }
}

export interface SnapshotHero {
  /** Absent for a hero of no player. */
  userID?: string
  roleId: number
  roleType?: RoleType
  skinId: number
  useCustomize?: Customizations
  status?: { statusId: number }[]
}

export interface SnapshotElement {
  id: number
  /** Instead of its row's. */
  effectId?: number
}

export interface BattleSnapshot extends BattleKind {
  mapId?: number
  userList?: SnapshotUser[]
  heroList?: SnapshotHero[]
  boxList?: Thing[]
  itemList?: Thing[]
  sceneList?: SnapshotElement[]
}
