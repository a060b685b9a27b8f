/** The fields of a battle's snapshot that decide what is loaded. */
import type { RoleType } from '#common/define/Enums'
import type { BattleKind } from '#session/battle/battleRecords'
import { listOf } from '#tables/listOf'
import type { Customizations } from '#tables/readers/EffectSuffixConfig'

/** Servers may send empty entries. */
type Entries<Entry> = readonly (Entry | null)[]

export function entriesOf<Entry>(list: Entries<Entry> | null | undefined): Entry[] {
  return listOf(list).filter((entry) => entry !== null)
}

/** An item or a box; `cid` is the id of its row. */
interface SnapshotThing {
  cid: number
}

export interface SnapshotUser {
  userID: string | number
  camp: number
  roleType?: RoleType
  roleId?: number
  itemList?: Entries<SnapshotThing>
  keyList?: Entries<SnapshotThing>
  useCustomize?: Customizations
  useRoleInfo?: { roleId?: number; skinId?: number }
}

export interface SnapshotHero {
  /** Missing if the hero belongs to no player. */
  userID?: string | number
  roleId: number
  roleType?: RoleType
  skinId: number
  useCustomize?: Customizations
  status?: Entries<{ statusId: number }>
}

export interface SnapshotElement {
  id: number
  /** In place of the effect in its row. */
  effectId?: number
}

export interface BattleSnapshot extends BattleKind {
  mapId?: number
  userList?: Entries<SnapshotUser>
  heroList?: Entries<SnapshotHero>
  boxList?: Entries<SnapshotThing>
  itemList?: Entries<SnapshotThing>
  sceneList?: Entries<SnapshotElement>
}
