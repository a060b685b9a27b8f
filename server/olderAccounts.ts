/** Gives an account from an older file what it lacks since a rule has changed. Nothing happens to one that lacks nothing. */
import { ActivityId, DISPLAY_TYPE, GameModeID } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { SeasonSkin } from '#server/activities/seasonSkin'
import { seasonSkinOf } from '#server/activities/seasonSkin'
import type { Body } from '#server/answers'
import { addItem, amountHeld, changeAmount, isPiledUp, reasonNotToGive, waitsForRole } from '#server/belongings'
import { midnightBefore } from '#server/days'
import type { Game } from '#server/Game'
import { levelsLeft, withClaimed } from '#server/handlers/passCheckHandler'
import type { Player } from '#server/Player'
import type { OwnDays, Reward } from '#server/PlayerActivity'
import { PlayerActivity, postRewards } from '#server/PlayerActivity'
import { passOf, seasonOf } from '#server/pass'
import { arrivalOf } from '#server/social/ties'
import { rowOf, rows } from '#server/tables'

/** Counts the changes that an older account catches up with once. A new account begins with all of them. */
export const RULES = 1

export function bringUpToDate(player: Player, game: Game): void {
  giveMissingMaterial(player, game)
  splitPiles(player, game)
  stayOnLadder(player)
  keepAllDays(player, game)
  dateBattlesAnew(player)
  // Else what ran out since he was last here would be missing from the letter about that.
  player.part('expiry', () => ({ look: player.userInfo.lastLogoutTime ?? game.seconds }))
  const { parts } = player.record
  const known = Number(parts.rules ?? 0)
  parts.rules = RULES
  // A later change asks for its own number, or this one would happen again to accounts that know it.
  if (known < 1) catchUpWithFirst(player, game)
}

function catchUpWithFirst(player: Player, game: Game): void {
  const { parts } = player.record
  payFormerPrizes(player, game)
  // Once beginners showed the grade of a mode that they couldn't play yet.
  if (!player.userInfo.modeData[GameModeID.match5v1]?.totalGameCnt) player.userInfo.displayType = DISPLAY_TYPE.free
  // Once each player kept the words of the version's news, which have changed since.
  const news = parts.announcement as { isRead: number } | undefined
  if (news) parts.announcement = { isRead: news.isRead }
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

/** The first look at the list of battles once dated those from before his time here, so they could lie among those that he has played. */
function dateBattlesAnew(player: Player): void {
  const past = player.record.parts.pastBattles as { entries: Body[] | null } | undefined
  if (past?.entries?.some(({ startTime }) => startTime >= arrivalOf(player))) past.entries = null
}

const skin = (id: number): Body => ({ skinList: [{ id, forever: 1 }] })
const frame = (id: number): Body => ({ frameList: [{ id, forever: 1 }] })

/** What the advanced pass gave before, by the season's table and the level. */
const FORMER_PASS_PRIZES: Record<string, [level: number, bonus: Body][] | undefined> = {
  pass_check_level: [
    [20, skin(10302)],
    [60, frame(102)],
  ],
  pass_check_level_1: [
    [20, skin(30102)],
    [60, frame(202)],
  ],
}
const FORMER_SEASON_SKIN = skin(30802)

/** Great prizes that were reached but not taken when others took their place come by letter, as they were promised. */
function payFormerPrizes(player: Player, game: Game): void {
  const isOfUse = (bonus: Body) => waitsForRole(player, bonus) || !reasonNotToGive(player, bonus)
  const words = { title: '说好的大奖', content: '你达成过的大奖换了样子。<br>当初说好的那一份，装在这封信里。' }
  const pass = passOf(player)
  const prizes = (FORMER_PASS_PRIZES[seasonOf(player).passCheckLevelName] ?? []).filter(([, bonus]) => isOfUse(bonus))
  const levels = prizes.map(([level, bonus]) => ({ level, bonus, advance: true }))
  const left = levelsLeft(player, levels)
  pass.lvReward = withClaimed(pass.lvReward, left)
  const bonuses = left.map(({ bonus }) => bonus)
  postRewards(player, words, bonuses, game)

  const season = new PlayerActivity<SeasonSkin>(ActivityId.SeasonSkin, player, game)
  const formerSkin = (): Reward<SeasonSkin> => {
    const [state, , noted] = seasonSkinOf(season)
    return [state, FORMER_SEASON_SKIN, noted]
  }
  if (season.record && isOfUse(FORMER_SEASON_SKIN)) season.postLeft([1], formerSkin, words)
}
