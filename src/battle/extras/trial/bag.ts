/*
 * Selects bag items by their table row.
 */
import { CombatDefine } from '#battle/define/CombatDefine'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'

/** The player's items of that row, without keys. */
export function itemsOf(player: BattleRoleInfo | undefined, itemId: number | undefined): BagItemInfo[] {
  // A missing player gives an empty array. Items without `typeData` drop out before their `id` is
  // read.
  return player?.getAllItemByType(CombatDefine.BAG_TYPE_ITEM).filter(({ typeData }) => typeData && typeData.id === itemId) ?? []
}
