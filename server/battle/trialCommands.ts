/** Commands that the client of a trial can give, for any of its heroes. */
import type { Match } from '#server/battle/Match'
import type { Trial } from '#server/battle/modes/Trial'
import { heroOperations } from '#server/battle/operations'
import { pointOf } from '#server/battle/points'
import type { Refusal } from '#server/battle/refusals'
import { GARBLED, NO_SUCH } from '#server/battle/refusals'
import { bagEntry, skillState } from '#server/battle/snapshot'
import type { Hero } from '#server/battle/state'
import type { Request } from '#server/requests'
import { rowOf } from '#server/tables'

/**
 * Runs named commands of a client against one hero of a match. `direct` finds the hero by user and
 * the command by name in a table, which is `commands` unless the caller passes another, such as
 * `guideCommands`. A command checks its part of the request, changes the match, and returns a
 * refusal, or nothing if it was carried out. Some entries are the `heroOperations` themselves, and
 * the guide's table mostly shares its functions with the client's.
 */
type Command = (match: Match, hero: Hero, request: Request) => Refusal

const resetSkill: Command = (match, hero, { skillId }) => {
  const skill = hero.skills.find(({ row }) => row.id === skillId)
  if (!skill) return NO_SUCH
  skill.startTime = skill.readyTime = 0
  // Pushed after both times are zeroed, because `skillState` reads the skill as it is now.
  match.push('BATTLE_UPDATE_SKILL', { heroUid: hero.uid, ...skillState(match, skill) })
}

const commands: Readonly<Record<string, Command>> = {
  cast(match, hero, request) {
    // The reset comes first, so that an earlier use of the skill can't hold up this cast. If the
    // cast itself is then refused, the reset stays, and the client has already been told of it.
    const refusal = resetSkill(match, hero, request)
    if (refusal) return refusal
    return heroOperations.cast(match, hero, request)
  },
  rescue: heroOperations.rescue,
  openBox: heroOperations.openBox,
  openBoxByItem: heroOperations.openBoxByItem,
  openDoorByClient: heroOperations.openDoor,
  closeDoorByClient: heroOperations.closeDoor,
  resetSkillCDByClient: resetSkill,

  /** Sends no push, because the client has moved the hero already. */
  setHeroPosByClient(_match, hero, request) {
    const pos = pointOf(request.pos)
    if (!pos) return GARBLED
    Object.assign(hero, { pos, move: null })
  },

  /** Only taking control does something; when it is given back, nothing follows, because no bot thinks in a trial. */
  setClientControlByClient({ heroes, moves, stamina, tasks }, _hero, { cmd, userID }) {
    // Without a `userID` this takes in the heroes of all seats, not just the sender's.
    for (const hero of cmd ? heroes.all.filter(({ seat }) => userID === undefined || seat.userID === userID) : []) {
      tasks.cancel(hero)
      stamina.stopRun(hero)
      moves.halt(hero)
    }
  },

  setHpByClient({ life }, hero, { hp }) {
    // Both ends are allowed: with a `maxHp` of 600, 0 and 600 pass and 601 is refused.
    if (hp === undefined || hp < 0 || hp > hero.attribs.maxHp) return GARBLED
    life.setHp(hero, hp)
  },

  applyStatusByClient({ statuses }, hero, { statusId = 0 }) {
    if (!rowOf('status', statusId)) return NO_SUCH
    statuses.give(hero, statusId)
  },

  createKeyByClient({ mode }, { seat }, { color = 0, pos }) {
    if (!rowOf('fiveElem', color)) return GARBLED
    ;(mode as Trial).giveKey(seat, color, pointOf(pos))
  },

  resetItemCDByClient(match, { seat }, { uid }) {
    const item = match.bags.find(seat, Number(uid))
    if (!item) return NO_SUCH
    item.lastUse = undefined
    // The two times stand after the spread, so they win over fields of the same name from
    // `bagEntry`.
    match.push('BATTLE_HERO_UPDATE_ITEM', { userID: seat.userID, ...bagEntry(match, item), useTime: match.toServerTime(), useCD: match.toServerTime() })
  },

  setSafeBoxOpenCntByClient({ boxes }, _hero, { boxId, cnt = -1 }) {
    const coffer = boxes.coffers.find(({ uid }) => uid === boxId)
    if (!coffer) return NO_SUCH
    // A missing `cnt` is -1 and fails here. With an `openCount` of 3, 0 to 3 pass; a row without
    // one allows only 0.
    if (!Number.isInteger(cnt) || cnt < 0 || cnt > (coffer.row.openCount ?? 0)) return GARBLED
    boxes.setStages(coffer, cnt)
  },
}

/** The commands that a tutorial's steps can give, which have names of their own. */
export const guideCommands: typeof commands = {
  applyStatusByGuide: commands.applyStatusByClient,
  // Unlike giving a status, this doesn't look the id up in the table first.
  clearStatusByGuide: ({ statuses }, hero, { statusId = 0 }) => statuses.clear(hero, statusId),
  setHpByGuide: commands.setHpByClient,
  setHeroPosByGuide: commands.setHeroPosByClient,
}

export function direct(match: Match, userID: string, oper: string, request: Request, known = commands): Refusal {
  const hero = match.seatOf(userID)?.hero
  // `Object.hasOwn` keeps inherited names such as `toString` from passing as commands.
  if (!hero || !Object.hasOwn(known, oper)) return GARBLED
  match.isDirected = true
  try {
    return known[oper](match, hero, request)
  } finally {
    // In `finally`, so that the flag is also lowered when a command refuses or throws.
    match.isDirected = false
  }
}
