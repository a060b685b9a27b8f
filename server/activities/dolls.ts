/** Nesting dolls: the first of a day opens for nothing, the others for a key. Each opens a number of times in a row. */
import { ActivityId, ItemId, MultiplePayId } from '#common/define/Enums'
import { UTC8_SECONDS } from '#common/durations'
import type { Answer, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, grant, isCount, mergeBonuses, takeItems } from '#server/belongings'
import type { Game } from '#server/Game'
import type { ActivityRules } from '#server/PlayerActivity'
import { PlayerActivity } from '#server/PlayerActivity'
import { rowOf } from '#server/tables'
import { pickByWeight } from '#server/weighted'

interface Dolls {
  canOpen: number
  /** Openings with a key that are left today. */
  dayCnt: number
  buyGiftCnt: number
  /** The last doll's streak, and what fell out of it. */
  gameCnt: number
  bonusPage?: Body[]
  keyTime?: number
}

/** The banner shows streaks from this length on. */
const LUCKY = 7
const MAX_PACKS = 999

/** Until the end of that day there are new dolls each day. After it, only the last day's free one can still be opened. */
function hasNewDolls({ args, game }: PlayerActivity<Dolls>): boolean {
  const [year, month, day] = args.stopRefreshDate.split('-').map(Number)
  return game.seconds + UTC8_SECONDS < Date.UTC(year, month - 1, day + 1) / 1000
}

function today(activity: PlayerActivity<Dolls>): Dolls {
  const isOpen = hasNewDolls(activity)
  return { canOpen: Number(isOpen), dayCnt: isOpen ? activity.args.dayCnt : 0, buyGiftCnt: 0, gameCnt: 0 }
}

function luckyStreaks(game: Game): Body[] {
  const streaks = [
    ...game.players.map((player) => ({
      userName: player.userInfo.userName,
      cnt: new PlayerActivity<Dolls>(ActivityId.NestingDolls, player, game).record?.gameCnt,
    })),
    ...game.residents.slice(0, 6).map(({ userInfo }, i) => ({ userName: userInfo.userName, cnt: LUCKY + (i % 4) })),
  ]
  return streaks.filter(({ cnt }) => cnt >= LUCKY)
}

/** A row of "multiplePay": once a day, any number of packs. */
export const buyDollKeys: Answer = (player, { amount }, game) => {
  const activity = new PlayerActivity<Dolls>(ActivityId.NestingDolls, player, game)
  if (!isCount(amount) || amount > MAX_PACKS) return refuse('参数错误')
  if (activity.refusal) return activity.refusal
  if (!hasNewDolls(activity)) return refuse('活动已结束')
  if (activity.record.buyGiftCnt >= 1) return refuse('每天只能购买1次礼包')
  const refusal = activity.pay('emoney', amount * Number(rowOf('multiplePay', MultiplePayId.dollKeys)?.emoney))
  if (refusal) return refusal
  activity.update({ buyGiftCnt: 1 })
  grant(player, activity.args.gift, game, amount)
}

export default {
  id: ActivityId.NestingDolls,
  createRecord: today,
  newDay(activity) {
    activity.update(hasNewDolls(activity) ? today(activity) : { dayCnt: 0 })
  },
  opers: {
    getCommData: ({ game }) => ({ code: 0, data: { arr: luckyStreaks(game) } }),
    open(activity) {
      const { player, game, args, record } = activity
      if (!record.canOpen) {
        if (!hasNewDolls(activity)) return refuse('活动已结束')
        if (record.dayCnt < 1) return refuse('今天的套娃已经开完了')
        if (amountHeld(player, ItemId.TAOWA_KEY) < 1) return refuse('套娃钥匙不足')
        takeItems(player, ItemId.TAOWA_KEY, 1, game)
      }
      const gameCnt = pickByWeight<number>([...args.oneMorePer.keys()], (index) => args.oneMorePer[index]) + 1
      const bonusPage: Body[] = Array.from({ length: gameCnt }, () => pickByWeight<Body>(args.draw, ({ weight }) => weight).bonus)
      activity.update({ canOpen: 0, dayCnt: record.dayCnt - Number(!record.canOpen), gameCnt, bonusPage, keyTime: game.seconds })
      activity.grant(mergeBonuses(bonusPage))
      return { code: 0, data: { commData: luckyStreaks(game) } }
    },
  },
} satisfies ActivityRules<Dolls>
