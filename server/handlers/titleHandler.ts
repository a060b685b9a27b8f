import { DAY_SECONDS } from '#common/durations'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { amountHeld, findItem, isCount, isOwned, isOwnedForEver, takeItems, updateUser } from '#server/belongings'
import { midnightBefore } from '#server/days'
import type { Game } from '#server/Game'
import type { GuestKind } from '#server/guestKinds'
import { isSeasoned } from '#server/guestKinds'
import { giveBack, takeAway } from '#server/lapsed'
import { ownedForEver } from '#server/newPlayer'
import type { Player } from '#server/Player'
import { exchangeForMoney } from '#server/spareMaterial'
import { rowOf } from '#server/tables'

const expOfLevel = (level: number) => rowOf('titleLevel', level)?.nextExp ?? 0

function updateTitle(player: Player, id: number, fields: Body, game: Game): void {
  game.push(player, 'msgUpdateTitle', { id, updata: Object.assign(player.userInfo.titles[id], fields) })
}

export function userInfo(kind: GuestKind, seconds: number): Body {
  if (!isSeasoned(kind)) return {}
  return {
    titles: {
      1: { ...ownedForEver(1), lv: 3, exp: 1, time: seconds - 25 * DAY_SECONDS },
      4: { id: 4, lv: 1, exp: 0, time: seconds - 3 * DAY_SECONDS, day: 4, endTime: midnightBefore(seconds) + 4 * DAY_SECONDS, forever: 0 },
    },
    historyTitles: { 5: { time: seconds - 20 * DAY_SECONDS } },
    useTitle: { id: 1, lv: 3 },
  }
}

/** Not below 0, where a title would be owned for ever. */
const daysLeft = ({ endTime }: Body, game: Game) => Math.max(0, Math.ceil((endTime - game.seconds) / DAY_SECONDS))

/** Titles count their days down. */
export function newDay({ userInfo }: Player, game: Game): Body {
  const counted = (title: Body) => (isOwnedForEver(title) ? title : { ...title, day: daysLeft(title, game) })
  return { titles: Object.fromEntries(Object.entries<Body>(userInfo.titles).map(([id, title]) => [id, counted(title)])) }
}

/** Titles that have run out go into the history, and the player is told. */
export function endExpiredTitles(player: Player, game: Game): void {
  const { titles, useTitle } = player.userInfo
  for (const id of giveBack(player, 'titles', game)) updateTitle(player, id, { day: daysLeft(titles[id], game) }, game)
  const list = Object.keys(titles)
    .map(Number)
    .filter((id) => !isOwned(titles[id], game))
  if (list.length === 0) return
  const historyTitles = { ...player.userInfo.historyTitles }
  for (const id of list) {
    historyTitles[id] = { time: titles[id].time ?? titles[id].endTime }
    takeAway(player, 'titles', id)
  }
  updateUser(player, { historyTitles, useTitle: titles[useTitle?.id] ? useTitle : null }, game)
  game.push(player, 'msgTitleTimeOut', { list })
}

export const WispwoldArea: Answers = {
  /** 0 takes the title off. */
  setTitle(player, { id = 0 }, game) {
    const title = rowOf('title', id) && player.userInfo.titles[id]
    if (id !== 0 && !title) return refuse('尚未拥有该称号')
    updateUser(player, { useTitle: title ? { id, lv: title.lv } : null }, game)
  },

  upLevelTitle(player, { id = 0, amount }, game) {
    const { titles, useTitle } = player.userInfo
    const row = rowOf('title', id)
    if (!row || !titles[id]) return refuse('尚未拥有该称号')
    const { maxLv = 1, materialId = 0 } = row
    let { lv, exp } = titles[id]
    if (lv >= maxLv) return refuse('称号已经满级')
    if (!isCount(amount) || amountHeld(player, materialId) < amount) return refuse('材料不足')
    takeItems(player, materialId, amount, game)
    exp += amount * (rowOf('item', materialId)?.exp ?? 0)
    while (lv < maxLv && exp >= expOfLevel(lv)) exp -= expOfLevel(lv++)
    updateTitle(player, id, { lv, exp: lv < maxLv ? exp : 0 }, game)
    return useTitle?.id === id ? updateUser(player, { useTitle: { id, lv } }, game) : undefined
  },

  /** The whole stack of material, once the title can rise no further. */
  exchange(player, { id = 0, rid }, game) {
    const row = rowOf('title', id)
    const stack = findItem(player, rid)
    if (!row || !stack || stack.id !== row.materialId) return refuse('没有可以兑换的材料')
    if (!(player.userInfo.titles[id]?.lv >= (row.maxLv ?? 1))) return refuse('称号满级后才能兑换')
    return exchangeForMoney(player, stack, game)
  },

  deleteTitleNew(player, { id = 0 }, game) {
    if (!rowOf('title', id) || !player.userInfo.titles[id]) return refuse('尚未拥有该称号')
    updateTitle(player, id, { new: 0 }, game)
  },
}
