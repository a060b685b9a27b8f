/** The fields of a battle's snapshot that decide what is loaded. */
import type { RoleType } from '#common/define/Enums'
import type { BattleKind } from '#session/battle/battleRecords'
import type { Customizations } from '#tables/readers/EffectSuffixConfig'

/** An item or a box; `cid` is the id of its row. */
interface SnapshotThing {
  cid: number
}

export interface SnapshotUser {
  userID: string
  camp: number
  roleType?: RoleType
  roleId?: number
  itemList?: (SnapshotThing | null)[]
  keyList?: (SnapshotThing | null)[]
  useCustomize?: Customizations
  useRoleInfo?: { skinId?: number }
}

export interface SnapshotHero {
  /** Missing if the hero belongs to no player. */
  userID?: string
  roleId: number
  roleType?: RoleType
  skinId: number
  useCustomize?: Customizations
  status?: { statusId: number }[]
}

export interface SnapshotElement {
  id: number
  /** In place of the effect in its row. */
  effectId?: number
}

export interface BattleSnapshot extends BattleKind {
  mapId?: number
  userList?: SnapshotUser[]
  heroList?: SnapshotHero[]
  boxList?: SnapshotThing[]
  itemList?: SnapshotThing[]
  sceneList?: SnapshotElement[]
}
