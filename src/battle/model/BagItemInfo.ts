import { CombatDefine } from '#battle/define/CombatDefine'
import type { BagEntry, BagKind, Id } from '#battle/define/snapshot'
import { battleTimeOf } from '#common/BattleTime'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'

const PLAIN_FIELDS = ['amount', 'useCnt', 'color'] as const
const SERVER_TIMES = ['energyStorageStartTime', 'energyStorageTimeoutTime', 'useCD', 'useTime'] as const

/** A key or an item in a player's bag. Its times are battle times. */
export class BagItemInfo {
  typeData: ItemTypeData | null = null
  amount = 0
  /** The element of a key. */
  color = 0
  bag: BagKind = CombatDefine.BAG_TYPE_ITEM
  /** The slot, from 0. */
  index = 0
  /** Uses left; 0 once it has left the bag. */
  useCnt = 1
  /** Start and end of the cool-down. */
  useTime = 0
  useCD = 0
  /** Start and end of a use in progress. */
  startTime = 0
  useEndTime = 0
  energyStorageStartTime = 0
  energyStorageTimeoutTime = 0
  /** The slot stays grey until then after a request. */
  sendTime = 0
  /** What a step of a trial wants sent with the next use. */
  ATSendData: Record<string, unknown> | null = null
  /** A guiding hand points at the slot. */
  showHandMc = false
  /** Text of the slot's bubble; "": none. */
  usePromptDesc = ''

  /** `uid` is kept as the server sent it, for it goes back in requests. */
  constructor(readonly uid: Id) {}

  /** The name of a key's element. */
  get name(): string {
    return CombatDefine.FIVE_NAME[this.color] ?? ''
  }

  /** An item with levels turns into the next row with each use. A broken chain ends at its last row. */
  get curTypeData(): ItemTypeData | null {
    let row = this.typeData
    if (!row || this.useCnt === row.useCnt) return row
    for (let steps = row.level - this.useCnt; steps > 0 && row.upID; steps--) row = ItemConfig.inst.getTypeData(row.upID, false) ?? row
    return row
  }

  doItemData(entry: BagEntry): void {
    for (const name of PLAIN_FIELDS) this[name] = entry[name] ?? this[name]
    for (const name of SERVER_TIMES) {
      const stamp = entry[name]
      // 0 means "never", not a time long before the battle.
      if (stamp !== undefined) this[name] = battleTimeOf(stamp)
    }
    if (entry.itemId) this.typeData = ItemConfig.inst.getTypeData(entry.itemId)
  }
}
