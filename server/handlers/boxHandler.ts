/*
 * Unlocks and opens the boxes in a player's `boxList`. `unlockBox` sets `time` to the second at
 * which the box will be ready, and `openBox` refuses until then.
 */
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import { boxAt, NO_BOX, openSlot, secondsToWait } from '#server/items/boxes'
import type { Player } from '#server/Player'

/** A box that would need longer than it ever does was begun while this computer's clock was ahead: it is ready. */
export function newDay({ userInfo }: Player, game: Game): Body {
  const { boxList } = userInfo
  // At second 1000 a box with a `cd` of 600 can be due at 1600 at the latest. A `time` of 1700 is
  // therefore set back to 1000.
  const late = Object.values<Body>(boxList).filter(({ cd, time = 0 }) => time > game.seconds + cd)
  for (const box of late) box.time = game.seconds
  return late.length > 0 ? { boxList } : {}
}

export const WispwoldArea: Answers = {
  unlockBox(player, { pos }, game) {
    const { boxList } = player.userInfo
    const box = boxAt(player, pos)
    if (!box) return refuse(NO_BOX)
    if (box.time || !box.cd) return refuse('该宝箱已经开始解锁')
    // One box counts down at a time; those whose time has run out don't stand in the way.
    if (Object.values<Body>(boxList).some((other) => other.time && secondsToWait(other, game) > 0)) return refuse('另一个宝箱正在解锁中')
    box.time = game.seconds + box.cd
    updateUser(player, { boxList }, game)
  },

  openBox(player, { pos }, game) {
    const box = boxAt(player, pos)
    if (!box) return refuse(NO_BOX)
    if (secondsToWait(box, game) > 0) return refuse('倒计时未结束')
    openSlot(player, Number(pos), game)
  },
}
