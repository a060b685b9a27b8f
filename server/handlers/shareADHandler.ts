import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { freeBoxSlot, grant, updateUser } from '#server/belongings'
import { openSlot } from '#server/items/boxes'
import { rows } from '#server/tables'

// Rows that do something to boxes; the others give the `bonus` of their `args`.
const NEW_BOX = 1
const OPEN_BOX = 2
const SPEED_UP = 3

const FREE_BOX = { boxs: [{ id: 1, amount: 1 }] }

export const WispwoldArea: Answers = {
  watchShare(player, { id, pos }, game) {
    const { dayLimit = 0, args } = rows('shareAD').find((row) => row.id === id) ?? {}
    const { dayShareAd, boxList } = player.userInfo
    const cnt = dayShareAd?.[id]?.cnt ?? 0
    if (cnt >= dayLimit) return refuse('今天的次数已用完')
    const box: Body | undefined = boxList[Number(pos)]
    if (id === NEW_BOX && !freeBoxSlot(player)) return refuse('宝箱位已满')
    if ((id === OPEN_BOX && !box) || (id === SPEED_UP && !box?.time)) return refuse('宝箱不存在')

    updateUser(player, { dayShareAd: { ...dayShareAd, [id]: { cnt: cnt + 1 } } }, game)
    if (box && id === OPEN_BOX) {
      // The row after a box is its next level.
      if (rows('box').some((row) => row.id === box.id + 1)) box.id++
      return openSlot(player, Number(pos), game)
    }
    if (!box || id !== SPEED_UP) return grant(player, id === NEW_BOX ? FREE_BOX : (args?.bonus ?? {}), game)
    box.time -= args.disTime
    if (box.time <= game.seconds) box.cd = 0
    return updateUser(player, { boxList }, game)
  },
}
