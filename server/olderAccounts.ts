/** Gives an account from an older file what it lacks since a rule has changed. Nothing happens to one that lacks nothing. */
import { ActivityId, GameModeID } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Body } from '#server/answers'
import { addItem, amountHeld, changeAmount, isPiledUp } from '#server/belongings'
import { midnightBefore } from '#server/days'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { OwnDays } from '#server/PlayerActivity'
import { PlayerActivity } from '#server/PlayerActivity'
import { rowOf, rows } from '#server/tables'

export function bringUpToDate(player: Player, game: Game): void {
  giveMissingMaterial(player, game)
  splitPiles(player, game)
  stayOnLadder(player)
  keepAllDays(player, game)
}

/** How much of a title's material the player's achievements have given. */
function givenFor({ userInfo }: Player, materialId: number): number {
  const taken = rows('achievementLevelUpExp').filter(({ level = 0 }) => level <= userInfo.achievement.bonusInfo.bonusLevel)
  const items: Body[] = taken.flatMap(({ bonusLevel }) => bonusLevel?.itemList ?? [])
  return items.reduce((sum, { id, amount }) => sum + (id === materialId ? amount : 0), 0)
}

/** What the title has taken to rise. */
function spentOn({ userInfo }: Player, titleId: number): number {
  const { lv = 1, exp = 0 } = userInfo.titles[titleId] ?? {}
  return rows('titleLevel').reduce((sum, { lv: level = 0, nextExp = 0 }) => sum + (level < lv ? nextExp : 0), exp)
}

/** Once all titles rose with the same material, so one of them could take what was meant for another. */
function giveMissingMaterial(player: Player, game: Game): void {
  for (const { id = 0, materialId } of rows('title')) {
    if (!materialId) continue
    const missing = givenFor(player, materialId) - spentOn(player, id) - amountHeld(player, materialId)
    if (missing > 0) addItem(player, materialId, missing, game)
  }
}

/** Coupons of a kind once shared an entry of the bag. */
function splitPiles(player: Player, game: Game): void {
  const piles: Body[] = player.userInfo.packData.filter(({ id, amount }: Body) => amount > 1 && !isPiledUp(rowOf('item', id)))
  for (const pile of piles) {
    const spare = pile.amount - 1
    changeAmount(player, pile, -spare, game)
    addItem(player, pile.id, spare, game)
  }
}

/** Once the ladder of the free mode had no end. */
function stayOnLadder({ userInfo }: Player): void {
  const free = userInfo.modeData[GameModeID.free] ?? {}
  const top = Math.max(...rows('star_2').map(({ rang }) => rang[1]))
  for (const stars of ['humanStar', 'ghostStar', 'hisHumanHightStar', 'hisGhostHightStar']) if (free[stars] > top) free[stars] = top
}

/** Once these activities began their days with the account, before a center listed them, and gifts for levels had fewer. */
function keepAllDays(player: Player, game: Game): void {
  for (const id of [ActivityId.LevelGifts, ActivityId.RookieSkin, ActivityId.Upgrades]) {
    const { record, args, isListed } = new PlayerActivity<OwnDays | undefined>(id, player, game)
    if (!record?.endTime) continue
    const leastEnd = midnightBefore(player.userInfo.firstLoginTime) + args.keepDays * DAY_SECONDS
    record.endTime = isListed ? Math.max(record.endTime, leastEnd) : 0
  }
}
