import { ItemId } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Reply } from '#net/reply'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, CURRENCIES, changeAmount, findItem, grant, isCount, isOwnedForEver, pay, roleOfSkin, takeItems, updateUser } from '#server/belongings'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import { refusalOfProduct } from '#server/handlers/activityHandler'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import { rowOf, rows } from '#server/tables'

type Goods = ReturnType<typeof rows<'shop'>>[number]

interface Order {
  buyID: number
  productID: number
  price: number
}

interface OpenOrder extends Order {
  /** 2 renews a card. */
  buyType: number
  sellType: number
  /** Nobody has told yet that it is paid. If the player has cancelled the payment, that stays so. */
  awaitsPayment?: boolean
}

interface Orders {
  /** How many there were. */
  lastID: number
  open: OpenOrder[]
  /** The player has come through a partner's SDK, which takes the payments. */
  isCharged?: boolean
}

/** The client reads code 1 of a purchase as "too little money" and offers more, so other refusals have another. */
const NOT_FOR_SALE = 2
const DAILY = 1
/** Who cancels a payment leaves his order open. */
const MAX_OPEN = 100
const MAX_AT_ONCE = 999
const POINTS_PER_YUAN = 10
/** The `sellType` that pays with vouchers, one for each yuan. */
const BY_VOUCHERS = 2
/** A `buyID` begins with the player's id, because a payment names nothing but the order. */
const IDS_PER_PLAYER = 10_000

/** The client reads only a shortage of money from a purchase's reply, so other reasons are sent as a tip. */
function refuseSale(player: Player, reason: string, game: Game) {
  game.push(player, 'tipConfirm', { type: TypeDefine.TIP_CONFIRM_TYPE_BLACK, content: reason })
  return refuse(reason, NOT_FOR_SALE)
}

function reasonNotToSell(player: Player, { shopID = 0, bonus, isBatch, limitType, limitTimes = 0 }: Goods, count: number): string {
  if (!isCount(count) || count > (isBatch ? MAX_AT_ONCE : 1)) return '购买数量不对'
  if (limitType && (player.userInfo.shopLimit?.[limitType]?.[shopID] ?? 0) + count > limitTimes) return '已达到购买上限'
  if (bonus.roleList?.some(({ id }: Body) => isOwnedForEver(player.userInfo.roleData[id]))) return '你已拥有该角色'
  if (bonus.skinList?.some(({ id }: Body) => !roleOfSkin(player, id))) return '请先获得该角色'
  return bonus.skinList?.some(({ id }: Body) => isOwnedForEver(roleOfSkin(player, id)?.skins[id])) ? '你已拥有该皮肤' : ''
}

/** How many of each entry of the bag are handed in; none when one of them isn't the player's or doesn't fit the goods. */
function couponsFor(player: Player, goods: Goods, { couponsRid, couponsMixArr = [] }: Request): Map<Body, number> | undefined {
  const offered: Request[] = [...(couponsRid ? [{ rid: couponsRid, amount: 1 }] : []), ...couponsMixArr]
  const coupons = new Map<Body, number>()
  for (const { rid, amount } of offered) {
    const item = findItem(player, rid)
    if (!item || !isCount(amount)) return undefined
    coupons.set(item, (coupons.get(item) ?? 0) + amount)
  }
  // Coupons that stack are an entry each, so the limits go by the kind; all sole coupons count as one kind.
  const isSole = (id: number) => !!goods.coupons?.includes(id)
  const fits = ([item, count]: [Body, number]) => {
    const most = isSole(item.id) ? 1 : (goods.couponsMix?.find(({ id }: Body) => id === item.id)?.max ?? 0)
    const ofKind = [...coupons].filter(([{ id }]) => id === item.id || (isSole(id) && isSole(item.id)))
    return count <= item.amount && ofKind.reduce((sum, [, amount]) => sum + amount, 0) <= most
  }
  return [...coupons].every(fits) ? coupons : undefined
}

function countPurchase(player: Player, counts: 'shopLimit' | 'rmbShopLimit', limitType: number, id: number, count: number, game: Game): void {
  const limits = player.userInfo[counts] ?? {}
  limits[limitType] ??= {}
  limits[limitType][id] = (limits[limitType][id] ?? 0) + count
  updateUser(player, { [counts]: limits }, game)
}

function addNoblePoints(player: Player, points: number, game: Game): void {
  const before = player.userInfo.noble
  const exp = (before.exp ?? 0) + points
  const level =
    rows('nobleLevelUpExp')
      .filter(({ levelUpExp = 0 }) => levelUpExp <= exp)
      .at(-1)?.level ?? 0
  updateUser(player, { noble: { ...before, exp, level, hisLevel: Math.max(level, before.hisLevel ?? 0) } }, game)
  if (level > before.level) game.push(player, 'msgNobleLevelUp', { level })
}

function ordersOf(player: Player): Orders {
  return player.part('orders', () => ({ lastID: 0, open: [] }))
}

function paidOrdersOf(player: Player): OpenOrder[] {
  return ordersOf(player).open.filter((one) => !one.awaitsPayment)
}

function deliver(player: Player, order: OpenOrder, game: Game): void {
  const orders = ordersOf(player)
  orders.open = orders.open.filter((one) => one !== order)
  const { buyID, productID, price, buyType, sellType } = order
  const { emoney = 0, extra_emoney = 0, extra_bonus, limitType } = rowOf('shopRMB', productID) ?? {}
  grant(player, { ...extra_bonus, emoney: emoney + extra_emoney }, game)
  if (limitType) countPurchase(player, 'rmbShopLimit', limitType, productID, 1, game)
  // Vouchers are no money: they bring the goods and nothing else.
  const yuan = sellType === BY_VOUCHERS ? 0 : price
  addNoblePoints(player, yuan * POINTS_PER_YUAN, game)
  game.emit(player, { type: 'recharge', count: yuan, productID, buyType })
  if (yuan > 0) game.push(player, 'msgPaySuc', { buyID, productID, price })
}

function deliverPaid(player: Player, game: Game): void {
  for (const order of paidOrdersOf(player)) deliver(player, order, game)
}

/** Delivers an order that was paid: at once, or at the next login. Whoever hasn't heard the answer asks again, and gets the same one. */
export function settle(buyID: number, game: Game): Reply {
  const player = game.findPlayer(Math.floor(buyID / IDS_PER_PLAYER))
  if (!player || buyID % IDS_PER_PLAYER > ordersOf(player).lastID) return refuse('订单不存在')
  const order = ordersOf(player).open.find((one) => one.buyID === buyID)
  if (order) order.awaitsPayment = false
  if (order && game.isOnline(player)) deliver(player, order, game)
  return { code: 0 }
}

/** A client that was closed between order and delivery never asks for its goods. */
export const onEvent: EventHandler = (player, { type, sdkType }, game) => {
  if (type !== 'login') return
  ordersOf(player).isCharged = Boolean(sdkType)
  deliverPaid(player, game)
}

export function newDay({ userInfo }: Player): Body {
  return { rmbShopLimit: { ...userInfo.rmbShopLimit, [DAILY]: {} } }
}

export const WispwoldArea: Answers = {
  buy(player, request, game) {
    const { shopID = 0, batchNum: count = 0, priceType } = request
    const goods = rowOf('shop', shopID)
    const currency = CURRENCIES.find((one) => one === priceType)
    // Whoever holds a trial card of such a role sees a price for her in the role book.
    if (goods?.onlyShow) return refuseSale(player, '商店暂不出售，可在“夺宝”中兑换', game)
    if (!goods || !currency || !goods.price?.[currency]) return refuseSale(player, '商品不存在', game)
    const reason = reasonNotToSell(player, goods, count)
    if (reason) return refuseSale(player, reason, game)
    const coupons = couponsFor(player, goods, request)
    if (!coupons) return refuseSale(player, '优惠券不可用', game)

    // With the ticket for this gift bag in the bag, it is used as the payment.
    const ticketId = count === 1 && amountHeld(player, goods.disItemID ?? 0) > 0 ? goods.disItemID : undefined
    let price = ticketId ? 0 : goods.price[currency] * count
    for (const [item, amount] of coupons) price -= amount * (rowOf('item', item.id)?.couponsPrice?.[currency] ?? 0)
    const refusal = pay(player, { [currency]: Math.max(0, price) }, game)
    if (refusal) return refusal

    if (ticketId) takeItems(player, ticketId, 1, game)
    for (const [item, amount] of coupons) changeAmount(player, item, -amount, game)
    if (goods.limitType) countPurchase(player, 'shopLimit', goods.limitType, shopID, count, game)
    grant(player, goods.bonus, game, count)
    game.emit(player, { type: 'shopBuy', count: 1 })
  },

  RMBbuy(player, { productID, sellType, buyType }, game) {
    const { id, price = 0, limitType, limitTimes = 0 } = rowOf('shopRMB', productID) ?? {}
    if (!id) return refuse('商品不存在')
    const refusal = refusalOfProduct(player, id, game)
    if (refusal) return refusal
    const orders = ordersOf(player)
    const ordered = paidOrdersOf(player).filter((one) => one.productID === id).length
    if (limitType && (player.userInfo.rmbShopLimit?.[limitType]?.[id] ?? 0) + ordered >= limitTimes) return refuse('已达到购买上限')
    const data: Order = { buyID: Number(player.userID) * IDS_PER_PLAYER + ++orders.lastID, productID: id, price }
    const order = { ...data, buyType: buyType || 1, sellType: sellType || 1, awaitsPayment: orders.isCharged }
    if (order.sellType !== BY_VOUCHERS) {
      orders.open = [...orders.open, order].slice(-MAX_OPEN)
      return { code: 0, data }
    }
    if (amountHeld(player, ItemId.RMB_TICKET) < price) return refuse('抵用金不足')
    takeItems(player, ItemId.RMB_TICKET, price, game)
    deliver(player, order, game)
    return { code: 0, data }
  },

  /** Asked a second after an order, and after each reconnect. The goods are pushed, so the reply has no `data`. */
  showPaySucBonus(player, _request, game) {
    if (paidOrdersOf(player).length === 0) return refuse('没有待发放的订单')
    deliverPaid(player, game)
  },

  /** An iPhone's store tells the client of payments. That may be another player's, if the account was changed since. */
  iosSendGoods: (_player, { buyID = 0 }, game) => settle(buyID, game),
}
