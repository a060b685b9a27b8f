import { ItemId } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, grant, pay, takeItems, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { isStockDue, renewStock, stockSettings } from '#server/shop/stock'
import { rows } from '#server/tables'

export const userInfo = (): Body => ({ shopBF: { freshTime: 0 } })

/** Goods of a later day were drawn while this computer's clock was ahead. */
export function newDay({ userInfo: { shopBF } }: Player, game: Game): Body {
  return shopBF?.freshTime > game.seconds ? { shopBF: { ...shopBF, freshTime: game.seconds - DAY_SECONDS } } : {}
}

export const WispwoldArea: Answers = {
  buy(player, { shopID, pos }, game) {
    const { shopBF } = player.userInfo
    const offer: Body | undefined = shopBF?.goods?.[Number(pos)]
    const row = rows('shopBF').find((one) => one.shopID === shopID)
    if (!offer || !row || offer.shopID !== shopID) return refuse('商品列表已刷新')
    if (!offer.num) return refuse('该商品已购买')
    const price = Object.entries<number>(row.price).map(([currency, full]) => [currency, Math.floor((full * offer.rate) / 100)])
    const refusal = pay(player, Object.fromEntries(price), game)
    if (refusal) return refusal
    offer.num--
    updateUser(player, { shopBF }, game)
    grant(player, { itemList: [{ id: row.iconId, amount: row.amount }] }, game)
    game.emit(player, { type: 'shopBFBuy', count: 1, shopID })
    // The page belongs to the shop, and its button in the lobby often opens it.
    game.emit(player, { type: 'shopBuy', count: 1 })
  },

  refresh(player, _request, game) {
    const { refreshAmount } = stockSettings()
    if (amountHeld(player, ItemId.JING_CUI) < refreshAmount) return refuse('精粹不足')
    takeItems(player, ItemId.JING_CUI, refreshAmount, game)
    return renewStock(player, true, game)
  },

  /** A client may ask a moment too early: nothing happens, and it asks again. */
  refreshByTime(player, _request, game) {
    if (isStockDue(player, game)) renewStock(player, false, game)
  },
}
