/** Prepares the recorded battle of a lesson for this player. */

import type { BagEntry, BattleData, GroundItemEntry, Id } from '#battle/define/snapshot'
import { TypeDefine } from '#common/define/TypeDefine'
import { DAY_MS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { RoleConfig } from '#tables/readers/RoleConfig'

type Fields = Record<string, unknown>

/** What has changed in the battle by a step from which it can be resumed. */
export interface Progress {
  /** Each with the `uid` of its hero. */
  heroList?: Fields[]
  /** Each with the `guideUid` of its player. */
  userList?: Fields[]
  /** Each with its `boxId`. */
  boxList?: Fields[]
  addItem?: GroundItemEntry[]
}

/** The recorded battle knows the player as user 1. */
const isOwn = ({ userID }: { userID: Id }) => String(userID) === '1'

/** Returns a copy, because the record stays in the asset cache. `battleStatus` 0 keeps the recorded one. */
export function adaptRecord(record: BattleData, battleStatus: number, { heroList, userList, boxList, addItem }: Progress = {}): BattleData {
  const battle = structuredClone(record)
  const { userID, uid, userName, avatar } = GlobalValue.userInfo
  for (const user of battle.userList.filter(isOwn)) Object.assign(user, { userID, uid, userName, avatar })
  for (const hero of battle.heroList) {
    if (isOwn(hero)) hero.userID = userID
    const role = hero.clientMove && hero.attribs && RoleConfig.inst.getTypeData(hero.roleId, false)
    if (role) Object.assign(hero.attribs, { moveSpeed: inScene(role.moveSpeed), runSpeed: inScene(role.runSpeed || role.moveSpeed) })
  }
  battle.endTime = DAY_MS
  if (battleStatus > 0) battle.battleStatus = battleStatus

  mergeBy('uid', heroList, battle.heroList)
  mergeBy('guideUid', userList, battle.userList)
  mergeBy('boxId', boxList, battle.boxList ?? [])
  if (addItem) battle.itemList = [...(battle.itemList ?? []), ...structuredClone(addItem)]
  return battle
}

function inScene(speed: number): number {
  return Math.floor(speed / TypeDefine.TABLE_UNITS)
}

function mergeBy(key: string, changes: Fields[] | undefined, entries: object[]): void {
  for (const change of structuredClone(changes ?? []))
    for (const entry of entries as Fields[]) if (String(entry[key]) === String(change[key])) doMappingData(change, entry)
}

function doMappingData(source: Fields, target: Fields): void {
  for (const [key, value] of Object.entries(source)) {
    if (key === 'itemList') target.itemList = (value as (BagEntry | 'null' | null)[]).map(slotOf)
    else if (key === 'attribs' && target.attribs) doMappingData(value as Fields, target.attribs as Fields)
    else target[key] = value
  }
}

/** An item with a limited number of uses comes back with one, and only if the server says that the player still had it. */
function slotOf(entry: BagEntry | 'null' | null): BagEntry | null {
  if (!entry || entry === 'null') return null
  if (entry.useCnt === undefined) return entry
  return GlobalValue.userInfo.roerID > 0 ? { ...entry, useCnt: 1 } : null
}
