/*
 * Lets game managers change a running battle by named commands. A request passes through byMethod
 * to the wrapper of inBattle, which checks that the battle still runs and then calls the cheat.
 * Cheats that act on a hero are built by withHero, which finds the hero first. A cheat reports
 * failure with false, and inBattle turns that into an error text.
 */
import { EntityType } from '#battle/define/EntityType'
import { BATTLE_STATUS, DamageType, RoleType } from '#common/define/Enums'
import type { Answer, Answers } from '#server/answers'
import type { Match } from '#server/battle/Match'
import { wonBy } from '#server/battle/modes/Standard'
import { pointOf } from '#server/battle/points'
import { isTeamBattle } from '#server/battle/seating'
import type { Hero } from '#server/battle/state'
import { BATTLE_IS_OVER, inMatch } from '#server/battles'
import { byMethod } from '#server/managers/forManagers'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import { rowOf, rows } from '#server/tables'

/** false: it could not be done. */
// biome-ignore lint/suspicious/noConfusingVoidType: a cheat may simply end
type Done = false | void
type Cheat = (match: Match, request: Request, player: Player) => Done

/** Does something to the hero whom the request names, else to the manager's own. */
function withHero(act: (match: Match, hero: Hero, request: Request) => Done): Cheat {
  return (match, request, player) => {
    // The manager's own hero is taken just when no heroUid is given. An unknown heroUid finds
    // nothing and fails; it doesn't fall back to the own hero.
    const hero = request.heroUid === undefined ? match.seatOf(player.userID)?.hero : match.heroes.find(request.heroUid)
    return !!hero && hero.seat.overTime === null && act(match, hero, request)
  }
}

/**
 * Puts a new item into the hero's bag. Returns undefined, with the bag unchanged, if the table has
 * no such row or there is no room.
 */
function addItem({ bags }: Match, { seat }: Hero, itemId: number) {
  const row = rowOf('item', itemId)
  const item = row && bags.newItem(row)
  if (!item || !bags.hasRoom(seat, item)) return undefined
  bags.add(seat, item)
  return item
}

const cheats: Record<string, Cheat> = {
  tstSetGameResult(match, { camp }) {
    const isSide = camp === RoleType.HUMAN || camp === RoleType.GHOST
    if (!isSide || isTeamBattle(match.plan.battleType)) return false
    // Everyone who plays the given side wins, eliminated or not.
    match.forceOutcome({ teamResult: wonBy(camp), winners: match.seats.filter(({ roleType }) => roleType === camp) })
  },
  creatSafeOpenItemBox({ boxes, bags }) {
    // Picks the key whose colour fits the first unfinished coffer. With no such coffer the colour
    // is undefined, which equals no number, so no row is found and the cheat fails.
    const row = rows('item').find(({ misc }) => misc?.isSuperKey && Number(misc.keyColor) === boxes.unfinishedCoffers[0]?.color)
    return row ? boxes.addBox(EntityType.SuperKeyBox, bags.newItem(row)) : false
  },
  GMCloseAI(match) {
    match.quiet = true
  },
  debugAi(match, { data }) {
    // Without data this quiets the bots too, as GMCloseAI does; isOpen: true wakes them.
    match.quiet = !data?.isOpen
  },
  /** Every battle is recorded anyway. */
  recorde() {},

  flashPos: withHero(({ moves }, hero, { pos }) => {
    const place = pointOf(pos)
    return !!place && moves.teleport(hero, place)
  }),
  GMResetSkillCD: withHero(({ skills }, hero) => skills.startCoolDowns(hero, 0)),
  addStatus: withHero(({ statuses }, hero, { statusId = 0 }) => !!rowOf('status', statusId) && statuses.give(hero, statusId)),
  clearStatus: withHero(({ statuses }, hero, { statusId = 0 }) => statuses.clear(hero, statusId)),
  addItem: withHero((match, hero, { itemId = 0 }) => (addItem(match, hero, itemId) ? undefined : false)),
  useItem: withHero((match, hero, { itemId = 0 }) => {
    const item = addItem(match, hero, itemId)
    // A truthy result of use counts as a failure.
    if (!item || match.items.use(hero, { itemId: item.uid })) return false
  }),
  costHeroHp: withHero(({ life }, hero, { hp = 0 }) => hp > 0 && life.damage(hero, hp, DamageType.DenseFog)),
  heroDie: withHero(({ life }, hero) => life.eliminate(hero)),
}

function inBattle(cheat: Cheat): Answer {
  return inMatch(({ match }, player, request) => {
    if (match.status !== BATTLE_STATUS.RUNNING) return BATTLE_IS_OVER
    // Compared strictly with false, since a cheat that simply ends returns undefined and has
    // succeeded.
    if (cheat(match, request, player) === false) return '指令无法执行'
  })
}

export const WispwoldBattle: Answers = {
  callingMethods: byMethod(Object.fromEntries(Object.entries(cheats).map(([name, cheat]) => [name, inBattle(cheat)]))),
}
