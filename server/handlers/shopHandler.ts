import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { CURRENCIES, changeAmount, findItem, give, grant, roleOfSkin, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rows } from '#server/tables'

type Goods = ReturnType<typeof rows<'shop'>>[number]

interface Order {
  buyID: number
  productID: number
  price: number
}

/** The client reads code 1 of a purchase as "too little money" and offers more, so other refusals have another. */
const NOT_FOR_SALE = 2
const MOST_AT_ONCE = 999

function reasonNotToSell(player: Player, { shopID = 0, bonus, isBatch, limitType, limitTimes = 0 }: Goods, count: number): string {
  if (!Number.isInteger(count) || count < 1 || count > (isBatch ? MOST_AT_ONCE : 1)) return '购买数量不对'
  if (limitType && (player.userInfo.shopLimit?.[limitType]?.[shopID] ?? 0) + count > limitTimes) return '已达到购买上限'
  if (bonus.roleList?.some(({ id }: Body) => player.userInfo.roleData[id])) return '你已拥有该角色'
  if (bonus.skinList?.some(({ id }: Body) => !roleOfSkin(player, id))) return '请先获得该角色'
  return bonus.skinList?.some(({ id }: Body) => roleOfSkin(player, id)?.skins[id]) ? '你已拥有该皮肤' : ''
}

/** How many of each entry of the bag are handed in; none when one of them isn't the player's or doesn't fit the goods. */
function couponsFor(player: Player, goods: Goods, { couponsRid, couponsMixArr }: Body): Map<Body, number> | undefined {
  const offered: Body[] = [...(couponsRid ? [{ rid: couponsRid, amount: 1 }] : []), ...(couponsMixArr ?? [])]
  const coupons = new Map<Body, number>()
  for (const { rid, amount } of offered) {
    const item = findItem(player, rid)
    if (!item || !Number.isInteger(amount) || amount < 1) return undefined
    const most = goods.coupons?.includes(item.id) ? 1 : (goods.couponsMix?.find(({ id }: Body) => id === item.id)?.max ?? 0)
    const count = (coupons.get(item) ?? 0) + amount
    if (count > Math.min(most, item.amount)) return undefined
    coupons.set(item, count)
  }
  return coupons
}

function countPurchase(player: Player, { shopID = 0, limitType }: Goods, count: number, game: Game): void {
  if (!limitType) return
  const { shopLimit = {} } = player.userInfo
  shopLimit[limitType] ??= {}
  shopLimit[limitType][shopID] = (shopLimit[limitType][shopID] ?? 0) + count
  updateUser(player, { shopLimit }, game)
}

function ordersOf(player: Player) {
  return player.part('orders', () => ({ lastID: 0, open: [] as Order[] }))
}

/** No payment service stands behind this server: an order is paid when the client asks for its goods. */
function closeOrder(player: Player, order: Order): Body {
  const orders = ordersOf(player)
  orders.open = orders.open.filter((one) => one !== order)
  const { emoney = 0, extra_emoney = 0, extra_bonus } = rows('shopRMB').find(({ id }) => id === order.productID) ?? {}
  return { ...extra_bonus, emoney: emoney + extra_emoney }
}

export const WispwoldArea: Answers = {
  buy(player, request, game) {
    const { shopID, batchNum: count, priceType } = request
    const goods = rows('shop').find((row) => row.shopID === shopID)
    const currency = CURRENCIES.find((one) => one === priceType)
    if (!goods || goods.onlyShow || !currency || !goods.price?.[currency]) return refuse('商品不存在', NOT_FOR_SALE)
    const reason = reasonNotToSell(player, goods, count)
    if (reason) return refuse(reason, NOT_FOR_SALE)
    const coupons = couponsFor(player, goods, request)
    if (!coupons) return refuse('抵用券不可用', NOT_FOR_SALE)

    let price = goods.price[currency] * count
    for (const [item, amount] of coupons) price -= amount * (rows('item').find(({ id }) => id === item.id)?.couponsPrice?.[currency] ?? 0)
    const left = player.userInfo[currency] - Math.max(0, price)
    if (left < 0) return refuse('余额不足')

    updateUser(player, { [currency]: left }, game)
    for (const [item, amount] of coupons) changeAmount(player, item, -amount, game)
    countPurchase(player, goods, count, game)
    grant(player, goods.bonus, game, count)
  },

  RMBbuy(player, { productID }) {
    const product = rows('shopRMB').find(({ id }) => id === Number(productID))
    if (!product) return refuse('商品不存在')
    const orders = ordersOf(player)
    const order = { buyID: ++orders.lastID, productID: Number(productID), price: product.price ?? 0 }
    orders.open.push(order)
    return { code: 0, data: order }
  },

  /** For channels whose goods aren't pushed; also asked after each reconnect. */
  showPaySucBonus(player, _request, game) {
    const order = ordersOf(player).open.at(-1)
    if (!order) return refuse('没有待发放的订单')
    return { code: 0, data: { bonus: give(player, closeOrder(player, order), game), productInfo: order } }
  },

  iosSendGoods(player, { buyID }, game) {
    const order = ordersOf(player).open.find((one) => one.buyID === buyID)
    if (!order) return refuse('订单不存在')
    grant(player, closeOrder(player, order), game)
    game.push(player, 'msgPaySuc', order)
  },
}
