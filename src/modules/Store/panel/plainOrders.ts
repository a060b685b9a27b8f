/** Orders of role goods that go by the table alone. Here the id of the goods is that of their role. */
import { MVCMgr } from '#framework/MVCMgr'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'

export const isRoleOwned = (id: number) => MVCMgr.roleProxy.getRoleInfo(id)?.endTime === 0

function inGroups(goods: readonly ShopTypeData[], groupOf: (one: ShopTypeData) => number): ShopTypeData[] {
  return [...goods].sort((a, b) => groupOf(a) - groupOf(b))
}

/** What is on sale, then what is only shown, then what the player owns. */
export const orderBySale = (goods: readonly ShopTypeData[]) => inGroups(goods, ({ id, onlyShow }) => (isRoleOwned(id) ? 2 : Number(onlyShow > 0)))

export const orderHumanArr = () => orderBySale(ShopConfig.inst.allSaleHuman)

/** Roles that the player doesn't own come first. */
export const orderGhostArr = () => inGroups(ShopConfig.inst.allSaleGhost, ({ id }) => Number(!!MVCMgr.roleProxy.getRoleInfo(id)))
