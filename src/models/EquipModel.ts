import { above } from '#common/above'
import { ItemType, RoleType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { RoleInfo } from '#models/vo/RoleInfo'
import type { BaseEquipSlotConfig } from '#tables/BaseEquipSlotConfig'
import { listOf } from '#tables/listOf'
import { EquipSlotGhostConfig } from '#tables/readers/EquipSlotGhostConfig'
import { EquipSlotHumanConfig } from '#tables/readers/EquipSlotHumanConfig'
import type { DivDesc } from '#tables/readers/ItemConfig'
import { ItemEntryConfig } from '#tables/readers/ItemEntryConfig'
import { ValueDescConfig } from '#tables/readers/ValueDescConfig'

/** The sum of what equipment adds to one attribute. */
export interface DivDescSum {
  value: number
  /** Upper limit of `value`; its negative is the lower one. */
  maxValue: number
  desc: string
  unit: string
  isAffectBase: number
  isAffectCD: number
}

/** By attribute, a row of `ValueDescConfig`. */
export type DivDescMap = Record<number, DivDescSum>

/** Which role wears which equipment, and the sums of its effects. */
export class EquipModel {
  private static _inst: EquipModel | undefined

  static get inst(): EquipModel {
    EquipModel._inst ??= new EquipModel()
    return EquipModel._inst
  }

  /** Items by `rid`, in the order of their slots. */
  getEquippedRidListByRoleID(roleID: number): string[] {
    return unique(Object.values(MVCMgr.roleProxy.getRoleInfo(roleID)?.equipList ?? {}))
  }

  /** Record ids of the equipment that any usable role wears. */
  getEquippedRidList(): string[] {
    return unique(MVCMgr.roleProxy.getAllRoleList().flatMap((role) => Object.values(role.equipList)))
  }

  /** Equipment that no role wears. */
  getAllUnEquippedItemList(): ItemInfo[] {
    return this.filterUnEquippedItem(MVCMgr.itemProxy.getItemDatasByType(ItemType.EQUIP))
  }

  // --- these remove the other items from the given list

  filterEquippedItem(list: ItemInfo[]): ItemInfo[] {
    return filterInPlace(list, this.getEquippedRidList(), true)
  }

  filterUnEquippedItem(list: ItemInfo[]): ItemInfo[] {
    return filterInPlace(list, this.getEquippedRidList(), false)
  }

  filterRoleEquippedItem(list: ItemInfo[], roleID: number): ItemInfo[] {
    return filterInPlace(list, this.getEquippedRidListByRoleID(roleID), true)
  }

  filterRoleUnEquippedItemList(list: ItemInfo[], roleID: number): ItemInfo[] {
    return filterInPlace(list, this.getEquippedRidListByRoleID(roleID), false)
  }

  /** The roles that wear the item. */
  filterRolesByItemRid(rid: string): RoleInfo[] {
    return MVCMgr.roleProxy.getAllRoleList().filter((role) => role.findEquip(rid) >= 0)
  }

  /** 1: some role wears it. For sorting. */
  sortOnItem(rid: string): number {
    return this.filterRolesByItemRid(rid).length > 0 ? 1 : 0
  }

  getSlotConfig(roleType: RoleType | undefined): BaseEquipSlotConfig {
    return roleType === RoleType.HUMAN ? EquipSlotHumanConfig.getInstance() : EquipSlotGhostConfig.getInstance()
  }

  // --- sums of effects; attributes have an ordinary and an alternative value, limit and unit

  getAllDivDescMapByRole(roleID: number, alternative = false): DivDescMap {
    const sums: DivDescMap = {}
    for (const rid of this.getEquippedRidListByRoleID(roleID)) {
      const item = MVCMgr.itemProxy.getItemInfoByRid(rid)
      if (!item) continue
      this.setDescMap(sums, item.itemTypeData.divDesc, alternative)
      for (const [owner, entryID] of Object.values(item.entryInfo).flat()) {
        if (Number(owner) !== Number(roleID) || !entryID) continue
        this.setDescMap(sums, ItemEntryConfig.getInstance().getTypeData(entryID)?.divDesc, alternative)
      }
    }
    return sums
  }

  /** By ascending attribute. */
  getAllDivDescByRole(roleID: number, alternative = false): DivDescSum[] {
    return Object.values(this.getAllDivDescMapByRole(roleID, alternative))
  }

  /** Adds one description to the sums. */
  setDescMap(sums: DivDescMap, divDesc: DivDesc | null | undefined, alternative = false): DivDescMap {
    for (const { id, value, value1 } of listOf(divDesc?.descList)) {
      const isAlternative = alternative && !!value1
      const sum = sums[id] ?? newSum(id, isAlternative)
      if (!sum) continue
      sums[id] = sum
      const total = Math.round((sum.value + Number(isAlternative ? value1 : value)) * 100) / 100
      const max = Math.abs(sum.maxValue) || Infinity
      sum.value = Math.min(max, Math.max(-max, total))
    }
    return sums
  }
}

/** undefined for an attribute that the table lacks. */
function newSum(id: number, isAlternative: boolean): DivDescSum | undefined {
  const row = ValueDescConfig.getInstance().getTypeData(id)
  if (!row) return undefined
  const { desc, max, max1, unit, unit1, isAffectBase, isAffectCD } = row
  return { value: 0, maxValue: isAlternative ? max1 : max, desc, unit: isAlternative ? unit1 : unit, isAffectBase, isAffectCD }
}

function unique(rids: string[]): string[] {
  return [...new Set(rids)]
}

function filterInPlace(list: ItemInfo[], rids: string[], equipped: boolean): ItemInfo[] {
  const kept = list.filter((item) => rids.includes(item.rid) === equipped)
  list.splice(0, list.length, ...kept)
  return list
}

declare module '#common/above' {
  interface Above {
    EquipModel: typeof EquipModel
  }
}
above.EquipModel = EquipModel
