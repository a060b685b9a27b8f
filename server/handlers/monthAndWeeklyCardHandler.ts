/** Cards that pay a reward every day, for as long as they last. Their rows name the player's fields. */

import { DAY_SECONDS } from '#common/durations'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { grant, updateUser } from '#server/belongings'
import { midnightBefore } from '#server/days'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rows } from '#server/tables'
import type { TableRow } from '#tables/tableColumns'

const cards = () => rows('monthAndWeeklyCard') as readonly TableRow<'monthAndWeeklyCard'>[]
const cardOf = (channel: unknown) => cards().find((card) => card.channel === channel)

/**
 * A day without its reward is lost, so no more rewards are left than days, today included. The lost ones are counted, because they come back if the clock of
 * this computer was ahead.
 */
export function newDay(player: Player, game: Game): Body {
  const { userInfo } = player
  const lost = player.part<Record<string, number>>('lostCardRewards', () => ({}))
  const today = midnightBefore(game.seconds)
  const wasAhead = userInfo.loginTime > game.seconds
  const fields = cards().flatMap(({ fileName, rewardCntFileName, rewardFileName }) => {
    const days = Math.max(0, Math.ceil(((userInfo[fileName] ?? 0) - today) / DAY_SECONDS))
    const count = userInfo[rewardCntFileName] ?? 0
    const all = count + (lost[rewardCntFileName] ?? 0)
    const left = Math.min(wasAhead ? all : count, days)
    lost[rewardCntFileName] = all - left
    return [
      [rewardFileName, 0],
      [rewardCntFileName, left],
    ]
  })
  return Object.fromEntries(fields)
}

/** Days and rewards are added to those of a card that still runs. */
export const onEvent: EventHandler = (player, { type, productID }, game) => {
  const card = type === 'recharge' ? cardOf(productID) : undefined
  if (!card) return
  const { [card.fileName]: end = 0, [card.rewardCntFileName]: left = 0 } = player.userInfo
  const fields = { [card.fileName]: Math.max(end, game.seconds) + card.day * DAY_SECONDS, [card.rewardCntFileName]: (end > game.seconds ? left : 0) + card.day }
  updateUser(player, fields, game)
  game.push(player, 'msgOpenMonthOrWeekLyCard', { channel: card.channel })
}

export const WispwoldArea: Answers = {
  getReward(player, { channel }, game) {
    const card = cardOf(channel)
    const { userInfo } = player
    if (!card || !(userInfo[card.fileName] > game.seconds && userInfo[card.rewardCntFileName] > 0)) return refuse('没有可领取的福利')
    if (userInfo[card.rewardFileName]) return refuse('今日已领取')
    updateUser(player, { [card.rewardCntFileName]: userInfo[card.rewardCntFileName] - 1, [card.rewardFileName]: 1 }, game)
    grant(player, card.dayBonus, game)
  },
}
