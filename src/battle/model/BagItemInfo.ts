import { CombatDefine } from '#battle/define/CombatDefine'
import type { BagEntry, BagKind, Id } from '#battle/define/snapshot'
import { battleTimeOf } from '#common/BattleTime'
import type { Tagged } from '#platform/ui/text/Tagged'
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
  /** After a request, the slot stays grey until this time. */
  sendTime = 0
  /** Data that a trial adds to the next request to use the item. */
  ATSendData: Record<string, unknown> | null = null
  /** Whether a hand points at the slot. */
  showHandMc = false
  /** Text of the slot's bubble; "": none. */
  usePromptDesc: string | Tagged = ''

  /** `uid` has the type that the server sends, because requests return it. */
  constructor(readonly uid: Id) {}

  /** The name of a key's element. */
  get name(): string {
    return CombatDefine.FIVE_NAME[this.color] ?? ''
  }

  /** The present row. An item with levels changes into the row `upID` with each use. */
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
