import { ItemId } from '#common/define/Enums'
import type { Treasure } from '#models/vo/userRecords'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, grant, isCount, mergeBonuses, pay, reasonNotToGive, takeItems, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { GuestKind } from '#server/guestKinds'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import { postRewards } from '#server/PlayerActivity'
import { rowOf, rows } from '#server/tables'
import { pickByWeight } from '#server/weighted'

type Prize = ReturnType<typeof rows<'treasure'>>[number]

/** By `searchType`. */
const DRAWS: Partial<Record<number, number>> = { 1: 1, 2: 5 }
const WITH_TICKETS = 2
const LUCK_PER_DRAW = 2
const DISCOUNT_EVERY = 5
const MAX_BAGS = 99

const setting = (id: string): Body => rowOf('comm', id) ?? {}
const bitOf = (boxID = 1) => 1 << (boxID - 1)

/** The seasoned guest has taken the week's first box, and the second is ready. */
export const userInfo = (kind: GuestKind): Body => ({
  treasure: isSeasoned(kind) ? { luckyValue: 36, weekTimes: 7, reward: bitOf(1) } : { luckyValue: 0, weekTimes: 0, reward: 0 },
})

const boxesLeft = ({ weekTimes: draws, reward }: Treasure) =>
  rows('treasureWelfare').filter(({ id, weekTimes = 0 }) => weekTimes <= draws && !(reward & bitOf(id)))

const LEFT = { title: '夺宝周奖励', content: '上次夺宝攒满的宝箱，你还没来得及打开。<br>东西都替你收好了，就在这封信里。' }

export function newWeek(player: Player, game: Game): Body {
  const { treasure } = player.userInfo
  const bonuses = boxesLeft(treasure).map(({ bonus }) => bonus)
  postRewards(player, LEFT, bonuses, game)
  return { treasure: { ...treasure, weekTimes: 0, reward: 0 } }
}

function drawOne(treasure: Treasure): Prize {
  const band = rows('treasureLuckyWeight').find(({ luckyValueRange: [low, high] }) => low <= treasure.luckyValue && treasure.luckyValue <= high)
  const prize = pickByWeight(rows('treasure'), ({ isStone, weight }) => (isStone ? band?.weight : weight) ?? 0)
  treasure.luckyValue = prize.isStone ? 0 : Math.min(treasure.luckyValue + LUCK_PER_DRAW, setting('treasureMaxLuckyValue').value)
  return prize
}

/** Every fifth draw of a week brings a discount, for the two buttons in turn. */
function countDraws(treasure: Treasure, draws: number, game: Game): void {
  const rounds = () => Math.floor(treasure.weekTimes / DISCOUNT_EVERY)
  const before = rounds()
  treasure.weekTimes += draws
  const discounts = rows('treasureDiscount')
  const { id = 0, value = 0, seconds = 0 } = discounts[before % discounts.length]
  if (rounds() > before) treasure.dis = { ...treasure.dis, [id]: { value, time: game.seconds + seconds } }
}

function claim(player: Player, isWanted: (boxID?: number) => boolean, game: Game) {
  const treasure: Treasure = player.userInfo.treasure
  const boxes = boxesLeft(treasure).filter(({ id }) => isWanted(id))
  if (boxes.length === 0) return refuse('没有可领取的奖励')
  updateUser(player, { treasure: { ...treasure, reward: boxes.reduce((bits, { id }) => bits | bitOf(id), treasure.reward) } }, game)
  grant(player, mergeBonuses(boxes.map(({ bonus }) => bonus)), game)
}

export const WispwoldArea: Answers = {
  luckDraw(player, { searchType = 0, useType }, game) {
    const draws = DRAWS[searchType]
    if (!draws) return refuse('参数错误')
    const treasure: Treasure = structuredClone(player.userInfo.treasure)
    const discount = treasure.dis?.[searchType]
    const tenths = discount && discount.time > game.seconds ? discount.value : 10
    const stars = Math.floor((setting('treasureCostStars').list[searchType - 1] * tenths) / 10)
    const [itemID, price, name] = useType === WITH_TICKETS ? [ItemId.TREASURE_TICKET, draws, '夺宝券'] : [ItemId.STAR, stars, '星币']
    if (amountHeld(player, itemID) < price) return refuse(`${name}不足`)
    takeItems(player, itemID, price, game)

    const prizes = Array.from({ length: draws }, () => drawOne(treasure))
    grant(player, mergeBonuses(prizes.map(({ bonus }) => bonus)), game)
    countDraws(treasure, draws, game)
    updateUser(player, { treasure }, game)
    return { code: 0, bonusIDList: prizes.map(({ id }) => id) }
  },

  /** The residents' wins. */
  getBro(_player, _request, game) {
    const announced = rows('treasure').filter(({ broColor }) => broColor)
    const arr = game.residents.map(({ userInfo }, i) => {
      const { broColor, name } = announced[i % announced.length]
      return { broColor, userName: userInfo.userName, itemName: name }
    })
    return { code: 0, arr }
  },

  getReward: (player, { id }, game) => claim(player, (boxID) => boxID === id, game),

  oneKeyGetReward: (player, _request, game) => claim(player, () => true, game),

  exchange(player, { id }, game) {
    const { itemID = 0, amount = 0, bonus } = rowOf('treasureExchange', id) ?? {}
    if (!bonus) return refuse('奖品不存在')
    const reason = reasonNotToGive(player, bonus) || (amountHeld(player, itemID) < amount && '灵石不足')
    if (reason) return refuse(reason)
    takeItems(player, itemID, amount, game)
    grant(player, bonus, game)
  },

  buy(player, { id, amount }, game) {
    const bag = rowOf('treasureShop', id)
    if (!bag || !isCount(amount) || amount > MAX_BAGS) return refuse('参数错误')
    const refusal = pay(player, { emoney: bag.price.emoney * amount }, game)
    if (refusal) return refusal
    grant(player, bag.bonus, game, amount)
    game.emit(player, { type: 'shopBuy', count: 1 })
  },
}
