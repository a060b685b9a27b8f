import { EntityType } from '#battle/define/EntityType'
import { BATTLE_STATUS, DamageType, RoleType } from '#common/define/Enums'
import type { Answer, Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import type { Match } from '#server/battle/Match'
import { wonBy } from '#server/battle/modes/Standard'
import type { Hero } from '#server/battle/state'
import { BATTLE_IS_OVER, battleHostOf } from '#server/battles'
import { byMethod } from '#server/managers/forManagers'
import { rowOf, rows } from '#server/tables'

/** `hero` is the one that the request names, else the manager's own. false: it could not be done. */
// biome-ignore lint/suspicious/noConfusingVoidType: a cheat may simply end
type Cheat = (match: Match, hero: Hero, request: Body) => false | void

function addItem({ bags }: Match, { seat }: Hero, itemId: number) {
  const row = rowOf('item', itemId)
  const item = row && bags.newItem(row)
  if (!item || !bags.hasRoom(seat, item)) return undefined
  bags.add(seat, item)
  return item
}

const cheats: Record<string, Cheat> = {
  tstSetGameResult(match, _hero, { camp }) {
    if (camp !== RoleType.HUMAN && camp !== RoleType.GHOST) return false
    match.forceOutcome({ teamResult: wonBy(camp), winners: match.seats.filter(({ roleType }) => roleType === camp) })
  },
  creatSafeOpenItemBox({ boxes, bags }) {
    const row = rows('item').find(({ misc }) => misc?.isSuperKey && Number(misc.keyColor) === boxes.unfinishedCoffers[0]?.color)
    return row ? boxes.addBox(EntityType.SuperKeyBox, bags.newItem(row)) : false
  },
  flashPos: ({ moves }, hero, { pos }) => Number.isFinite(pos?.x) && Number.isFinite(pos?.y) && moves.teleport(hero, { x: pos.x, y: pos.y }),
  GMResetSkillCD: ({ skills }, hero) => skills.startCoolDowns(hero, 0),
  addStatus: ({ statuses }, hero, { statusId }) => !!rowOf('status', statusId) && statuses.give(hero, statusId),
  clearStatus: ({ statuses }, hero, { statusId }) => statuses.clear(hero, statusId),
  addItem: (match, hero, { itemId }) => (addItem(match, hero, itemId) ? undefined : false),
  useItem(match, hero, { itemId }) {
    const item = addItem(match, hero, itemId)
    if (!item || match.items.use(hero, { itemId: item.uid })) return false
  },
  costHeroHp: ({ life }, hero, { hp }) => Number.isFinite(hp) && hp > 0 && life.damage(hero, hp, DamageType.DenseFog),
  heroDie: ({ life }, hero) => life.eliminate(hero),
  GMCloseAI(match) {
    match.quiet = true
  },
  debugAi(match, _hero, { data }) {
    match.quiet = !data?.isOpen
  },
  /** Every battle is recorded anyway. */
  recorde() {},
}

function inBattle(cheat: Cheat): Answer {
  return (player, request, game) => {
    const match = battleHostOf(player, game)?.match
    if (match?.status !== BATTLE_STATUS.RUNNING) return refuse(BATTLE_IS_OVER)
    const hero = request.heroUid === undefined ? match.seatOf(player.userID)?.hero : match.heroes.find(Number(request.heroUid))
    if (!hero || hero.seat.overTime !== null || cheat(match, hero, request) === false) return refuse('指令无法执行')
  }
}

export const WispwoldBattle: Answers = {
  callingMethods: byMethod(Object.fromEntries(Object.entries(cheats).map(([name, cheat]) => [name, inBattle(cheat)]))),
}
