/** The goods that the server has chosen for the player, and when it chooses new ones. */
import { ItemQuality } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { ShopBFTypeData } from '#tables/readers/ShopBFConfig'
import { ShopBFConfig } from '#tables/readers/ShopBFConfig'

export interface Goods {
  /** Index in the stock. */
  pos: number
  data: ShopBFTypeData
  /** Per cent of the full price; 0 is free. */
  rate: number
  /** The item, if the row doesn't name one. */
  itemID?: number
  isOpen: boolean
}

interface Settings {
  /** "12:00", the earlier one first. */
  refreshTime: string[]
  /** The price of a refresh in jingcui. */
  refreshAmount: number
  daySpcCnt: number
}

export const settings = (): Settings => ShopBFConfig.inst.getTypeData('config')?.misc

/** Goods that these tables lack are left out. */
export function stock(): Goods[] {
  return (GlobalValue.userInfo.shopBF?.goods ?? []).flatMap(({ shopID, rate, itemID, num }, pos) => {
    const data = ShopBFConfig.inst.getTypeData(shopID)
    return data && ItemConfig.inst.getTypeData(itemID || data.iconId) ? { pos, data, rate, itemID, isOpen: !!num } : []
  })
}

export const itemOf = ({ itemID, data }: Goods) => ItemConfig.inst.getTypeData(itemID || data.iconId) as ItemTypeData

export const discounted = (fullPrice: number, { rate }: Goods) => Math.floor((fullPrice * rate) / 100)

export const isSameOffer = (a: Goods, b: Goods) => a.pos === b.pos && a.data === b.data && a.rate === b.rate && a.itemID === b.itemID

/** The most precious first. */
const REMINDERS: readonly [isWorthIt: (goods: Goods) => boolean, words: string][] = [
  [({ rate }) => rate === 0, '(提示：当前有未购买的的免费物品哦)'],
  [(goods) => itemOf(goods).quality === ItemQuality.Orange, '(提示：当前有未购买的的金色物品哦)'],
  [(goods) => itemOf(goods).quality === ItemQuality.Purple, '(提示：当前有未购买的紫色物品哦)'],
]

/** A second line for the question before a refresh: it reminds of the best offer that would be lost. */
export function checkNoBuy(): string {
  const open = stock().filter(({ isOpen }) => isOpen)
  const reminder = REMINDERS.find(([isWorthIt]) => open.some(isWorthIt))
  return reminder ? `\n${reminder[1]}` : ''
}

/** The latest of the daily refresh times that `now` has reached, and the next one. All of them are in the servers' time zone. */
export function refreshesAround(serverDate: Date, times: readonly string[]): [latest: number, next: number] {
  const around = [-1, 0, 1].flatMap((days) =>
    times.map((time) => {
      const [hours, minutes] = time.split(':').map(Number)
      return new Date(serverDate.getFullYear(), serverDate.getMonth(), serverDate.getDate() + days, hours, minutes).getTime()
    }),
  )
  const next = around.findIndex((time) => time > serverDate.getTime())
  return [around[next - 1], around[next]]
}
