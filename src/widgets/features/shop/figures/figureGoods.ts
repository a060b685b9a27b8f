/** Roles and skins as goods: who they are, how they rank, and how they can be had. */

import { MVCMgr } from '#framework/MVCMgr'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { WITH_ACTIVITY } from '#tables/readers/ShopConfig'
import type { ShopRecommendTypeData } from '#tables/readers/ShopRecommendConfig'

/** Pages of the controller "ctrlState". Goods that aren't owned stand on the page after their `onlyShow`. */
export enum SalePage {
  Owned,
  OnSale,
  OnlyShown,
  InActivity = 4,
  Ended = 8,
  NotBegun,
}

export interface FigureGoods {
  goods: ShopTypeData
  role: RoleTypeData
  /** For a role, its first. */
  skin: RoleSkinTypeData
  isSkin: boolean
}

export interface RecommendedFigure extends FigureGoods {
  row: ShopRecommendTypeData
}

/** undefined if the tables lack the goods, their role or their skin, so that the page can still show all others. */
export function figureOf(goods: ShopTypeData | null): FigureGoods | undefined {
  const roleOnSale = goods?.roleList?.[0] && RoleConfig.inst.getTypeData(goods.roleList[0].id)
  const skin = RoleSkinConfig.inst.getTypeData(roleOnSale ? roleOnSale.defaultSkin : goods?.skinList?.[0]?.id)
  const role = skin?.roleTypeData
  return goods && role ? { goods, role, skin, isSkin: skin.id !== role.defaultSkin } : undefined
}

/** Goods that are only lent for some days can still be bought. */
export function isOwnedForever({ role, skin, isSkin }: FigureGoods): boolean {
  const owned = MVCMgr.roleProxy.getRoleInfo(role.id)
  return !!(isSkin ? owned?.getRoleSkinInfo(skin.id) : owned)?.forever
}

/** Cards of skins also show that an activity hasn't begun, and treat goods that name no activity as over. */
export function salePage(goods: ShopTypeData, isOwned: boolean, isSkinCard = false): SalePage {
  if (isOwned) return SalePage.Owned
  if (goods.onlyShow === WITH_ACTIVITY && goods.misc) {
    if (isSkinCard && goods.isActivityNoOpen) return SalePage.NotBegun
    if ((isSkinCard || goods.misc.activityID) && goods.isActivityEnd) return goods.actEndShow + 1
  }
  return goods.onlyShow + 1
}

/** The rank of goods that are obtained elsewhere, by their `onlyShow`. */
const SHOWN_RANKS: Readonly<Record<number, number>> = { 1: 4, 2: 3.4, 4: 3.5, 5: 2, 6: 3.6 }
const OWNED_RANK = 8

function priceRank({ price }: ShopTypeData): number | undefined {
  if ((price?.emoney ?? 0) > 0) return 1.1
  return (price?.smoney ?? 0) > 0 ? 1.2 : undefined
}

function activityRank(goods: ShopTypeData): number {
  const byActivity = 0.01 * (goods.misc?.activityID ?? 0)
  if (goods.isActivityNoOpen) return 6
  if (!goods.isActivityEnd) return 3 + byActivity
  if (goods.actEndShow + 1 === SalePage.Ended) return 7
  return goods.price ? (priceRank(goods) ?? 4) : 5 + byActivity
}

/** Lower ranks come first. Goods that are sold only for the common currency have none. */
export function getRoleOrderID(goods: ShopTypeData, isOwned: boolean): number | undefined {
  if (isOwned) return OWNED_RANK
  return goods.onlyShow === WITH_ACTIVITY ? activityRank(goods) : (SHOWN_RANKS[goods.onlyShow] ?? priceRank(goods))
}

interface Ranked {
  figure: FigureGoods
  rank: number | undefined
}

/** By rank where both have one, then humans before ghosts, then the newest first. */
function orderArrFunc(a: Ranked, b: Ranked): number {
  const byRank = a.rank === undefined || b.rank === undefined ? 0 : a.rank - b.rank
  return byRank || a.figure.role.type - b.figure.role.type || b.figure.goods.id - a.figure.goods.id
}

export function orderFigures(rows: readonly ShopTypeData[]): FigureGoods[] {
  return rows
    .flatMap((goods) => figureOf(goods) ?? [])
    .map((figure) => ({ figure, rank: getRoleOrderID(figure.goods, isOwnedForever(figure)) }))
    .sort(orderArrFunc)
    .map(({ figure }) => figure)
}
