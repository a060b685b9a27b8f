/** From those who want to play to a match's plan: bots take the seats that are left. */
import { CustomizeUseType, DISPLAY_TYPE, GameModeID, RoleType, StatusProp } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { avatarOf } from '#content/tables/rows/avatar'
import { castOf } from '#content/trials/trials'
import type { Body } from '#server/answers'
import type { MatchPlan } from '#server/battle/Match'
import { least } from '#server/battle/points'
import { SeededRandom } from '#server/battle/SeededRandom'
import type { SeatPlan } from '#server/battle/state'
import { BOTS } from '#server/battle/tuning'
import { cardOf } from '#server/cards'
import type { Game } from '#server/Game'
import { equipmentBonuses } from '#server/items/score'
import type { Player } from '#server/Player'
import { rowOf, rows } from '#server/tables'
import { drawEffects } from '#server/usedEffects'

const { BATTLE_TYPE_BATTLE_GROUND, BATTLE_TYPE_BATTLE_HUNTING, BATTLE_TYPE_NOVICEHUMAN, BATTLE_TYPE_NOVICEGHOST, BATTLE_TYPE_TRY_TO_PLAY } = TypeDefine

const TOWN = 1
/** From which the owner of a custom room chooses. */
const CUSTOM_MAPS = [1, 4, 8]
/** The battle types in which teams play, with their mode and map. */
const TEAM_BATTLES: Record<number, { mode: GameModeID; mapId: number } | undefined> = {
  [BATTLE_TYPE_BATTLE_HUNTING]: { mode: GameModeID.hunting, mapId: 4 },
  [BATTLE_TYPE_BATTLE_GROUND]: { mode: GameModeID.battleground, mapId: 5 },
}
const FOR_BEGINNERS: readonly number[] = [BATTLE_TYPE_NOVICEHUMAN, BATTLE_TYPE_NOVICEGHOST, BATTLE_TYPE_TRY_TO_PLAY]
const BOT_NAMES = ['补锅师傅', '卖花阿蕊', '说书先生', '豆腐西施', '小货郎', '渡口船娘', '打铁阿牛', '糖画伯伯', '采药童子', '绣坊三娘', '茶馆伙计', '守桥人']

export interface BattleKind {
  mode: number
  battleType: number
  mapId?: number
  /** Only for trials: the id in `ATTask`. */
  taskId?: number
}

/** A side or a team, and how many it seats. */
export interface Camp {
  camp: number
  roleType: RoleType
  size: number
}

export type Entrant = Omit<SeatPlan, 'roleId' | 'skinId' | 'roleType'> & Partial<SeatPlan>

export function isTeamBattle(battleType: number): boolean {
  return battleType in TEAM_BATTLES
}

/** Battles that the player plays without other people. They are neither booked nor recorded. */
export function isPractice(battleType: number): boolean {
  return battleType === BATTLE_TYPE_TRY_TO_PLAY || battleType === TypeDefine.BATTLE_TYPE_ATGUIDE
}

/** Some battles are asked for with a mode that has no instance of their type. */
export function modeFor({ mode, battleType }: BattleKind): number {
  const exists = rows('instance').find((row) => row.mode === mode && row.type === battleType)
  return exists ? mode : (TEAM_BATTLES[battleType]?.mode ?? GameModeID.free)
}

export function campsOf(kind: BattleKind): Camp[] {
  const { humanNum = 0, ghostNum = 0, misc } = rowOf('mode', modeFor(kind)) ?? {}
  const roleType = humanNum > 0 ? RoleType.HUMAN : RoleType.GHOST
  if (isTeamBattle(kind.battleType)) return Array.from({ length: misc.teamsNum }, (_, i) => ({ camp: i + 1, roleType, size: humanNum || ghostNum }))
  return [
    { camp: RoleType.HUMAN, roleType: RoleType.HUMAN, size: humanNum },
    { camp: RoleType.GHOST, roleType: RoleType.GHOST, size: ghostNum },
  ]
}

/** What the screens of rooms and battles show of a player. */
export function battleCardOf(player: Player): Body {
  const { modeData, useTitle, useCustomize, backgroundFrameID, emakiFrameID, raceFrameID, muYanTime } = player.userInfo
  const card = cardOf(player)
  const { humanStar = 0 } = modeData[GameModeID.match5v1] ?? {}
  // The seat of a ghost shows the grade of the mode that he has chosen for his profile.
  const { ghostStar = 0 } = modeData[card.displayType || GameModeID.match5v1] ?? {}
  const worn = { useTitle, useCustomize, backgroundFrameID, emakiFrameID, raceFrameID }
  return structuredClone({ ...card, modeData, ...worn, muYanTime, humanStar, ghostStar })
}

/** The seat of a person with what he has on in the played role: the looks chosen for it or drawn, and what equipment and skin add. */
export function dressed(seat: SeatPlan, player: Player, random: SeededRandom, game: Game): SeatPlan {
  const { roleData, packData } = player.userInfo
  const role: Body | undefined = roleData[seat.roleId]
  const bonuses = role ? equipmentBonuses(role, packData) : {}
  for (const [property, value] of rowOf('skin', seat.skinId)?.skinProps ?? []) bonuses[property] = (bonuses[property] ?? 0) + value
  // Tables have speeds in other units than battles.
  for (const speed of [StatusProp.MoveSpeed, StatusProp.RunSpeed]) bonuses[speed] = Math.round((bonuses[speed] ?? 0) / TypeDefine.TABLE_UNITS)
  // A saved role may have one of a kind that is now chosen for all, which no screen shows as worn.
  const ofRole = Object.entries(role?.useCustomize ?? {}).filter(([type]) => rowOf('customize', Number(type))?.useType === CustomizeUseType.ROLE)
  const useCustomize = { ...Object.fromEntries(ofRole), ...seat.card.useCustomize, ...drawEffects(player, random, game) }
  return { ...seat, card: { ...seat.card, useCustomize }, bonuses }
}

/** Bots play as well as the persons whom they meet: their level is the grade that these had reached in the free mode, on their side, `behind` stars ago. */
function levelFor(entrants: readonly Entrant[], camps: readonly Camp[], behind: number): number | undefined {
  const stars = entrants.flatMap(({ isBot, card, camp }) => {
    const isGhost = camps.find((one) => one.camp === camp)?.roleType === RoleType.GHOST
    return isBot ? [] : (card.modeData?.[GameModeID.free]?.[isGhost ? 'ghostStar' : 'humanStar'] ?? 0)
  })
  const usual = Math.max(0, stars.reduce((sum, star) => sum + star, 0) / stars.length - behind)
  const grade = rows('star_2')
    .filter(({ rang }) => usual >= rang[0])
    .at(-1)?.bigID
  return grade && Math.min(grade, BOTS.reaction.length)
}

/** Plans the match. A player without a role, or with one of the other side, gets the least used of the roles he has shown. */
export function planOf(kind: BattleKind, entrants: readonly Entrant[], battleID: number, seed: number): MatchPlan {
  const { battleType } = kind
  const used = entrants.map(({ roleId }) => roleId)
  const random = new SeededRandom(seed)
  const camps = campsOf(kind)
  const names = entrants.map(({ card }) => card.userName)
  let lastBot = 0
  const newBot = (camp: number): Entrant => {
    do lastBot++
    while (entrants.some(({ userID }) => userID === `AI${lastBot}`))
    const card = botCard(seed + lastBot, names)
    if (modeFor(kind) === GameModeID.match5v1) card.displayType = DISPLAY_TYPE.dan
    names.push(card.userName)
    return { userID: `AI${lastBot}`, card, camp, isBot: true }
  }
  const seatOf = (entrant: Entrant, roleType: RoleType, place = 0): SeatPlan => {
    const chosen = rowOf('role', entrant.roleId)
    const shown = random.shuffle(rows('role').filter(({ type, isShow }) => type === roleType && isShow))
    const role = chosen?.type === roleType ? chosen : least(shown, ({ id }) => used.filter((one) => one === id).length)!
    const skinId = role.skinList.includes(entrant.skinId) ? entrant.skinId! : role.skinList[0]
    const isFriend = entrants.some(({ camp, isBot }) => !isBot && camp === entrant.camp)
    // If all humans got better at the same star, a ghost who still learns would hardly win any more. The seed spreads each one's step over several stars.
    const isMetByGhost = roleType === RoleType.HUMAN && !isFriend && !isTeamBattle(battleType)
    const behind = isMetByGhost ? BOTS.starsApart * place + (seed % BOTS.starsApart) : 0
    const botLevel = FOR_BEGINNERS.includes(battleType) ? (isFriend ? undefined : 1) : levelFor(entrants, camps, behind)
    used.push(role.id)
    return { ...entrant, roleType, roleId: role.id, skinId, botLevel: entrant.botLevel || botLevel }
  }
  // A trial has a cast of its own, whatever the room has chosen; the player plays its first part.
  const cast = castOf(kind.taskId)?.map(({ roleId, itemIds, guideUid }, i) => {
    const camp = rowOf('role', roleId)?.type ?? RoleType.HUMAN
    return seatOf({ ...(i === 0 ? entrants[0] : newBot(camp)), camp, roleId, skinId: undefined, itemIds, guideUid }, camp)
  })
  const seatsOf = ({ camp, roleType, size }: Camp) => {
    const own = entrants.filter((entrant) => entrant.camp === camp)
    return Array.from({ length: size }, (_, i) => seatOf(own[i] ?? newBot(camp), roleType, i))
  }
  const seats = cast?.sort((a, b) => a.camp - b.camp) ?? camps.flatMap(seatsOf)
  const usualMap = kind.mode === GameModeID.customRoom ? random.pick(CUSTOM_MAPS)! : TOWN
  return { battleID, seed, taskId: kind.taskId, mode: modeFor(kind), battleType, mapId: kind.mapId || (TEAM_BATTLES[battleType]?.mapId ?? usualMap), seats }
}

/** The portrait tells nothing about the bot's role in a battle. `taken`: names of others whom it meets. */
export function botCard(number: number, taken: readonly string[] = []): Body {
  const at = number % BOT_NAMES.length
  const names = [...BOT_NAMES.slice(at), ...BOT_NAMES.slice(0, at)]
  const userName = names.find((name) => !taken.includes(name)) ?? names[0]
  const faces = rows('role').filter(({ type, isShow }) => type === RoleType.HUMAN && isShow)
  const avatar = avatarOf(faces[number % faces.length].skinList[0])
  return { uid: '', userName, sex: 1 + (number % 2), avatar, headFrameID: 1, displayType: DISPLAY_TYPE.free, modeData: {}, ghostStar: 0 }
}
