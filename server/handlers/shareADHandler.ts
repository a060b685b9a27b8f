/*
 * Rewards players for sharing or watching, with a daily limit for each row of `shareAD`.
 * `watchShare` checks the limit and the box, counts the use, and then applies the effect that
 * belongs to the row's id. The share gift takes two steps: `watchShare` marks it as shared, and
 * `getReward` pays it and marks it as received.
 */
import { DayShareGiftStatus } from '#common/define/Enums'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { freeBoxSlot, grant, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import { changeGiver } from '#server/handlers/everydayFirstWinHandler'
import { openSlot } from '#server/items/boxes'
import type { Player } from '#server/Player'
import { postLeftOfDay } from '#server/PlayerActivity'
import { rowOf, rows } from '#server/tables'

// Rows that do something to boxes.
const NEW_BOX = 1
const OPEN_BOX = 2
const SPEED_UP = 3
// The first win's giver changes; the day's share is noted, and its bonus is claimed afterwards.
const NEW_GIVER = 4
const SHARE_GIFT = 5

const shareBonus = (): Body => rowOf('shareAD', SHARE_GIFT)?.args.bonus
const FREE_BOX = { boxs: [{ id: 1, amount: 1 }] }

export const userInfo = () => ({ dayShareGift: {}, inviteCode: Math.random().toString(16).slice(2, 8).toUpperCase() })

export function newDay(player: Player, game: Game): Body {
  // Read before the returned body clears the status, so a gift that was shared but not claimed is
  // still handed to `postLeftOfDay`.
  const isLeft = player.userInfo.dayShareGift[SHARE_GIFT] === DayShareGiftStatus.Shared
  postLeftOfDay(player, '每日分享', isLeft ? [shareBonus()] : [], game)
  return { dayShareGift: {} }
}

function noteShare(player: Player, status: DayShareGiftStatus, game: Game): void {
  updateUser(player, { dayShareGift: { [SHARE_GIFT]: status } }, game)
}

export const WispwoldArea: Answers = {
  getReward(player, { id }, game) {
    const status = id === SHARE_GIFT && player.userInfo.dayShareGift[id]
    // Another id gives `false` and a day without a share gives no status; both get the hint to
    // share first.
    if (status !== DayShareGiftStatus.Shared) return refuse(status ? '奖励已领取' : '分享之后才能领取')
    noteShare(player, DayShareGiftStatus.Received, game)
    grant(player, shareBonus(), game)
  },

  watchShare(player, { id = 0, pos }, game) {
    // An unknown id has a limit of 0 and is refused by the check on the count.
    const { dayLimit = 0, args } = rowOf('shareAD', id) ?? {}
    const { dayShareAd, boxList } = player.userInfo
    const cnt = dayShareAd?.[id]?.cnt ?? 0
    if (cnt >= dayLimit) return refuse('今天的次数已用完')
    const box = boxList[Number(pos)]
    if (id === NEW_BOX && !freeBoxSlot(player)) return refuse('宝箱位已满')
    // Opening needs a box in the slot; speeding up also needs a `time` on it.
    if ((id === OPEN_BOX && !box) || (id === SPEED_UP && !box?.time)) return refuse('宝箱不存在')

    // Changing the giver can itself be refused, so it comes before the count: a refusal uses up
    // none of the day's limit.
    const refusal = id === NEW_GIVER && changeGiver(player, game)
    if (refusal) return refusal
    updateUser(player, { dayShareAd: { ...dayShareAd, [id]: { cnt: cnt + 1 } } }, game)

    switch (id) {
      case NEW_GIVER:
        return
      case SHARE_GIFT:
        return noteShare(player, DayShareGiftStatus.Shared, game)
      case NEW_BOX:
        return grant(player, FREE_BOX, game)
      case OPEN_BOX:
        // The row after a box is its next level.
        if (rows('box').some((row) => row.id === box.id + 1)) box.id++
        return openSlot(player, Number(pos), game)
      case SPEED_UP:
        box.time -= args.disTime
        // `time` is a moment, not a duration: with 1000 and a `disTime` of 300 it becomes 700, and
        // the box is ready if the game's clock is at 700 or later.
        if (box.time <= game.seconds) box.cd = 0
        return updateUser(player, { boxList }, game)
      default:
        grant(player, args?.bonus ?? {}, game)
    }
  },
}
