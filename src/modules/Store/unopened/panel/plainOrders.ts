/** true: owned for ever. `id`: of the role's goods, which is also the id of the role. */
import { MVCMgr } from '#framework/MVCMgr'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'

export const isRoleOwned = (id: number) => MVCMgr.roleProxy.getRoleInfo(id)?.endTime === 0

function sortByGroup(goods: readonly ShopTypeData[], groupOf: (one: ShopTypeData) => number): ShopTypeData[] {
  return [...goods].sort((a, b) => groupOf(a) - groupOf(b))
}

/** First the goods that can be bought, then those that are only shown, then those that the player owns. */
export const orderBySale = (goods: readonly ShopTypeData[]) => sortByGroup(goods, ({ id, onlyShow }) => (isRoleOwned(id) ? 2 : Number(onlyShow > 0)))

export const orderHumanArr = () => orderBySale(ShopConfig.inst.allSaleHuman)

/** Roles that the player doesn't own come first. */
export const orderGhostArr = () => sortByGroup(ShopConfig.inst.allSaleGhost, ({ id }) => Number(!!MVCMgr.roleProxy.getRoleInfo(id)))
